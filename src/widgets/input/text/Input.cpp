#include "widgets/input/text/Input.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/BoundsStatusManager.h"
#include "engine/widget/Events.h"
#include "engine/widget/Growth.h"
#include "engine/widget/formula/Calculate.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Toolbar.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "widgets/input/text/InputAttrib.h"
#include "widgets/input/text/InputLink.h"

#include <QRegularExpression>

#include <cmath>

namespace {

constexpr double Across = 8, Down = 4; // points between the text and the border

// The letters of a text that number keys can type. A whole number takes the point too, or 7.9 would become 79.
QString numberLetters(const QString &text)
{
    QString letters;
    for (const QChar letter : text) {
        if (QStringView(u"0123456789+-.,").contains(letter))
            letters += letter;
    }
    return letters;
}

QString beforePoint(const QString &number)
{
    const QString whole = number.section(u'.', 0, 0);
    return whole == number || StringLib::isNumber(whole) ? whole : "0";
}

} // namespace

// The value

// A number shows its prefix, such as "$", but formulas and the database need the number alone.
QString Input::getContentString(bool includePrefix) const
{
    const QString value = Entry::getContentString(false);
    const bool isNumber = getAttrib() && !getAttrib()->isCharType();
    return value.isEmpty() ? "" : includePrefix && !isNumber ? getPrefix() + value : value;
}

void Input::setContentString(const QString &text, bool changeFlag)
{
    const QString before = getContentString(false);
    const QString value = withPeriod(StringLib::nonString(text));
    Entry::setContentString(takesPrefixOff() ? withoutPrefix(value) : value, changeFlag);
    const bool isChanged = getContentString(false) != before;
    if (isChanged)
        endMissing(); // also when a popup or a script gives the value
    showValue();
    if (changeFlag && isChanged)
        valueChanged();
}

bool Input::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Entry::clearContent(isLoadFieldEmpty, isNotClearValue);
    endMissing();
    showValue();
    return isCleared;
}

void Input::loadEnding()
{
    const auto *attrib = getAttrib<InputAttrib>();
    const bool isNew = !isScrollBinded() && getInsertMode() == SqlKind::Insert; // a new record has the typed text
    if (attrib && attrib->getType() == InputScndAttrib::Text && !isNew) {
        const QString text = loadTextData();
        if (!text.isNull()) {
            Entry::setContentString(withoutPrefix(text), false); // the field is saved with this text
            getDBMaster()->setLoaded(text, getFieldIndex());
        }
    }
    endMissing(); // the mark was for the record before
    showValue();
}

QString Input::getPrefix() const
{
    const auto *attrib = getAttrib<InputAttrib>();
    AppSetting *setting = appSetting();
    return attrib ? attrib->getPrefix(setting ? setting->globalInfo() : nullptr) : "";
}

// Who reads a text with its prefix, such as another form, may write it back so. Fields and lists look after that.
bool Input::takesPrefixOff() const
{
    return getFieldIndex() == Unbound && !isScrollBinded() && getAttrib() && getAttrib()->isCharType();
}

// What the user enters has no prefix, and may begin like it.
QString Input::enteredText(const QString &text) const
{
    return takesPrefixOff() ? getPrefix() + text : text;
}

QString Input::withoutPrefix(const QString &text) const
{
    const QString prefix = getPrefix();
    return text.startsWith(prefix) ? text.sliced(prefix.size()) : text;
}

QString Input::shownText() const
{
    const auto *attrib = getAttrib<InputAttrib>();
    // A row keeps a number as its table has it. A field outside rows sets the decimals when it takes the number.
    QString value = isScrollBinded() ? withPeriod(getContentString(false)) : getContentString(false);
    if (attrib && (attrib->isCharType() || !attrib->hasPeriod()) && !getOperate().isEmpty())
        value = Calculate::withoutZeros(value, attrib->getFieldLen());
    const bool isGrouped = attrib && attrib->isComma() && attrib->isNumber() && !value.isEmpty();
    return getPrefix() + (isGrouped ? StringLib::insertComma(value) : value);
}

QString Input::withPeriod(const QString &text) const
{
    const auto *attrib = getAttrib<InputAttrib>();
    if (!attrib || !attrib->isNumber())
        return text;
    QString number = StringLib::removeComma(text); // scripts may set a text that another input shows
    if (attrib->getType() != InputScndAttrib::Int)
        return attrib->reCalcProcessPeriod(number);
    static const QRegularExpression noFraction(R"(\A-?\d+\K\.0+\z)");
    return number.remove(noFraction); // a server may send 5.00, and only a field would cut that off
}

// Look

void Input::initControl()
{
    if (VxInputControl *shown = VxTextView()) { // the user goes on typing in the box, at its new place
        shown->setFrame(getRectangle().getRect().normalized());
        refresh();
        return;
    }
    const auto *attrib = getAttrib<InputAttrib>();
    auto *box = attrib ? makeControl<VxInputControl>(attrib->isMultiline()) : nullptr;
    if (!box)
        return;
    const bool isWhole = attrib->getType() == InputScndAttrib::Int;
    box->setKeys(isWhole              ? plat::TextBox::Digits
                 : attrib->isNumber() ? plat::TextBox::Decimal
                                      : plat::TextBox::Letters);
    box->mayBegin = [this] { return select(); };
    box->onBegin = [this] { beginEdit(); };
    box->onEnd = [this] { endEdit(); };
    box->mayChange = [this](int from, int length, const QString &text) { return mayChange(from, length, text); };
    if (attrib->getMenuList().getCount() > 0)
        box->setMenu([this] { openPopup(); });
}

void Input::drawItem()
{
    Entry::drawItem();
    VxInputControl *box = VxTextView();
    const auto *attrib = getAttrib<InputAttrib>();
    if (!box || !attrib)
        return;
    drawFrame(m_missingRow == rowIndex() ? Missing : isEditing() ? Focused : NoMark);
    box->setFont(getFont());
    box->setColour(textColour());
    box->setAlign(attrib->alignment());
    const bool isEditable = !attrib->isDisabled() && !attrib->isReadOnly();
    box->setEditable(isEditable);
    box->showMenu(isEditable);
    box->setPadding({Across, Down, Across + box->roomForMenu(), Down});
    if (!isEditing()) // while the user types, the value would undo that
        showValue();
}

bool Input::isEditing() const
{
    return VxTextView() && plat::TextBox::focused() == VxTextView();
}

void Input::showValue()
{
    VxInputControl *box = VxTextView();
    if (!box)
        return;
    if (isEditing())
        m_strBeforeEdit = getContentString(false);
    box->setText(isEditing() ? m_strBeforeEdit : shownText());
    fitHeight();
}

void Input::fitHeight()
{
    const auto *attrib = getAttrib<InputAttrib>();
    VxInputControl *box = VxTextView();
    if (!attrib || !attrib->isAutoSize() || !box || isEditing())
        return;
    box->layout(); // the text may be new
    const int designed = getOriginalRectangle().Height();
    const int height = attrib->isMultiline() ? qMax(designed, int(std::ceil(box->content().height()))) : designed;
    if (isScrollBinded()) {
        fitInRow(height);
        return;
    }
    const int diff = height - designed - m_nGrowth;
    m_nGrowth = height - designed;
    // Other widgets may have made this one higher too, and a change of place gives it the designed height back.
    VxRectangle rect = m_rc;
    rect.setHeight(qMax(m_rc.Height() + diff, height));
    rect.calcBottomRight();
    if (rect.Height() != m_rc.Height()) {
        m_rc = rect;
        box->setFrame(m_rc.getRect());
        if (plat::View *view = getAtomView())
            view->setFrame(QRectF(view->frame().topLeft(), m_rc.getRect().size()));
    }
    if (diff == 0)
        return;
    BoundsStatusManager().changeBoundStatus(this, *attrib->oaBoundsStatus(), diff, false);
    growRoom(*this, diff);
}

// The list makes room in its row and moves the widgets bound to this one: it knows how far they have moved.
void Input::fitInRow(int height)
{
    const auto *attrib = getAttrib<InputAttrib>();
    if (!attrib->isReadOnly() || !isA(getScrollAtom(), AtomKind::ExtensionScroll))
        return;
    VxInputControl *box = VxTextView();
    const VxRectangle designed = getRectangle();
    const double textWidth = plat::textSize(shownText(), getFont()).width() + 2 * Across;
    const int diff = height - designed.Height();
    box->setFrame(QRectF(designed.getRect().topLeft(), QSizeF(designed.Width(), height)));
    RowScroll &list = *getRowScroll();
    list.setInputWidth(rowIndex(), std::ceil(textWidth) + designed.Left());
    if (attrib->isMultiline())
        list.setMaxHeight(diff, rowIndex(), getScrollIndex() - 1, true);
}

// A widget that is placed anew has its designed height at first.
ScriptResult Input::raw_MoveAtom(const CVarArrayX &args, VariantX &value)
{
    const ScriptResult result = Entry::raw_MoveAtom(args, value);
    fitHeight();
    return result;
}

void Input::setRequiredInputBorderColor()
{
    m_missingRow = rowIndex();
    refresh();
}

void Input::endMissing()
{
    if (std::exchange(m_missingRow, std::nullopt))
        refresh();
}

// Editing

bool Input::becomeFirstResponder()
{
    VxInputControl *box = VxTextView();
    return box && box->focus();
}

bool Input::resignAtom(CAtom *nextAtom)
{
    if (m_pMenu)
        m_pMenu->remove();
    if (isA(nextAtom, AtomKind::LumoMessenger)) { // the chat writes with the same keyboard
        if (m_objDoc)
            m_objDoc->hideToolbar();
    } else if (VxInputControl *box = VxTextView()) {
        box->leave();
    }
    return true;
}

void Input::beginEdit()
{
    m_missingRow.reset();
    showValue();
    refresh();
    raiseEvent(WidgetEvent::FocusGained);
}

// A number is limited to number keys, a text of the database to its length, and so is every value in a row. Of a text
// that is too long, such as a pasted one, what fits is taken.
bool Input::mayChange(int from, int length, const QString &text)
{
    const auto *attrib = getAttrib<InputAttrib>();
    VxInputControl *box = VxTextView();
    if (!attrib || !box || text.isEmpty())
        return true;
    const QString now = box->text();
    const QString after = attrib->isMultiline() ? now : QString(now).replace(from, length, text);
    QString taken = attrib->isNumber() ? numberLetters(text) : text;
    const bool hasLength = attrib->getType() == InputScndAttrib::Char || isScrollBinded();
    if (hasLength && attrib->getFieldLen() > 0)
        taken.chop(qMax(0, after.size() - text.size() + taken.size() - attrib->getFieldLen()));
    if (!taken.isEmpty() && taken.back().isHighSurrogate())
        taken.chop(1); // half an emoji is no letter
    if (taken == text)
        return true;
    if (!taken.isEmpty())
        box->setText(QString(after).replace(from, text.size(), taken));
    return false;
}

void Input::endEdit()
{
    const auto *attrib = getAttrib<InputAttrib>();
    VxInputControl *box = VxTextView();
    if (!attrib || !box)
        return;
    QString text = box->text();
    if (attrib->isNumber()) {
        text = withoutThousands(text.trimmed());
        if (!text.isEmpty() && !StringLib::isNumber(text))
            text = m_strBeforeEdit;
        else if (attrib->getType() == InputScndAttrib::Int)
            text = beforePoint(text);
    }
    text = StringLib::trimRight(text);
    const bool isChanged = text != m_strBeforeEdit;
    checkRule(text);
    const std::optional<int> wrongRow = m_missingRow;
    if (isChanged) {
        setContentString(enteredText(text), true);
        nextMovement();
        if (!m_missingRow)
            m_missingRow = wrongRow; // a new value ends the mark, but this value has earned it
    }
    showValue();
    refresh();
    raiseEvent(WidgetEvent::FocusLost);
    if (m_objDoc)
        m_objDoc->hideToolbar();
}

void Input::checkRule(const QString &text)
{
    const auto *attrib = getAttrib<InputAttrib>();
    if (attrib->getRule().isEmpty())
        return;
    const bool isPassed = attrib->passesRule(text);
    raiseEvent(WidgetEvent::RuleChecked, CVarArrayX::arguments({isPassed}), [this, isPassed] {
        if (!isPassed)
            setRequiredInputBorderColor();
    });
}

// The keyboard's toolbar

void Input::setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar)
{
    if (VxInputControl *box = VxTextView())
        box->setBar(std::move(toolbar));
}

void Input::keyboardButton(Button button)
{
    if (button == MoveNextTabAtom) {
        moveNextTabAtom();
        return;
    }
    resignAtom(nullptr); // what has been typed counts
    if (button == OpenPopup)
        openPopup();
    else if (button != TextViewDoneAction)
        InputLink::run(*this, button);
}

void Input::executeLink()
{
    InputLink::executeLink(*this);
}

// Commas go where they part thousands. In "2,5" one stands for the point, so that this is no number.
QString Input::withoutThousands(const QString &number)
{
    static const QRegularExpression grouped(R"(\A-?\d{1,3}(,\d{3})+(\.\d*)?\z)");
    return grouped.match(number).hasMatch() ? StringLib::removeComma(number) : number;
}

// The menu of values

void Input::openPopup()
{
    const auto *attrib = getAttrib<InputAttrib>();
    if (isBindedPopup()) {
        Entry::openPopup();
        return;
    }
    if (!attrib || attrib->getMenuList().getCount() == 0 || !screen())
        return;
    resignAtom(nullptr);
    if (!select())
        return;
    m_pMenu = screenView()->add<SimplePopupView>(SimplePopupView::getDialogViewDefaultRect());
    m_pMenu->setTitle(attrib->getTitle().isEmpty() ? plat::Bundle::text("Input_choose") : attrib->getTitle(), "");
    m_pMenu->setList(attrib->getMenuList().toStringList());
    m_pMenu->setDelegate(this);
}

void Input::selectedSimplePopupRow(int row)
{
    const auto *attrib = getAttrib<InputAttrib>();
    if (!attrib || !takesInput())
        return;
    const QString text = attrib->getMenuList().getAt(row);
    changeByUser(enteredText(text));
    raiseEvent(WidgetEvent::PopupEnded, CVarArrayX::arguments({false, text}));
}
