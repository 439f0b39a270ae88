/*
 * The opening and the checking method pass their names to notBuilt and answer false. The property
 * and the action method do the same but answer NotHandled, and leave the VariantX they are given
 * unchanged.
 */
#include "engine/script/RSetServer.h"

#include "engine/script/RSetMasterX.h"
#include "platform/NotBuilt.h"

RSetServer::RSetServer() {}

RSetServer::~RSetServer() {}

bool RSetServer::openX(DataSourceInfo *, const QString &, int, AppSetting *)
{
    notBuilt("RSetServer::openX");
    return {};
}

bool RSetServer::isValidServer()
{
    notBuilt("RSetServer::isValidServer");
    return {};
}

ScriptResult RSetServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("RSetServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult RSetServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("RSetServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}
