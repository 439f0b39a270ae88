#include "widgets/value/progress/Progress.h"

#include "widgets/value/progress/GaugeAttrib.h"

#include <QPainter>

namespace {

constexpr double Inset = 2;

} // namespace

QString Progress::getDisplayValue() const
{
    const auto *attrib = getAttrib<GaugeAttrib>();
    return attrib ? attrib->progTitle + ' ' + QString::number(attrib->percent()) + '%' : QString("");
}

void Progress::paint(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib) const
{
    const QRectF track = rect.adjusted(Inset, Inset, -Inset, -Inset);
    if (attrib.maxValue == attrib.minValue || track.isEmpty())
        return;
    painter.fillRect(track, attrib.borderOrGrey().getColor());
    if (attrib.fraction() > 0)
        painter.fillRect(barRect(track, attrib.fraction()) & rect, attrib.barColor.getColor());
    painter.setClipRect(rect, Qt::IntersectClip);
    drawCaption(painter, track, attrib, getDisplayValue());
}

QRectF Progress::barRect(const QRectF &track, double fraction) const
{
    return {track.topLeft(), QSizeF(track.width() * fraction, track.height())};
}

// The bar stands on the edge of the widget, not of the track.
QRectF VerticalProgress::barRect(const QRectF &track, double fraction) const
{
    const double height = track.height() * fraction;
    return {track.left(), track.bottom() + Inset - height, track.width(), height};
}
