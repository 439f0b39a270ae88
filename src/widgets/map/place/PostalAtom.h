#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Land.h"

struct PostalAddress;

// A page in the form on which the user looks for a postal address. It writes what is chosen into three other widgets.
class PostalAtom : public Land
{
    STORED_CLASS(PostalAtom, Land)
public:
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

private:
    void completePostal(const PostalAddress &address);
    ScriptResult get_NoValue(int, const CVarArrayX &, VariantX &) { return ScriptResult::Done; }
    ScriptResult set_NoValue(int, const CVarArrayX &, const VariantX &) { return ScriptResult::Done; }

    static const ScriptMember<PostalAtom> s_members[];
};
