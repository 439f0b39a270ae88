/*
 * Writes the JOIN part of a statement from a list of conditions, adding a table when the first
 * condition that uses it comes up. Tables of earlier joins in the same query count as placed, so
 * the order of the joins and of their conditions shapes the result. The join has to belong to a
 * query, since table numbers are looked up there.
 */
#include "engine/data/query/SqlJoinExprNode.h"

#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/NodeLists.h"
#include "engine/data/query/NodeProperties.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/data/query/TableNode.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"

void SqlJoinExprNode::serialize(CArchiveX &archive)
{
    SqlExpressionNode::serialize(archive);
    m_nJoinKind = archive.toInt();
    m_conditions = readNodes(archive, *this);
}

void SqlJoinExprNode::open(const SQLNode &source)
{
    if (const auto *join = dynamic_cast<const SqlJoinExprNode *>(&source)) {
        m_nJoinKind = join->m_nJoinKind;
        // The copies are collected apart, so they replace the old conditions instead of joining
        // them.
        NodeList copies;
        for (const auto &condition : join->m_conditions)
            copies.push_back(copyNode<SqlConditionExprNode, SqlExpressionNode>(*condition, *this));
        m_conditions = std::move(copies);
    }
    SqlExpressionNode::open(source);
}

QString SqlJoinExprNode::toQuery() const
{
    if (m_conditions.empty())
        return "";
    // Conditions that name no table at all give nothing to join.
    if (indexOfTable() < 0) {
        VxLog::error(QStringLiteral("테이블선택에 오류가 있거나, 관계설정 순서에 오류가 있습니다."));
        return "";
    }

    QString text;
    QSet<int> placed = tablesOfEarlierJoins();
    // Tells whether the latest JOIN has its ON. With tables from earlier joins it starts as true,
    // so a condition that brings no new table continues their ON with AND.
    bool hasOn = !placed.isEmpty();
    for (int i = 0; i < int(m_conditions.size()); ++i) {
        const Tables tables = getJoinConditionNode(i);
        const auto isNew = [&](const TableNode *table) { return table && !placed.contains(table->getTableIndex()); };
        // In the first join, ⓐID = ⓑID writes table 1 by itself, then JOIN with table 2, then ON
        // a.ID = b.ID. Placing the left table here keeps the loop below from joining it too.
        if (isNew(tables.left) && isNew(tables.right)) {
            if (m_bFirstJoin)
                text += ' ' + tables.left->toQuery() + ' ';
            placed.insert(tables.left->getTableIndex());
        }
        // At most one table is still new here, on either side, so a condition adds no more than
        // one JOIN.
        for (const TableNode *table : {tables.left, tables.right}) {
            if (!isNew(table))
                continue;
            text += " \r\n" + joinName() + ' ' + table->toQuery() + ' ';
            placed.insert(table->getTableIndex());
            hasOn = false;
        }

        QString condition = getConditionQuery(i);
        // hasOn stays as it is, so the next condition with a text can still open the ON.
        if (condition.isEmpty())
            continue;
        // The first condition behind ON has nothing to be tied to.
        if (!hasOn && condition.startsWith("AND "))
            condition.remove(0, 4);
        const bool isTied = condition.startsWith("AND ") || condition.startsWith("OR ");
        text += (!hasOn ? " ON " : isTied ? " " : " AND ") + condition;
        hasOn = true;
    }
    return text;
}

QList<int> SqlJoinExprNode::indexOfTableArray() const
{
    return withoutRepeats(SqlExpressionNode::indexOfTableArray());
}

QStringList SqlJoinExprNode::getExpressions() const
{
    return expressionsIn(m_conditions);
}

void SqlJoinExprNode::walk(NodeProperties &properties)
{
    SqlExpressionNode::walk(properties);
    properties.value("isFirstJoin", m_bFirstJoin);
}

QString SqlJoinExprNode::joinName() const
{
    switch (m_nJoinKind) {
    case Inner:
        return "INNER JOIN";
    case LeftOuter:
        return "LEFT OUTER JOIN";
    default:
        return "FULL OUTER JOIN";
    }
}

QString SqlJoinExprNode::getConditionQuery(int index) const
{
    // The trim takes off the blank in front of the connector; toQuery() looks for "AND " and "OR "
    // at the very start.
    return index >= 0 && index < int(m_conditions.size()) ? StringLib::trimAll(m_conditions[index]->toQuery()) : "";
}

QSet<int> SqlJoinExprNode::tablesOfEarlierJoins() const
{
    QSet<int> indexes;
    const DBMgrNode *query = getRootDBMgrNode();
    for (const auto &node : query ? query->getJoins() : NodeList()) {
        // Joins from this one on do not count, as their tables are not written yet.
        if (node.get() == this)
            break;
        const auto *join = dynamic_cast<const SqlJoinExprNode *>(node.get());
        for (int i = 0; join && i < int(join->m_conditions.size()); ++i) {
            const Tables tables = join->getJoinConditionNode(i);
            for (const TableNode *table : {tables.left, tables.right}) {
                if (table)
                    indexes.insert(table->getTableIndex());
            }
        }
    }
    return indexes;
}

SqlJoinExprNode::Tables SqlJoinExprNode::getJoinConditionNode(int index) const
{
    // The index must be in range here, unlike in getConditionQuery().
    const auto *condition = dynamic_cast<const SqlConditionExprNode *>(m_conditions[index].get());
    const DBMgrNode *query = getRootDBMgrNode();
    if (!condition || !query)
        return {};
    const auto tableOf = [&](const SQLNode *operand) {
        const auto *expression = dynamic_cast<const SqlExpressionNode *>(operand);
        // Only the first table of an operand counts. An operand without one, such as a plain
        // value, gives null, which toQuery() never takes for a new table.
        const int index = expression ? expression->indexOfTable() : -1;
        return index < 0 ? nullptr : query->getTableByTableIndex(index);
    };
    return {tableOf(condition->getFirstOperand()), tableOf(condition->getSecondOperand())};
}
