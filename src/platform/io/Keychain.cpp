#include "platform/io/Keychain.h"

#include "platform/core/Device.h"
#include "platform/io/MapFile.h"

namespace plat {

namespace {

MapFile file()
{
    return MapFile(Device::library() + "/keychain");
}

QString keyOf(const QString &service, const QString &account)
{
    return service + QChar(u'\0') + account;
}

} // namespace

QByteArray Keychain::value(const QString &service, const QString &account)
{
    return file().read().value(keyOf(service, account)).toByteArray();
}

bool Keychain::set(const QByteArray &value, const QString &service, const QString &account)
{
    QVariantMap secrets = file().read();
    secrets.insert(keyOf(service, account), value);
    return file().write(secrets);
}

bool Keychain::remove(const QString &service, const QString &account)
{
    QVariantMap secrets = file().read();
    return !secrets.remove(keyOf(service, account)) || file().write(secrets);
}

} // namespace plat
