#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Land.h"

// The base of web widgets: scripts can show and hide them.
class WebAtom : public Land
{
    STORED_CLASS(WebAtom, Land)
public:
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

private:
    static const ScriptMember<WebAtom> s_members[];
};
