#include "widgets/file/FileField.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "platform/screen/Controller.h"

#include <QFile>

QString FileField::appId() const
{
    return m_objDoc && m_objDoc->appSetting() ? m_objDoc->appSetting()->appId() : "";
}

plat::View *FileField::screenView() const
{
    FormController *form = getUIViewController();
    return form && form->screen() ? form->screen()->view() : nullptr;
}

void FileField::select()
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
}

bool FileField::travelsWithRecord() const
{
    const AppSetting *setting = m_objDoc ? m_objDoc->appSetting() : nullptr;
    if (!setting || !setting->isJSONServer())
        return false;
    const DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(getDBIndex());
    return !source || !source->isLocalDb();
}

int FileField::saveFile(const QByteArray &bytes)
{
    return m_bNothingLoaded || saveLongData(bytes) ? 0 : -1;
}

QByteArray FileField::contentsOf(const QString &path, QString *error)
{
    QFile file(path);
    const QByteArray bytes = !path.isEmpty() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    if (error)
        *error = file.error() == QFile::NoError ? QStringLiteral("The file is empty") : file.errorString();
    return bytes;
}
