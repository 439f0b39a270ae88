/*
 * Answers reads and writes of a geographic point's properties with NotHandled, leaving the script
 * value unchanged and naming the method to notBuilt().
 */
#include "engine/script/GeoPointServer.h"

#include "platform/NotBuilt.h"

ScriptResult GeoPointServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("GeoPointServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult GeoPointServer::setPropertyWith(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("GeoPointServer::setPropertyWith");
    return ScriptResult::NotHandled;
}
