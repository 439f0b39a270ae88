/*
 * Prints a nested query in parentheses with the alias of this table behind it. The inner query is
 * created while reading or copying. It gets its document only when the text is made, through the
 * topmost node.
 */
#include "engine/data/query/SubSqlTable.h"

#include "engine/data/query/DBMgrNode.h"
#include "foundation/archive/CArchiveX.h"

void SubSqlTable::serialize(CArchiveX &archive)
{
    TableNode::serialize(archive);
    if (!archive.toBoolean())
        return;
    m_linkedDBMgr = std::make_shared<DBMgrNode>();
    const CArchiveX::Level level(archive);
    // Beyond the allowed depth the inner query exists but stays unread.
    if (!level.isTooDeep())
        m_linkedDBMgr->serialize(archive);
}

void SubSqlTable::open(const SQLNode &source)
{
    const auto *table = dynamic_cast<const SubSqlTable *>(&source);
    if (table && table->m_linkedDBMgr) {
        // A fresh node, so that the copy and its source do not share one inner query.
        m_linkedDBMgr = std::make_shared<DBMgrNode>();
        m_linkedDBMgr->open(*table->m_linkedDBMgr);
    }
    TableNode::open(source);
}

QString SubSqlTable::toQuery() const
{
    if (!m_linkedDBMgr)
        return "";
    setLinkedDBMgrParent();
    return '(' + m_linkedDBMgr->toQuery() + ") " + getTableAlias();
}

// The inner query learns from the outermost one which document knows the owners of its tables.
void SubSqlTable::setLinkedDBMgrParent() const
{
    const auto *query = dynamic_cast<const DBMgrNode *>(moveToTopNode());
    if (query && !m_linkedDBMgr->getDocument())
        m_linkedDBMgr->setDocument(query->getDocument());
}
