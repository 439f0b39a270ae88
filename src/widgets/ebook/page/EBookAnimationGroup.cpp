/*
 * Passes what is done to the group on to the widgets whose names it has read. The members are
 * looked up anew for each use and not kept. Hiding and disabling go through set_GroupProperty,
 * moving through action, and drawing a hidden group hides its members again. A shared flag,
 * m_bHandingOn, stops the two hiding paths from running in circles when groups contain each other.
 */
#include "widgets/ebook/page/EBookAnimationGroup.h"

#include "engine/animation/AnimationBase.h"
#include "engine/widget/GroupFlag.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/action/Action.h"
#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/page/EBookAnimationGroupAttrib.h"

#include <QScopedValueRollback>

const ScriptMember<EBookAnimationGroup> EBookAnimationGroup::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Hidden, &EBookAnimationGroup::get_GdiProperty, &EBookAnimationGroup::set_GroupProperty},
    {1, MemberId::Disabled, &EBookAnimationGroup::get_GdiProperty, &EBookAnimationGroup::set_GroupProperty},
};

void EBookAnimationGroup::serialize(CArchiveX &archive)
{
    Look::serialize(archive);
    // A count comes first, then that many names.
    for (int left = archive.toCount(); left > 0; --left)
        m_names.append(archive.toStringX());
}

void EBookAnimationGroup::setRunmode()
{
    Look::setRunmode();
    drawItem(); // nobody else draws a hidden widget
}

void EBookAnimationGroup::drawItem()
{
    refresh();
    // This works one way only: a hidden group hides its members, but drawing a visible one does
    // not show them.
    if (m_pAttrib && m_pAttrib->isHidden())
        setGroupAtomsHidden();
    // Each draw tells the members which group they belong to, whether the group is hidden or not.
    for (CAtom *member : getGroupAtoms())
        member->setAtominAnimationGroup(this);
}

// The group's view lies over its members, and would take their touches.
void EBookAnimationGroup::refresh()
{
    if (!m_atomView)
        return;
    m_atomView->setHidden(true);
    m_atomView->takesTouches = false;
}

ScriptResult EBookAnimationGroup::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult EBookAnimationGroup::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult EBookAnimationGroup::action(int id, const CVarArrayX &args, VariantX &value)
{
    // Move is known by its short number 2 and by its id. Other actions are left to the base class.
    if (id != 2 && id != MemberId::Move)
        return Look::action(id, args, value);
    for (CAtom *member : getGroupAtoms())
        member->raw_MoveAtom(args, value);
    return ScriptResult::Done;
}

bool EBookAnimationGroup::isToggleGroup() const
{
    const auto *attrib = getAttrib<EBookAnimationGroupAttrib>();
    return attrib && attrib->ToggleButton();
}

void EBookAnimationGroup::executeToggleButton(Action *button, bool isSelected)
{
    if (!isToggleGroup())
        return;
    for (CAtom *member : getGroupAtoms()) {
        // Members that are no buttons are passed over. With buttons A, B and C, selecting B sets A
        // and C to false and B to true. If isSelected is false, all three end up unselected.
        if (auto *other = dynamic_cast<Action *>(member))
            other->setIsSelected(isSelected && other == button);
    }
}

QList<CAtom *> EBookAnimationGroup::getGroupAtoms()
{
    return AnimationBase::getAnimationTargets(this);
}

void EBookAnimationGroup::setGroupAtomsHidden()
{
    if (m_bHandingOn)
        return;
    // The flag goes back to its old value on leaving, whichever way the function ends.
    const QScopedValueRollback handingOn(m_bHandingOn, true);
    for (CAtom *member : getGroupAtoms()) {
        // The record is changed before the member is drawn, so that the drawing finds the new
        // state.
        if (Attrib *attrib = member->getAttrib())
            attrib->setHidden(true);
        member->refresh();
        member->drawItem();
    }
}

ScriptResult EBookAnimationGroup::set_GroupProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    // If group A holds group B and B holds A, a write to A reaches B, comes back to A and ends
    // here. Done is returned because the outer call is still at work and sets A itself.
    if (m_bHandingOn)
        return ScriptResult::Done;
    const QScopedValueRollback handingOn(m_bHandingOn, true);
    // The members come first and the group's own flag last. A drawItem of this group in the
    // meantime does not hide the members a second time, as the flag is still set.
    for (CAtom *member : getGroupAtoms())
        setGroupFlag(*member, id, args, value);
    return set_GdiProperty(id, args, value);
}
