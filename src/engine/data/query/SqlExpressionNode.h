#pragma once

#include "engine/data/query/SQLNode.h"

#include <QStringList>

class TableNode;

// A piece of SQL as its author wrote it: a column, a calculation, a value, or the name of a variable.
class SqlExpressionNode : public SQLNode
{
    STORED_CLASS(SqlExpressionNode, SQLNode)
public:
    int indexOfTable() const; // the first table that it names; -1: none
    virtual QList<int> indexOfTableArray() const;
    bool isRelativeTo(const TableNode &table) const;

    virtual QStringList getExpressions() const { return {m_strText}; } // the texts that may name tables

protected:
    static QStringList expressionsIn(const NodeList &nodes);
    static QList<int> withoutRepeats(const QList<int> &numbers);
};
