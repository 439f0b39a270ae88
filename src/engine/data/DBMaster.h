#pragma once

#include "engine/data/DBInfo.h"
#include "foundation/containers/CMapStringToWordX.h"
#include "foundation/containers/CObArray.h"

#include <QString>

#include <memory>
#include <vector>

class AppSetting;
class CAtom;
class CTransXMgr;
class DataSourceInfo;
class DocQueryMgr;
class FieldMaster;
class GlobalInfo;
class Information;
struct KeptColumn;
struct QueryRow;
class RecordFileOwner;
struct RecordFile;
struct RequestInfo;
class TableMaster;
class VudirERer;
class VxDataTable;

// Which statement of a form a query manager holds: the index of its list in the data binding.
enum class SqlKind { Insert = 0, Update = 1, Delete = 2, Load = 3, List = 4 };

// The rows that a scroll hands over to be saved. Cell 0 of a row begins with its flag (I, C, D), its serial follows
// from the third character on.
struct ScrollSave
{
    // A statement for one row.
    struct Write
    {
        SqlKind kind;
        int row;        // of a DELETE: among the deleted rows
        int serial = 0; // the new one of the row; 0: the row keeps its own
    };

    int lastRow = -1;
    QList<QVariantList> rows;
    QList<QVariantList> keys{}; // `rows` with the keys under which the database has them; none: they are the same
    QList<int> order{};         // in which the rows are written; none: as they stand
    QList<int> fieldIndexes;    // for each cell of a row the field that it belongs to
    const QList<QVariantList> *deletedRows = nullptr;
    bool updateSerialNum = false;
    QList<Write> *written = nullptr; // gets those that the database has taken, also when others fail
};

// Binds the widgets of one form to tables and fields, and holds the form's queries. Its elements are the tables.
//
// DBMasterLoad.cpp reads records and runs the form's queries, DBMasterSave.cpp writes records.
class DBMaster : public CObArray
{
    STORED_CLASS(DBMaster, CObArray)
public:
    DBMaster();
    ~DBMaster() override;
    void serialize(CArchiveX &archive) override;

    VudirERer *getDocument() const { return m_objDoc; }
    void setDocument(VudirERer *document);
    Information *getInformation() const { return m_information; }
    void setInformation(Information *information);
    void initDocQueryMgr(); // tells every query its document
    GlobalInfo *globalInfo() const;
    CMapStringToWordX &scriptVarMap() { return m_scriptVarMap; }

    // Fields. A field index holds the table in its upper and the field in its lower 16 bits.
    TableMaster *getTable(int tableIndex) const;
    int getTableIndex(int fieldIndex) const;     // -1: no such table
    FieldMaster *getField(int fieldIndex) const; // nullptr: no such field
    QString getDBInfo(DBInfo::Kind kind, int fieldIndex) const;
    int getDBIndex(int fieldIndex) const;
    int getDBKind(int fieldIndex) const;
    QString getFieldValue(int fieldIndex, bool includePrefix) const;
    bool setFieldValue(const QString &value, int fieldIndex);
    bool clearFieldValue(bool always, int fieldIndex);
    QString getPrefix(int fieldIndex) const;
    QString getFieldProperVar(int fieldIndex) const;
    int getFieldMasterPos(int fieldIndex) const;
    // A condition with the field's value. "==": without the name of the table.
    QString getFilterWithOperator(int fieldIndex, const QString &operatorText) const;
    SqlKind getInsertMode(int tableIndex) const;
    void setInsertMode(SqlKind mode, int tableIndex);

    // Queries
    DocQueryMgr *getSqlManager(SqlKind kind, int sqlIndex) const;
    // An element is null where the file holds no query.
    const std::vector<std::shared_ptr<DocQueryMgr>> &getAtSqlKindManager(SqlKind kind) const;
    bool modifyUserQuery(int sqlIndex, int part, bool append, const QString &statement);

    // Loading
    // 1: a row was loaded, 0: there is none, -1: the database has not answered
    int loadData(int dbIndex, int sqlIndex, int operation);
    bool hasFoundSent(const CAtom &key) const; // what `Find` has found is the record that the last save has sent
    std::shared_ptr<VxDataTable> loadScrollData(int sqlIndex, DataSourceInfo *source, int operation,
                                                const QString &where = {});
    QString getScrollWhereStatement(CAtom *atom) const;
    QString getScrollTableStatement(CAtom *atom) const;
    QString getScrollGroupByStatement(CAtom *atom) const;
    QString getScrollOrderByStatement(CAtom *atom) const;
    int runUserQuery(int sqlIndex, std::shared_ptr<VxDataTable> &table);
    int loadDataEx(DocQueryMgr &query, std::shared_ptr<VxDataTable> &table);
    int callProcedure(DocQueryMgr &query, std::shared_ptr<VxDataTable> &table);
    void fillQueryDataAtAtom(const VxDataTable &table, const DocQueryMgr &query, bool clear);

    // Saving
    bool saveOrDelete(SqlKind mode, int tableIndex); // false: failed
    int saveOrDeleteRows(SqlKind mode, int tableIndex, const ScrollSave &rows);
    int saveOrDeleteEx(DocQueryMgr &query);
    // The input with the key of a new record, which the database raises when another record has it; nullptr: none.
    CAtom *getPrefixofAtom(const DocQueryMgr &query) const;

    void setLoaded(const QString &text, int fieldIndex); // the database has given the field's value as that text
    QString loadedText(int fieldIndex) const;            // null: the form has changed the value since
    bool isUntouched(int fieldIndex) const;              // nobody has entered anything since it was loaded or emptied

    // The form's transaction
    CTransXMgr *openTransXMgr();
    void closeTranXMgr();
    CTransXMgr *getTransXMgr() const { return m_pTransXMgr.get(); }
    const std::shared_ptr<CTransXMgr> &sharedTransXMgr() const { return m_pTransXMgr; } // scripts may hold it too
    void setTransXMgr(std::shared_ptr<CTransXMgr> manager);

private:
    AppSetting *appSetting() const; // of the form's app
    QList<CAtom *> atomsOfField(int fieldIndex) const;
    QList<int> fieldsOf(const DocQueryMgr &query) const; // that it writes
    RecordFileOwner *getBlobUseAtom(int fieldIndex) const;
    RequestInfo requestInfo() const;
    RequestInfo lookupInfo() const; // tells the server what the next request is made for

    void fillRow(const QStringList &cells, const DocQueryMgr &query, bool hasFiles);
    void fillQueryDataAtScriptSymbol(const VxDataTable &table, const DocQueryMgr &query);
    void fillQueryDataAtBrowse(const VxDataTable &table, const DocQueryMgr &query);
    void fillQueryDataAtCalendar(const VxDataTable &table, const DocQueryMgr &query);

    QString write(DocQueryMgr &query, DataSourceInfo &source, RequestInfo info, const QueryRow &record);
    struct RowStatements;
    QList<RecordFile> filesOfRow(const DocQueryMgr &query, SqlKind kind, int rowIndex, QVariantList &row,
                                 QList<KeptColumn> &keptColumns) const;
    QList<bool> run(const RowStatements &statements, DataSourceInfo &source,
                    const QString &tableName) const; // for each statement whether the database has taken it

    std::vector<std::vector<std::shared_ptr<DocQueryMgr>>> m_poaSql; // by SqlKind
    CMapStringToWordX m_scriptVarMap;                                // script variable to symbol id
    VudirERer *m_objDoc = nullptr;
    Information *m_information = nullptr;
    std::shared_ptr<CTransXMgr> m_pTransXMgr;
    struct Found
    {
        QString sql;
        QStringList row; // empty: there is no such record
    };
    std::optional<Found> m_found; // by `RecordOperation::Find`
};
