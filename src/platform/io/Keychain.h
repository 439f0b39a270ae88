#pragma once

#include <QByteArray>
#include <QString>

namespace plat {

// Secrets of the app, in a file that only the user of the computer may read.
class Keychain
{
public:
    static QByteArray value(const QString &service, const QString &account = {});
    static bool set(const QByteArray &value, const QString &service, const QString &account = {});
    static bool remove(const QString &service, const QString &account = {}); // true also when there was none
};

} // namespace plat
