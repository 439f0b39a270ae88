/*
 * Recognises dialect-neutral SQL, has QueryStart translate it, and fetches a blob through
 * DbHandler; nothing is kept between calls.
 */
#include "engine/data/sql/DbLib.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/QueryStart.h"

bool DbLib::isCommonSql(const QString &sql)
{
    // One opening bracket is enough, so a statement with a name such as [Order] counts too.
    return sql.contains(u'[') || sql.contains(QLatin1String("_OWNER_")) || sql.contains(QStringLiteral("#DB오너"));
}

QString DbLib::getDbmsQuery(const QString &sql, const DataSourceInfo &source, AppSetting *appSetting)
{
    QStringList owners;
    if (appSetting)
        for (const auto &other : appSetting->getDataSourceInfoList())
            owners.append(other ? other->owner() : QString());
    QueryStart start;
    start.setOwnerList(owners);
    return start.doMakeQuery(sql, source.getDbKind(), source.owner());
}

QByteArray DbLib::getBlob(const QString &field, const QString &table, const QString &where, DataSourceInfo &source,
                          AppSetting *appSetting)
{
    // One arg() call fills all three places at once, so a "%2" inside a value is not taken for a
    // place.
    const QString sql = QStringLiteral("SELECT %1 FROM %2 WHERE %3").arg(field, table, where);
    return DbHandler(appSetting).openBlob(sql, source, RequestInfo("modelUID", "modelTitle", "atomVar"));
}
