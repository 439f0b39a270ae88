#include "platform/web/PageHost.h"

#include "platform/controls/TextBox.h"
#include "platform/controls/TextEditor.h"
#include "platform/touch/Pan.h"
#include "platform/web/Page.h"

#include <QCoreApplication>
#include <QInputMethodEvent>
#include <QMouseEvent>
#include <QPointingDevice>
#include <QTouchEvent>
#include <QWebEnginePage>
#include <QWebEngineView>

#include <cmath>

namespace plat {

namespace {

// Keeps drags from the scroll views around the page, as long as the page itself can scroll on that way.
class PageDrag : public Pan
{
public:
    explicit PageDrag(QWebEngineView *widget) : m_pWidget(widget) { cancelsTouches = false; }

protected:
    bool wants(QPointF moved) override
    {
        if (!m_pWidget)
            return false;
        const QWebEnginePage &page = *m_pWidget->page();
        const QPointF at = page.scrollPosition();
        const QSizeF rest = page.contentsSize() - m_pWidget->size();
        return std::abs(moved.x()) > std::abs(moved.y()) ? hasRoom(moved.x(), at.x(), rest.width())
                                                         : hasRoom(moved.y(), at.y(), rest.height());
    }

private:
    static bool hasRoom(double way, double at, double end) { return way > 0 ? at >= 1 : at <= end - 1; }

    QPointer<QWebEngineView> m_pWidget;
};

const QPointingDevice &touchScreen()
{
    static const auto *device =
        new QPointingDevice("screen", 1, QInputDevice::DeviceType::TouchScreen, QPointingDevice::PointerType::Finger,
                            QInputDevice::Capability::Position, 1, 0); // outlives the events that Qt keeps
    return *device;
}

// Only events of a mouse can be made with a place inside the widget, but its point serves for a touch as well.
QEventPoint pointFor(QEvent::Type touch, QPointF in, QPointF global)
{
    const auto type = touch == QEvent::TouchBegin    ? QEvent::MouseButtonPress
                      : touch == QEvent::TouchUpdate ? QEvent::MouseMove
                                                     : QEvent::MouseButtonRelease;
    const auto button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
    const auto buttons = type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton;
    return QMouseEvent(type, in, in, global, button, buttons, Qt::NoModifier, &touchScreen()).point(0);
}

} // namespace

PageHost::PageHost(QWebEngineView *widget, Page &page) : HostView(widget), m_page(page)
{
    takesKeys = true;
    addGesture<PageDrag>(widget);
}

void PageHost::takeFocus()
{
    if (TextBox *box = TextBox::focused())
        box->leave();
    if (widget())
        widget()->setFocus(Qt::MouseFocusReason);
}

void PageHost::touchBegan(const Fingers &fingers)
{
    if (!widget() || m_nFinger >= 0)
        return;
    m_nFinger = fingers.first().id;
    takeFocus();
    if (QWidget *page = widget()->focusProxy())
        TextEditor::endComposing(*page, m_strComposed); // else the letters would follow the caret, or come twice
    send(QEvent::TouchBegin, fingers.first());
}

void PageHost::touchMoved(const Fingers &fingers)
{
    if (fingers.first().id == m_nFinger)
        send(QEvent::TouchUpdate, fingers.first());
}

void PageHost::touchEnded(const Fingers &fingers)
{
    if (fingers.first().id != m_nFinger)
        return;
    m_nFinger = -1;
    send(QEvent::TouchEnd, fingers.first());
    m_page.stayBusy();
}

void PageHost::touchCancelled(const Fingers &fingers)
{
    if (fingers.first().id != m_nFinger)
        return;
    m_nFinger = -1;
    send(QEvent::TouchCancel, fingers.first());
}

// Keys go straight to the widget that shows the page.
bool PageHost::eventFilter(QObject *object, QEvent *event)
{
    if (TextEditor::isEcho(*event))
        return true;
    if (event->type() == QEvent::InputMethod)
        m_strComposed = static_cast<QInputMethodEvent *>(event)->preeditString();
    if (event->type() == QEvent::FocusOut)
        m_strComposed.clear(); // the page keeps them as they are
    // The engine opens the lists of a page where it has last seen it, and hears only of moves of its own widget.
    if (QWidget *page = event->type() == QEvent::Move && object == widget() ? widget()->focusProxy() : nullptr) {
        QMoveEvent moved(page->pos(), page->pos());
        QCoreApplication::sendEvent(page, &moved);
    }
    if (event->type() == QEvent::KeyPress || event->type() == QEvent::InputMethod)
        m_page.stayBusy();
    return HostView::eventFilter(object, event);
}

void PageHost::send(QEvent::Type type, const Finger &finger)
{
    QWidget *target = widget() ? widget()->focusProxy() : nullptr; // the widget that shows the page
    if (!target)
        return;
    const QPointF in = finger.in(this);
    QTouchEvent event(type, &touchScreen(), Qt::NoModifier, {pointFor(type, in, target->mapToGlobal(in))});
    event.setTimestamp(quint64(1000 * finger.time) + 1);
    QCoreApplication::sendEvent(target, &event);
}

} // namespace plat
