#include "widgets/file/FileField.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "foundation/io/Base64.h"
#include "foundation/text/StringLib.h"
#include "platform/screen/Controller.h"

#include <QFile>

QString FileField::appId() const
{
    return appSetting() ? appSetting()->appId() : "";
}

void FileField::select()
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
}

// A list loads the file of each row once.
void FileField::loadFile()
{
    if (getRowScroll() && !m_value.isToLoad())
        return;
    if (getRowScroll() && m_value.travelsWithRecord()) {
        const QString text = getContentString(false);
        m_value.set(StringLib::isBase64String(text) ? Base64::dataWithBase64String(text) : QByteArray(), true);
    } else {
        m_value.set(loadLongData(), true);
    }
    m_value.state().isLoaded = true;
}

QByteArray FileField::contentsOf(const QString &path, QString *error)
{
    QFile file(path);
    const QByteArray bytes = !path.isEmpty() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    if (error)
        *error = file.error() == QFile::NoError ? QStringLiteral("The file is empty") : file.errorString();
    return bytes;
}
