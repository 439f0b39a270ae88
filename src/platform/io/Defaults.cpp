#include "platform/io/Defaults.h"

#include "platform/core/Device.h"
#include "platform/io/MapFile.h"

#include <QCborValue>
#include <QDebug>

namespace plat {

namespace {

// The values of the file in the present library folder, read once.
struct Store
{
    MapFile file{{}};
    QVariantMap values;

    void save() const
    {
        if (!file.write(values))
            qWarning("The settings cannot be written to %s", qPrintable(file.path()));
    }
};

Store &store()
{
    static Store store;
    const QString path = Device::library() + "/defaults";
    if (store.file.path() != path) {
        store.file = MapFile(path);
        store.values = store.file.read();
    }
    return store;
}

} // namespace

QVariant Defaults::value(const QString &key)
{
    return store().values.value(key);
}

void Defaults::set(const QString &key, const QVariant &value)
{
    // Kept as the file gives it back, so that it has one type before and after a restart.
    store().values.insert(key, QCborValue::fromVariant(value).toVariant());
    store().save();
}

void Defaults::remove(const QString &key)
{
    if (store().values.remove(key))
        store().save();
}

} // namespace plat
