/*
 * Declares the query record of a form and the row context passed along when a statement is built.
 * serialize fills the stored settings, and the small const getters return them unchanged. Calls
 * that need present values take a DBMaster each time, as the query keeps no pointer to one. Clause
 * texts set at run time have maps of their own, apart from the stored fields.
 */
#pragma once

#include "engine/data/DBMgrNode.h"
#include "engine/data/DbService.h"

#include <QMap>
#include <QString>
#include <QStringList>
#include <QVariant>

#include <memory>
#include <vector>

class CAtom;
class DBMaster;
class ProcedureNode;

// The row for which a statement is built; -1 and no data outside of scrolls.
struct QueryRow
{
    int rowIndex = -1;
    // Borrowed, and null by default: test it before use, and keep the list alive for as long as
    // the QueryRow is used.
    const QVariantList *realDataList = nullptr;
    bool isDeleteMode = false;
    bool isUpdateSerialNum = false;
};

// One stored query of a form: builds statement texts with the form's present values.
class DocQueryMgr : public DBMgrNode
{
    STORED_CLASS(DocQueryMgr, DBMgrNode)
public:
    // These values are the keys of the two clause maps below. They do not follow the order of
    // clauses in SQL: Having is 7 and OrderBy is 3, so walking a map in key order would meet ORDER
    // BY before HAVING.
    enum ModifyPart { From = 0, Where, GroupBy, OrderBy, Union, Fields, Values, Having, Whole };

    DocQueryMgr();
    ~DocQueryMgr() override;
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;

    int getDBIndex() const override;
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
    // A reference to the member, so a later serialize can change what the caller sees; copy the
    // list to keep it.
    const QList<int> &getFieldIndexList() const { return m_fieldIndexList; } // -1: feeds no field
    QStringList getSelectAtomList() const { return m_alSelectOutputAtoms; }
    ProcedureNode *getProcNode();
    QString getProcName();

    // Statements
    QString toQuery(DBMaster *master, int operation, int dbKind);
    // The toQuery overloads here hide the inherited toQuery() without arguments. To call that one
    // on a DocQueryMgr, go through a DBMgrNode reference or qualify the name.
    QString toQuery(DBMaster *master, int operation, int dbKind, int sqlMode, const QueryRow &row);
    QString makeScrollWhereStatement(DBMaster *master);
    QString getOrderByQueryAtIndex(int column, bool isAscending);

    // Clauses set from outside, in place of the stored ones
    void setWhereQuery(const QString &text);
    void setGroupByQuery(const QString &text);
    void setOrderByQuery(const QString &text);
    void setModifyPartSQL(int part, bool append, const QString &text);
    void initModifyQuery();

    // Values
    bool findValueOfVariable(DBMaster *master, const QString &variable, QString &value, bool isWhere,
                             const QueryRow &row = {});
    void setValueOfVariable(DBMaster *master, const QString &variable, const QString &value);
    QString exchangeRealValue(DBMaster *master, const QString &query, bool isWhere);
    QString exchangeIndexWithValue(DBMaster *master, const QString &query, bool isWhere, const QueryRow &row);

    // Procedures
    QList<ProcedureParam> createParamList(DBMaster *master, int dbKind);
    void setOutParameter(DBMaster *master, const QList<ProcedureParam> &params);

private:
    bool m_bAloneLoad = false;
    bool m_bUserEdit = false;
    bool m_bAutoSql = false;
    bool m_bOuterSql = false;
    bool m_bIsBrowse = false;
    // Stays -1 until serialize has read an index, whereas m_nSqlIndex starts at 0.
    int m_nDbIndex = -1;
    int m_nSqlIndex = 0;
    int m_nWorkViewId = 0;
    QString m_strTieLoadString;
    QString m_strUserDefineSql;
    ConditionList m_prevNextKeyInfoList;
    ConditionList m_scrollWhereInfoList;
    // Stays empty when the archive's version is 100 or lower.
    QList<int> m_fieldIndexList;
    // A raw pointer that starts null and does not own its node by itself.
    ProcedureNode *m_pProcNode = nullptr;
    // Stays 0 unless the archive's version is at least 102.
    int m_nServerUseLevel = 0;
    // A clause that was not set has no entry. value() returns a null QString for it, so use
    // contains() to tell it from a clause set to null text.
    QMap<int, QString> m_presetClauses;   // by ModifyPart
    QMap<int, QString> m_modifiedClauses; // by ModifyPart
    QStringList m_alSelectOutputAtoms;
    bool m_bWholeModify = false;
};
