#include "platform/controls/Progress.h"

#include "platform/drawing/Colours.h"

#include <QPainter>
#include <QPainterPath>

namespace plat {

Progress::Progress(const QRectF &frame) : View(frame), m_tint(Colours::accent)
{
    takesTouches = false;
}

void Progress::setValue(double share)
{
    m_dShare = share > 0 ? std::min(share, 1.0) : 0; // also when it is not a number
    redraw();
}

void Progress::setTint(const QColor &colour)
{
    m_tint = colour;
    redraw();
}

void Progress::paint(QPainter &painter)
{
    const double height = std::min(4.0, bounds().height());
    const QRectF bar(0, (bounds().height() - height) / 2, bounds().width(), height);
    QPainterPath shape;
    shape.addRoundedRect(bar, height / 2, height / 2);
    painter.fillPath(shape, Colours::track);
    QPainterPath filled;
    filled.addRoundedRect(bar.adjusted(0, 0, (m_dShare - 1) * bar.width(), 0), height / 2, height / 2);
    painter.fillPath(filled.intersected(shape), m_tint);
}

} // namespace plat
