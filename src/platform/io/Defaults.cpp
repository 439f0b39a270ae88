#include "platform/io/Defaults.h"

#include "platform/core/Device.h"
#include "platform/io/MapFile.h"

#include <QDebug>
#include <QFileInfo>

namespace plat {

namespace {

// Read anew each time, since another window of the program may have written it.
MapFile file()
{
    return MapFile(Device::library() + "/defaults");
}

void save(const QVariantMap &values)
{
    if (!file().write(values))
        qWarning("The settings cannot be written to %s", qPrintable(file().path()));
}

} // namespace

QVariant Defaults::value(const QString &key)
{
    return file().read().value(key);
}

void Defaults::set(const QString &key, const QVariant &value)
{
    QVariantMap values = file().read();
    values.insert(key, value);
    save(values);
}

void Defaults::remove(const QString &key)
{
    QVariantMap values = file().read();
    if (values.remove(key))
        save(values);
}

qint64 Defaults::size()
{
    return QFileInfo(file().path()).size();
}

} // namespace plat
