#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

class FormServer;

// The script object behind a field name: a column of one of the form's stored query results.
class FieldServer : public ExeServer
{
public:
    explicit FieldServer(const QString &fieldName) : m_strFieldName(fieldName) {}

    using ExeServer::initialize;
    bool initialize(const FormServer *form); // false when the form has no document
    const QString &fieldName() const { return m_strFieldName; }
    CScriptDoc *doc() const { return m_pDoc.get(); }

    void dropServer() override;
    bool isValidServer() override;
    ScriptResult action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value) override;

private:
    QString m_strFieldName;
    DocumentLink m_pDoc;
};
