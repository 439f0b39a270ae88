#pragma once

#include <QStringList>

// One turn of dialect-neutral SQL into that of a database. There keywords, types and functions stand as [WORD], styles
// of dates as ?112?, and the owner of a table as _OWNER_ or #DB오너, with (n) behind it for that of the n-th data source.
class QueryStart
{
public:
    QStringList ownerList() const { return m_ownerList; } // of all data sources of the app
    void setOwnerList(const QStringList &owners) { m_ownerList = owners; }
    QString owner() const { return m_strOwner; }
    void setOwner(const QString &owner) { m_strOwner = owner; }

    // "" for a kind of database without dialect.
    QString doMakeQuery(const QString &sql, int dbKind, const QString &owner);
    QString convOwnerInfo(const QString &sql) const;

private:
    QStringList m_ownerList;
    QString m_strOwner; // with its full stop, as in DataSourceInfo
};
