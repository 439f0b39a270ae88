#pragma once

#include <QString>

#include <memory>

class CArchiveX;
class DBMgrNode;

// One piece of a stored query: a table, field, expression, condition. Nodes own the nodes in their lists.
class SQLNode
{
public:
    virtual ~SQLNode() = default;
    virtual void serialize(CArchiveX &archive);
    virtual void open(const SQLNode &source); // fills this new node from another of its kind
    virtual QString toQuery() const;

    QString getText() const { return m_strText; }
    void setStrText(const QString &text) { m_strText = text; }
    SQLNode *getParent() const { return m_objParent; }
    void setParent(SQLNode *parent) { m_objParent = parent; }
    DBMgrNode *getRootDBMgrNode();
    int getSqlMode() const;            // of the query that holds this node; -1: none
    virtual int getTableCount() const; // the same; 0: none
    virtual int getMappingFieldIndex(int column) const;

    static std::unique_ptr<SQLNode> createNode(int classCode);

protected:
    QString m_strText;
    SQLNode *m_objParent = nullptr;
};
