#pragma once

#include "engine/data/database/DbService.h"
#include "engine/data/database/TransactionX.h"

class HttpLib;

// SQL on a database behind an app server that speaks XML. The server keeps the cursors of each session and form.
class RemoteDbService : public DbService
{
public:
    void setServerUri(const QString &uri) override { m_strServerUri = uri; }
    void setJsessionid(const QString &id) override { m_strJsessionid = id; }
    void setUsesLogin(bool on) { m_bUsesLogin = on; } // the app can ask the user to log in again

    QString openScalar(const QString &sql, DataSourceInfo &source) override;
    std::optional<QStringList> openRow(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> openDataTable(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> openCursor(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> nextCursor(const QString &sql, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> procedure(const QString &name, QList<ProcedureParam> &params,
                                           DataSourceInfo &source) override;
    QByteArray openBlob(const QString &sql, DataSourceInfo &source) override;
    bool execute(const QString &sql, DataSourceInfo &source) override;
    QString executeKey(const QString &sql, DataSourceInfo &source) override;
    bool executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                     const QString &tableName, const QString &fieldName, const QString &whereClause,
                     DataSourceInfo &source) override;
    static bool hasCursor(const QString &modelUID); // the server may hold one for that form
    void closeCursor(DataSourceInfo &source) override;
    bool executeTransactionService(const QString &eventName, DataSourceInfo &source) override;
    std::shared_ptr<VxDataTable> dbBlockSearch(const QString &sql, DataSourceInfo &source, const QString &eventName,
                                               int blockSize) override;
    QString getOpenBlob(const QString &sql, DataSourceInfo &source) override;

protected:
    // What the reads of both kinds of server have in common: a request, its reply, and what the reply says. The null
    // text is a reply that did not come, or an error that the user has been told.
    static constexpr int ServersSize = -1; // of a block. 0: all rows
    virtual QString makeRequest(const QString &sql, const QString &eventName, DataSourceInfo &source,
                                int cursorSize = ServersSize) const;
    virtual QString sendHttpRequest(const QString &request) const;
    QString read(const QString &url, const QString &request) const;
    QString checkRead(const QString &reply, const HttpLib &http) const;
    virtual QString checkServerError(const QString &reply) const; // null after an error
    virtual QString readScalar(const QString &reply) const;
    virtual std::optional<QStringList> readRow(const QString &reply) const;
    virtual std::shared_ptr<VxDataTable> readTable(const QString &reply) const;

    // May end the app.
    void showServerMessage(const QString &message) const;
    void showNotSaved(const HttpLib &http) const; // a write without an answer that one could trust
    static bool isEnded(const QString &reply);    // to the end of a transaction, which may be answered by nothing
    // The parameters as the server left them.
    static void takeParams(QList<ProcedureParam> &params, const VxDataTable *table);

    QString m_strServerUri;
    QString m_strJsessionid = QStringLiteral("");

private:
    std::shared_ptr<VxDataTable> readBlock(const QString &sql, const QString &eventName, DataSourceInfo &source,
                                           int size) const;
    QString address(const QString &service) const;
    QString callerValues() const;
    QString queryUrl() const;
    QString write(const QString &request, DataSourceInfo &source) const;
    QString checkWrite(const QString &reply, const HttpLib &http) const;
    bool tell(TransactionX::Status step, HttpLib &http, DataSourceInfo &source, bool isTold) const;
    bool tellPending(DataSourceInfo &source) const; // false: a write has to wait

    bool m_bUsesLogin = false;
};
