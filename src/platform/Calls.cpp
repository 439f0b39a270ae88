/*
 * Logs each call through notBuilt() and schedules nothing: the functions given to every() and
 * hear() are dropped without being run.
 */
#include "platform/Calls.h"

#include "platform/NotBuilt.h"

namespace plat {

void Calls::every(double, std::function<void()>, const QString &, bool)
{
    notBuilt("Calls::every");
}

void Calls::hear(const QString &, std::function<void(const QVariantMap &)>)
{
    notBuilt("Calls::hear");
}

void Calls::cancel(const QString &)
{
    notBuilt("Calls::cancel");
}

void Calls::cancelAll()
{
    notBuilt("Calls::cancelAll");
}

} // namespace plat
