#include "widgets/input/choice/Radio.h"

#include "engine/widget/Events.h"
#include "widgets/input/choice/RadioAttrib.h"

// The group

const QList<CAtom *> &Radio::getGroupList() const
{
    m_groupList.clear();
    for (const WeakPointer<CAtom> &radio : m_oaGroup) {
        if (radio)
            m_groupList << radio;
    }
    return m_groupList;
}

void Radio::setGroupList(const QList<CAtom *> &radios)
{
    m_oaGroup.assign(radios.begin(), radios.end());
}

void Radio::addGroupList(const QList<CAtom *> &radios)
{
    if (m_oaGroup.empty())
        return;
    const QList<CAtom *> all = getGroupList() + radios;
    for (CAtom *atom : all) {
        if (RadioMember *radio = atom->asRadioMember()) {
            radio->setGroupName(m_strGroupName);
            radio->setGroupList(all);
        }
    }
}

void Radio::closeAtom()
{
    m_oaGroup.clear();
}

Radio *Radio::head() const
{
    const QList<CAtom *> &group = getGroupList();
    auto *first = group.isEmpty() ? nullptr : dynamic_cast<Radio *>(group.first());
    return first ? first : const_cast<Radio *>(this);
}

bool Radio::isGroup() const
{
    const auto *attrib = getAttrib<RadioAttrib>();
    return attrib && attrib->isGroup();
}

bool Radio::isNotDefaultValue() const
{
    const auto *attrib = getAttrib<RadioAttrib>();
    return attrib && attrib->isNotDefaultValue();
}

QString Radio::getDispType() const
{
    const auto *attrib = getAttrib<RadioAttrib>();
    return attrib ? attrib->getDispType() : "";
}

void Radio::refreshGroup()
{
    refresh();
    const QList<CAtom *> group = getGroupList();
    for (CAtom *radio : group) {
        if (radio != this)
            radio->refresh();
    }
}

// The value

QString Radio::getContentString(bool includePrefix) const
{
    const Radio *first = head();
    return first == this ? Choice::getContentString(includePrefix) : first->getContentString(includePrefix);
}

void Radio::setContentString(const QString &text, bool changeFlag)
{
    Radio *first = head();
    if (first != this) {
        first->setContentString(text, changeFlag);
        return;
    }
    Choice::setContentString(text, changeFlag);
    refreshGroup();
}

bool Radio::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    if (head() != this)
        return true;
    const bool isCleared = Choice::clearContent(isLoadFieldEmpty, isNotClearValue);
    takeDefault();
    refreshGroup();
    return isCleared;
}

void Radio::setRunmode()
{
    Choice::setRunmode();
    takeDefault();
}

// What a group shows as chosen at first is also what it saves.
void Radio::takeDefault()
{
    if (head() == this && m_bIsChecked && !isScrollBinded() && getContentString(false).isEmpty())
        setContentString(getDispType(), false);
}

bool Radio::isCheckedStatus() const
{
    const QString value = getContentString(false);
    return value.isEmpty() && isScrollBinded() ? m_bIsChecked : !value.isEmpty() && value == getDispType();
}

void Radio::setIsCheckedStatus(bool checked)
{
    m_bIsChecked = checked;
    refresh();
}

// Only another choice takes a choice back.
void Radio::setByScript(bool checked)
{
    if (checked)
        setContentString(getDispType(), true);
}

bool Radio::hitTestEnded(const plat::Fingers &touches)
{
    if (!isTapped(touches) || !select())
        return false;
    if (getContentString(false) != getDispType()) {
        Radio *first = head();
        first->changeByUser(getDispType());
        serialSearch();
    }
    raiseEvent(WidgetEvent::Click);
    return true;
}

QString Radio::serialSearchValue() const
{
    return isCheckedStatus() ? getDispType() : "";
}

const char *Radio::pictureName(bool checked) const
{
    return checked ? "button_radio_on" : "button_radio_off";
}
