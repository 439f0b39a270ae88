#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"

// The base of the widgets that take a value from the user: their members in scripts, their look, and what follows when
// the user changes the value.
class Entry : public Touch
{
    STORED_CLASS(Entry, Touch)
public:
    QString getContentString(bool includePrefix) const override; // without the blanks that fill up a CHAR column
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    void nextMovement(); // what follows a change by the user: the record of a load field, and the formulas

protected:
    virtual QString shownText() const { return getContentString(true); } // the value as the user sees it
    virtual void openPopup();                                            // opens the lookup popup bound to the widget

    bool takesInput() const; // not when it is disabled, hidden or for reading only
    bool select();           // becomes the form's selected widget; false: takes no input, or no longer
    // Does what every widget does when a touch ends, then answers whether the touch was a tap on this widget.
    bool isTapped(const plat::Fingers &touches);
    void changeByUser(const QString &text);
    void valueChanged();    // tells the script
    void moveNextTabAtom(); // ends the edit and hands the focus on

    enum Mark { NoMark, Focused, Missing };
    void drawFrame(Mark mark); // background and border of the control
    QColor textColour() const;

private:
    void focusNextInRow();
    void focusNextInOrder();

    ScriptResult get_Value(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Value(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Focus(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Popup(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Entry> s_members[];
    static const ScriptAction<Entry> s_actions[];

    bool m_bIsTelling = false;
};
