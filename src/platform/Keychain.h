/*
 * Static access to byte values filed under a service and an account, where the account may be left
 * out.
 */
#pragma once

#include <QByteArray>
#include <QString>

namespace plat {

class Keychain
{
public:
    static QByteArray value(const QString &service, const QString &account = {});
    static bool set(const QByteArray &value, const QString &service, const QString &account = {});
    static bool remove(const QString &service, const QString &account = {});
};

} // namespace plat
