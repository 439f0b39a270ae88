#include "platform/controls/Keyboard.h"

#include "platform/controls/Toolbar.h"
#include "platform/core/AppEvents.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/screen/Screen.h"

#include <QPainter>

namespace plat {

namespace {

constexpr double kDepth = 200000; // over alerts, whose text boxes use it too
constexpr double kSlide = 0.25;

QPointer<Keyboard> g_keyboard;

Calls &later()
{
    static Calls calls;
    return calls;
}

} // namespace

// Without keys the bar stands above the rim that the screen keeps free.
double Keyboard::heightWith(const Toolbar *bar)
{
    const Device &device = Device::current();
    return bar ? std::max(device.keyboard, device.insets.bottom()) + bar->bounds().height() : device.keyboard;
}

void Keyboard::show(Toolbar *bar)
{
    later().cancelAll();
    const double height = heightWith(bar);
    const bool isNew = !g_keyboard;
    if (isNew && height > 0) {
        g_keyboard = Screen::root().add<Keyboard>();
        g_keyboard->setDepth(kDepth);
        g_keyboard->m_calls.hear("deviceChanged", [](const QVariantMap &) { g_keyboard->place(); });
    }
    if (g_keyboard) {
        g_keyboard->stop("slide");
        g_keyboard->setBar(bar);
        g_keyboard->place();
        if (isNew)
            g_keyboard->animate("slide", {.key = Key::Move,
                                          .from = QPointF(0, height),
                                          .to = QPointF(),
                                          .duration = kSlide,
                                          .curve = Curve::EaseOut});
    }
    later().after(0, [height] { AppEvents::send("keyboardDidShow", {{"height", height}}); });
    AppEvents::send("keyboardWillShow", {{"height", height}});
}

// Hides the keyboard a little later, since another text box may take it over in the same event.
void Keyboard::hide()
{
    later().cancelAll();
    later().after(0, [] {
        slideOut();
        AppEvents::send("keyboardDidHide");
    });
}

void Keyboard::slideOut()
{
    if (!g_keyboard)
        return;
    g_keyboard->animate("slide", {.key = Key::Move,
                                  .from = QPointF(),
                                  .to = QPointF(0, g_keyboard->bounds().height()),
                                  .duration = kSlide,
                                  .curve = Curve::EaseIn,
                                  .keep = Keep::End});
    later().after(kSlide, [] {
        if (!g_keyboard)
            return;
        g_keyboard->setBar(nullptr);
        g_keyboard->remove();
        g_keyboard.clear();
    });
}

void Keyboard::setBar(Toolbar *bar)
{
    if (bar == m_pBar)
        return;
    if (m_pBar && m_pBar->parentView() == this)
        m_pBar->detach(); // back to its text box
    m_pBar = bar;
    if (bar)
        insert(bar);
    redraw(); // the rim has the bar's colour
}

void Keyboard::place()
{
    const QRectF screen = Screen::root().bounds();
    const double height = heightWith(m_pBar);
    setFrame({0, screen.height() - height, screen.width(), height});
    relayout();
}

void Keyboard::layout()
{
    if (m_pBar)
        m_pBar->setFrame({0, 0, bounds().width(), m_pBar->bounds().height()});
}

void Keyboard::paint(QPainter &painter)
{
    const QColor keys(209, 211, 217), rim = m_pBar ? m_pBar->state().background : Colours::bar;
    painter.fillRect(bounds(), Device::current().keyboard > 0 ? keys : rim);
}

} // namespace plat
