#include "engine/app/ModelLoader.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/script/ScriptServer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/GZipArchive.h"
#include "foundation/io/VxLog.h"

#include <QFile>

std::shared_ptr<VudirERer> ModelLoader::load(const QString &path, const std::shared_ptr<AppSetting> &appSetting)
{
    QByteArray bytes;
    if (appSetting && appSetting->isFolbry()) { // pages of books are not packed
        QFile file(path);
        if (file.open(QIODevice::ReadOnly))
            bytes = file.readAll();
    } else if (FileLib::exists(path)) {
        bytes = GZipArchive::gzipInflate(path);
    }
    if (bytes.isEmpty()) {
        VxLog::error("model not exists - " + path);
        return nullptr;
    }
    CArchiveX archive(bytes);
    archive.serializeVersionMap();
    auto document = makeStored<VudirERer>();
    document->setAppSetting(appSetting);
    document->setFileName(path);
    document->serialize(archive);
    if (document->isReadable())
        return document;
    VxLog::error("The form cannot be read: " + path);
    return nullptr;
}

bool ModelLoader::loadScript(ScriptServer &server, const QString &path)
{
    const QByteArray bytes = FileLib::exists(path) ? GZipArchive::gzipInflate(path) : QByteArray();
    if (bytes.isEmpty()) {
        VxLog::error("script not exists - " + path);
        return false;
    }
    CArchiveX archive(bytes);
    archive.setVersion("__Encoding", 1);
    server.serialize(archive);
    return true;
}
