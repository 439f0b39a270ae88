#include "engine/script/ScriptServer.h"

#include "platform/NotBuilt.h"

ScriptServer::ScriptServer() {}

ScriptServer::~ScriptServer() {}

void ScriptServer::serialize(CArchiveX &)
{
    notBuilt("ScriptServer::serialize");
}

void ScriptServer::setDocument(CScriptDoc *)
{
    notBuilt("ScriptServer::setDocument");
}

void ScriptServer::setOption(int, bool)
{
    notBuilt("ScriptServer::setOption");
}

bool ScriptServer::initScript(CScriptDoc *)
{
    notBuilt("ScriptServer::initScript");
    return {};
}

bool ScriptServer::executeScript(CScriptDoc *)
{
    notBuilt("ScriptServer::executeScript");
    return {};
}

bool ScriptServer::callMsgHandler(const QString &, const CVarArrayX &, VariantX &)
{
    notBuilt("ScriptServer::callMsgHandler");
    return {};
}

bool ScriptServer::callFunction(const QString &, const CVarArrayX &, VariantX &)
{
    notBuilt("ScriptServer::callFunction");
    return {};
}

bool ScriptServer::isValidServer()
{
    notBuilt("ScriptServer::isValidServer");
    return {};
}

ScriptResult ScriptServer::action(int, int, const CVarArrayX &, VariantX &)
{
    notBuilt("ScriptServer::action");
    return ScriptResult::NotHandled;
}

ScriptResult ScriptServer::actionWithObjName(const QString &, int, const CVarArrayX &, VariantX &)
{
    notBuilt("ScriptServer::actionWithObjName");
    return ScriptResult::NotHandled;
}
