#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

// The script object of a widget that is addressed by its variable name.
class VariableServer : public ExeServer
{
public:
    explicit VariableServer(const QString &properVar = {}) : m_properVar(properVar) {}

    void setDocument(CScriptDoc *document) { m_pDoc = document; }
    const QString &properVar() const { return m_properVar; }

    bool isValidServer() override;
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;
    ScriptResult setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value) override;
    // Serves the built-in function for widget actions; the script's own actions on this object do nothing.
    ScriptResult actionOfWidget(int propertyId, const CVarArrayX &args, VariantX &value);

private:
    bool hasWidget() const; // the form knows the name

    QString m_properVar;
    DocumentLink m_pDoc;
};
