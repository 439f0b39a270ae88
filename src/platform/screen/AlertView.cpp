#include "platform/screen/AlertView.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/ScrollView.h"

#include <algorithm>

namespace plat {

namespace {

constexpr double kDepth = 100000; // over all screens
constexpr double kAlertWidth = 270, kSheetWidth = 400, kPopoverWidth = 300;
constexpr double kAlertRow = 44, kSheetRow = 56;
constexpr double kAppear = 0.25, kDisappear = 0.15;
constexpr double kInset = 16; // around the texts
constexpr double kGap = 8;    // to the edges of the screen, between cards, and to the anchor
constexpr double kLine = 0.5;
constexpr QColor kShade{0, 0, 0, 90};

// The alerts that wait for an answer, the top one last.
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
    : View(Screen::root().bounds()),
      m_alert(alert),
      m_pAnchor(alert.anchor),
      m_bPopover(alert.sheet && alert.anchor && Device::current().tablet),
      m_pCard(addCard()),
      m_pTexts(m_pCard->add<ScrollView>()),
      m_pButtons(m_pCard->add<ScrollView>())
{
    setDepth(kDepth);
    const QColor grey(110, 110, 115);
    const bool isSheet = alert.sheet;
    m_pTitle = addText(*m_pTexts, alert.title, systemFont(isSheet ? 13 : 17, Bold), isSheet ? grey : Qt::black);
    m_pText = addText(*m_pTexts, alert.text, systemFont(13), isSheet ? grey : Qt::black);
    if (alert.asksText) {
        m_pField = m_pTexts->add<TextBox>();
        m_pField->setBackground(Qt::white);
        m_pField->setBorder(kLine, Colours::line);
        m_pField->setCorner(6);
        m_pField->setPadding({7, 0, 7, 0});
        m_pField->setFont(systemFont(14));
        m_pField->setHint(alert.hint);
        m_pField->setClearButton(true);
        m_pField->onReturn = [this] {
            answerByKey(true);
            return true;
        };
    }
    if (isSheet)
        m_nCancel = int(alert.buttons.indexOf(Bundle::text("Cancel")));
    if (m_nCancel >= 0 && !m_bPopover)
        m_pCancelCard = addCard();
    for (int i = 0; i < alert.buttons.size(); ++i)
        addButton(i);

    m_calls.hear("deviceChanged", [this](const QVariantMap &) { setFrame(Screen::root().bounds()); });
    m_calls.hear("keyboardDidShow", [this](const QVariantMap &data) { moveWithKeyboard(data["height"].toDouble()); });
    m_calls.hear("keyboardDidHide", [this](const QVariantMap &) { moveWithKeyboard(0); });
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

View *AlertView::addCard()
{
    auto *card = add<View>();
    card->setBackground(QColor(249, 249, 250));
    card->setCorner(14);
    card->setClips(true);
    if (m_bPopover)
        card->setShadow(0.3, {0, 4}, 14);
    return card;
}

void AlertView::addButton(int index)
{
    View *parent = index == m_nCancel && m_pCancelCard ? m_pCancelCard : m_pButtons;
    auto *line = parent->add<View>();
    line->setBackground(Colours::line);
    m_lines.push_back(line);

    const QString &title = m_alert.buttons[index];
    auto *button = parent->add<Button>(QRectF(), title);
    const bool isWayOut = title == Bundle::text("Cancel");
    button->label().setFont(systemFont(m_alert.sheet ? 19 : 17, isWayOut ? Bold : Regular));
    button->setInsets({kInset / 2, 0, kInset / 2, 0}, {});
    QImage grey(1, 1, QImage::Format_RGB32);
    grey.fill(QColor(222, 222, 227));
    button->setBack(grey, Button::Highlighted);
    button->onTap = [this, index](Button &) { answerByTouch(index); };
    m_buttons.push_back(button);
}

void AlertView::appear()
{
    layout();
    setBackground(m_bPopover ? Qt::transparent : kShade);
    View::animate("appear", {.key = Key::Background, .from = QColor(0, 0, 0, 0), .duration = kAppear});
    const bool slides = m_alert.sheet && !m_bPopover;
    for (View *card : {m_pCard, m_pCancelCard}) {
        if (!card)
            continue;
        if (slides) {
            const double below = bounds().bottom() - m_pCard->frame().top();
            card->animate("appear", {.key = Key::Move,
                                     .from = QPointF(0, below),
                                     .to = QPointF(),
                                     .duration = kAppear,
                                     .curve = Curve::EaseOut});
            continue;
        }
        card->animate("fade", {.key = Key::Alpha, .from = 0.0, .to = 1.0, .duration = kAppear});
        card->animate("appear",
                      {.key = Key::Scale, .from = 1.15, .to = 1.0, .duration = kAppear, .curve = Curve::EaseOut});
    }
    if (m_pField)
        m_pField->focus();
    m_calls.after(kAppear, [this] { m_bHasAppeared = true; });
}

void AlertView::answer(int button, const QString &text)
{
    const int count = std::max(1, int(m_buttons.size())); // without buttons any touch is an answer
    if (m_bAnswered || button < 0 || button >= count)
        return;
    m_bAnswered = true;
    std::erase(shownViews(), this);
    for (AlertView *below : std::vector(shownViews())) {
        if (!below->m_alert.sheet && below->m_alert.anchor && !below->m_pAnchor) {
            std::erase(shownViews(), below);
            below->remove();
        }
    }
    takesTouches = false;
    if (m_pField)
        m_pField->leave(); // takes over a syllable that is being composed
    const QString entered = text.isNull() && m_pField ? m_pField->text() : text;
    const double below = m_alert.sheet && !m_bPopover ? bounds().bottom() - m_pCard->frame().top() : 0;
    plat::animate({.duration = kDisappear}, [&] {
        setBackground(QColor(0, 0, 0, 0));
        for (View *card : {m_pCard, m_pCancelCard}) {
            if (card && below > 0)
                card->setPosition(card->state().position + QPointF(0, below));
            else if (card)
                card->setAlpha(0);
        }
    });
    m_calls.after(kDisappear, [this] { remove(); });
    if (m_alert.answered)
        m_calls.after(1 / 60., [answered = m_alert.answered, button, entered] { answered(button, entered); });
}

void AlertView::answerByKey(bool agrees)
{
    if (m_buttons.size() <= 1 && !m_alert.sheet)
        return answerByTouch(0);
    const int cancel = int(m_alert.buttons.indexOf(Bundle::text("Cancel")));
    if (!agrees)
        answerByTouch(cancel >= 0 ? cancel : int(m_alert.buttons.indexOf(Bundle::text("No"))));
    else if (m_pField)
        answerByTouch(cancel == 0 ? 1 : 0); // the first other button, such as "Save"
}

void AlertView::touchEnded(const Fingers &fingers)
{
    if (m_buttons.empty())
        answerByTouch(0);
    else if (!m_pCard->frame().contains(fingers.first().in(this)))
        answerByTouch(m_nCancel);
}

// The second half of a double tap must not answer a question that nobody has read.
void AlertView::answerByTouch(int button)
{
    if (m_bHasAppeared)
        answer(button, {});
}

void AlertView::moveWithKeyboard(double height)
{
    if (m_bAnswered || height == m_dKeyboard)
        return;
    m_dKeyboard = height;
    plat::animate({.duration = kAppear}, [this] { layout(); });
}

void AlertView::layout()
{
    if (m_bAnswered)
        return; // the alert is on its way out
    const QMarginsF inset = Device::current().insets;
    const QRectF room = bounds().adjusted(kGap, std::max(kGap, inset.top()), -kGap,
                                          -std::max({kGap, inset.bottom(), m_dKeyboard + kGap}));
    const double width = std::min(room.width(), m_bPopover ? kPopoverWidth : m_alert.sheet ? kSheetWidth : kAlertWidth);
    const double apart = m_pCancelCard ? kSheetRow + kGap : 0;

    const double most = room.height() - apart;
    double texts = layoutTexts(width), buttons = layoutButtons(width);
    m_pTexts->setContent({width, texts});
    m_pButtons->setContent({width, buttons});
    if (texts + buttons > most) {
        buttons = std::min(buttons, std::max(most / 2, most - texts));
        texts = std::min(texts, most - buttons);
    }
    m_pTexts->setFrame({0, 0, width, texts});
    m_pButtons->setFrame({0, texts, width, buttons});
    const QSizeF card(width, texts + buttons);
    const QPointF place = placeOf(card + QSizeF(0, apart), room);
    m_pCard->setFrame({place, card});
    if (m_pCancelCard) {
        m_pCancelCard->setFrame({place.x(), place.y() + card.height() + kGap, width, kSheetRow});
        m_buttons[m_nCancel]->setFrame({0, 0, width, kSheetRow});
    }
}

// Answers the height.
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

// Two short titles stand side by side, all others below each other. Answers the height.
double AlertView::layoutButtons(double width)
{
    const bool hasTexts = m_pTitle || m_pText || m_pField;
    const double height = m_alert.sheet ? kSheetRow : kAlertRow;
    const bool isRow =
        !m_alert.sheet && m_buttons.size() == 2 && std::all_of(m_buttons.begin(), m_buttons.end(), [&](Button *button) {
            return button->label().textSize().width() < width / 2 - kInset;
        });
    if (isRow) {
        m_lines[0]->setFrame({0, 0, width, kLine});
        m_lines[1]->setFrame({width / 2, 0, kLine, height});
        m_buttons[0]->setFrame({0, kLine, width / 2, height - kLine});
        m_buttons[1]->setFrame({width / 2 + kLine, kLine, width / 2 - kLine, height - kLine});
        return height;
    }
    double y = 0;
    const auto place = [&](int i) {
        m_lines[i]->setFrame({0, y, width, y > 0 || hasTexts ? kLine : 0});
        m_buttons[i]->setFrame({0, y + kLine, width, height - kLine});
        y += height;
    };
    for (int i = 0; i < int(m_buttons.size()); ++i) {
        if (i != m_nCancel)
            place(i);
    }
    if (m_nCancel >= 0 && !m_pCancelCard)
        place(m_nCancel);
    return y;
}

QPointF AlertView::placeOf(QSizeF card, const QRectF &room) const
{
    const double middle = room.center().x() - card.width() / 2;
    if (m_bPopover && m_pAnchor) {
        const View &anchor = *m_pAnchor;
        const QRectF beside(anchor.map(anchor.bounds().topLeft(), this),
                            anchor.map(anchor.bounds().bottomRight(), this));
        const bool isBelow = beside.bottom() + kGap + card.height() <= room.bottom();
        const double x = beside.center().x() - card.width() / 2;
        const double y = isBelow ? beside.bottom() + kGap : beside.top() - kGap - card.height();
        return {std::clamp(x, room.left(), room.right() - card.width()),
                std::clamp(y, room.top(), std::max(room.top(), room.bottom() - card.height()))};
    }
    return {middle, m_alert.sheet ? room.bottom() - card.height() : room.center().y() - card.height() / 2};
}

} // namespace plat
