#pragma once

#include "engine/data/database/RemoteDbService.h"

#include <QJsonObject>

// SQL on a database behind an app server that speaks JSON. One request carries many statements, with their files, the
// check of a new key and the step of the transaction.
class RemoteDbJsonService : public RemoteDbService
{
public:
    std::shared_ptr<VxDataTable> procedure(const QString &name, QList<ProcedureParam> &params,
                                           DataSourceInfo &source) override;
    QByteArray openBlob(const QString &sql, DataSourceInfo &source) override;
    bool execute(const QString &sql, DataSourceInfo &source) override;
    QString executeKey(const QString &sql, DataSourceInfo &source) override;
    bool executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                     const QString &tableName, const QString &fieldName, const QString &whereClause,
                     DataSourceInfo &source) override;
    bool executeTransactionService(const QString &eventName, DataSourceInfo &source) override;

protected:
    QString makeRequest(const QString &sql, const QString &eventName, DataSourceInfo &source,
                        int cursorSize = ServersSize) const override;
    QString sendHttpRequest(const QString &request) const override;
    QString checkServerError(const QString &reply) const override;
    QString readScalar(const QString &reply) const override;
    std::optional<QStringList> readRow(const QString &reply) const override;
    std::shared_ptr<VxDataTable> readTable(const QString &reply) const override;

private:
    std::optional<QJsonObject> parsed(const QString &reply) const; // each reply once
    QString address(const QString &name, const QString &value, bool hasCaller = true) const;
    // These answer the null text unless the server has done it, else the key of a new record.
    QString write(const QString &sql, DataSourceInfo &source);
    QString send(const QString &request, const QString &control, const QStringList &names = {},
                 const QByteArrayList &files = {}) const;

    mutable QString m_strParsed; // the last reply
    mutable std::optional<QJsonObject> m_parsed;
};
