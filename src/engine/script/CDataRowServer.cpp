/*
 * Answers a script's reads and array calls on a row object with NotHandled, after naming the
 * method to notBuilt().
 */
#include "engine/script/CDataRowServer.h"

#include "platform/NotBuilt.h"

QString CDataRowServer::toString() const
{
    notBuilt("CDataRowServer::toString");
    return {};
}

// The value stays as the caller passed it, so the ScriptResult must be looked at first.
ScriptResult CDataRowServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("CDataRowServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult CDataRowServer::get_Value(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CDataRowServer::get_Value");
    return ScriptResult::NotHandled;
}

ScriptResult CDataRowServer::raw_ArrayFunc(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CDataRowServer::raw_ArrayFunc");
    return ScriptResult::NotHandled;
}
