/*
 * Builds the SQL of one comparison from up to three operands, each an expression or a nested
 * query. toQuery() takes the operands' texts from textOf(), joins them by the operator in
 * compared() and lets connected() put AND or OR in front. Whoever places a condition first has to
 * take that connector off again.
 */
#include "engine/data/query/SqlConditionExprNode.h"

#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/NodeLists.h"

void SqlConditionExprNode::serialize(CArchiveX &archive)
{
    SqlExpressionNode::serialize(archive);
    m_nAndOr = archive.toInt();
    m_nOperator = archive.toInt();
    // A flag in front of each operand tells whether one follows, so the order of these reads must
    // stay as it is.
    for (auto *operand : {&m_firstOperand, &m_secondOperand, &m_thirdOperand})
        *operand = archive.toBoolean() ? readNode(archive, *this) : nullptr;
}

void SqlConditionExprNode::open(const SQLNode &source)
{
    if (const auto *condition = dynamic_cast<const SqlConditionExprNode *>(&source)) {
        m_nAndOr = condition->m_nAndOr;
        m_nOperator = condition->m_nOperator;
        m_firstOperand = openOperand(condition->m_firstOperand);
        m_secondOperand = openOperand(condition->m_secondOperand);
        m_thirdOperand = openOperand(condition->m_thirdOperand);
    }
    SqlExpressionNode::open(source);
}

QString SqlConditionExprNode::toQuery() const
{
    return connected(
        compared(textOf(m_firstOperand.get()), textOf(m_secondOperand.get()), textOf(m_thirdOperand.get())));
}

QList<int> SqlConditionExprNode::indexOfTableArray() const
{
    // The base class asks the virtual getExpressions(), so the numbers come from the operands, in
    // their order, and not from this node's own text.
    return withoutRepeats(SqlExpressionNode::indexOfTableArray());
}

QStringList SqlConditionExprNode::getExpressions() const
{
    return expressionsIn({m_firstOperand, m_secondOperand, m_thirdOperand});
}

QString SqlConditionExprNode::compared(const QString &first, const QString &second, const QString &third) const
{
    // The order must follow the enum, from Equal to NotEqual.
    static const char *const signs[] = {"=", ">", "<", ">=", "<=", "<>"}; // by operator
    // With only a first operand, that text is the whole condition. Without a first one the result
    // is empty, and connected() then adds no connector either.
    if (first.isEmpty() || second.isEmpty())
        return first;
    // A query has its parentheses already; in a second pair only its first row would count.
    const bool isQuery = dynamic_cast<const DBMgrNode *>(m_secondOperand.get());
    const QString list = isQuery ? second : '(' + second + ')';
    switch (m_nOperator) {
    case Equal:
    case Greater:
    case Less:
    case GreaterEqual:
    case LessEqual:
    case NotEqual:
        return first + ' ' + signs[m_nOperator] + ' ' + second;
    case Between:
        return third.isEmpty() ? first : first + " BETWEEN " + second + " AND " + third;
    case In:
        return first + " IN " + list;
    case NotIn:
        return first + " NOT IN " + list;
    case StartsWith:
        // The quotes are added here, so the operand comes without its own: KIM gives LIKE 'KIM%'.
        return first + " LIKE '" + second + "%'";
    case Contains:
        return first + " LIKE '%" + second + "%'";
    default:
        return first;
    }
}

QString SqlConditionExprNode::connected(const QString &comparison) const
{
    const char *connector = m_nAndOr == And ? " AND " : m_nAndOr == Or ? " OR " : "";
    return comparison.isEmpty() ? "" : connector + comparison;
}

QString SqlConditionExprNode::withoutConnector(const QString &conditions)
{
    // The spelling, blanks included, must match what connected() writes.
    for (const char *connector : {" AND ", " OR "}) {
        if (conditions.startsWith(QLatin1String(connector)))
            return conditions.sliced(qstrlen(connector));
    }
    return conditions;
}

std::shared_ptr<SQLNode> SqlConditionExprNode::openOperand(const std::shared_ptr<SQLNode> &source)
{
    return source ? copyNode<DBMgrNode, SqlExpressionNode>(*source, *this) : nullptr;
}

QString SqlConditionExprNode::textOf(const SQLNode *operand) const
{
    if (!operand)
        return "";
    const auto *query = dynamic_cast<const DBMgrNode *>(operand);
    // The text is resolved from this condition, so the tables of its own query decide about
    // aliases. compared() counts on the parentheses around a nested query.
    return query ? '(' + query->toQuery() + ')' : scanTableInfo(operand->getText());
}
