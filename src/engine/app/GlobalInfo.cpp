#include "engine/app/GlobalInfo.h"

#include "platform/NotBuilt.h"

QString GlobalInfo::lookupGlobalInfo(const QString &) const
{
    notBuilt("GlobalInfo::lookupGlobalInfo");
    return {};
}

bool GlobalInfo::containsGlobalInfo(const QString &) const
{
    notBuilt("GlobalInfo::containsGlobalInfo");
    return {};
}

void GlobalInfo::addGlobalInfo(const QString &, const QString &)
{
    notBuilt("GlobalInfo::addGlobalInfo");
}
