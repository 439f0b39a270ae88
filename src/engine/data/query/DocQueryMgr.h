#pragma once

#include "engine/data/database/DbService.h"
#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/QueryValues.h"

#include <QMap>
#include <QString>
#include <QStringList>
#include <QVariant>

#include <memory>
#include <vector>

class DBMaster;
class FieldNode;
class ProcedureNode;
class VariantX;

// One stored query of a form: builds statement texts with the form's present values.
//
// DocQueryText.cpp holds how a text is built. Clauses come from the query's nodes, or from outside. Then the statement
// gets the sub-queries, the words of its database, and at last the values.
class DocQueryMgr : public DBMgrNode
{
    STORED_CLASS(DocQueryMgr, DBMgrNode)
public:
    enum ModifyPart { From = 0, Where, GroupBy, OrderBy, Union, Fields, Values, Having, Whole };
    static constexpr int PresentRecord = -1; // in place of a `RecordOperation`: neither the previous nor the next one

    DocQueryMgr();
    ~DocQueryMgr() override;
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    void walk(NodeProperties &properties) override;

    int getDBIndex() const override;
    DataSourceInfo *dataSource() const; // nullptr: none
    int SQLIndex() const override { return m_nSqlIndex; }
    bool isAloneLoad() const override { return m_bAloneLoad; }
    bool isUserEdit() const override { return m_bUserEdit; }
    bool isAutoSQL() const override { return m_bAutoSql; }
    bool isOuterSQL() const override { return m_bOuterSql; }
    bool isBrowse() const override { return m_bIsBrowse; }
    int getWorkViewID() const override { return m_nWorkViewId; }
    QString getTieLoadString() const override { return m_strTieLoadString; }
    QString getUserDefineSQL() const override { return m_strUserDefineSql; }
    ConditionList getPrevNextKeyInfo() const override { return m_prevNextKeyInfoList; }
    ConditionList getScrollWhereInfo() const override { return m_scrollWhereInfoList; }
    const AliasMap &tableAliasMap() override;
    const QList<int> &getFieldIndexList() const { return m_fieldIndexList; } // -1: feeds no field
    QStringList getSelectAtomList() const { return m_alSelectOutputAtoms; }  // one for each column of the last SELECT
    std::vector<const FieldNode *> getSelectFields() const;                  // the columns that the query selects
    QStringList getLinkedItems() const;                                      // widgets and lists' columns, by name

    // Complete statements, in the words of their database and with all values. "": there is none.
    using DBMgrNode::toQuery;
    QString toQuery(DBMaster *master, int operation, int dbKind);
    QString toQuery(DBMaster *master, int operation, int dbKind, int sqlMode, const QueryRow &row);
    // The statement with a further condition. An asker in a list reads the cells of its own row, else those of the
    // selected one count.
    QString toQueryWhere(DBMaster *master, int operation, int dbKind, const QString &where,
                         const CAtom *asker = nullptr);
    QString makeScrollWhereStatement(DBMaster *master);
    QString getOrderByQueryAtIndex(int column, bool isAscending) const; // by a field that has no alias
    QString exchangeRealTable(const QString &query) const;              // into the words of the database

    QString aliased(const QString &text) { return tableAliasing(text, tableAliasMap(), dbKind()); }

    // Clauses set from outside, in place of the stored ones; "": the stored one again. The first three may name tables
    // where the statement has aliases.
    void setWhereQuery(const QString &text) { setPreset(Where, aliased(text)); }
    void setGroupByQuery(const QString &text) { setPreset(GroupBy, aliased(text)); }
    void setOrderByQuery(const QString &text) { setPreset(OrderBy, aliased(text)); }
    void setPreset(ModifyPart part, const QString &text);
    QString getPreset(ModifyPart part) const { return m_presetClauses.value(part); }
    // What the next statements have behind a clause, or in its place. Typed values go in as sealed(sqlText(value)).
    void setModifyPartSQL(int part, bool append, const QString &text);
    void initModifyQuery();

    // Values
    bool findValueOfVariable(DBMaster *master, const QString &variable, QString &value, bool isWhere,
                             const QueryRow &row = {});
    void setValueOfVariable(DBMaster *master, const QString &variable, const VariantX &value);
    QString exchangeRealValue(DBMaster *master, const QString &query, bool isWhere);
    QString exchangeIndexWithValue(DBMaster *master, const QString &query, bool isWhere, const QueryRow &row);

    // Procedures
    const ProcedureNode *getProcNode() const; // nullptr: not just one
    QString getProcName() const;
    QList<ProcedureParam> createParamList(DBMaster *master, int dbKind);
    void setOutParameter(DBMaster *master, const QList<ProcedureParam> &params);

private:
    struct Modification
    {
        bool append = true;
        QString text{};
    };
    struct Build;

    QString build(Build &build, int sqlMode);
    QString makeSelectQuery(Build &build);
    QString makeInsertQuery(Build &build);
    QString makeUpdateQuery(Build &build);
    QString makeDeleteQuery(Build &build);
    QString makeFreeQuery(Build &build);

    QString finished(Build &build, const QString &sql);

    std::vector<const FieldNode *> getWrittenFields(int sqlMode) const;
    QString makeFieldClause(int sqlMode);
    QString makeValueClause(const Build &build, int sqlMode) const;
    QString makeFromClause(int sqlMode) const;
    QString makeWhereClause() const;
    QString makeRowWhere(Build &build, bool isWhere); // isWhere: values go in as into a condition
    QString makeListClause(ModifyPart part, const NodeList &nodes) const;
    QString makeUnionQuery(Build &build);
    void makePrevNextExpr(const Build &build, QString &fields, QString &where, QString &orderBy,
                          const QString &from) const;
    QString getRealQueryPart(const QString &clause, ModifyPart part) const;
    QString replaceSubQuery(Build &build, const QString &text);
    bool isUseAliasSymbol() const;
    static QString replaceAliasSymbol(const QString &text, bool useAlias);
    int dbKind() const;

    bool m_bAloneLoad = false;
    bool m_bUserEdit = false;
    bool m_bAutoSql = false;
    bool m_bOuterSql = false;
    bool m_bIsBrowse = false;
    int m_nDbIndex = -1; // -1: the database of its tables
    int m_nSqlIndex = 0;
    int m_nWorkViewId = 0;
    QString m_strTieLoadString;
    QString m_strUserDefineSql;
    ConditionList m_prevNextKeyInfoList;
    ConditionList m_scrollWhereInfoList;
    QList<int> m_fieldIndexList;
    int m_nServerUseLevel = 0;
    QMap<int, QString> m_presetClauses;        // by ModifyPart
    QMap<int, Modification> m_modifiedClauses; // by ModifyPart
    QStringList m_alSelectOutputAtoms;
    bool m_bWholeModify = false;
    bool m_bIsBuilding = false; // a query that holds itself has no text
};
