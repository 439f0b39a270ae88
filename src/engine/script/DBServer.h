/*
 * Declares the script object that ties a document to a data source. Requests come in by property
 * number with their arguments, and answer through a ScriptResult and the value passed by
 * reference.
 */
#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/ExeServer.h"

// The forward declaration is enough, as the class is only named in references and shared pointers
// here.
class DataSourceInfo;

// The script object of a data source: searches, runs statements and transactions, reads and writes images.
class DBServer : public ExeServer
{
public:
    explicit DBServer(CScriptDoc *document);
    ~DBServer() override;

    void setDatabase(const std::shared_ptr<DataSourceInfo> &dataSource);

    bool isValidServer() override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

    ScriptResult raw_TransXAction(int propertyId, const CVarArrayX &args, VariantX &value);

private:
    ScriptResult raw_Search(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_ExecuteSQL(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Close(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Image(int propertyId, const CVarArrayX &args, VariantX &value);

    // Becomes null when the document goes, so test it before each use.
    DocumentLink m_pDoc;
    // A shared owner: a data source that is set here lives at least as long as this object.
    std::shared_ptr<DataSourceInfo> m_pDatasourceInfo;
};
