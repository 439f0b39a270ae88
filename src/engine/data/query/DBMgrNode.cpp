/*
 * Turns a tree of query nodes into SQL text. The tree is read from an archive by serialize() or
 * copied from another query by open(); both, like walk(), go through the one table of child lists,
 * s_lists. toQuery() then puts the statement together from clause methods, which ask the nodes of
 * their list for their texts. Unions hold further queries of this same class, so the text is built
 * recursively.
 */
#include "engine/data/query/DBMgrNode.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/NodeLists.h"
#include "engine/data/query/NodeProperties.h"
#include "engine/data/query/ProcedureNode.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/data/query/SqlJoinExprNode.h"
#include "engine/data/query/SqlOrderByExprNode.h"
#include "engine/data/query/SubSqlTable.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/document/QorDoc.h"
#include "foundation/text/StringLib.h"

#include <algorithm>

namespace {

const QString lineEnd = QStringLiteral("\r\n");

QString joined(const SQLNode::NodeList &nodes)
{
    QStringList texts;
    for (const auto &node : nodes)
        texts.append(node->toQuery());
    return texts.join(", ");
}

// Each condition begins with its own AND or OR.
QString conditionsOf(const SQLNode::NodeList &nodes)
{
    QString text;
    for (const auto &node : nodes)
        text += node->toQuery();
    return SqlConditionExprNode::withoutConnector(text);
}

// A clause without content vanishes together with its keyword, so callers can add clauses without
// checking them. The unions pass an empty word, because their text brings its own keywords, and
// need only the line break.
QString clause(const QString &word, const QString &text)
{
    return StringLib::trimAll(text).isEmpty() ? QString() : lineEnd + word + text;
}

// Null for a node of another kind, which callers use to pass over it.
TableNode *tableIn(const std::shared_ptr<SQLNode> &node)
{
    return dynamic_cast<TableNode *>(node.get());
}

} // namespace

// In the order of the archive
const DBMgrNode::ListMember DBMgrNode::s_lists[] = {
    {"tablePPList", &DBMgrNode::m_arTableList, copyNode<SubSqlTable, TableNode>},
    {"joinPPList", &DBMgrNode::m_arJoinList, copyNode<SqlJoinExprNode, SqlExpressionNode>},
    {"wherePPList", &DBMgrNode::m_arWhereList, copyNode<SqlConditionExprNode, SqlExpressionNode>},
    {"groupByPPList", &DBMgrNode::m_arGroupByList, copyNode<SqlExpressionNode>},
    {"havingPPList", &DBMgrNode::m_arHavingList, copyNode<SqlConditionExprNode, SqlExpressionNode>},
    {"orderByPPList", &DBMgrNode::m_arOrderByList, copyNode<SqlOrderByExprNode, SqlExpressionNode>},
    {"unionPPList", &DBMgrNode::m_arUnionList, copyNode<DBMgrNode>},
    {"procedurePPList", &DBMgrNode::m_arProcedureList, copyNode<ProcedureNode>},
};

// The order of the reads is the archive's format: the base part, two booleans, the mode, then the
// lists as s_lists has them. A read moved or left out would shift all that follow.
void DBMgrNode::serialize(CArchiveX &archive)
{
    SQLNode::serialize(archive);
    m_bDistinct = archive.toBoolean();
    m_bUnionAll = archive.toBoolean();
    m_nSqlMode = archive.toInt();
    for (const ListMember &list : s_lists)
        this->*list.nodes = readNodes(archive, *this);
}

// A source that is not a query passes on only what the base class takes over.
void DBMgrNode::open(const SQLNode &source)
{
    if (const auto *query = dynamic_cast<const DBMgrNode *>(&source)) {
        m_bDistinct = query->m_bDistinct;
        m_bUnionAll = query->m_bUnionAll;
        m_nSqlMode = query->m_nSqlMode;
        for (const ListMember &list : s_lists) {
            // Collected apart, so that the present list stays whole until the last copy is made.
            NodeList copies;
            for (const auto &node : query->*list.nodes)
                copies.push_back(list.copy(*node, *this));
            this->*list.nodes = std::move(copies);
        }
        // The order of the tables decides the order of the selected columns, and with it the
        // result of getMappingFieldIndex().
        sortTables();
    }
    SQLNode::open(source);
}

QString DBMgrNode::toQuery() const
{
    if (m_nSqlMode == Insert) {
        QString columns;
        if (const TableNode *table = m_arTableList.empty() ? nullptr : tableIn(m_arTableList.front())) {
            QStringList names;
            for (const auto &field : table->getFields())
                names.append(field->getText());
            columns = table->toQuery() + '(' + names.join(", ") + ')';
        }
        return "INSERT INTO " + columns + lineEnd + getFromQuery();
    }
    if (m_nSqlMode != Select)
        return "";

    // Without a GROUP BY the HAVING conditions are dropped, even if the list has some.
    const QString groupBy = clause("GROUP BY ", getGroupByQuery());
    const QString having = groupBy.isEmpty() ? QString() : clause("HAVING ", getHavingQuery());
    // The unions come before ORDER BY, so that this query's order applies to the combined rows and
    // not just to its own part.
    return (m_bDistinct ? "SELECT DISTINCT " : "SELECT ") + getFieldQuery() + lineEnd + "FROM " + getFromQuery() +
           clause("WHERE ", getWhereQuery()) + groupBy + having + clause("", getUnionQuery()) +
           clause("ORDER BY ", getOrderByQuery());
}

// The position of the column among the fields of all tables, counted in the order in which
// getFieldQuery() lists them. If the first table has 3 fields and the column is at index 1 of the
// second, the result is 3 + 1 = 4. It is -1 when no table has the column.
int DBMgrNode::getMappingFieldIndex(const ListColumn &column) const
{
    int before = 0;
    for (const auto &node : m_arTableList) {
        const int index = node->getMappingFieldIndex(column);
        if (index != -1)
            return before + index;
        if (const TableNode *table = tableIn(node))
            before += int(table->getFields().size());
    }
    return -1;
}

void DBMgrNode::walk(NodeProperties &properties)
{
    SQLNode::walk(properties);
    properties.object("pDoc", m_pDoc);
    properties.value("bDistinct", m_bDistinct);
    properties.value("bUnionAll", m_bUnionAll);
    properties.value("nSqlMode", m_nSqlMode);
    for (const ListMember &list : s_lists)
        properties.list(list.name, this->*list.nodes);
    properties.value("tableAliasMap", m_pTableAliasMap);
}

// A query without a document asks the root query of its parent, which may pass the question
// further up. Without a parent the name is empty.
QString DBMgrNode::getDbOwnerName(int dbIndex) const
{
    if (m_pDoc)
        return m_pDoc->getDbOwner(dbIndex);
    const SQLNode *parent = getParent();
    const DBMgrNode *query = parent ? parent->getRootDBMgrNode() : nullptr;
    return query ? query->getDbOwnerName(dbIndex) : "";
}

// With a duplicate index the first table in the list wins; null means that none has it.
const TableNode *DBMgrNode::getTableByTableIndex(int tableIndex) const
{
    for (const auto &node : m_arTableList) {
        const TableNode *table = tableIn(node);
        if (table && table->getTableIndex() == tableIndex)
            return table;
    }
    return nullptr;
}

// Such a table already stands in the text of a join, so getSelectFromQuery() must not list it
// again.
bool DBMgrNode::isMakingJoinState(const TableNode &table) const
{
    return std::any_of(m_arJoinList.begin(), m_arJoinList.end(), [&](const auto &node) {
        const auto *join = dynamic_cast<const SqlJoinExprNode *>(node.get());
        return join && join->isRelativeTo(table);
    });
}

QString DBMgrNode::getFieldQuery() const
{
    QStringList texts;
    for (const auto &node : m_arTableList) {
        if (const TableNode *table = tableIn(node)) {
            for (const auto &field : table->getFields())
                texts.append(field->toQuery());
        }
    }
    return texts.join(", ");
}

QString DBMgrNode::getFromQuery() const
{
    if (m_nSqlMode == Select)
        return getSelectFromQuery();
    // A write names only the first table of the list, and nothing if that node is not a table.
    const bool isWrite = m_nSqlMode == Insert || m_nSqlMode == Update || m_nSqlMode == Delete;
    const TableNode *table = isWrite && !m_arTableList.empty() ? tableIn(m_arTableList.front()) : nullptr;
    return table ? table->toQuery() : "";
}

// The joins come first, separated by blanks, then the tables outside of them, after commas. With A
// and B joined and C alone, the result is the text of the join followed by ", C".
QString DBMgrNode::getSelectFromQuery() const
{
    QString from = "";
    const auto append = [&](const QString &separator, const QString &text) {
        // An empty text adds no separator either, so no stray comma can get into the clause.
        if (!text.isEmpty())
            from += from.isEmpty() ? text : separator + text;
    };
    // The flag has to be set before the loop below asks the joins for their texts. The method is
    // const, yet it changes this node, since the list holds only pointers.
    if (!m_arJoinList.empty()) {
        if (auto *first = dynamic_cast<SqlJoinExprNode *>(m_arJoinList.front().get()))
            first->setIsFirstJoin(true);
    }
    for (const auto &join : m_arJoinList)
        append(" ", join->toQuery());
    for (const auto &node : m_arTableList) {
        const TableNode *table = tableIn(node);
        if (table && !isMakingJoinState(*table))
            append(", ", table->toQuery());
    }
    return from;
}

QString DBMgrNode::getWhereQuery() const
{
    return conditionsOf(m_arWhereList);
}

QString DBMgrNode::getGroupByQuery() const
{
    return joined(m_arGroupByList);
}

QString DBMgrNode::getHavingQuery() const
{
    return conditionsOf(m_arHavingList);
}

QString DBMgrNode::getOrderByQuery() const
{
    return joined(m_arOrderByList);
}

QString DBMgrNode::getUnionQuery() const
{
    QString text;
    for (size_t i = 0; i < m_arUnionList.size(); ++i) {
        if (i > 0)
            text += lineEnd;
        const auto *query = dynamic_cast<const DBMgrNode *>(m_arUnionList[i].get());
        // The keyword comes from the flag of the query that is added, not from this one. With B
        // marked as union all and C not, the text is UNION ALL B, then UNION C.
        if (query && m_nSqlMode == Select)
            text += (query->getUnionAll() ? "UNION ALL" : "UNION") + lineEnd + query->toQuery();
    }
    return text;
}

// Limits the statement to one block of rows: a start of 40 and a length of 20 append " LIMIT 40,
// 20", which skips 40 rows and returns up to 20.
QString DBMgrNode::addLimitQuery(const QString &sql, int startIndex, int length, const DataSourceInfo &source)
{
    const auto hasLimit = [](const SqlPiece &piece) { // a searched text may hold the word too
        return piece.kind != SqlPiece::Text && piece.text.contains(u"LIMIT");
    };
    // A statement with a limit of its own goes back unchanged, and the start and length are
    // ignored.
    if (std::ranges::any_of(sqlPieces(sql, source.getDbKind()), hasLimit))
        return sql;
    return openEnded(sql, &source) + QStringLiteral(" LIMIT %1, %2").arg(startIndex).arg(length);
}

// What is no table keeps its place, and no table passes it.
void DBMgrNode::sortTables()
{
    // Each unbroken run of tables is sorted by itself. Table indexes 3, 1, then another node X,
    // then 2 become 1, 3, X, 2; the 2 does not move ahead of X. Tables with equal indexes keep
    // their order.
    for (auto begin = m_arTableList.begin(); begin != m_arTableList.end();) {
        // The run ends before the first node that is not a table, so the comparison below never
        // meets a null.
        const auto end = std::find_if_not(begin, m_arTableList.end(), tableIn);
        std::stable_sort(begin, end, [](const auto &a, const auto &b) {
            return tableIn(a)->getTableIndex() < tableIn(b)->getTableIndex();
        });
        // Steps over the node that ended the run, which also moves the loop on when the run was
        // empty. At the end of the list there is nothing to step over.
        begin = end == m_arTableList.end() ? end : end + 1;
    }
}
