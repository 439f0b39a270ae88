#include "widgets/web/WebAtom.h"

#include "engine/widget/MemberId.h"

const ScriptMember<WebAtom> WebAtom::s_members[] = {
    // short number, id, read, write
    {2, MemberId::Hidden, &WebAtom::get_GdiProperty, &WebAtom::set_GdiProperty},
};

ScriptResult WebAtom::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult WebAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}
