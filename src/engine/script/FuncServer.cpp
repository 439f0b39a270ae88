#include "engine/script/FuncServer.h"

#include "platform/NotBuilt.h"

ScriptResult FuncServer::setPropertyWith(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("FuncServer::setPropertyWith");
    return ScriptResult::NotHandled;
}

ScriptResult FuncServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("FuncServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}
