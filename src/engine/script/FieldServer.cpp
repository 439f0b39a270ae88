/*
 * Answers requests to a form's fields with NotHandled, and false for initialize() and
 * isValidServer(), each after a call of notBuilt().
 */
#include "engine/script/FieldServer.h"

#include "platform/NotBuilt.h"

bool FieldServer::initialize(const FormServer *)
{
    notBuilt("FieldServer::initialize");
    return {};
}

void FieldServer::dropServer()
{
    notBuilt("FieldServer::dropServer");
}

bool FieldServer::isValidServer()
{
    notBuilt("FieldServer::isValidServer");
    return {};
}

ScriptResult FieldServer::action(int, int, const CVarArrayX &, VariantX &)
{
    notBuilt("FieldServer::action");
    return ScriptResult::NotHandled;
}
