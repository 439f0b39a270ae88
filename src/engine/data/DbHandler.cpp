/*
 * Each member passes its own name to notBuilt and, where it has a result, hands back what {} makes
 * for the return type. No parameter is named or read, so arguments have no effect on the result
 * and objects passed by reference stay unchanged.
 */
#include "engine/data/DbHandler.h"

#include "platform/NotBuilt.h"

std::unique_ptr<DbService> DbHandler::getDbService(const DataSourceInfo &) const
{
    notBuilt("DbHandler::getDbService");
    // A null unique_ptr, so the caller has to test it before using the service.
    return {};
}

QString DbHandler::openScalar(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::openScalar");
    return {};
}

std::optional<QStringList> DbHandler::openRow(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::openRow");
    // Here {} is an optional without a value, not one that holds an empty list: has_value() is
    // false.
    return {};
}

std::shared_ptr<VxDataTable> DbHandler::openDataTable(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::openDataTable");
    // A null shared_ptr rather than a table without rows; the cursor, procedure and block search
    // members return the same.
    return {};
}

std::shared_ptr<VxDataTable> DbHandler::openCursor(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::openCursor");
    return {};
}

std::shared_ptr<VxDataTable> DbHandler::nextCursor(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::nextCursor");
    return {};
}

std::shared_ptr<VxDataTable> DbHandler::procedure(const QString &, QList<ProcedureParam> &, DataSourceInfo &,
                                                  const RequestInfo &)
{
    notBuilt("DbHandler::procedure");
    // The ProcedureParam list is passed by non-const reference, yet it keeps exactly what the
    // caller put in it.
    return {};
}

QByteArray DbHandler::openBlob(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::openBlob");
    // A null QByteArray, for which isNull() and isEmpty() are both true.
    return {};
}

bool DbHandler::execute(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::execute");
    // For bool, {} means false; executeBlob returns the same.
    return {};
}

QString DbHandler::executeKey(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::executeKey");
    return {};
}

bool DbHandler::executeBlob(const QByteArray &, const QString &, const QString &, int, const QString &, const QString &,
                            const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::executeBlob");
    return {};
}

void DbHandler::closeCursor(DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::closeCursor");
}

void DbHandler::executeTransactionService(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::executeTransactionService");
}

std::shared_ptr<VxDataTable> DbHandler::dbBlockSearch(const QString &, DataSourceInfo &, const RequestInfo &,
                                                      const QString &, int)
{
    notBuilt("DbHandler::dbBlockSearch");
    return {};
}

QString DbHandler::getOpenBlob(const QString &, DataSourceInfo &, const RequestInfo &)
{
    notBuilt("DbHandler::getOpenBlob");
    return {};
}
