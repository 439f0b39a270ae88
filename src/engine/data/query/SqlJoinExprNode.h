#pragma once

#include "engine/data/query/SqlExpressionNode.h"

#include <QSet>

// Ties tables together by conditions. It gives the part of FROM that holds these tables.
class SqlJoinExprNode : public SqlExpressionNode
{
    STORED_CLASS(SqlJoinExprNode, SqlExpressionNode)
public:
    enum Kind { Inner = 0, LeftOuter, FullOuter };

    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;
    QList<int> indexOfTableArray() const override; // each once
    QStringList getExpressions() const override;
    void walk(NodeProperties &properties) override;

    int getJoinKind() const { return m_nJoinKind; }
    QString joinName() const;
    const NodeList &getConditions() const { return m_conditions; }
    QString getConditionQuery(int index) const;
    bool isFirstJoin() const { return m_bFirstJoin; }
    void setIsFirstJoin(bool first) { m_bFirstJoin = first; }

private:
    struct Tables
    {
        const TableNode *left = nullptr;
        const TableNode *right = nullptr;
    };
    Tables getJoinConditionNode(int index) const;
    QSet<int> tablesOfEarlierJoins() const; // their indexes; a statement names each table once

    int m_nJoinKind = -1;
    NodeList m_conditions;
    bool m_bFirstJoin = false; // the first of its query also names the table that the others are joined to
};
