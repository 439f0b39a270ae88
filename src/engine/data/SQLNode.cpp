/*
 * Reports each of these calls through notBuilt and otherwise does nothing: no archive or source
 * node is read, and results are null or 0. A caller of createNode or getRootDBMgrNode has to
 * expect a null pointer.
 */
#include "engine/data/SQLNode.h"

#include "platform/NotBuilt.h"

void SQLNode::serialize(CArchiveX &)
{
    notBuilt("SQLNode::serialize");
}

void SQLNode::open(const SQLNode &)
{
    notBuilt("SQLNode::open");
}

QString SQLNode::toQuery() const
{
    notBuilt("SQLNode::toQuery");
    return {};
}

DBMgrNode *SQLNode::getRootDBMgrNode()
{
    notBuilt("SQLNode::getRootDBMgrNode");
    return {};
}

int SQLNode::getSqlMode() const
{
    notBuilt("SQLNode::getSqlMode");
    return {};
}

int SQLNode::getTableCount() const
{
    notBuilt("SQLNode::getTableCount");
    return {};
}

int SQLNode::getMappingFieldIndex(int) const
{
    notBuilt("SQLNode::getMappingFieldIndex");
    return {};
}

std::unique_ptr<SQLNode> SQLNode::createNode(int)
{
    notBuilt("SQLNode::createNode");
    return {};
}
