/*
 * Holds the root view, passes finger input on to Touches, and runs frames on demand. A picture is
 * painted into an image by a Renderer, after update() has run a frame, so that it reflects pending
 * changes. The closed flag is set by close() and stays set from then on.
 */
#include "platform/Screen.h"

#include "platform/Device.h"
#include "platform/Frame.h"
#include "platform/Geometry.h"
#include "platform/Renderer.h"
#include "platform/Touches.h"
#include "platform/Turn.h"
#include "platform/View.h"

#include <QCoreApplication>
#include <QPainter>

namespace plat {

namespace {

bool g_isClosed = false;

} // namespace

View &Screen::root()
{
    static View *root = [] { // outlives the static objects that hold views
        auto *view = new View(QRectF({0, 0}, Device::current().shownScreen()));
        view->setBackground(Qt::white);
        return view;
    }();
    return *root;
}

void Screen::open() {}

void Screen::close()
{
    // Set before exit(), which only asks the event loop to end and then returns: code that still
    // runs meanwhile already sees isClosed() as true.
    g_isClosed = true;
    QCoreApplication::exit(0);
}

bool Screen::isClosed()
{
    return g_isClosed;
}

void Screen::press(QPointF at, int id)
{
    Touches::press(at, id);
}

void Screen::move(QPointF at, int id)
{
    Touches::move(at, id);
}

void Screen::release(int id)
{
    Touches::release(id);
}

void Screen::cancel()
{
    Touches::cancel();
}

void Screen::update()
{
    // Within a turn, a nested Turn would end without a frame, since only the outermost one runs
    // it. So the frame is run directly here.
    if (Turn::isUnderWay())
        Frame::run();
    else
        const Turn turn; // its end is a frame
}

QImage Screen::picture(const View *view, const QRectF &area)
{
    update();
    const View &shown = view ? *view : root();
    // A view that is not on the screen gets a frame of its own, in addition to the one from
    // update(). The cast is needed because runInside() takes a view that it may change.
    if (!isOnScreen(shown))
        Frame::runInside(const_cast<View &>(shown));
    const QRectF part = area.isEmpty() ? shown.shown().bounds : area;
    const double scale = Device::current().scale;
    // In pixels: 100 x 50 points at scale 2 give 200 x 100. An empty size is raised to 1 x 1,
    // because a QPainter cannot paint on a null image.
    QImage image((part.size() * scale).toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    // Brings the top left corner of the part to the origin of the image: with a part at (10, 20),
    // that point of the view is painted at (0, 0).
    painter.translate(-part.topLeft());
    Renderer(painter, QRegion(QRectF({0, 0}, part.size()).toAlignedRect())).drawContent(shown, area.isEmpty());
    return image;
}

} // namespace plat
