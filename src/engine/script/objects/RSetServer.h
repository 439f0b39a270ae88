#pragma once

#include "engine/script/objects/ExeServer.h"

class AppSetting;
class DataSourceInfo;
class RSetMasterX;

// The script object of a record set that a database object has opened.
class RSetServer : public ExeServer
{
public:
    RSetServer();
    ~RSetServer() override;

    bool openX(DataSourceInfo *dataSource, const QString &query, int pageSize, AppSetting *appSetting);
    RSetMasterX *getRSetMasterX() const { return m_pRSetX.get(); }

    bool isValidServer() override;
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

private:
    std::unique_ptr<RSetMasterX> m_pRSetX;
};
