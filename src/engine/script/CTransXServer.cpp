/*
 * Answers a script's transaction requests with NotHandled and reports the object as not valid,
 * naming each method to notBuilt(). Neither the data source nor the transaction manager is kept.
 */
#include "engine/script/CTransXServer.h"

#include "platform/NotBuilt.h"

CTransXServer::CTransXServer(CScriptDoc *) {}

CTransXServer::~CTransXServer() {}

// The shared pointer comes by reference and is not copied, so the caller's share alone decides how
// long the data source lives.
void CTransXServer::setDatabase(const std::shared_ptr<DataSourceInfo> &)
{
    notBuilt("CTransXServer::setDatabase");
}

// False means that the manager was not taken over.
bool CTransXServer::setTransXMgr(const std::shared_ptr<CTransXMgr> &)
{
    notBuilt("CTransXServer::setTransXMgr");
    return {};
}

void CTransXServer::dropServer()
{
    notBuilt("CTransXServer::dropServer");
}

bool CTransXServer::isValidServer()
{
    notBuilt("CTransXServer::isValidServer");
    return {};
}

ScriptResult CTransXServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CTransXServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult CTransXServer::raw_TransXAction(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CTransXServer::raw_TransXAction");
    return ScriptResult::NotHandled;
}
