#pragma once

#include "engine/data/database/RequestInfo.h"

#include <QByteArray>
#include <QString>
#include <QVariant>

#include <memory>
#include <optional>

class DataSourceInfo;
class VxDataTable;

// One parameter of a stored procedure; the answer of the server comes back in `value`.
struct ProcedureParam
{
    enum Direction { In = 1327, Out = 1328, InOut = 1329 };

    QString name;
    int dataType = 0;
    int dataLength = 0;
    QVariant value;
    int direction = In;
};

// Runs SQL on one kind of database. An object serves one call. A query that finds no rows gives an empty table or row, and
// one that fails gives none.
class DbService
{
public:
    // Answers of executeKey()
    static constexpr QLatin1StringView Failed{"-1"};
    static constexpr QLatin1StringView NoRow{"0"}; // see RequestInfo::needsRow

    virtual ~DbService() = default;

    virtual void setServerUri(const QString &) {}
    virtual void setJsessionid(const QString &) {}
    virtual void setRequestInfo(const RequestInfo &info) { m_requestInfo = info; }

    virtual QString openScalar(const QString &sql, DataSourceInfo &source) = 0;
    virtual std::optional<QStringList> openRow(const QString &sql, DataSourceInfo &source) = 0;
    virtual std::shared_ptr<VxDataTable> openDataTable(const QString &sql, DataSourceInfo &source) = 0;
    virtual std::shared_ptr<VxDataTable> openCursor(const QString &sql, DataSourceInfo &source) = 0;
    virtual std::shared_ptr<VxDataTable> nextCursor(const QString &sql, DataSourceInfo &source) = 0;
    virtual std::shared_ptr<VxDataTable> procedure(const QString &name, QList<ProcedureParam> &params,
                                                   DataSourceInfo &source) = 0;
    virtual QByteArray openBlob(const QString &sql, DataSourceInfo &source) = 0; // null: none
    virtual bool execute(const QString &sql, DataSourceInfo &source) = 0;
    virtual QString executeKey(const QString &sql, DataSourceInfo &source) = 0; // "1", "-1" or the key that was given
    virtual bool executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                             const QString &tableName, const QString &fieldName, const QString &whereClause,
                             DataSourceInfo &source) = 0;
    virtual void closeCursor(DataSourceInfo &source) = 0;
    virtual bool executeTransactionService(const QString &eventName, DataSourceInfo &source) = 0; // false: failed
    virtual std::shared_ptr<VxDataTable> dbBlockSearch(const QString &sql, DataSourceInfo &source,
                                                       const QString &eventName, int blockSize) = 0;
    virtual QString getOpenBlob(const QString &sql, DataSourceInfo &source) = 0; // describes a later load

protected:
    RequestInfo m_requestInfo;
};
