#pragma once

#include <QList>
#include <QStringList>

#include <memory>

class CAtom;
class DataSourceInfo;
class DocQueryMgr;
class VxDataTable;

// The stored query of a form that gives a widget its choice of values.
class ListQuery
{
public:
    ListQuery(const CAtom &atom, int sqlIndex);

    bool exists() const { return m_pQuery && m_pSource; }
    const DataSourceInfo *source() const { return m_pSource; }
    bool takesCondition() const; // not when the designer wrote the whole statement
    // With the form's present values. The condition names tables by their full names; typed values stand in it sealed.
    // Null: there is no query, or it failed.
    std::shared_ptr<VxDataTable> open(const QString &condition = "") const;

    static QList<QStringList> rowsOf(const VxDataTable &table);

private:
    const CAtom &m_atom;
    DocQueryMgr *m_pQuery = nullptr;
    DataSourceInfo *m_pSource = nullptr;
};
