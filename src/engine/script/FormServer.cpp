/*
 * Answers what scripts ask of a form's objects, in two groups of three: read, write and action,
 * with the object given either by number or by name. The groups don't call each other, and each
 * method names itself to notBuilt() before it returns NotHandled.
 */
#include "engine/script/FormServer.h"

#include "platform/NotBuilt.h"

ScriptResult FormServer::getProperty(int, int, VariantX &)
{
    notBuilt("FormServer::getProperty");
    return ScriptResult::NotHandled;
}

ScriptResult FormServer::setProperty(int, int, const CVarArrayX &, const VariantX &)
{
    notBuilt("FormServer::setProperty");
    return ScriptResult::NotHandled;
}

ScriptResult FormServer::action(int, int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormServer::action");
    return ScriptResult::NotHandled;
}

// An unknown name and a known one get the same answer, as the name is not looked up.
ScriptResult FormServer::getPropertyWithObjName(const QString &, int, VariantX &)
{
    notBuilt("FormServer::getPropertyWithObjName");
    return ScriptResult::NotHandled;
}

ScriptResult FormServer::setPropertyWithObjName(const QString &, int, const CVarArrayX &, const VariantX &)
{
    notBuilt("FormServer::setPropertyWithObjName");
    return ScriptResult::NotHandled;
}

ScriptResult FormServer::actionWithObjName(const QString &, int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormServer::actionWithObjName");
    return ScriptResult::NotHandled;
}
