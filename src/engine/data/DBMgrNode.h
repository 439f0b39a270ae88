/*
 * Declares the tree node that holds a query as eight lists of child nodes, plus a document
 * pointer, two flags and a mode. Each list owns its children through unique_ptr, so destroying the
 * node destroys the tree below it, and the node can be neither copied nor copy-assigned. Derived
 * classes fill the protected lists; outside code gets only the tables, read-only.
 */
#pragma once

#include "engine/data/SQLNode.h"

#include <memory>
#include <vector>

class QorDoc;

// The root of a stored query, and of each query inside it: its tables, joins, conditions, groups, order and unions.
class DBMgrNode : public SQLNode
{
public:
    enum SqlMode { Select = 0, Insert, Update, Delete, Procedure, FreeText };
    using NodeList = std::vector<std::unique_ptr<SQLNode>>;

    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;

    // Null until setDocument has been called, so callers have to test it.
    QorDoc *getDocument() const { return m_pDoc; }
    void setDocument(QorDoc *document) { m_pDoc = document; }
    // Returned as a plain int; compare it with the SqlMode values, where Select is 0 and FreeText
    // is 5.
    int nSqlMode() const { return m_nSqlMode; }
    int getTableCount() const override { return int(m_arTableList.size()); }
    // Refers to the member itself, so the reference and the nodes in it are valid only while this
    // node lives and its list is unchanged.
    const NodeList &getTables() const { return m_arTableList; }

    static QString addLimitQuery(const QString &sql, int startIndex, int length);

protected:
    // Not owned: a raw pointer that this class does not delete, so the document has to outlive its
    // use here.
    QorDoc *m_pDoc = nullptr;
    bool m_bDistinct = false;
    bool m_bUnionAll = false;
    int m_nSqlMode = Select;
    NodeList m_arTableList;
    NodeList m_arJoinList;
    NodeList m_arWhereList;
    NodeList m_arGroupByList;
    NodeList m_arHavingList;
    NodeList m_arOrderByList;
    NodeList m_arUnionList;
    NodeList m_arProcedureList;
};
