#include "platform/io/MapFile.h"

#include "platform/io/SaveFile.h"

#include <QCborMap>
#include <QCborValue>
#include <QDebug>
#include <QFile>

namespace plat {

QVariantMap MapFile::read() const
{
    QFile file(m_strPath);
    if (!file.exists())
        return {};
    if (file.open(QIODevice::ReadOnly)) {
        const QCborValue value = QCborValue::fromCbor(file.readAll());
        if (value.isMap())
            return value.toMap().toVariantMap();
        file.close();
    }
    qWarning("%s cannot be read and starts anew", qPrintable(m_strPath));
    QFile::remove(m_strPath + ".damaged");
    QFile::rename(m_strPath, m_strPath + ".damaged");
    return {};
}

bool MapFile::write(const QVariantMap &map) const
{
    SaveFile file(m_strPath);
    // The permissions come first, before anything secret is in the file.
    if (!file.open(QIODevice::WriteOnly) || !file.setPermissions(QFile::ReadOwner | QFile::WriteOwner))
        return false;
    file.write(QCborValue(QCborMap::fromVariantMap(map)).toCbor());
    return file.commit();
}

} // namespace plat
