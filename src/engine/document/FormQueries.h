#pragma once

#include "engine/script/ScriptResult.h"

#include <QMap>
#include <QString>

#include <memory>

class CVarArrayX;
class DocQueryMgr;
class StructDataService;
class VariantX;
class VudirERer;

// The queries that the designer of a form has written into it. Its script runs, reads and changes them.
class FormQueries
{
public:
    explicit FormQueries(VudirERer &document) : m_document(document) {}

    ScriptResult raw_UserDefineSql(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_StructDataQuery(const CVarArrayX &args, VariantX &value);
    void releaseRetainedStructServices();
    void closeDBCursor();

private:
    std::shared_ptr<DocQueryMgr> findQuery(const QString &name) const;
    int run(DocQueryMgr &query, bool commits, const CVarArrayX &args, VariantX &value);
    int executeQuery(DocQueryMgr &query, const CVarArrayX &args, VariantX &value);
    bool modify(const DocQueryMgr &query, const CVarArrayX &args);
    QString textOf(DocQueryMgr &query) const;

    VudirERer &m_document;
    QMap<QString, std::shared_ptr<StructDataService>> m_retainedStructServices; // until their reply is there
};
