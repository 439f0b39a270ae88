#include "platform/scroll/Cell.h"

#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"

#include <QPainter>

namespace plat {

namespace {

double thinLine()
{
    return 1 / Device::current().scale;
}

} // namespace

Cell::Cell(const QString &kind) : kind(kind), content(add<View>()) {}

void Cell::setLine(double x)
{
    if (x == m_nLine)
        return;
    m_nLine = x;
    redraw();
    relayout();
}

void Cell::layout()
{
    const double line = m_nLine < 0 ? 0 : thinLine();
    content->setFrame(bounds().adjusted(0, 0, 0, -line));
}

void Cell::paint(QPainter &painter)
{
    if (m_nLine >= 0)
        painter.fillRect(bounds().adjusted(m_nLine, bounds().height() - thinLine(), 0, 0), Colours::line);
}

} // namespace plat
