/*
 * Answers reads of a column object with NotHandled and an empty text, after passing the method's
 * name to notBuilt().
 */
#include "engine/script/CDataColServer.h"

#include "platform/NotBuilt.h"

QString CDataColServer::toString() const
{
    notBuilt("CDataColServer::toString");
    return {};
}

ScriptResult CDataColServer::get_Value(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CDataColServer::get_Value");
    return ScriptResult::NotHandled;
}
