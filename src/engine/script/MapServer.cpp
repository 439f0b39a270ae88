/*
 * Answers a script's use of a map object: reads, writes and actions return NotHandled, and
 * isValidServer() returns false. Each of these calls passes its own name to notBuilt() first, and
 * none of them stores anything.
 */
#include "engine/script/MapServer.h"

#include "foundation/VariantX.h"
#include "platform/NotBuilt.h"

MapServer::MapServer() {}

MapServer::~MapServer() {}

void MapServer::removeAll()
{
    notBuilt("MapServer::removeAll");
}

void MapServer::dropServer()
{
    notBuilt("MapServer::dropServer");
}

bool MapServer::isValidServer()
{
    notBuilt("MapServer::isValidServer");
    return {};
}

ScriptResult MapServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("MapServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

// The value is not stored, so a later read of the same property also answers NotHandled.
ScriptResult MapServer::setPropertyWith(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("MapServer::setPropertyWith");
    return ScriptResult::NotHandled;
}

ScriptResult MapServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("MapServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}
