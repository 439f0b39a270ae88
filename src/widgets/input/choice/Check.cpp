/*
 * Keeps a check box's state in one of three places. With a pair of values the field's text
 * decides; without one the state is a flag, held by the row scroll for a box in a list and by
 * m_bIsChecked elsewhere. Taps and scripts both branch on hasValues() to write to the right place,
 * and isCheckedStatus() reads it back the same way.
 */
#include "widgets/input/choice/Check.h"

#include "engine/data/DBMaster.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "widgets/input/choice/CheckAttrib.h"

void Check::setContentString(const QString &text, bool changeFlag)
{
    // A value from outside ends the default. takeDefault() writes through Choice instead, so as
    // not to pass here.
    m_bHasDefault = false;
    Choice::setContentString(text, changeFlag);
    refresh();
}

bool Check::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Choice::clearContent(isLoadFieldEmpty, isNotClearValue);
    takeDefault();
    return isCleared;
}

void Check::setRunmode()
{
    Choice::setRunmode();
    takeDefault();
}

// Outside lists an empty box counts as unchecked, unless the form asks for an answer.
void Check::takeDefault()
{
    const auto *attrib = getAttrib<CheckAttrib>();
    if (attrib && !isScrollBinded() && getContentString(false).isEmpty()) {
        // With the values "N$Y" an empty box gets "N". The flag is set even when the text stays
        // empty, so that setProperty() can still work the default out again.
        Choice::setContentString(attrib->isSureInput() ? "" : attrib->getValue(false), false);
        m_bHasDefault = true;
    }
    refresh();
}

ScriptResult Check::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const ScriptResult result = Choice::setProperty(id, args, value);
    // Null means that no text was loaded for the field; a loaded text, even an empty one, is kept.
    const bool isLoaded = getDBMaster() && !getDBMaster()->loadedText(getFieldIndex()).isNull();
    // The form asks for an answer now, or no longer.
    if (id == MemberId::NeedsValue && m_bHasDefault && !isLoaded && !isCheckedStatus()) {
        // Emptied first, because takeDefault() leaves a box with a value alone.
        Choice::setContentString("", false);
        takeDefault();
    }
    return result;
}

bool Check::isCheckedStatus() const
{
    const auto *attrib = getAttrib<CheckAttrib>();
    if (!attrib)
        return false;
    if (attrib->hasValues())
        return getContentString(false) == attrib->getValue(true);
    return isScrollBinded() ? getRowScroll()->findCheckBoxStatus(rowIndex(), getProperVar()) : m_bIsChecked;
}

void Check::setStatus(bool checked)
{
    if (isScrollBinded())
        getRowScroll()->addCheckBoxStatus(checked, rowIndex(), getProperVar());
    else
        m_bIsChecked = checked;
    refresh();
}

void Check::setByScript(bool checked)
{
    const auto *attrib = getAttrib<CheckAttrib>();
    if (attrib && attrib->hasValues())
        setContentString(attrib->getValue(checked), true);
    else
        setStatus(checked);
}

bool Check::hitTestEnded(const plat::Fingers &touches)
{
    // isTapped() has to come first, as it also does the work due at the end of every touch. The
    // search and the Click event follow the change, so both meet the new state.
    if (!isTapped(touches) || !select())
        return false;
    const auto *attrib = getAttrib<CheckAttrib>();
    if (attrib && attrib->hasValues())
        changeByUser(attrib->getValue(!isCheckedStatus()));
    else
        setStatus(!isCheckedStatus());
    serialSearch();
    raiseEvent(WidgetEvent::Click);
    return true;
}

QString Check::serialSearchValue() const
{
    // An unchecked box gives no search text, although its field may hold a value such as "N".
    return isCheckedStatus() ? getContentString(true) : "";
}

const char *Check::pictureName(bool checked) const
{
    return checked ? "button_check_on" : "button_check_off";
}
