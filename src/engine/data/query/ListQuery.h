#pragma once

#include <QList>
#include <QStringList>

#include <memory>

class CAtom;
class DataSourceInfo;
class DocQueryMgr;
class VxDataTable;

inline constexpr char NoStatementLine[] = "작업을 수행할 질의문이 없습니다."; // there is no query to run

// The stored query of a form that gives a widget its rows, or its choice of values.
class ListQuery
{
public:
    ListQuery(const CAtom &atom, int sqlIndex, DataSourceInfo *source = nullptr); // without source: the query's own

    bool exists() const { return m_pQuery && m_pSource; }
    const DataSourceInfo *source() const { return m_pSource; }
    bool takesCondition() const; // not when the designer wrote the whole statement
    // With the form's present values. The condition names tables by their full names; typed values stand in it sealed.
    // "": there is no query.
    QString statement(const QString &condition = "") const;
    // Null: there is no query, or it failed.
    std::shared_ptr<VxDataTable> open(const QString &condition = "") const { return run(statement(condition)); }
    std::shared_ptr<VxDataTable> run(const QString &sql) const; // a finished statement, on the same database

    static QList<QStringList> rowsOf(const VxDataTable &table);

private:
    const CAtom &m_atom;
    DocQueryMgr *m_pQuery = nullptr;
    DataSourceInfo *m_pSource = nullptr;
};
