#pragma once

#include "widgets/input/choice/Choice.h"

// A check box, whose field holds one of two texts.
class Check : public Choice
{
    STORED_CLASS(Check, Choice)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void setRunmode() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

    bool isCheckedStatus() const override;
    void setCheckedStatusToChecked() { refreshControl(); } // shows the state of the row, or of the value

protected:
    QString serialSearchValue() const override;
    const char *pictureName(bool checked) const override;
    void setByScript(bool checked) override;

private:
    void setStatus(bool checked); // of a box without values
    void takeDefault();

    bool m_bHasDefault = false; // nobody has set the value since
    bool m_bIsChecked = false;  // the state of a box without values that stands in no list
};
