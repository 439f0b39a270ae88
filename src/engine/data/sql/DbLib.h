#pragma once

#include <QByteArray>
#include <QString>

class AppSetting;
class DataSourceInfo;

// Turns the dialect-neutral SQL of forms and scripts into that of a data source.
class DbLib
{
public:
    static bool isCommonSql(const QString &sql);
    static QString getDbmsQuery(const QString &sql, const DataSourceInfo &source, AppSetting *appSetting);
    static QByteArray getBlob(const QString &field, const QString &table, const QString &where, DataSourceInfo &source,
                              AppSetting *appSetting);
};
