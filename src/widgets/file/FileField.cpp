#include "widgets/file/FileField.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "foundation/io/Base64.h"
#include "foundation/text/StringLib.h"
#include "platform/screen/Controller.h"

#include <QFile>

bool FileField::isUnread() const
{
    const RowScroll *rows = getRowScroll();
    return rows ? cellFile().isEmpty() && !rows->isImageDeleted(rowIndex(), getScrollIndex()) : m_bNothingLoaded;
}

QString FileField::appId() const
{
    return appSetting() ? appSetting()->appId() : "";
}

void FileField::select()
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
}

bool FileField::travelsWithRecord() const
{
    const AppSetting *setting = appSetting();
    if (!setting || !setting->isJSONServer())
        return false;
    const DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(getDBIndex());
    return !source || !source->isLocalDb();
}

int FileField::saveFile(const QByteArray &bytes)
{
    return m_bNothingLoaded || saveLongData(bytes) ? 0 : -1;
}

QByteArray FileField::cellFile() const
{
    return getRowScroll()->getImageData(rowIndex(), getScrollIndex(), getProperVar(), "");
}

void FileField::loadCellFile()
{
    RowScroll &rows = *getRowScroll();
    const int row = rowIndex(), column = getScrollIndex();
    if (!cellFile().isEmpty() || row >= rows.builtContent() || rows.isImageDeleted(row, column) ||
        rows.isImageMissing(row, column))
        return;
    const QString text = travelsWithRecord() ? getContentString(false) : "";
    const QByteArray sent = StringLib::isBase64String(text) ? Base64::dataWithBase64String(text) : QByteArray();
    rows.setImageData(travelsWithRecord() ? sent : loadLongData(), row, column, true);
}

QByteArray FileField::contentsOf(const QString &path, QString *error)
{
    QFile file(path);
    const QByteArray bytes = !path.isEmpty() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    if (error)
        *error = file.error() == QFile::NoError ? QStringLiteral("The file is empty") : file.errorString();
    return bytes;
}
