#include "engine/data/SqlText.h"

#include "engine/data/DataSourceInfo.h"

QString sqlText(const QString &value, const DataSourceInfo *source)
{
    QString text = value;
    if (source && source->getDbKind() == DataSourceInfo::MySql)
        text.replace(u'\\', QLatin1String("\\\\")); // there a backslash escapes what follows
    return text.replace(u'\'', QLatin1String("''"));
}
