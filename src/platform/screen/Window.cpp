#include "platform/screen/Window.h"

#include "platform/core/AppEvents.h"
#include "platform/core/Device.h"
#include "platform/core/Timeline.h"
#include "platform/core/Turn.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Screen.h"
#include "platform/view/Damage.h"
#include "platform/view/HostView.h"
#include "platform/view/Motions.h"
#include "platform/view/Renderer.h"

#include <QCloseEvent>
#include <QCoreApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QScreen>
#include <QTouchEvent>
#include <QWheelEvent>
#include <QWindow>

#include <algorithm>

namespace plat {

namespace {

Window *g_window = nullptr;

} // namespace

// Paints the tree and hands on what mouse and fingers do. It is not opaque for Qt, which therefore paints it again
// when a widget below it has changed.
class Window::Canvas : public QWidget
{
public:
    explicit Canvas(Window &window) : QWidget(window.m_pStage), m_window(window)
    {
        setAttribute(Qt::WA_AcceptTouchEvents);
    }
    QRect placeOf(const QRectF &part) const // with the smooth edges that reach into the next pixel
    {
        const double zoom = m_window.m_nZoom;
        return QRectF(part.topLeft() * zoom, part.size() * zoom).toAlignedRect().adjusted(-1, -1, 1, 1);
    }

protected:
    void paintEvent(QPaintEvent *event) override
    {
        ++m_window.m_nPass;
        QPainter painter(this);
        const QSizeF screen = m_window.m_screen; // fills the canvas to its last pixel, which the zoom may miss
        painter.scale(width() / screen.width(), height() / screen.height());
        Renderer(painter, event->region()).draw(Screen::root());
    }
    void mousePressEvent(QMouseEvent *event) override
    {
        Timeline::instance().follow();
        if (event->button() == Qt::LeftButton)
            Screen::press(onScreen(event->position()));
    }
    void mouseDoubleClickEvent(QMouseEvent *event) override { mousePressEvent(event); }
    void mouseMoveEvent(QMouseEvent *event) override
    {
        Timeline::instance().follow();
        Screen::move(onScreen(event->position()));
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
        const Turn turn;
        const double step = 1 / 2.; // points for each eighth of a degree; a notch has 120
        const QPointF at = onScreen(event->position());
        if (View *view = Screen::root().hit(at))
            view->wheelTurned(at, QPointF(event->angleDelta()) * step, event->modifiers() & Qt::ControlModifier);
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
    QPointF onScreen(QPointF at) const { return at / m_window.m_nZoom; }
    void touch(const QEventPoint &point)
    {
        const int id = point.id() + 1; // 0 is the mouse
        if (point.state() == QEventPoint::Pressed)
            Screen::press(onScreen(point.position()), id);
        else if (point.state() == QEventPoint::Updated)
            Screen::move(onScreen(point.position()), id);
        else if (point.state() == QEventPoint::Released)
            Screen::release(id);
    }

    Window &m_window;
};

Window::Window() : m_pStage(new QWidget(this)), m_pCanvas(new Canvas(*this))
{
    setWindowTitle(QCoreApplication::applicationName());
    m_calls.hear("deviceChanged", [this](const QVariantMap &) { takeScreen(); });
    takeScreen();
}

void Window::open()
{
    if (g_window)
        return;
    g_window = new Window; // goes with the program
    Damage::watch();
    Timeline::instance().beginFrames();
    g_window->show();
    g_window->windowHandle()->installEventFilter(g_window);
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
    QRegion region;
    for (const QRect &part : Damage::take())
        region += g_window->m_pCanvas->placeOf(part);
    if (region.isEmpty())
        return;
    g_window->m_bPainting = true;
    g_window->m_pCanvas->repaint(region);
    g_window->m_bPainting = false;
}

void Window::repaintLater(const QRectF &part)
{
    m_pCanvas->update(m_pCanvas->placeOf(part));
}

void Window::closeEvent(QCloseEvent *event)
{
    event->accept();
    Screen::close();
}

void Window::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() == QEvent::ActivationChange && !isActiveWindow())
        Screen::cancel(); // another window hears of the lifting
    if (event->type() != QEvent::WindowStateChange)
        return;
    const bool wasBehind = static_cast<QWindowStateChangeEvent *>(event)->oldState() & Qt::WindowMinimized;
    if (wasBehind == isMinimized())
        return;
    const Turn turn;
    AppEvents::send(isMinimized() ? "appBehind" : "appInFront");
}

bool Window::eventFilter(QObject *, QEvent *event)
{
    if (event->type() == QEvent::KeyPress && HostView::keyReceiver()) {
        auto *key = static_cast<QKeyEvent *>(event);
        if (key->key() == Qt::Key_Escape) { // a web page would keep it for itself while somebody types there
            keyPressEvent(key);
            return true;
        }
    }
    return false;
}

// Keys that no editor wants come here. The escape key is the phone's back key.
void Window::keyPressEvent(QKeyEvent *event)
{
    if (event->isAutoRepeat()) // else one key would close one thing after the other
        return;
    Timeline::instance().follow();
    if (event->key() == Qt::Key_Escape || event->key() == Qt::Key_Back)
        pressBackKey();
    else if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        pressReturnKey();
    else
        QWidget::keyPressEvent(event);
}

void Window::paintEvent(QPaintEvent *)
{
    QPainter(this).fillRect(rect(), QColor(40, 40, 40)); // beside the screen
}

void Window::resizeEvent(QResizeEvent *)
{
    fit();
}

// A new screen is shown as large as the one before, where the display has room for it.
void Window::takeScreen()
{
    const QSizeF size = Device::current().shownScreen();
    if (size == m_screen)
        return;
    m_screen = size;
    const QSize border(20, 60); // what the desktop draws around the window
    const QSizeF room = screen()->availableSize() - border;
    const double zoom = std::min({m_nZoom, room.width() / size.width(), room.height() / size.height()});
    resize((size * zoom).toSize());
    fit();
}

void Window::fit()
{
    m_nZoom = std::max(0.1, std::min(width() / m_screen.width(), height() / m_screen.height()));
    QRect place({0, 0}, (m_screen * m_nZoom).toSize());
    place.moveCenter(rect().center());
    m_pStage->setGeometry(place);
    m_pCanvas->resize(place.size());
    HostView::placeAll();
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
            1 / 60., [] {}, "tick"); // each call ends with a frame
    else
        m_calls.cancel("tick");
}

} // namespace plat
