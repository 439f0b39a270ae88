#include "platform/screen/Toast.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Calls.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"

#include <deque>

namespace plat {

namespace {

constexpr double kFade = 0.25;
constexpr double kInset = 16;
constexpr double kDepth = 1e6;      // over everything
constexpr double kAppDepth = 80000; // over all screens but private ones

struct Message
{
    QString text;
    double seconds;
    Spot spot;
    QString action;
    std::function<void()> onAction;
    QPointer<View> owner;
};

void showNext();

// The dark box of one message.
class ToastView : public View
{
public:
    explicit ToastView(const Message &message);
    ~ToastView() override;

private:
    void place(const QSizeF &size, Spot spot);
    void leave();

    bool m_bDone = false;
    Calls m_calls;
};

std::deque<Message> &waiting()
{
    static std::deque<Message> messages;
    return messages;
}

QPointer<View> &front()
{
    static QPointer<View> view;
    return view;
}

ToastView::ToastView(const Message &message)
{
    takesTouches = !message.action.isEmpty();
    setBackground(QColor(40, 40, 43, 235));
    setCorner(12);

    const QRectF screen = Screen::root().bounds();
    double actionWidth = 0;
    Button *action = nullptr;
    if (!message.action.isEmpty()) {
        action = add<Button>(QRectF(), message.action);
        action->label().setFont(systemFont(15, Bold));
        action->setTitleColour(QColor(100, 180, 255));
        action->onTap = [this, call = message.onAction](Button &) {
            leave();
            if (call)
                call();
        };
        actionWidth = action->label().textSize().width() + kInset;
    }
    auto *label = add<Label>(QRectF(), message.text);
    label->setFont(systemFont(15));
    label->setColour(Qt::white);
    label->setLines(0);
    const double narrowest = std::min({screen.width(), screen.height(), 500.0}); // the device may be turned meanwhile
    const QSizeF text = label->textSize(narrowest - 4 * kInset - actionWidth);
    const QSizeF size(text.width() + 2 * kInset + actionWidth, text.height() + 1.5 * kInset);
    place(size, message.spot);
    m_calls.hear("deviceChanged", [this, size, spot = message.spot](const QVariantMap &) { place(size, spot); });
    label->setFrame({kInset, 0.75 * kInset, text.width(), text.height()});
    if (action)
        action->setFrame({kInset + text.width(), 0, actionWidth + kInset, size.height()});
    m_calls.after(message.seconds, [this] { leave(); });
}

void ToastView::place(const QSizeF &size, Spot spot)
{
    const QRectF screen = Screen::root().bounds();
    const double bottom = screen.height() - Device::current().insets.bottom() - 2 * kInset - size.height();
    setFrame(
        {{(screen.width() - size.width()) / 2, spot == Spot::Bottom ? bottom : (screen.height() - size.height()) / 2},
         size});
}

ToastView::~ToastView()
{
    if (!m_bDone)
        waiting().clear(); // the whole screen has gone
}

void ToastView::leave()
{
    m_calls.cancelAll();
    takesTouches = false;
    plat::animate({.duration = kFade}, [this] { setAlpha(0); });
    m_calls.after(kFade, [this] {
        m_bDone = true;
        remove();
        front().clear();
        showNext();
    });
}

void showNext()
{
    std::erase_if(waiting(), [](const Message &message) { return !message.owner; });
    if (front() || waiting().empty())
        return;
    const Message message = waiting().front();
    waiting().pop_front();
    View *view = Screen::root().add<ToastView>(message);
    view->setDepth(message.owner == &Screen::root() ? kDepth : kAppDepth);
    front() = view;
    withoutAnimation([view] { view->setAlpha(0); });
    plat::animate({.duration = kFade}, [view] { view->setAlpha(1); });
}

} // namespace

void toast(const QString &text, double seconds, Spot spot, const QString &action, std::function<void()> onAction,
           View &owner)
{
    if (text.isEmpty())
        return;
    waiting().push_back({text, seconds, spot, action, std::move(onAction), &owner});
    showNext();
}

} // namespace plat
