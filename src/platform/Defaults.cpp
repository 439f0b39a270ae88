/*
 * Logs each call and stores nothing: value() answers an invalid QVariant whatever was set before.
 */
#include "platform/Defaults.h"

#include "platform/NotBuilt.h"

namespace plat {

QVariant Defaults::value(const QString &)
{
    notBuilt("Defaults::value");
    return {};
}

void Defaults::set(const QString &, const QVariant &)
{
    notBuilt("Defaults::set");
}

void Defaults::remove(const QString &)
{
    notBuilt("Defaults::remove");
}

} // namespace plat
