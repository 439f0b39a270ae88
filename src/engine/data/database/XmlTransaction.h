#pragma once

#include "engine/data/database/RequestInfo.h"

class AppSetting;
class DataSourceInfo;

// Makes several writes all or nothing on a server that speaks XML. Its requests carry one statement each, so they stand
// between the same two events as the statements of a script's transaction.
class XmlTransaction
{
public:
    XmlTransaction(AppSetting *appSetting, const RequestInfo &info) : m_pAppSetting(appSetting), m_requestInfo(info) {}
    ~XmlTransaction(); // undoes what is not committed
    Q_DISABLE_COPY(XmlTransaction)

    // False: it failed, and the user has been told.
    [[nodiscard]] bool begin(DataSourceInfo &source); // a transaction that is open there stays its owner's
    [[nodiscard]] bool commit();
    bool holds(const DataSourceInfo &source) const; // what was written there is not committed yet

private:
    bool send(const QString &eventName, DataSourceInfo &source) const;

    AppSetting *m_pAppSetting;
    RequestInfo m_requestInfo;
    QList<DataSourceInfo *> m_openSources;
};
