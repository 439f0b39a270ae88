#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

// The script object of a form: hands every call to the form's document.
class FormServer : public ExeServer
{
public:
    explicit FormServer(CScriptDoc *document = nullptr) : m_pDoc(document) {}

    void setDocument(CScriptDoc *document) { m_pDoc = document; }
    CScriptDoc *getDocument() const { return m_pDoc.get(); } // null once the document is closed

    bool isValidServer() override { return bool(m_pDoc); }
    ScriptResult getProperty(int objectIndex, int propertyId, VariantX &value) override;
    ScriptResult setProperty(int objectIndex, int propertyId, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value) override;
    ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value) override;
    ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                        const VariantX &value) override;
    ScriptResult actionWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                   VariantX &value) override;

private:
    DocumentLink m_pDoc;
};
