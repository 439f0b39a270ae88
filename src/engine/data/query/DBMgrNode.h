#pragma once

#include "engine/data/query/SQLNode.h"

class DataSourceInfo;
class QorDoc;
class SqlConditionExprNode;
class TableNode;

// The root of a stored query, and of each query inside it: its tables, joins, conditions, groups, order and unions.
class DBMgrNode : public SQLNode
{
    STORED_CLASS(DBMgrNode, SQLNode)
public:
    enum SqlMode { Select = 0, Insert, Update, Delete, Procedure, FreeText };
    using ConditionList = std::vector<std::shared_ptr<SqlConditionExprNode>>;

    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;
    int getMappingFieldIndex(const ListColumn &column) const override; // the column's place in the select list
    void walk(NodeProperties &properties) override;

    QorDoc *getDocument() const { return m_pDoc; }
    void setDocument(QorDoc *document) { m_pDoc = document; }
    QString getDbOwnerName(int dbIndex) const; // what stands in front of the table names

    int nSqlMode() const { return m_nSqlMode; }
    bool getDistinct() const { return m_bDistinct; }
    bool getUnionAll() const { return m_bUnionAll; } // as part of another query
    const NodeList &getTables() const { return m_arTableList; }
    const NodeList &getJoins() const { return m_arJoinList; }
    const NodeList &getWheres() const { return m_arWhereList; }
    const NodeList &getGroupBy() const { return m_arGroupByList; }
    const NodeList &getHaving() const { return m_arHavingList; }
    const NodeList &getOrderBy() const { return m_arOrderByList; }
    const NodeList &getUnions() const { return m_arUnionList; }
    const NodeList &getProcedures() const { return m_arProcedureList; }
    const TableNode *getTableByTableIndex(int tableIndex) const;
    bool isMakingJoinState(const TableNode &table) const; // a join names the table
    virtual const AliasMap &tableAliasMap() { return m_pTableAliasMap; }

    // The clauses without their first words
    QString getFieldQuery() const;
    QString getFromQuery() const;
    QString getSelectFromQuery() const;
    QString getWhereQuery() const;
    QString getGroupByQuery() const;
    QString getHavingQuery() const;
    QString getOrderByQuery() const;
    QString getUnionQuery() const;

    // What only the queries of a form have
    virtual int SQLIndex() const { return -1; }
    virtual int getDBIndex() const { return -1; }
    virtual int getWorkViewID() const { return -1; }
    virtual bool isAloneLoad() const { return false; }
    virtual bool isUserEdit() const { return false; }
    virtual bool isAutoSQL() const { return false; }
    virtual bool isOuterSQL() const { return false; }
    virtual bool isBrowse() const { return false; }
    virtual QString getTieLoadString() const { return {}; }
    virtual QString getUserDefineSQL() const { return {}; }
    virtual ConditionList getPrevNextKeyInfo() const { return {}; }
    virtual ConditionList getScrollWhereInfo() const { return {}; }
    bool isTieLoad() const { return !getTieLoadString().isEmpty(); }

    // Takes `length` rows from `startIndex` on, unless the statement limits itself.
    static QString addLimitQuery(const QString &sql, int startIndex, int length, const DataSourceInfo &source);

protected:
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
    AliasMap m_pTableAliasMap;

private:
    struct ListMember
    {
        const char *name;
        NodeList DBMgrNode::*nodes;
        std::shared_ptr<SQLNode> (*copy)(const SQLNode &source, SQLNode &parent);
    };
    static const ListMember s_lists[];

    void sortTables();
};
