// How a form reads itself from its file.

#include "engine/document/LightDMTView.h"
#include "engine/document/VudirERer.h"
#include "platform/NotBuilt.h"

void VudirERer::serialize(CArchiveX &)
{
    notBuilt("VudirERer::serialize");
}

void VudirERer::onNewDocument()
{
    notBuilt("VudirERer::onNewDocument");
}

void VudirERer::initDocQueryMgr()
{
    notBuilt("VudirERer::initDocQueryMgr");
}

void VudirERer::setInformation2DBMaster(Information *)
{
    notBuilt("VudirERer::setInformation2DBMaster");
}
