/*
 * Sends the begin, commit and rollback events of a group of writes through DbHandler. A list of
 * the sources begun here ties the steps together: begin() adds to it, commit() empties it, and the
 * destructor rolls back what is left.
 */
#include "engine/data/database/XmlTransaction.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"

#include <algorithm>

XmlTransaction::~XmlTransaction()
{
    for (DataSourceInfo *source : std::as_const(m_openSources))
        send("TransactionRollback", *source);
}

bool XmlTransaction::begin(DataSourceInfo &source)
{
    // Several data sources may name one database.
    const bool isOpen = std::ranges::any_of(m_pAppSetting->getDataSourceInfoList(), [&source](const auto &other) {
        return other && other->getModuleKey() == source.getModuleKey() &&
               other->getTransactionStatus() == TransactionX::Started;
    });
    if (isOpen || source.isLocalDb())
        return true;
    m_openSources.append(&source); // the server may begin it even if its answer is lost
    return send("TransactionBegin", source);
}

bool XmlTransaction::commit()
{
    // A source leaves the list only after its commit has succeeded. If the second of three fails,
    // the first stays committed, and the destructor later rolls back the second and third.
    for (; !m_openSources.isEmpty(); m_openSources.removeFirst()) {
        if (!send("TransactionCommit", *m_openSources.first()))
            return false;
    }
    return true;
}

bool XmlTransaction::holds(const DataSourceInfo &source) const
{
    return std::ranges::any_of(
        m_openSources, [&source](DataSourceInfo *open) { return open->getModuleKey() == source.getModuleKey(); });
}

bool XmlTransaction::send(const QString &eventName, DataSourceInfo &source) const
{
    return DbHandler(m_pAppSetting).executeTransactionService(eventName, source, m_requestInfo);
}
