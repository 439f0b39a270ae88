/*
 * All three handlers work alike: they pass their own name to notBuilt and answer NotHandled,
 * without reading an argument or writing to the VariantX that a caller hands in for the result.
 */
#include "engine/script/VariableServer.h"

#include "platform/NotBuilt.h"

ScriptResult VariableServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("VariableServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult VariableServer::setPropertyWith(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("VariableServer::setPropertyWith");
    return ScriptResult::NotHandled;
}

ScriptResult VariableServer::actionOfWidget(const QString &, int, const CVarArrayX &, VariantX &)
{
    notBuilt("VariableServer::actionOfWidget");
    return ScriptResult::NotHandled;
}
