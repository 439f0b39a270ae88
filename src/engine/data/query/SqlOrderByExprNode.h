/*
 * Adds a sort direction to an expression, kept in one flag.
 */
#pragma once

#include "engine/data/query/SqlExpressionNode.h"

// An expression by which rows are sorted.
class SqlOrderByExprNode : public SqlExpressionNode
{
    STORED_CLASS(SqlOrderByExprNode, SqlExpressionNode)
public:
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;

private:
    // False means DESC, also for a node that was never read.
    bool m_ascOrder = false;
};
