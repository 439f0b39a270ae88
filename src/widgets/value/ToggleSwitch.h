#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"

// A switch that keeps one of two texts in a data field. With any other text it is off.
class ToggleSwitch : public Touch
{
    STORED_CLASS(ToggleSwitch, Touch)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    QString getRealValue(bool isOn) const;
    bool isChecked() const;
    ScriptResult get_CheckProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_CheckProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<ToggleSwitch> s_members[];
    static const ScriptAction<ToggleSwitch> s_actions[];
};
