#include "platform/AppEvents.h"

#include "platform/NotBuilt.h"

namespace plat {

void AppEvents::send(const QString &, const QVariantMap &)
{
    notBuilt("AppEvents::send");
}

} // namespace plat
