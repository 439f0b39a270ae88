/*
 * Passes each member's name to notBuilt; the two query members then return a null QString, and no
 * argument is read.
 */
#include "engine/data/DBMgrNode.h"

#include "platform/NotBuilt.h"

void DBMgrNode::serialize(CArchiveX &)
{
    notBuilt("DBMgrNode::serialize");
}

void DBMgrNode::open(const SQLNode &)
{
    notBuilt("DBMgrNode::open");
}

QString DBMgrNode::toQuery() const
{
    notBuilt("DBMgrNode::toQuery");
    return {};
}

QString DBMgrNode::addLimitQuery(const QString &, int, int)
{
    notBuilt("DBMgrNode::addLimitQuery");
    return {};
}
