#include "engine/script/objects/ImageServer.h"

#include "engine/app/AppManager.h"
#include "engine/document/CScriptDoc.h"
#include "foundation/values/CVarArrayX.h"

#include <QFile>

ImageServer::ImageServer(CScriptDoc *document) : m_pDoc(document) {}

bool ImageServer::setLongBinary(const QByteArray &bytes)
{
    if (bytes.isNull())
        return false;
    m_longBinary = bytes;
    return true;
}

bool ImageServer::loadFormFile(const QString &path)
{
    QFile file(path);
    if (!path.isEmpty() && file.open(QIODevice::ReadOnly))
        m_longBinary = "" + file.readAll(); // an empty file gives bytes too
    return !path.isEmpty();
}

void ImageServer::dropServer()
{
    m_longBinary = QByteArray();
}

ScriptResult ImageServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    switch (propertyId) {
    case 1:
    case 202: // size in bytes
        value = int(m_longBinary.size());
        break;
    case 6:
    case 204:
        value = 1004; // the type of an image
        break;
    case 7:
    case 221: // holds a picture
        value = !m_longBinary.isNull();
        break;
    default:
        break;
    }
    return ScriptResult::Done;
}

ScriptResult ImageServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    enum { ReadFile = 1010 };
    switch (propertyId) {
    case 0:
    case 203: // its bytes
        value.setValueWithObject(m_longBinary.isNull() ? QVariant() : QVariant(m_longBinary));
        return ScriptResult::Done;
    case 33:
    case 245: { // read a file
        if (args.argCount() < 2)
            return ScriptResult::BadArguments;
        value = 0;
        const QString path = args[2].toStringX();
        const AppSetting *setting = m_pDoc ? m_pDoc->appSetting() : nullptr;
        if (setting && !path.isEmpty() && args[1].toInt() == ReadFile)
            value = loadFormFile(AppManager::getAbsolutePath(setting->appId(), path));
        return ScriptResult::Done;
    }
    default:
        return ScriptResult::NotServed;
    }
}
