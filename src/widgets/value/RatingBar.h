#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"

// A row of stars that shows the number in a data field and lets the user set it.
class RatingBar : public Touch
{
    STORED_CLASS(RatingBar, Touch)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

private:
    double rating() const;
    ScriptResult get_RatingBarProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_RatingBarProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<RatingBar> s_members[];
};
