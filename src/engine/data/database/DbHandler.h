#pragma once

#include "engine/data/database/DbService.h"

class AppSetting;

// The one door through which forms, widgets and scripts run SQL: picks the service that suits the data source.
class DbHandler
{
public:
    explicit DbHandler(AppSetting *appSetting) : m_pAppSetting(appSetting) {}

    std::unique_ptr<DbService> getDbService(const DataSourceInfo &source) const;
    bool speaksJson(const DataSourceInfo &source) const; // its server takes the files of a record with the statement

    QString openScalar(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    std::optional<QStringList> openRow(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    std::shared_ptr<VxDataTable> openDataTable(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    std::shared_ptr<VxDataTable> openCursor(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    std::shared_ptr<VxDataTable> nextCursor(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    std::shared_ptr<VxDataTable> procedure(const QString &name, QList<ProcedureParam> &params, DataSourceInfo &source,
                                           const RequestInfo &info);
    QByteArray openBlob(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    bool execute(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    QString executeKey(const QString &sql, DataSourceInfo &source, const RequestInfo &info);
    // For each statement the answer of executeKey(), never null. The others run when one fails. A file of this device is
    // committed once; a server gets one request for each.
    QStringList executeAll(const QStringList &statements, DataSourceInfo &source, const RequestInfo &info);
    bool executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                     const QString &tableName, const QString &fieldName, const QString &whereClause,
                     DataSourceInfo &source, const RequestInfo &info);
    void closeCursor(DataSourceInfo &source, const RequestInfo &info);
    bool executeTransactionService(const QString &eventName, DataSourceInfo &source, const RequestInfo &info);
    std::shared_ptr<VxDataTable> dbBlockSearch(const QString &sql, DataSourceInfo &source, const RequestInfo &info,
                                               const QString &eventName, int blockSize);
    QString getOpenBlob(const QString &sql, DataSourceInfo &source, const RequestInfo &info);

private:
    AppSetting *m_pAppSetting;
};
