#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

class CTransXMgr;
class DataSourceInfo;

// The script object of a form's own transaction.
class CTransXServer : public ExeServer
{
public:
    explicit CTransXServer(CScriptDoc *document = nullptr);
    ~CTransXServer() override;

    void setDatabase(const std::shared_ptr<DataSourceInfo> &dataSource);
    bool setTransXMgr(const std::shared_ptr<CTransXMgr> &manager); // false for null, which changes nothing
    CTransXMgr *getTransXMgr() const { return m_pTransXMgr.get(); }
    const std::shared_ptr<CTransXMgr> &sharedTransXMgr() const { return m_pTransXMgr; }

    void dropServer() override;
    bool isValidServer() override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

    ScriptResult raw_TransXAction(int propertyId, const CVarArrayX &args, VariantX &value);

private:
    bool send(const CTransXMgr &manager) const; // false: the server did not agree

    DocumentLink m_pDoc;
    std::shared_ptr<DataSourceInfo> m_pDatasourceInfo;
    std::shared_ptr<CTransXMgr> m_pTransXMgr;
};
