#pragma once

#include "engine/widget/ActionAttrib.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScriptMember.h"
#include "platform/Button.h"

// The command button of a form. A tap asks for confirmation where the record wants it, runs the script's handler and
// then one built-in action: save, delete, close, search, open a form and others.
class Action : public Label
{
    STORED_CLASS(Action, Label)
public:
    void setRunmode() override;
    void initControl() override;
    void removeControl() override;
    void drawItem() override;
    void refreshControl() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult raw_MoveAtom(const CVarArrayX &args, VariantX &value) override;
    bool courseStudyNext(CAtom *sender) override;

    void onAction(); // a tap on the button
    plat::Button *Button() const { return m_button; }
    bool isAction() const { return m_bIsAction; } // its built-in action runs
    bool isSelected() const { return m_bIsSelected; }
    void setIsSelected(bool selected) { m_bIsSelected = selected; }
    QString getTitle() const;
    int getActionType() const; // -1 without record

private:
    static const ScriptMember<Action> s_members[];
    static const ScriptAction<Action> s_actions[];

    QPointer<plat::Button> m_button;
    bool m_bIsAction = false;
    bool m_bIsSelected = false;
};
