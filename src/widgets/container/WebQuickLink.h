/*
 * Declares the group widget, which knows its members by name alone. getGroupAtoms turns the names
 * into widgets at each call, so no pointer to a member is kept.
 */
#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"

// Gathers other widgets into an area that floats over the form. It draws nothing itself.
class WebQuickLink : public Look
{
    STORED_CLASS(WebQuickLink, Look)
public:
    QList<CAtom *> getGroupAtoms() const;

    void serialize(CArchiveX &archive) override;
    void setRunmode() override;
    void drawItem() override;
    void refresh() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    bool isQuickLinkGroup() const override { return true; }

private:
    void moveIntoArea(CAtom &atom);
    ScriptResult set_GroupProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<WebQuickLink> s_members[];
    // May hold names without a widget or names of other groups; getGroupAtoms leaves both out.
    QStringList m_groupAtomNameListForSerialize;
};
