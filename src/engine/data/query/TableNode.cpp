/*
 * Reads, copies and prints a table of a query together with its list of fields. The printed form
 * depends on the statement around it: the mode and the number of tables decide whether an alias
 * follows the name. The owner in front of the name comes from the topmost node, which is asked
 * with this table's database index.
 */
#include "engine/data/query/TableNode.h"

#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/NodeLists.h"
#include "engine/data/query/NodeProperties.h"

#include <algorithm>

void TableNode::serialize(CArchiveX &archive)
{
    SQLNode::serialize(archive);
    m_dbIndex = archive.toInt();
    m_tableIndex = archive.toInt();
    m_tableKind = archive.toInt();
    m_tableTag = archive.toInt();
    m_fieldList = readRecords<FieldNode>(archive, *this);
}

void TableNode::open(const SQLNode &source)
{
    // A source of another type leaves these members alone; the base class still copies its own
    // part.
    if (const auto *table = dynamic_cast<const TableNode *>(&source)) {
        m_dbIndex = table->m_dbIndex;
        m_tableIndex = table->m_tableIndex;
        m_tableKind = table->m_tableKind;
        m_fieldList = copyRecords(table->m_fieldList, *this);
    }
    SQLNode::open(source);
}

QString TableNode::toQuery() const
{
    // The author may have written a statement or a join of his own in place of a name.
    for (const char *word : {"SELECT", "UPDATE", "INSERT", "DELETE", "LEFT JOIN"}) {
        if (m_strText.contains(word))
            return m_strText;
    }
    const int mode = getSqlMode();
    // The range test needs the modes of DBMgrNode to stand in a row from Select to Delete.
    if (m_strText.isEmpty() || mode < DBMgrNode::Select || mode > DBMgrNode::Delete)
        return "";
    const QString name = getDbOwnerName() + m_strText;
    // Only a SELECT over several tables needs aliases: with owner "dbo." the table ORDERS alone
    // gives "dbo.ORDERS", and beside a second table the alias follows after a space.
    return mode == DBMgrNode::Select && getTableCount() > 1 ? name + ' ' + getTableAlias() : name;
}

int TableNode::getMappingFieldIndex(const ListColumn &column) const
{
    const auto field = std::find_if(m_fieldList.begin(), m_fieldList.end(),
                                    [&](const auto &node) { return node->getMappingFieldIndex(column) != -1; });
    // The result is the position in m_fieldList, not the number that the field itself returned; -1
    // if no field matches.
    return field == m_fieldList.end() ? -1 : int(field - m_fieldList.begin());
}

void TableNode::walk(NodeProperties &properties)
{
    SQLNode::walk(properties);
    properties.list("fieldPPList", m_fieldList);
    properties.value("dbIndex", m_dbIndex);
    properties.value("tableIndex", m_tableIndex);
    properties.value("tableKind", m_tableKind);
    properties.value("tableTag", m_tableTag);
}

QString TableNode::getDbOwnerName() const
{
    const auto *query = dynamic_cast<const DBMgrNode *>(moveToTopNode());
    // Without a query at the top nobody can resolve the index, and the name stands without owner.
    return query ? query->getDbOwnerName(m_dbIndex) : "";
}

QString TableNode::getTableAlias() const
{
    return getAliasIntToString(m_tableIndex);
}
