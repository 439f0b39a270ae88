#pragma once

#include "engine/roles/AnimationGroup.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"

// Makes one unit of the widgets that it names: they are animated, hidden, disabled and moved together, and their events
// are its own too. It cannot be seen.
class EBookAnimationGroup : public Look, public AnimationGroup
{
    STORED_CLASS(EBookAnimationGroup, Look)
public:
    void serialize(CArchiveX &archive) override;
    void setRunmode() override;
    void drawItem() override;
    void refresh() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    const QStringList &groupAtomNameListForSerialize() const override { return m_names; }
    bool isToggleGroup() const override;
    void executeToggleButton(Action *button, bool isSelected) override;

private:
    QList<CAtom *> getGroupAtoms();
    void setGroupAtomsHidden();
    ScriptResult set_GroupProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<EBookAnimationGroup> s_members[];
    QStringList m_names;
    bool m_bHandingOn = false; // a group may be a member of itself, or of one of its members
};
