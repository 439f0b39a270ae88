#pragma once

#include "widgets/input/Entry.h"

// The base of check boxes and radio buttons: a picture that shows the state, and a title beside it.
class Choice : public Entry
{
    STORED_CLASS(Choice, Entry)
public:
    void setRunmode() override;
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

    virtual bool isCheckedStatus() const = 0;

protected:
    virtual const char *pictureName(bool checked) const = 0;
    virtual void setByScript(bool checked) = 0;

private:
    ScriptResult get_Checked(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Checked(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<Choice> s_members[];
};
