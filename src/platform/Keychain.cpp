/*
 * Logs each call and stores nothing: value() answers an empty array, and set() and remove() report
 * failure with false.
 */
#include "platform/Keychain.h"

#include "platform/NotBuilt.h"

namespace plat {

QByteArray Keychain::value(const QString &, const QString &)
{
    notBuilt("Keychain::value");
    return {};
}

bool Keychain::set(const QByteArray &, const QString &, const QString &)
{
    notBuilt("Keychain::set");
    return {};
}

bool Keychain::remove(const QString &, const QString &)
{
    notBuilt("Keychain::remove");
    return {};
}

} // namespace plat
