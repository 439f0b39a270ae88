/*
 * The constructor reads none of its seven arguments, and getModuleKey returns a null QString after
 * calling notBuilt.
 */
#include "engine/data/DataSourceInfo.h"

#include "platform/NotBuilt.h"

DataSourceInfo::DataSourceInfo(const QString &, const QString &, const QString &, const QString &, const QString &, int,
                               int)
{}

QString DataSourceInfo::getModuleKey() const
{
    notBuilt("DataSourceInfo::getModuleKey");
    return {};
}
