#include "widgets/value/progress/RadialProgress.h"

#include "foundation/graphics/ObjectFont.h"
#include "widgets/value/progress/GaugeAttrib.h"

#include <QPainter>
#include <QPainterPath>

void RadialProgress::paint(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib) const
{
    const double outer = std::min(rect.width(), rect.height()) / 2 - 0.5; // the ring's line stays inside the widget
    const double thickness = 0.3 * outer;
    const auto circle = [&rect](double radius) {
        return QRectF(rect.center() - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
    };
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(QColor(170, 170, 170), 1));
    painter.drawEllipse(circle(outer));
    painter.drawEllipse(circle(outer - thickness));

    QPainterPath arc;
    arc.arcMoveTo(circle(outer - thickness / 2), 90);
    arc.arcTo(circle(outer - thickness / 2), 90, -360 * std::clamp(attrib.fraction(), 0.0, 1.0));
    if (attrib.fraction() > 0 && thickness > 0)
        painter.strokePath(arc, QPen(attrib.barColor.getColor(), thickness, Qt::SolidLine, Qt::FlatCap));

    const QString text = attrib.progTitle.isEmpty() ? QString::number(attrib.percent()) + '%' : attrib.progTitle;
    const ObjectFont *font = attrib.getFont(attrib.getFontKey());
    const double height = font ? font->getFont().getPixelSize() : 0;
    QRectF line({}, QSizeF(height * double(text.size()), height)); // a long text stays on one line and is cut off
    line.moveCenter(rect.center());
    painter.setClipRect(rect, Qt::IntersectClip);
    drawCaption(painter, line.adjusted(2, 2, -2, -2), attrib, text);
}
