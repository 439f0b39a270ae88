#include "engine/data/SqlText.h"

#include "engine/data/DataSourceInfo.h"

namespace {

// How two texts that stand side by side become one.
QString joint(const DataSourceInfo &source)
{
    switch (source.getDbKind()) {
    case DataSourceInfo::MsSql:
        return QStringLiteral("'+'");
    case DataSourceInfo::MySql:
        return QStringLiteral("' '");
    default:
        return QStringLiteral("'||'");
    }
}

} // namespace

QString sqlText(const QString &value, const DataSourceInfo *source)
{
    QString text = value;
    if (source && source->getDbKind() == DataSourceInfo::MySql)
        text.replace(u'\\', QLatin1String("\\\\")); // there a backslash escapes what follows
    text.replace(u'\'', QLatin1String("''"));
    if (!source || !(text.contains(QLatin1String("[<")) || text.contains(QLatin1String(">]"))))
        return text;
    // These are the markers around a new key, which the services and servers look for. Cut in two, they are just text.
    return text.replace(QLatin1String("[<"), '[' + joint(*source) + '<')
        .replace(QLatin1String(">]"), '>' + joint(*source) + ']');
}
