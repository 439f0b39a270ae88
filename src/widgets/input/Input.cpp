/*
 * Keeps the value, the text in the box and the text being typed in step. The stored value is bare,
 * while the box shows it with prefix and thousands commas until it gets the focus, and beginEdit()
 * then puts the plain value there. The box reports back through the callbacks set in
 * initControl(): mayEdit(), beginEdit(), mayChange() for each change, and endEdit(), which stores
 * the entry. m_strBeforeEdit ties them together, as endEdit() compares the box with it to tell
 * whether the user changed something.
 */
#include "widgets/input/Input.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "foundation/CMapStringToStringX.h"
#include "foundation/CVarArrayX.h"
#include "foundation/StringLib.h"
#include "platform/Toolbar.h"
#include "widgets/input/InputAttrib.h"

namespace {

constexpr int FocusGained = 55, FocusLost = 56, NextWidget = 64, RuleChecked = 1544;
constexpr double Across = 8, Down = 4; // points between the text and the border

} // namespace

// The value

QString Input::getContentString(bool includePrefix) const
{
    // The base is asked without the prefix, so that the prefix is added once, here, and an empty
    // value stays empty instead of becoming a lone prefix.
    const QString value = StringLib::trimRight(Entry::getContentString(false));
    return value.isEmpty() ? "" : includePrefix ? getPrefix() + value : value;
}

void Input::setContentString(const QString &text, bool changeFlag)
{
    const Stay stay(this);
    // Read before the write, so that the script is told only when the trimmed value really
    // differs; a write without changeFlag tells it nothing.
    const QString before = getContentString(false);
    const auto *attrib = getAttrib<InputAttrib>();
    QString value = StringLib::nonString(withoutPrefix(text));
    if (attrib && (attrib->getType() == InputScndAttrib::Float || attrib->getType() == InputScndAttrib::Double))
        value = attrib->reCalcProcessPeriod(value);
    Entry::setContentString(value, changeFlag);
    showValue();
    if (changeFlag && getContentString(false) != before)
        valueChanged();
}

bool Input::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Entry::clearContent(isLoadFieldEmpty, isNotClearValue);
    showValue();
    return isCleared;
}

bool Input::loadEnding()
{
    const auto *attrib = getAttrib<InputAttrib>();
    // A null text leaves the value as it is, while an empty one replaces it. Writing through Entry
    // with false keeps a load from being told to the script as a change.
    if (attrib && attrib->getType() == InputScndAttrib::Text) {
        const QString text = loadTextData();
        if (!text.isNull())
            Entry::setContentString(text, false);
    }
    showValue();
    return true;
}

QString Input::getPrefix() const
{
    const auto *attrib = getAttrib<InputAttrib>();
    AppSetting *setting = m_objDoc ? m_objDoc->appSetting() : nullptr;
    return attrib ? attrib->getPrefix(setting ? setting->globalInfo() : nullptr) : "";
}

// Who reads the value with its prefix may write it back so.
QString Input::withoutPrefix(const QString &text) const
{
    const auto *attrib = getAttrib<InputAttrib>();
    const QString prefix = getPrefix();
    // In a number field a text that is already a number keeps its start, even if it equals the
    // prefix: with prefix "00", "007" stays "007" there but becomes "7" in a text field.
    const bool isValue = attrib && attrib->isNumber() && StringLib::isNumber(text);
    return prefix.isEmpty() || isValue || !text.startsWith(prefix) ? text : text.sliced(prefix.size());
}

QString Input::shownText() const
{
    // Unlike getContentString(true), this puts the prefix before an empty value too. Commas are
    // for show and never reach the stored value from here.
    const auto *attrib = getAttrib<InputAttrib>();
    const QString value = getContentString(false);
    const bool isGrouped = attrib && attrib->isComma() && attrib->isNumber() && !value.isEmpty();
    return getPrefix() + (isGrouped ? StringLib::insertComma(value) : value);
}

QString Input::editedText() const
{
    return getContentString(false);
}

// Look

void Input::initControl()
{
    const auto *attrib = getAttrib<InputAttrib>();
    auto *box = attrib ? makeControl<VxInputControl>(attrib->isMultiline()) : nullptr;
    if (!box)
        return;
    // Whole numbers get keys without a decimal point, which agrees with the characters that
    // mayChange() lets through.
    const bool isWhole = attrib->getType() == InputScndAttrib::Int;
    box->setKeys(isWhole              ? plat::TextBox::Digits
                 : attrib->isNumber() ? plat::TextBox::Decimal
                                      : plat::TextBox::Letters);
    box->mayBegin = [this] { return mayEdit(); };
    box->onBegin = [this] { beginEdit(); };
    box->onEnd = [this] { endEdit(); };
    box->mayChange = [this](int from, int length, const QString &text) { return mayChange(from, length, text); };
}

void Input::drawItem()
{
    Entry::drawItem();
    VxInputControl *box = VxTextView();
    const auto *attrib = getAttrib<InputAttrib>();
    if (!box || !attrib)
        return;
    // A missing value outranks the focus: the mark stays until beginEdit() clears m_bIsMissing.
    drawFrame(m_bIsMissing ? Missing : isEditing() ? Focused : NoMark);
    box->setFont(getFont());
    box->setColour(textColour());
    box->setAlign(attrib->alignment());
    box->setPadding({Across, Down, Across + box->roomForMenu(), Down});
    box->setEditable(!attrib->isDisabled() && !attrib->isReadOnly());
    if (!isEditing()) // else it would undo what is being typed
        box->setText(shownText());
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
    // A value set while the user is typing becomes the new starting point. If the box held 5 and a
    // script sets 7, leaving the box with 7 counts as no change in endEdit().
    if (isEditing())
        m_strBeforeEdit = editedText();
    box->setText(isEditing() ? m_strBeforeEdit : shownText());
}

void Input::setRequiredInputBorderColor()
{
    m_bIsMissing = true;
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
    // In this case the box is not told to leave and only the toolbar goes. With any other next
    // widget, or none, the box is left.
    if (nextAtom && nextAtom->isA("LumoMessenger")) { // it writes with the same keyboard
        if (m_objDoc)
            m_objDoc->hideToolbar();
    } else if (VxInputControl *box = VxTextView()) {
        box->leave();
    }
    return true;
}

bool Input::mayEdit()
{
    return select();
}

void Input::beginEdit()
{
    const Stay stay(this);
    m_bIsMissing = false;
    // Swaps the shown text for the plain value and records it in m_strBeforeEdit. This needs the
    // box to have the focus by now, because showValue() asks isEditing().
    showValue();
    refresh();
    raiseEvent(FocusGained);
}

// A number has number keys, a field of the database its length.
bool Input::mayChange(int from, int length, const QString &text)
{
    const auto *attrib = getAttrib<InputAttrib>();
    VxInputControl *box = VxTextView();
    if (!attrib || !box)
        return true;
    // Only the characters are checked, since a number is incomplete while it is typed: "-" must
    // pass, and so does "1-2", which endEdit() sorts out. A deletion brings an empty text and
    // passes.
    if (attrib->isNumber()) {
        const QString keys = attrib->getType() == InputScndAttrib::Int ? "+-,0123456789" : "+-,.0123456789";
        return std::all_of(text.begin(), text.end(), [&](QChar key) { return keys.contains(key); });
    }
    if (attrib->getType() != InputScndAttrib::Char || attrib->getFieldLen() <= 0)
        return true;
    // What is left once the replaced characters are gone: with a field length of 10, 8 characters
    // in the box and 3 of them replaced, 10 - (8 - 3) = 5 may come in. A length of 0 or less sets
    // no limit.
    const qsizetype room = attrib->getFieldLen() - (box->text().size() - length);
    Q_UNUSED(from)
    return text.size() <= room;
}

void Input::endEdit()
{
    const Stay stay(this);
    const auto *attrib = getAttrib<InputAttrib>();
    VxInputControl *box = VxTextView();
    if (!attrib || !box)
        return;
    QString text = box->text();
    // "1,250" becomes "1250". What is still no number, such as "1-2", gives way to the value
    // before the edit and so counts as unchanged; an emptied box is accepted.
    if (attrib->isNumber()) {
        text = StringLib::removeComma(text.trimmed());
        if (!text.isEmpty() && !StringLib::isNumber(text))
            text = m_strBeforeEdit;
    }
    // Settled before checkRule() raises its event, so nothing that follows from the event can
    // alter the answer.
    const bool isChanged = text != m_strBeforeEdit;
    checkRule(text);
    if (isChanged) {
        // The value is stored before nextMovement(), whose load and formulas work from it, and
        // before FocusLost is raised at the end.
        setContentString(text, true);
        nextMovement();
    }
    showValue();
    refresh();
    raiseEvent(FocusLost);
    if (m_objDoc)
        m_objDoc->hideToolbar();
}

void Input::checkRule(const QString &text)
{
    const auto *attrib = getAttrib<InputAttrib>();
    // Relies on endEdit() having checked the record. A broken rule does not hold the value back:
    // endEdit() stores it all the same, and the callback only marks the box.
    if (attrib->getRule().isEmpty())
        return;
    const bool isPassed = attrib->passesRule(text);
    raiseEvent(RuleChecked, CVarArrayX::arguments({isPassed}), [this, isPassed] {
        if (!isPassed)
            setRequiredInputBorderColor();
    });
}

void Input::nextMovement()
{
    const Stay stay(this);
    occurEvent(1);
    // The load comes before the formulas, which may use the fields it fills.
    if (isLoadField())
        onLoadAllField();
    if (m_objDoc)
        onRunOperate(1, 1, true);
}

// The keyboard's toolbar

void Input::setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar)
{
    // Without a box the toolbar is destroyed on return, as this method owns it.
    if (VxInputControl *box = VxTextView())
        box->setBar(std::move(toolbar));
}

void Input::keyboardButton(Button button)
{
    const Stay stay(this);
    switch (button) {
    case MoveNextTabAtom:
        moveNextTabAtom();
        break;
    case TextViewDoneAction:
        resignAtom(nullptr);
        break;
    default:
        break;
    }
}

void Input::moveNextTabAtom()
{
    resignAtom(nullptr);
}
