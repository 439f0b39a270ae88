#pragma once

#include "engine/data/query/TableNode.h"

// A table whose rows come from a query of its own.
class SubSqlTable : public TableNode
{
    STORED_CLASS(SubSqlTable, TableNode)
public:
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;

    DBMgrNode *getLinkedNode() const { return m_linkedDBMgr.get(); } // null: none

private:
    void setLinkedDBMgrParent() const;

    std::shared_ptr<DBMgrNode> m_linkedDBMgr; // has no parent: its tables get aliases of their own
};
