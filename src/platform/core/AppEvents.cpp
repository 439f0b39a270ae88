/*
 * Hands each message to Calls::tell(), which runs its listeners before send() returns.
 */
#include "platform/core/AppEvents.h"

#include "platform/core/Calls.h"

namespace plat {

void AppEvents::send(const QString &name, const QVariantMap &data)
{
    Calls::tell(name, data);
}

} // namespace plat
