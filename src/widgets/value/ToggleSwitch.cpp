#include "widgets/value/ToggleSwitch.h"

#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Switch.h"
#include "widgets/value/ToggleSwitchAttrib.h"

namespace {

constexpr int ItemId = 436;                             // a switch has no items: a write only checks its argument
constexpr int Off = 1191, On = 1192;                    // what scripts call the states
constexpr double NaturalWidth = 51, NaturalHeight = 31; // of a switch, which is stretched to the widget's size

} // namespace

void ToggleSwitch::setContentString(const QString &text, bool changeFlag)
{
    if (!getAttrib<ToggleSwitchAttrib>())
        return;
    Touch::setContentString(text, changeFlag);
    refresh();
}

void ToggleSwitch::initControl()
{
    auto *toggle = makeControl<plat::Switch>();
    if (!toggle)
        return;
    toggle->onChange = [this](plat::Switch &turned) {
        selectTouchedRow(*this);
        setContentString(getRealValue(turned.isOn()), true);
        raiseNestedEvent(WidgetEvent::Click);
        onRunOperate();
    };
}

void ToggleSwitch::drawItem()
{
    Touch::drawItem();
    const auto *attrib = getAttrib<ToggleSwitchAttrib>();
    auto *toggle = control<plat::Switch>();
    if (!attrib || !toggle)
        return;
    const QRectF frame = getRectangle().getRect().normalized(); // scripts change it, also in list rows
    toggle->setPose({.scaleX = frame.width() / NaturalWidth, .scaleY = frame.height() / NaturalHeight});
    toggle->setFrame(frame);
    toggle->takesTouches = !attrib->isDisabled();
    toggle->setTint(attrib->getColorBack().getColor());
    if (toggle->isOn() != isChecked())
        toggle->setOn(isChecked(), true);
}

QString ToggleSwitch::getRealValue(bool isOn) const
{
    const auto *attrib = getAttrib<ToggleSwitchAttrib>();
    return !attrib ? QString("") : isOn ? attrib->onValue() : attrib->offValue();
}

bool ToggleSwitch::isChecked() const
{
    return StringLib::trimRight(getContentString(false)) == getRealValue(true); // a CHAR column adds blanks
}

// Scripts

const ScriptMember<ToggleSwitch> ToggleSwitch::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &ToggleSwitch::get_CheckProperty, &ToggleSwitch::set_CheckProperty},
    {0, MemberId::SelectedData, &ToggleSwitch::get_CheckProperty, &ToggleSwitch::set_CheckProperty},
    {1, MemberId::DataSource, &ToggleSwitch::get_FieldProperty, nullptr},
    {2, MemberId::Table, &ToggleSwitch::get_FieldProperty, nullptr},
    {3, MemberId::Field, &ToggleSwitch::get_FieldProperty, nullptr},
    {4, MemberId::FieldType, &ToggleSwitch::get_FieldProperty, nullptr},
    {5, MemberId::FieldLength, &ToggleSwitch::get_FieldProperty, &ToggleSwitch::set_FieldProperty},
    {6, MemberId::NeedsValue, &ToggleSwitch::get_FieldProperty, &ToggleSwitch::set_FieldProperty},
    {7, MemberId::NeedsValueInRows, &ToggleSwitch::get_FieldProperty, &ToggleSwitch::set_FieldProperty},
    {8, MemberId::InsertMode, &ToggleSwitch::get_FieldProperty, &ToggleSwitch::set_FieldProperty},
    {9, MemberId::Title, &ToggleSwitch::get_LabelProperty, &ToggleSwitch::set_LabelProperty},
    {14, ItemId, nullptr, &ToggleSwitch::set_CheckProperty},
    {15, MemberId::Picture, &ToggleSwitch::get_LabelProperty, &ToggleSwitch::set_LabelProperty},
    {21, MemberId::Hidden, &ToggleSwitch::get_GdiProperty, &ToggleSwitch::set_GdiProperty},
    {22, MemberId::Vanish, &ToggleSwitch::get_GdiProperty, &ToggleSwitch::set_GdiProperty},
    {23, MemberId::Disabled, &ToggleSwitch::get_GdiProperty, &ToggleSwitch::set_GdiProperty},
    {24, MemberId::BackColour, &ToggleSwitch::get_WindowProperty, &ToggleSwitch::set_WindowProperty},
    {25, MemberId::Font, &ToggleSwitch::get_GdiProperty, &ToggleSwitch::set_GdiProperty},
    {26, MemberId::VariableName, &ToggleSwitch::get_RefProperty, nullptr},
    {27, MemberId::ReferenceVariable, &ToggleSwitch::get_RefProperty, &ToggleSwitch::set_RefProperty},
    {29, MemberId::Formula, &ToggleSwitch::get_RefProperty, &ToggleSwitch::set_RefProperty},
    {31, MemberId::Width, &ToggleSwitch::get_AtomProperty, &ToggleSwitch::set_AtomProperty},
    {32, MemberId::Height, &ToggleSwitch::get_AtomProperty, &ToggleSwitch::set_AtomProperty},
    {33, MemberId::Checked, &ToggleSwitch::get_CheckProperty, &ToggleSwitch::set_CheckProperty},
};

const ScriptAction<ToggleSwitch> ToggleSwitch::s_actions[] = {
    {35, MemberId::Move, &ToggleSwitch::raw_MoveAtom},
    {36, MemberId::RunFormulas, &ToggleSwitch::raw_ExecOperate},
    {38, MemberId::RunDatabase, &ToggleSwitch::raw_ExecDB},
    {39, MemberId::Redraw, &ToggleSwitch::raw_LandAction},
};

ScriptResult ToggleSwitch::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult ToggleSwitch::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult ToggleSwitch::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult ToggleSwitch::get_CheckProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (!getAttrib<ToggleSwitchAttrib>())
        return ScriptResult::NoRecord;
    if (id == MemberId::Checked)
        value.setValueWithInt(isChecked() ? On : Off);
    else
        value.setValueWithString(getContentString(true));
    return ScriptResult::Done;
}

ScriptResult ToggleSwitch::set_CheckProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (!getAttrib<ToggleSwitchAttrib>())
        return ScriptResult::NoRecord;
    if (id == ItemId)
        return args.argCount() > 0 && args[1].toInt() > 0 ? ScriptResult::Done : ScriptResult::BadArguments;
    if (id != MemberId::Checked) {
        setContentString(value.toStringX(), true);
        return ScriptResult::Done;
    }
    const int state = value.toInt();
    bool isOn = isChecked();
    if (state == 0 || state == Off)
        isOn = false;
    else if (state == 1 || state == On)
        isOn = true;
    else if (state == -1)
        isOn = !isOn;
    setContentString(getRealValue(isOn), true);
    return ScriptResult::Done;
}
