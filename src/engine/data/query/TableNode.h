#pragma once

#include "engine/data/query/SQLNode.h"

class FieldNode;

// A table of a query, with the columns that the query reads or writes in it. Its text is the table's name.
class TableNode : public SQLNode
{
    STORED_CLASS(TableNode, SQLNode)
public:
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;
    int getMappingFieldIndex(const ListColumn &column) const override;
    void walk(NodeProperties &properties) override;

    int getDBIndex() const { return m_dbIndex; }
    int getTableIndex() const { return m_tableIndex; } // the number of its alias
    int getTableKind() const { return m_tableKind; }
    int getTableTag() const { return m_tableTag; }
    const std::vector<std::shared_ptr<FieldNode>> &getFields() const { return m_fieldList; }
    QString getDbOwnerName() const;
    QString getTableAlias() const;

private:
    std::vector<std::shared_ptr<FieldNode>> m_fieldList;
    int m_dbIndex = -1;
    int m_tableIndex = -1;
    int m_tableKind = -1;
    int m_tableTag = 0;
};
