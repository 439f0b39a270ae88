#pragma once

#include "engine/data/database/DbService.h"

// SQL on a SQLite file of this device. Each call opens the file, runs its statements and closes it again.
class LocalDbService : public DbService
{
public:
    QStringList executeAll(const QStringList &statements, const DataSourceInfo &source); // see DbHandler

    QString openScalar(const QString &sql, DataSourceInfo &source) override;
    std::optional<QStringList> openRow(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> openDataTable(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> openCursor(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> nextCursor(const QString &, DataSourceInfo &) override { return {}; }
    std::shared_ptr<VxDataTable> procedure(const QString &, QList<ProcedureParam> &, DataSourceInfo &) override
    {
        return {};
    }
    QByteArray openBlob(const QString &sql, DataSourceInfo &source) override;
    bool execute(const QString &sql, DataSourceInfo &source) override;
    QString executeKey(const QString &sql, DataSourceInfo &source) override;
    bool executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                     const QString &tableName, const QString &fieldName, const QString &whereClause,
                     DataSourceInfo &source) override;
    void closeCursor(DataSourceInfo &) override {}
    bool executeTransactionService(const QString &, DataSourceInfo &) override { return true; }
    std::shared_ptr<VxDataTable> dbBlockSearch(const QString &sql, DataSourceInfo &source, const QString &eventName,
                                               int blockSize) override;
    QString getOpenBlob(const QString &, DataSourceInfo &) override { return ""; }
};
