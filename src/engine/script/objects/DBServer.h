#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

class AppSetting;
class DataSourceInfo;
struct RequestInfo;

// The script object of a data source: searches, runs statements and transactions, reads and writes images.
class DBServer : public ExeServer
{
public:
    explicit DBServer(CScriptDoc *document);
    ~DBServer() override;

    void setDatabase(const std::shared_ptr<DataSourceInfo> &dataSource);
    static RequestInfo requestInfo(CScriptDoc *document, const QString &atomVar); // who asks

    bool isValidServer() override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

    ScriptResult raw_TransXAction(int propertyId, const CVarArrayX &args, VariantX &value); // 227 to 229

private:
    ScriptResult raw_Search(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_ExecuteSQL(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Image(const CVarArrayX &args, VariantX &value);

    AppSetting *appSetting() const;
    QString statement(const VariantX &argument) const;
    bool executeCommand(const QString &sql);

    DocumentLink m_pDoc;
    std::shared_ptr<DataSourceInfo> m_pDatasourceInfo; // null once closed
};
