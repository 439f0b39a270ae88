#include "platform/Screen.h"

#include "platform/NotBuilt.h"
#include "platform/View.h"

namespace plat {

View &Screen::root()
{
    notBuilt("Screen::root");
    static View nothing;
    return nothing;
}

void Screen::open()
{
    notBuilt("Screen::open");
}

void Screen::close()
{
    notBuilt("Screen::close");
}

void Screen::press(QPointF, int)
{
    notBuilt("Screen::press");
}

void Screen::move(QPointF, int)
{
    notBuilt("Screen::move");
}

void Screen::release(int)
{
    notBuilt("Screen::release");
}

void Screen::cancel()
{
    notBuilt("Screen::cancel");
}

void Screen::update()
{
    notBuilt("Screen::update");
}

QImage Screen::picture(const View *, const QRectF &)
{
    notBuilt("Screen::picture");
    return {};
}

} // namespace plat
