#include "engine/data/database/DbHandler.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/LocalDbService.h"
#include "engine/data/database/RemoteDbJsonService.h"
#include "engine/data/sql/SqlPieces.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"

namespace {

std::unique_ptr<DbService> serviceFor(const DbHandler &handler, const DataSourceInfo &source, const RequestInfo &info)
{
    std::unique_ptr<DbService> service = handler.getDbService(source);
    service->setRequestInfo(info);
    return service;
}

// Logs the statement and has a service run it; an empty one answers as if nothing was found or done.
template <class Call>
auto run(const DbHandler &handler, const QString &label, const QString &sql, const DataSourceInfo &source,
         const RequestInfo &info, Call call) -> decltype(call(std::declval<DbService &>()))
{
    VxLog::info(label + " - " + loggedSql(sql, source));
    if (sql.isEmpty())
        return {};
    return call(*serviceFor(handler, source, info));
}

} // namespace

std::unique_ptr<DbService> DbHandler::getDbService(const DataSourceInfo &source) const
{
    if (source.isLocalDb())
        return std::make_unique<LocalDbService>();
    std::unique_ptr<RemoteDbService> service;
    if (speaksJson(source))
        service = std::make_unique<RemoteDbJsonService>();
    else
        service = std::make_unique<RemoteDbService>();
    if (m_pAppSetting) {
        HttpLib::checkSessionTimeOut(); // a new login gives another session
        service->setServerUri(m_pAppSetting->serverUri());
        service->setJsessionid(m_pAppSetting->getJsessionid());
        service->setUsesLogin(m_pAppSetting->isUseLogin());
    }
    return service;
}

bool DbHandler::speaksJson(const DataSourceInfo &source) const
{
    return m_pAppSetting && m_pAppSetting->isJSONServer() && !source.isLocalDb();
}

QString DbHandler::openScalar(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(openScalar)", sql, source, info,
               [&](DbService &service) { return service.openScalar(sql, source); });
}

std::optional<QStringList> DbHandler::openRow(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(openRow)", sql, source, info,
               [&](DbService &service) { return service.openRow(sql, source); });
}

std::shared_ptr<VxDataTable> DbHandler::openDataTable(const QString &sql, DataSourceInfo &source,
                                                      const RequestInfo &info)
{
    return run(*this, "Query(openDataTable)", sql, source, info,
               [&](DbService &service) { return service.openDataTable(sql, source); });
}

std::shared_ptr<VxDataTable> DbHandler::openCursor(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(openCursor)", sql, source, info,
               [&](DbService &service) { return service.openCursor(sql, source); });
}

std::shared_ptr<VxDataTable> DbHandler::nextCursor(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(nextCursor)", sql, source, info,
               [&](DbService &service) { return service.nextCursor(sql, source); });
}

std::shared_ptr<VxDataTable> DbHandler::procedure(const QString &name, QList<ProcedureParam> &params,
                                                  DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(procedure)", name, source, info,
               [&](DbService &service) { return service.procedure(name, params, source); });
}

QByteArray DbHandler::openBlob(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(openBlob)", sql, source, info,
               [&](DbService &service) { return service.openBlob(sql, source); });
}

bool DbHandler::execute(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(execute)", sql, source, info,
               [&](DbService &service) { return service.execute(sql, source); });
}

QString DbHandler::executeKey(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    return run(*this, "Query(executeKey)", sql, source, info,
               [&](DbService &service) { return service.executeKey(sql, source); });
}

QStringList DbHandler::executeAll(const QStringList &statements, DataSourceInfo &source, const RequestInfo &info)
{
    if (source.isLocalDb()) {
        for (const QString &sql : statements)
            VxLog::info("Query(executeAll) - " + loggedSql(sql, source));
        LocalDbService file;
        file.setRequestInfo(info);
        return file.executeAll(statements, source);
    }
    QStringList answers;
    for (const QString &sql : statements) {
        const QString answer = executeKey(sql, source, info);
        answers.append(answer.isNull() ? QString(DbService::Failed) : answer);
    }
    return answers;
}

bool DbHandler::executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                            const QString &tableName, const QString &fieldName, const QString &whereClause,
                            DataSourceInfo &source, const RequestInfo &info)
{
    return serviceFor(*this, source, info)
        ->executeBlob(bytes, atomType, varName, dbIndex, tableName, fieldName, whereClause, source);
}

void DbHandler::closeCursor(DataSourceInfo &source, const RequestInfo &info)
{
    // With the session its cursors have ended. The form that closes would ask for a login, only to say so.
    if (m_pAppSetting && m_pAppSetting->isUseLogin() && !source.isLocalDb() && HttpLib::isSessionOver())
        return;
    serviceFor(*this, source, info)->closeCursor(source);
}

bool DbHandler::executeTransactionService(const QString &eventName, DataSourceInfo &source, const RequestInfo &info)
{
    return serviceFor(*this, source, info)->executeTransactionService(eventName, source);
}

std::shared_ptr<VxDataTable> DbHandler::dbBlockSearch(const QString &sql, DataSourceInfo &source,
                                                      const RequestInfo &info, const QString &eventName, int blockSize)
{
    return run(*this, QStringLiteral("Query(%1)[%2]").arg(eventName).arg(blockSize), sql, source, info,
               [&](DbService &service) { return service.dbBlockSearch(sql, source, eventName, blockSize); });
}

QString DbHandler::getOpenBlob(const QString &sql, DataSourceInfo &source, const RequestInfo &info)
{
    const QString query = run(*this, "Query(getOpenBlob)", sql, source, info,
                              [&](DbService &service) { return service.getOpenBlob(sql, source); });
    return query.isNull() ? "" : query;
}
