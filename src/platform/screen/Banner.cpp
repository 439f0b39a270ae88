#include "platform/screen/Banner.h"

#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Screen.h"
#include "platform/touch/Swipe.h"
#include "platform/touch/Tap.h"

#include <algorithm>

namespace plat {

namespace {

constexpr double kDepth = 2e6; // over alerts and toasts
constexpr double kMove = 0.3, kStay = 5;
constexpr double kGap = 8, kInset = 14, kWidest = 500;
constexpr int kMostLines = 4;

QPointer<Banner> &front()
{
    static QPointer<Banner> banner;
    return banner;
}

} // namespace

void Banner::show(const QString &title, const QString &text, std::function<void()> onTap)
{
    if (front())
        front()->remove();
    front() = Screen::root().add<Banner>(title, text, std::move(onTap));
}

Banner::Banner(const QString &title, const QString &text, std::function<void()> onTap)
{
    const QRectF screen = Screen::root().bounds();
    const double narrowest = std::min(screen.width(), screen.height()); // the device may be turned meanwhile
    const double width = std::min(narrowest - 2 * kGap, kWidest);
    setDepth(kDepth);
    setBackground(QColor(250, 250, 252));
    setCorner(18);
    setShadow(0.25, {0, 3}, 12);

    double bottom = kInset;
    const auto addText = [&](const QString &words, int face, int lines) {
        if (words.isEmpty())
            return;
        auto *label = add<Label>(QRectF(kInset, bottom, width - 2 * kInset, 0), words);
        label->setFont(systemFont(15, face));
        label->setLines(lines);
        label->fit();
        label->setFrame({kInset, bottom, width - 2 * kInset, label->frame().height()});
        bottom += label->frame().height() + 2;
    };
    addText(title, Bold, 1);
    addText(text, Regular, kMostLines);

    const double top = std::max(Device::current().insets.top(), kGap);
    const double height = bottom - 2 + kInset;
    m_dHeight = top + height + kGap;
    setFrame({(screen.width() - width) / 2, top - m_dHeight, width, height});
    plat::animate({.duration = kMove}, [this] { setPosition(state().position + QPointF(0, m_dHeight)); });
    m_calls.after(kMove + kStay, [this] { leave(); });
    m_calls.hear("deviceChanged", [this](const QVariantMap &) {
        setPosition({Screen::root().bounds().center().x(), state().position.y()});
    });

    addGesture<Tap>()->onChange = [this, call = std::move(onTap)](Gesture &) {
        leave();
        if (call)
            call();
    };
    auto *away = addGesture<Swipe>();
    away->way = Swipe::Up;
    away->onChange = [this](Gesture &) { leave(); };
}

void Banner::leave()
{
    m_calls.cancelAll();
    takesTouches = false;
    plat::animate({.duration = kMove}, [this] { setPosition(state().position - QPointF(0, m_dHeight)); });
    m_calls.after(kMove, [this] { remove(); });
}

} // namespace plat
