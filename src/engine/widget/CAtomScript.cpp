#include "engine/widget/CAtom.h"

#include "platform/NotBuilt.h"

ScriptResult CAtom::getProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::getProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::setProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("CAtom::setProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::action(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::action");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::get_GdiProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::get_GdiProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::set_GdiProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("CAtom::set_GdiProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::get_AtomProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::get_AtomProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::set_AtomProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("CAtom::set_AtomProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::get_RefProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::get_RefProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::set_RefProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("CAtom::set_RefProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::get_BaseProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::get_BaseProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::set_BaseProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("CAtom::set_BaseProperty");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::set_NULL_EX(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("CAtom::set_NULL_EX");
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::raw_MoveAtom(const CVarArrayX &, VariantX &)
{
    notBuilt("CAtom::raw_MoveAtom");
    return ScriptResult::NotHandled;
}

int CAtom::getRealIndex(int) const
{
    notBuilt("CAtom::getRealIndex");
    return {};
}

int CAtom::getRealReturnIndex(int) const
{
    notBuilt("CAtom::getRealReturnIndex");
    return {};
}
