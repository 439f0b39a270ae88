/*
 * Answers requests to a script's image object: loading from bytes or a file returns false, and
 * properties and actions return NotHandled.
 */
#include "engine/script/ImageServer.h"

#include "platform/NotBuilt.h"

ImageServer::ImageServer(CScriptDoc *) {}

// The bytes are not copied, so the caller's array is all there is after the call.
bool ImageServer::setLongBinary(const QByteArray &)
{
    notBuilt("ImageServer::setLongBinary");
    return {};
}

bool ImageServer::loadFormFile(const QString &)
{
    notBuilt("ImageServer::loadFormFile");
    return {};
}

void ImageServer::dropServer()
{
    notBuilt("ImageServer::dropServer");
}

ScriptResult ImageServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("ImageServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult ImageServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("ImageServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}
