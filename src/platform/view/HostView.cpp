#include "platform/view/HostView.h"

#include "platform/screen/Window.h"
#include "platform/view/Geometry.h"
#include "platform/view/ViewData.h"

#include <QChildEvent>
#include <QCoreApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QWheelEvent>
#include <QWidget>

#include <algorithm>

namespace plat {

namespace {

std::vector<HostView *> g_hosts;

// A widget is painted whole, into memory, however little of it shows.
QSize sizeWithin(const QSizeF &size)
{
    constexpr double widest = 4'000, mostPoints = 40e6;
    const double width = std::min(size.width(), widest);
    return QSizeF(width, std::min(size.height(), mostPoints / std::max(width, 1.0))).toSize();
}

// Qt itself gives the focus for events of the real mouse alone.
void focusOnTouch(QWidget *widget)
{
    while (widget && !(widget->isEnabled() && (widget->focusPolicy() & Qt::ClickFocus)))
        widget = widget->isWindow() ? nullptr : widget->parentWidget();
    if (widget)
        widget->setFocus(Qt::MouseFocusReason);
}

} // namespace

HostView::HostView(QWidget *widget) : View(QRectF({0, 0}, widget->size())), m_pWidget(widget)
{
    data().isAlive = true;
    g_hosts.push_back(this);
    watch(widget);
    enter();
}

HostView::~HostView()
{
    std::erase(g_hosts, this);
    if (!m_pWidget)
        return;
    m_pWidget->removeEventFilter(this);
    if (QWidget *inside = m_pWidget->focusWidget())
        inside->clearFocus(); // else hiding hands the focus to the next widget, whichever that is
    m_pWidget->hide();
    m_pWidget->deleteLater();
}

QWidget *HostView::widget() const
{
    return m_pWidget;
}

void HostView::layout()
{
    if (m_pWidget)
        m_pWidget->resize(sizeWithin(bounds().size()));
}

void HostView::paint(QPainter &painter)
{
    if (!m_pWidget)
        return;
    m_bPainting = true;
    painter.setRenderHint(QPainter::SmoothPixmapTransform); // a web page comes as a picture, which the window scales
    m_pWidget->render(&painter, bounds().topLeft().toPoint(), {}, QWidget::DrawChildren);
    m_bPainting = false;
}

void HostView::touchBegan(const Fingers &fingers)
{
    const Finger &finger = fingers.first();
    if (!m_pWidget || m_nFinger >= 0)
        return; // the mouse is one finger
    m_nFinger = finger.id;
    const QPoint at = finger.in(this).toPoint();
    QWidget *inside = m_pWidget->childAt(at);
    m_pPressed = inside ? inside : m_pWidget.data();
    focusOnTouch(m_pPressed);
    sendMouse(finger.taps == 2 ? QEvent::MouseButtonDblClick : QEvent::MouseButtonPress, finger, Qt::LeftButton);
}

void HostView::touchMoved(const Fingers &fingers)
{
    if (fingers.first().id == m_nFinger)
        sendMouse(QEvent::MouseMove, fingers.first(), Qt::LeftButton);
}

void HostView::touchEnded(const Fingers &fingers)
{
    if (fingers.first().id != m_nFinger)
        return;
    sendMouse(QEvent::MouseButtonRelease, fingers.first(), Qt::NoButton);
    m_nFinger = -1;
}

void HostView::touchCancelled(const Fingers &fingers)
{
    if (fingers.first().id != m_nFinger)
        return;
    // Lifts the finger outside of everything, so that no button inside takes it for a click.
    Finger away = fingers.first();
    away.at = map({-10000, -10000}, nullptr);
    touchEnded({away});
}

void HostView::wheelTurned(QPointF at, QPointF by, bool zooms)
{
    if (!m_pWidget)
        return;
    const QPointF inWidget = Finger{.at = at}.in(this);
    QWidget *inside = m_pWidget->childAt(inWidget.toPoint());
    QWidget *target = inside ? inside : m_pWidget.data();
    QWheelEvent event(target->mapFrom(m_pWidget, inWidget), m_pWidget->mapToGlobal(inWidget), by.toPoint(),
                      (2 * by).toPoint(), Qt::NoButton, zooms ? Qt::ControlModifier : Qt::NoModifier, Qt::NoScrollPhase,
                      false);
    QCoreApplication::sendEvent(target, &event);
    if (!event.isAccepted()) // the widget has nothing to scroll
        View::wheelTurned(at, by, zooms);
}

bool HostView::eventFilter(QObject *object, QEvent *event)
{
    if (event->type() == QEvent::ChildAdded) {
        if (auto *child = qobject_cast<QWidget *>(static_cast<QChildEvent *>(event)->child()))
            watch(child);
    } else if (event->type() == QEvent::Paint) {
        // Qt paints the canvas again where it thinks the widget is; turned or scaled it shows elsewhere. That painting
        // may reach the widget too, and must not ask for another one.
        Window *window = Window::current();
        if (window && !m_bPainting && m_nAskedPass < window->pass() &&
            (toWindow(*this).type() > QTransform::TxTranslate || window->zoom() != 1)) {
            window->repaintLater(placeInWindow(*this, bounds()));
            m_nAskedPass = window->pass() + 1;
        }
    }
    return View::eventFilter(object, event);
}

void HostView::placeAll()
{
    for (HostView *host : g_hosts)
        host->place();
}

QWidget *HostView::keyReceiver()
{
    for (const HostView *host : g_hosts) {
        const bool listens = host->takesKeys && host->m_pWidget && isOnScreen(*host);
        QWidget *focused = listens ? host->m_pWidget->window()->focusWidget() : nullptr;
        if (focused && (focused == host->m_pWidget || host->m_pWidget->isAncestorOf(focused)))
            return focused;
    }
    return nullptr;
}

// Puts the widget onto the stage of the window, below its canvas.
void HostView::enter()
{
    const Window *window = Window::current();
    if (!window || m_pWidget->parentWidget() == window->stage())
        return;
    m_pWidget->setParent(window->stage());
    m_pWidget->lower();
}

void HostView::watch(QWidget *widget)
{
    widget->installEventFilter(this);
    for (QObject *child : widget->children())
        if (auto *inside = qobject_cast<QWidget *>(child))
            watch(inside);
}

void HostView::place()
{
    const Window *window = Window::current();
    if (!m_pWidget || !window)
        return;
    enter();
    const bool isSeen = isOnScreen(*this) && !placeInWindow(*this, bounds()).isEmpty();
    if (isSeen)
        m_pWidget->move((toWindow(*this).mapRect(bounds()).topLeft() * window->zoom()).toPoint());
    m_pWidget->setVisible(isSeen);
}

void HostView::sendMouse(QEvent::Type type, const Finger &finger, Qt::MouseButtons buttons)
{
    if (!m_pWidget || !m_pPressed)
        return;
    const QPointF inWidget = finger.in(this);
    QMouseEvent event(type, m_pPressed->mapFrom(m_pWidget, inWidget), m_pWidget->mapToGlobal(inWidget),
                      type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton, buttons, Qt::NoModifier);
    QCoreApplication::sendEvent(m_pPressed, &event);
}

} // namespace plat
