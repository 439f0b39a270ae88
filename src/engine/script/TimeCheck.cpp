/*
 * Both methods only pass their own names to notBuilt; stop returns an empty text.
 */
#include "engine/script/TimeCheck.h"

#include "platform/NotBuilt.h"

void TimeCheck::start()
{
    notBuilt("TimeCheck::start");
}

QString TimeCheck::stop(const QString &) const
{
    notBuilt("TimeCheck::stop");
    return {};
}
