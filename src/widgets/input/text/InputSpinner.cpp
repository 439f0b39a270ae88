#include "widgets/input/text/InputSpinner.h"

#include "engine/document/VudirERer.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "widgets/input/text/Input.h"
#include "widgets/input/text/InputSpinnerAttrib.h"
#include "widgets/input/text/SpinnerView.h"

namespace {

qint64 wholeNumber(const QString &text)
{
    constexpr double most = 1e15; // far beyond all limits, and with room for a step
    return qint64(qBound(-most, Kiss::toDouble(text), most));
}

} // namespace

void InputSpinner::setContentString(const QString &text, bool changeFlag)
{
    const auto *attrib = getAttrib<InputSpinnerAttrib>();
    if (!attrib || (!text.isEmpty() && !StringLib::isNumber(text)))
        return;
    const QString before = getContentString(false);
    const QString value = text.isEmpty() ? "" : QString::number(attrib->limited(wholeNumber(text)));
    Entry::setContentString(value, changeFlag);
    showValue();
    if (changeFlag && value != before)
        valueChanged();
}

bool InputSpinner::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Entry::clearContent(isLoadFieldEmpty, isNotClearValue);
    showValue();
    return isCleared;
}

// Look

void InputSpinner::initControl()
{
    if (plat::View *shown = control()) { // the user goes on typing or holding a button, at the new place
        shown->setFrame(getRectangle().getRect().normalized());
        refresh();
        return;
    }
    auto *view = makeControl<SpinnerView>();
    if (!view)
        return;
    view->onStep = [this](int way) { step(way); };
    plat::TextBox &number = view->number();
    number.setKeys(plat::TextBox::Digits);
    number.mayBegin = [this] { return select(); };
    number.onBegin = [this] { refresh(); };
    number.onEnd = [this] { endEdit(); };
    number.mayChange = [](int, int, const QString &text) {
        // Without point and comma 7.9 and 7,9 would pass for a whole number.
        return std::ranges::all_of(text, [](QChar key) { return QStringView(u"-.,").contains(key) || key.isDigit(); });
    };
}

void InputSpinner::drawItem()
{
    Entry::drawItem();
    auto *view = control<SpinnerView>();
    const auto *attrib = getAttrib<InputSpinnerAttrib>();
    if (!view || !attrib)
        return;
    drawFrame(isEditing() ? Focused : NoMark);
    const bool isEnabled = !attrib->isDisabled() && !attrib->isReadOnly();
    view->setEnabled(isEnabled);
    view->setColour(isEnabled ? textColour() : QColor(199, 199, 204));
    view->number().setFont(getFont());
    view->number().setColour(textColour());
    if (!isEditing())
        showValue();
}

bool InputSpinner::isEditing() const
{
    const auto *view = control<SpinnerView>();
    return view && plat::TextBox::focused() == &view->number();
}

void InputSpinner::showValue()
{
    if (auto *view = control<SpinnerView>())
        view->number().setText(getContentString(false));
}

// Changes by the user

void InputSpinner::step(int way)
{
    resignAtom(nullptr); // what has been typed counts
    const auto *attrib = getAttrib<InputSpinnerAttrib>();
    if (!attrib || !select() || attrib->isReadOnly())
        return;
    changeByUser(QString::number(wholeNumber(getContentString(false)) + qint64(way) * attrib->getStep()));
}

void InputSpinner::endEdit()
{
    const auto *view = control<SpinnerView>();
    if (!view)
        return;
    const QString text = Input::withoutThousands(view->number().text());
    const bool isWhole = StringLib::isNumber(text) && !text.contains(u'.');
    if (text != getContentString(false) && (isWhole || text.isEmpty()))
        changeByUser(text);
    showValue();
    refresh();
    if (m_objDoc)
        m_objDoc->hideToolbar();
}

// Keyboard

bool InputSpinner::becomeFirstResponder()
{
    auto *view = control<SpinnerView>();
    return view && view->number().focus();
}

bool InputSpinner::resignAtom(CAtom *)
{
    if (auto *view = control<SpinnerView>())
        view->number().leave();
    return true;
}

void InputSpinner::keyboardButton(Button button)
{
    if (button == TextViewDoneAction)
        resignAtom(nullptr);
    else if (button == OpenPopup)
        openPopup();
    else if (button == MoveNextTabAtom) // the tab key
        moveNextTabAtom();
}

void InputSpinner::setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar)
{
    if (auto *view = control<SpinnerView>())
        view->number().setBar(std::move(toolbar));
}
