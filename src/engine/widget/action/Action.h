#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/action/ActionAttrib.h"
#include "engine/widget/bases/Label.h"
#include "platform/controls/Button.h"

#include <optional>

// The command button of a form. A tap asks for confirmation where the record wants it, runs the script's handler and
// then one built-in action: save, delete, close, search, open a form and others.
class Action : public Label
{
    STORED_CLASS(Action, Label)
public:
    Action();
    ~Action() override;
    void initControl() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool courseStudyNext(CAtom *sender) override;

    void onAction();        // a tap on the button
    bool takesTaps() const; // it shows, and the user may press it
    plat::Button *Button() const { return control<plat::Button>(); }
    bool isAction() const { return m_bIsAction; } // the built-in action runs
    bool isSelected() const { return m_bIsSelected; }
    void setIsSelected(bool selected);
    void setCourseEnabled(bool enabled); // holds over the record until a script enables or disables the button
    QString getTitle() const;
    int getActionType() const; // -1 without record

    // Actions that need more than the form, such as maps or cameras, by their type. Whoever can do a job sets it here.
    using Job = void (*)(Action &button);
    static void setJob(int type, Job job);

private:
    // The click
    void showMessage(const QString &text);
    void tapped();
    void clickLater(bool isWaiting, bool needsReview = false);
    void endWaiting();
    void lazyOnAction(bool needsReview);
    bool isEnabled() const;
    bool isAccessible() const;

    // Drawing
    void drawBackground(plat::Button &button, const ActionAttrib &attrib);
    void drawIcon(plat::Button &button, const ActionAttrib &attrib);

    // The built-in actions
    void runCommand(int type);
    void runJob(int type);
    void onReturnParent();
    int onSaveOrDelete(int type, const std::function<void()> &failed = {});
    int onFormView();
    void onChartProc();
    void onBrowseFilter();
    bool atomExcute();
    bool onActionCourseStudy();

    // Scripts
    ScriptResult get_ButtonProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ButtonProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_SaveDB(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_DeleteDB(const CVarArrayX &args, VariantX &value);
    ScriptResult writeDB(int type, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Close(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Action(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult setFocusPosition(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Action> s_members[];
    static const ScriptAction<Action> s_actions[];

    bool m_bIsAction = false;
    bool m_bIsSelected = false;
    std::optional<bool> m_bCourseEnabled;
    int m_nWaiting = 0;             // taps that still show the busy indicator
    bool m_bMayBeDoubleTap = false; // another tap now would belong to the last one
};
