/*
 * Names the called member to notBuilt, then returns false, a null QString or a null QByteArray; no
 * argument is read, so the AppSetting pointer is not dereferenced.
 */
#include "engine/data/DbLib.h"

#include "platform/NotBuilt.h"

bool DbLib::isCommonSql(const QString &)
{
    notBuilt("DbLib::isCommonSql");
    return {};
}

QString DbLib::getDbmsQuery(const QString &, const DataSourceInfo &, AppSetting *)
{
    notBuilt("DbLib::getDbmsQuery");
    return {};
}

QByteArray DbLib::getBlob(const QString &, const QString &, const QString &, DataSourceInfo &, AppSetting *)
{
    notBuilt("DbLib::getBlob");
    return {};
}
