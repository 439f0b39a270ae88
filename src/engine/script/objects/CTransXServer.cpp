#include "engine/script/objects/CTransXServer.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/document/CScriptDoc.h"
#include "engine/script/objects/DBServer.h"

namespace {

enum Transaction { Begin = 227, Commit = 228, RollBack = 229 };

} // namespace

CTransXServer::CTransXServer(CScriptDoc *document) : m_pDoc(document) {}

CTransXServer::~CTransXServer() = default;

void CTransXServer::setDatabase(const std::shared_ptr<DataSourceInfo> &dataSource)
{
    m_pDatasourceInfo = dataSource;
}

bool CTransXServer::setTransXMgr(const std::shared_ptr<CTransXMgr> &manager)
{
    if (!manager)
        return false;
    m_pTransXMgr = manager;
    return true;
}

void CTransXServer::dropServer()
{
    m_pTransXMgr.reset();
}

bool CTransXServer::isValidServer()
{
    return m_pTransXMgr != nullptr;
}

ScriptResult CTransXServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    switch (propertyId) {
    case 13:
    case Begin:
        return raw_TransXAction(Begin, args, value);
    case 14:
    case Commit:
        return raw_TransXAction(Commit, args, value);
    case 15:
    case RollBack:
        return raw_TransXAction(RollBack, args, value);
    default:
        return ScriptResult::NotServed;
    }
}

ScriptResult CTransXServer::raw_TransXAction(int propertyId, const CVarArrayX &, VariantX &)
{
    const std::shared_ptr<CTransXMgr> manager = m_pTransXMgr;
    if (!manager)
        return ScriptResult::Done;
    if (propertyId == Begin) {
        if (!manager->isOpen()) // begun anew, an open transaction would stay open on the server
            manager->beginTrans();
        return ScriptResult::Done;
    }
    if (propertyId == Commit && manager->commitTrans() && !send(*manager))
        manager->setRefused();
    if (manager->rollBackTrans())
        send(*manager);
    manager->endTrans();
    return ScriptResult::Done;
}

// Tells the server on which the first write of the transaction ran.
bool CTransXServer::send(const CTransXMgr &manager) const
{
    AppSetting *setting = m_pDoc ? m_pDoc->appSetting() : nullptr;
    if (!setting)
        return false;
    std::shared_ptr<DataSourceInfo> target = m_pDatasourceInfo;
    for (const std::shared_ptr<DataSourceInfo> &source : setting->getDataSourceInfoList()) {
        const QString key = manager.getTransactionModulKey(); // as the server knows it
        if (!target && source && (source->getModuleKeyRaw() == key || source->getModuleKey() == key))
            target = source;
    }
    return target && DbHandler(setting).executeTransactionService(manager.getTransactionStatusString(), *target,
                                                                  DBServer::requestInfo(m_pDoc.get(), ""));
}
