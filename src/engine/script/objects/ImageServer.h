#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

#include <QByteArray>

// The script object that holds the bytes of an image or a file.
class ImageServer : public ExeServer
{
public:
    explicit ImageServer(CScriptDoc *document = nullptr);

    bool setLongBinary(const QByteArray &bytes);                     // false for null bytes, which change nothing
    const QByteArray &getLongBinary() const { return m_longBinary; } // null when none are held
    bool loadFormFile(const QString &path);

    void dropServer() override;
    bool isValidServer() override { return true; }
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

private:
    DocumentLink m_pDoc;
    QByteArray m_longBinary;
};
