#include "platform/Window.h"

#include "platform/Damage.h"
#include "platform/Device.h"
#include "platform/HostView.h"
#include "platform/Motions.h"
#include "platform/Renderer.h"
#include "platform/Screen.h"
#include "platform/Timeline.h"

#include <QCloseEvent>
#include <QCoreApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QTouchEvent>
#include <QWheelEvent>

namespace plat {

namespace {

Window *g_window = nullptr;

} // namespace

// Paints the tree and hands on what mouse and fingers do. It is not opaque for Qt, which therefore paints it again
// when a widget below it has changed.
class Window::Canvas : public QWidget
{
public:
    explicit Canvas(Window *window) : QWidget(window), m_window(*window) { setAttribute(Qt::WA_AcceptTouchEvents); }

protected:
    void paintEvent(QPaintEvent *event) override
    {
        ++m_window.m_nPass;
        QPainter painter(this);
        Renderer(painter, event->region()).draw(Screen::root());
    }
    void mousePressEvent(QMouseEvent *event) override
    {
        Timeline::instance().follow();
        if (event->button() == Qt::LeftButton)
            Screen::press(event->position());
    }
    void mouseDoubleClickEvent(QMouseEvent *event) override { mousePressEvent(event); }
    void mouseMoveEvent(QMouseEvent *event) override
    {
        Timeline::instance().follow();
        Screen::move(event->position());
    }
    void mouseReleaseEvent(QMouseEvent *event) override
    {
        Timeline::instance().follow();
        if (event->button() == Qt::LeftButton)
            Screen::release();
    }
    void wheelEvent(QWheelEvent *event) override
    {
        Timeline::instance().follow();
        const double notch = 1 / 2.; // points for each of its eighths of a degree
        const QPointF by =
            event->pixelDelta().isNull() ? QPointF(event->angleDelta()) * notch : QPointF(event->pixelDelta());
        if (View *view = Screen::root().hit(event->position()))
            view->wheelTurned(event->position(), by, event->modifiers() & Qt::ControlModifier);
    }
    bool event(QEvent *event) override
    {
        switch (event->type()) {
        case QEvent::TouchBegin:
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
            Timeline::instance().follow();
            for (const QEventPoint &point : static_cast<QTouchEvent *>(event)->points())
                touch(point);
            return true;
        case QEvent::TouchCancel:
            Screen::cancel();
            return true;
        default:
            return QWidget::event(event);
        }
    }

private:
    static void touch(const QEventPoint &point)
    {
        const int id = point.id() + 1; // 0 is the mouse
        if (point.state() == QEventPoint::Pressed)
            Screen::press(point.position(), id);
        else if (point.state() == QEventPoint::Updated)
            Screen::move(point.position(), id);
        else if (point.state() == QEventPoint::Released)
            Screen::release(id);
    }

    Window &m_window;
};

Window::Window() : m_pCanvas(new Canvas(this))
{
    setWindowTitle(QCoreApplication::applicationName());
    m_calls.hear("deviceChanged", [this](const QVariantMap &) { takeSize(); });
    takeSize();
}

void Window::open()
{
    if (g_window)
        return;
    g_window = new Window; // goes with the program
    Damage::watch();
    Timeline::instance().newFrame();
    g_window->show();
    HostView::placeAll();
}

Window *Window::current()
{
    return g_window;
}

void Window::paintChanges()
{
    if (!g_window || g_window->m_bPainting)
        return;
    HostView::placeAll();
    g_window->tick();
    const QRegion region = Damage::take();
    if (region.isEmpty())
        return;
    g_window->m_bPainting = true;
    g_window->m_pCanvas->repaint(region);
    g_window->m_bPainting = false;
}

void Window::repaintLater(const QRectF &part)
{
    m_pCanvas->update(part.toAlignedRect().adjusted(-1, -1, 1, 1));
}

void Window::closeEvent(QCloseEvent *event)
{
    event->accept();
    Screen::close();
}

void Window::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() != QEvent::WindowStateChange)
        return;
    const bool wasBehind = static_cast<QWindowStateChangeEvent *>(event)->oldState() & Qt::WindowMinimized;
    if (wasBehind != isMinimized())
        Calls::tell(isMinimized() ? "appBehind" : "appInFront", {});
}

void Window::takeSize()
{
    const QSize size = Device::current().shownScreen().toSize();
    setFixedSize(size);
    m_pCanvas->resize(size);
}

// Animated views get their frames as long as something moves.
void Window::tick()
{
    const bool moves = Motions::anyMoves();
    if (moves == m_bTicking)
        return;
    m_bTicking = moves;
    if (moves)
        m_calls.every(
            1 / 60., [] { Timeline::instance().newFrame(); }, "tick");
    else
        m_calls.cancel("tick");
}

} // namespace plat
