/*
 * Reads, copies and prints one sort term: the base class supplies the expression, and a single
 * flag decides whether DESC follows it.
 */
#include "engine/data/query/SqlOrderByExprNode.h"

#include "foundation/archive/CArchiveX.h"

void SqlOrderByExprNode::serialize(CArchiveX &archive)
{
    SqlExpressionNode::serialize(archive);
    m_ascOrder = archive.toBoolean();
}

void SqlOrderByExprNode::open(const SQLNode &source)
{
    if (const auto *order = dynamic_cast<const SqlOrderByExprNode *>(&source))
        m_ascOrder = order->m_ascOrder;
    SqlExpressionNode::open(source);
}

QString SqlOrderByExprNode::toQuery() const
{
    const QString text = SqlExpressionNode::toQuery();
    // An empty expression stays empty, so no lone DESC gets into the statement.
    return text.isEmpty() || m_ascOrder ? text : text + " DESC";
}
