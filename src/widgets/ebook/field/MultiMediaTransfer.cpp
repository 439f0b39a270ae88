#include "widgets/ebook/field/MultiMediaTransfer.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/SystemLib.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/ServerImage.h"
#include "foundation/io/VxLog.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "widgets/ebook/field/EBookMultiMediaAttrib.h"
#include "widgets/ebook/field/MultiMediaContent.h"

#include <QFileInfo>

bool MultiMediaTransfer::usesServer() const
{
    const auto *attrib = m_field.getAttrib<EBookMultiMediaAttrib>();
    const AppSetting *setting = m_field.appSetting();
    if (!attrib || !attrib->autoUpLoad || !setting)
        return false;
    const DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(attrib->getDBIndex());
    return !source || !source->isLocalDb();
}

QString MultiMediaTransfer::keepInGallery(const plat::Cameras::Taken &taken) const
{
    const QFileInfo file(QFileInfo(taken.file).fileName().replace(u'\\', u'_'));
    QString path = QString::fromUtf16(MultiMediaContent::Gallery) + file.fileName();
    for (int number = 2; FileLib::exists(fullPath(path)) && !file.fileName().isEmpty();
         ++number) // records may name the file that exists
        path = QStringLiteral("%1%2-%3.%4")
                   .arg(MultiMediaContent::Gallery, file.completeBaseName(), QString::number(number), file.suffix());
    if (!fullPath(path).isEmpty() && QFile::copy(taken.file, fullPath(path)))
        return path;
    VxLog::error(QStringLiteral("%1 cannot keep the picked file").arg(m_field.getProperVar()));
    return "";
}

QString MultiMediaTransfer::takeAsContent(const plat::Cameras::Taken &taken, const QString &folder)
{
    const QString path = keepInGallery(taken);
    if (path.isEmpty() || !usesServer())
        return path;
    if (!m_field.isScrollBinded()) // in a list they may be another row's
        m_uploads.removeIf([](const auto &upload) { return !upload.value().isSaved; });
    const QString name = SystemLib::getUUIDToHash() + u'_' + plat::Device::now().toString("yyyyMMddHHmmss") + u'.' +
                         QFileInfo(taken.file).suffix();
    m_uploads.insert(name, {folder, path, taken.image.isNull() ? fileBytes(path) : plat::png(taken.image)});
    return name;
}

bool MultiMediaTransfer::uploadServer(const QStringList &savedPaths)
{
    bool isComplete = true;
    for (const QString &name : m_uploads.keys()) {
        Upload &upload = m_uploads[name];
        upload.isSaved = upload.isSaved || savedPaths.contains(name);
        const ServerImage::Query query{{"Directory", upload.folder}, {"fileName", name}, {"Kind", "1"}};
        if (!upload.isSaved ||
            ServerImage::uploadSimple(serverUri(), query, "__FILE_" + m_field.getProperVar(), name, upload.bytes)) {
            m_uploads.remove(name);
        } else {
            isComplete = isComplete && !savedPaths.contains(name);
            VxLog::error(QStringLiteral("%1 could not upload %2").arg(m_field.getProperVar(), name));
        }
    }
    return isComplete;
}

QByteArray MultiMediaTransfer::fileBytes(const QString &path) const
{
    QFile file(fullPath(path));
    return QFileInfo(file).isFile() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QByteArray MultiMediaTransfer::picture(const MultiMediaContent &content, int index) const
{
    return fileBytes(localPath(content, index));
}

QByteArray MultiMediaTransfer::pictureOrDownload(const MultiMediaContent &content, int index) const
{
    const QByteArray bytes = picture(content, index);
    const QString address = bytes.isEmpty() ? getDownloadServerURL(content, index) : QString();
    return address.isEmpty() ? bytes
                             : HttpLib().get(address, "", HttpLib::Bytes, {.timeoutInterval = 10}).toByteArray();
}

QString MultiMediaTransfer::clip(const MultiMediaContent &content) const
{
    const QString path = localPath(content, 0);
    const QString address = QFileInfo(fullPath(path)).isFile() ? QString() : getDownloadServerURL(content, 0);
    return address.isEmpty() ? path : address;
}

QString MultiMediaTransfer::fullPath(const QString &path) const
{
    return path.isEmpty() ? "" : m_field.pathInApp(path);
}

QString MultiMediaTransfer::localPath(const MultiMediaContent &content, int index) const
{
    const auto upload = m_uploads.find(content.storedPaths.value(index));
    return upload != m_uploads.end() ? upload->galleryPath : content.mediaFilePath(index);
}

QString MultiMediaTransfer::serverUri() const
{
    const AppSetting *setting = m_field.appSetting();
    const QString server = setting ? setting->serverUri() : QString();
    return server.isEmpty() || server.contains(QLatin1String("://")) ? server : "http://" + server;
}

QString MultiMediaTransfer::getDownloadServerURL(const MultiMediaContent &content, int index) const
{
    const QString name = content.isBarePath ? QString() : content.uploadFileName(index);
    if (!usesServer() || name.isEmpty() || serverUri().isEmpty())
        return "";
    return ServerImage::address(serverUri(), "DownloadSimple.do", {{"filename", content.folder() + u'/' + name}});
}
