/*
 * Each of the three handlers passes its own name to notBuilt and answers NotHandled; the arguments
 * are not read, and the VariantX meant for a result stays as the caller left it.
 */
#include "engine/script/VariableMembers.h"

#include "platform/NotBuilt.h"

ScriptResult VariableMembers::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("VariableMembers::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult VariableMembers::setPropertyWithPropertyId(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("VariableMembers::setPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult VariableMembers::actionWithPropetyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("VariableMembers::actionWithPropetyId");
    return ScriptResult::NotHandled;
}
