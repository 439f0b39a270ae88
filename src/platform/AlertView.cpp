#include "platform/AlertView.h"

#include "platform/Button.h"
#include "platform/Colours.h"
#include "platform/Device.h"
#include "platform/Drawing.h"
#include "platform/Label.h"
#include "platform/Screen.h"
#include "platform/ScrollView.h"
#include "platform/TextBox.h"

namespace plat {

namespace {

constexpr double kDepth = 100000; // over all screens
constexpr double kAlertWidth = 270, kSheetWidth = 400, kPopoverWidth = 300;
constexpr double kAppear = 0.2, kDisappear = 0.15;
constexpr double kInset = 16; // around the texts
constexpr double kGap = 8;    // to the edges of the screen and to the anchor
constexpr double kLine = 0.5;

// Those that wait for an answer, the top one last.
std::vector<AlertView *> &shownViews()
{
    static std::vector<AlertView *> views;
    return views;
}

Label *addText(View &parent, const QString &text, const QFont &font, const QColor &colour)
{
    if (text.isEmpty())
        return nullptr;
    auto *label = parent.add<Label>(QRectF(), text);
    label->setFont(font);
    label->setColour(colour);
    label->setAlign(Qt::AlignCenter);
    label->setLines(0);
    return label;
}

} // namespace

AlertView::AlertView(const Alert &alert)
    : View(Screen::root().bounds()), m_alert(alert), m_pBox(add<View>()), m_pContent(m_pBox->add<ScrollView>())
{
    setDepth(kDepth);
    setBackground(isPopover() ? Qt::transparent : QColor(0, 0, 0, 77));
    m_pBox->setBackground(QColor(250, 250, 250));
    m_pBox->setCorner(14);
    m_pBox->setClips(true);
    if (isPopover())
        setShadow(0.25, {0, 4}, 12);

    const bool isSheet = alert.sheet;
    m_pTitle = addText(*m_pContent, alert.title, systemFont(isSheet ? 13 : 17, Bold), isSheet ? Qt::gray : Qt::black);
    m_pText = addText(*m_pContent, alert.text, systemFont(13), isSheet ? Qt::gray : Qt::black);
    if (alert.asksText) {
        m_pField = m_pContent->add<TextBox>();
        m_pField->setBackground(Qt::white);
        m_pField->setBorder(kLine, Colours::line);
        m_pField->setCorner(6);
        m_pField->setPadding({6, 0, 6, 0});
        m_pField->setFont(systemFont(14));
        m_pField->setHint(alert.hint);
    }
    QImage grey(1, 1, QImage::Format_RGB32);
    grey.fill(QColor(225, 225, 230));
    for (const QString &title : alert.buttons) {
        m_lines.push_back(addLine());
        auto *button = m_pContent->add<Button>(QRectF(), title);
        button->label().setFont(systemFont(isSheet ? 19 : 17));
        button->setBack(grey, Button::Highlighted);
        button->onTap = [this, index = int(m_buttons.size())](Button &) { answer(index, {}); };
        m_buttons.push_back(button);
    }

    m_calls.hear("deviceChanged", [this](const QVariantMap &) { setFrame(Screen::root().bounds()); });
    const auto keyboardMoved = [this](const QVariantMap &data) {
        m_dKeyboard = data.value("height").toDouble();
        plat::animate({.duration = kAppear}, [this] { layout(); });
    };
    m_calls.hear("keyboardDidShow", keyboardMoved);
    m_calls.hear("keyboardDidHide", [keyboardMoved](const QVariantMap &) { keyboardMoved({}); });
    shownViews().push_back(this);
}

AlertView::~AlertView()
{
    std::erase(shownViews(), this);
}

AlertView *AlertView::top()
{
    return shownViews().empty() ? nullptr : shownViews().back();
}

void AlertView::appear()
{
    View::animate("appear", {.key = Key::Alpha, .from = 0.0, .to = 1.0, .duration = kAppear});
    if (m_alert.sheet && !isPopover())
        m_pBox->animate("appear", {.key = Key::Move,
                                   .from = QPointF(0, 300),
                                   .to = QPointF(),
                                   .duration = kAppear,
                                   .curve = Curve::EaseOut});
    else
        m_pBox->animate(
            "appear",
            {.key = Key::Scale, .from = 1.15, .to = 1.0, .duration = kAppear, .curve = Curve::EaseOut});
    if (m_pField)
        m_pField->focus();
}

bool AlertView::answer(int button, const QString &text)
{
    const int count = std::max(1, int(m_buttons.size())); // without buttons any touch is an answer
    if (m_bAnswered || button < 0 || button >= count)
        return false;
    m_bAnswered = true;
    std::erase(shownViews(), this);
    takesTouches = false;
    const QString entered = text.isNull() && m_pField ? m_pField->text() : text;
    if (m_pField)
        m_pField->leave();
    plat::animate({.duration = kDisappear}, [this] { setAlpha(0); });
    m_calls.after(kDisappear, [this] { remove(); });
    if (m_alert.answered)
        m_calls.after(1 / 60., [answered = m_alert.answered, button, entered] { answered(button, entered); });
    return true;
}

void AlertView::touchEnded(const Fingers &)
{
    if (m_buttons.empty())
        answer(0, {});
}

// A sheet beside the view that it belongs to.
bool AlertView::isPopover() const
{
    return m_alert.sheet && m_alert.anchor && Device::current().tablet;
}

View *AlertView::addLine()
{
    auto *line = m_pContent->add<View>();
    line->setBackground(Colours::line);
    return line;
}

void AlertView::layout()
{
    const double room = bounds().width() - 2 * kGap;
    const double width = std::min(room, isPopover() ? kPopoverWidth : m_alert.sheet ? kSheetWidth : kAlertWidth);
    const double height = layoutButtons(width, layoutTexts(width));
    m_pContent->setContent({width, height});
    const QRectF box = boxFrame({width, height});
    m_pBox->setFrame(box);
    m_pContent->setFrame({{0, 0}, box.size()});
}

// The answer is the place below the texts.
double AlertView::layoutTexts(double width)
{
    const double inner = width - 2 * kInset;
    double y = 0;
    const auto place = [&](Label *label, double gap) {
        if (!label)
            return;
        y += y > 0 ? gap : kInset;
        const double height = label->textSize(inner).height();
        label->setFrame({kInset, y, inner, height});
        y += height;
    };
    place(m_pTitle, 0);
    place(m_pText, 4);
    if (m_pField) {
        y += kInset;
        m_pField->setFrame({kInset, y, inner, 32});
        y += 32;
    }
    return y > 0 ? y + kInset : 0;
}

// Two short titles stand side by side, all others below each other.
double AlertView::layoutButtons(double width, double top)
{
    const double height = m_alert.sheet ? 56 : 44;
    const bool isRow = !m_alert.sheet && m_buttons.size() == 2 &&
                       std::all_of(m_buttons.begin(), m_buttons.end(), [&](Button *button) {
                           return button->label().textSize().width() < width / 2 - kInset;
                       });
    if (isRow) {
        m_lines[0]->setFrame({0, top, width, kLine});
        m_lines[1]->setFrame({width / 2, top, kLine, height});
        m_buttons[0]->setFrame({0, top + kLine, width / 2, height - kLine});
        m_buttons[1]->setFrame({width / 2 + kLine, top + kLine, width / 2 - kLine, height - kLine});
        return top + height;
    }
    for (size_t i = 0; i < m_buttons.size(); ++i) {
        m_lines[i]->setFrame({0, top, width, top > 0 ? kLine : 0});
        m_buttons[i]->setFrame({0, top + kLine, width, height - kLine});
        top += height;
    }
    return top;
}

QRectF AlertView::boxFrame(QSizeF size) const
{
    const QMarginsF inset = Device::current().insets;
    const QRectF room = bounds().adjusted(kGap, std::max(kGap, inset.top()), -kGap,
                                          -std::max({kGap, inset.bottom(), m_dKeyboard + kGap}));
    size.setHeight(std::min(size.height(), room.height()));
    if (isPopover()) {
        const QRectF anchor(m_alert.anchor->map(m_alert.anchor->bounds().topLeft(), this),
                            m_alert.anchor->map(m_alert.anchor->bounds().bottomRight(), this));
        const bool isBelow = anchor.bottom() + kGap + size.height() <= room.bottom();
        const double y = isBelow ? anchor.bottom() + kGap : anchor.top() - kGap - size.height();
        return {std::clamp(anchor.center().x() - size.width() / 2, room.left(), room.right() - size.width()),
                std::clamp(y, room.top(), room.bottom() - size.height()), size.width(), size.height()};
    }
    const double y = m_alert.sheet ? room.bottom() - size.height() : room.center().y() - size.height() / 2;
    return {bounds().center().x() - size.width() / 2, y, size.width(), size.height()};
}

} // namespace plat
