#pragma once

#include "engine/roles/DataList.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/See.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/list/base/BrowseAttrib.h"
#include "widgets/list/rows/RowMarks.h"
#include "widgets/list/rows/ShownRows.h"
#include "widgets/list/rows/TableEdits.h"

class DataSourceInfo;
class DocQueryMgr;

// The base of widgets that show the rows of a query. It holds the rows and their marks, so that a view may be built anew
// at any time, and ties the list to other widgets. It has no view and runs no query. All rows here are data rows.
//
// BrowseLinks.cpp holds the ties to other widgets, BrowseScript.cpp the members for scripts.
class Browse : public See, public DataList
{
    STORED_CLASS(Browse, See)
public:
    void serialize(CArchiveX &archive) override;
    QString getColumnContentString(const QString &name, bool includePrefix) const override; // by field or variable
    QStringList getColumnVars() const override;
    void checkColumnSum(const QString &inputVar, const QString &refVar) override;
    bool directExecute() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    int getDBIndex() const override;
    DataList *asDataList() override { return this; }

    // Columns
    const BrowseColumns &getColumnList() const;
    int columnCount() const { return int(getColumnList().size()); }
    QStringList columnTitles() const override;
    int getColIDFromName(const QString &browseVar) const; // -1: none
    BrowseAtom *findBrowseAtomWithID(int index) const;    // nullptr: none
    BrowseAtom *findBrowseAtomWithName(const QString &browseVar) const;
    QList<int> getLoadFieldIndexList() const;
    QStringList getHeaderLoadProperVar(bool loadFieldsOnly) const; // the field of each column, or "" for one left out
    std::shared_ptr<VxDataTable> makeDataTable(bool loadFieldsOnly) const; // without rows
    static std::shared_ptr<VxDataTable> makeDataTableForColumn(const BrowseAtom &column);
    // What the script of the widget `atom` reads of a column.
    static ScriptResult getColumnProperty(const CAtom &atom, const BrowseAtom &column, int id, VariantX &value);

    // Rows, with the values of the database
    VxDataTable *dataTable() const override { return m_dataTable.get(); } // to read; nullptr until it is filled
    void setDataTable(std::shared_ptr<VxDataTable> table);
    int dataRowCount() const { return m_dataTable ? m_dataTable->getRowCount() : 0; }
    QStringList getRowData(int row) const; // empty outside
    virtual void clear();                  // drops the marks too
    void setData(const QString &text, int rowIndex, int columnIndex);
    void setData(const QString &text, int rowIndex, const QString &itemName) override;
    virtual bool setRowData(int row, const std::optional<QStringList> &cells, bool isInsertMode);
    bool setColumnData(int column, QStringList cells, bool isInsertMode);
    void deleteRows(const QList<int> &rows); // ascending
    void limitRows(int count) override;
    bool isOpenApi() const { return m_bOpenApi; }
    void setIsOpenApi(bool isOpenApi) override;

    // Display values
    const ShownRows &shownRows() const { return m_shownRows; }
    QString getCellDataAtRowIndex(int rowIndex, int colIndex) const; // "" outside
    QString getCellDataAtRowIndex(int rowIndex, const QString &colName) const override;
    QStringList modifyColDataValueByType(QStringList cells, int colIndex) const;
    QStringList modifyRowDataValueByType(QStringList cells) const;
    std::shared_ptr<VxDataTable> modifyDataTableByType(const VxDataTable &table) const;

    // Selected and checked rows, among the first getTotalCount() ones
    RowMarks &marks() { return m_marks; }
    const RowMarks &marks() const { return m_marks; }
    int getLastSelectedRow() const { return m_marks.current(); }
    virtual QStringList getSelectedRowData() const { return getRowData(getLastSelectedRow()); }
    QList<int> getSelectedIndices(RowMarks::Kind kind) const;     // ascending
    QList<int> getLastSelectedRowData(RowMarks::Kind kind) const; // the last selected row, when it has the mark
    QStringList getSelectedColData(int column, RowMarks::Kind kind) const;
    QList<QStringList> getSelectedRowData(RowMarks::Kind kind, bool loadFieldsOnly, bool isMulti) const;

    // What only some lists do
    bool browseStartWithWhere(const QString & /*where*/, bool /*isStartedFromScript*/) override { return false; }
    bool openDetailForm(const QString & /*formName*/) override { return false; }
    bool isTree() const override { return false; }
    int getTotalCount() const override { return 0; }
    void reloadDataTable() override {}

    bool isInForm() const { return m_objDoc && !hasLeft(); } // to be asked after whatever may have raised an event

    // What a list with a view does
    void reloadTableView() override {}
    virtual void refreshHeaderColumn() {} // a label has changed
    virtual void resetSelectedRow(int /*row*/) {}
    virtual void didSelectedRowByScript(int /*row*/) {} // as if the row were tapped
    virtual void removeAllUIControl() { initControl(); }
    // Shows the busy indicator, gives it the time to be drawn, and runs `call`, unless the list has gone by then.
    void runBehindWaitView(std::function<void()> call);

    // Other widgets
    virtual void reDBIO(const QStringList &cells); // hands a row to the form, and searches the lists that follow
    QString makeWhereClause(CAtom *atom, const QString &browseVar) override;
    void displayItemCount(int row);
    struct ColumnSum // a widget that shows the sum of a column
    {
        QString table;
        QString field;
        QString properVar;
    };
    const QList<ColumnSum> &columnSumInfo() const { return m_columnSumInfo; }

    // Charts
    bool checkChartCanMake() const override { return dataRowCount() > 0; }
    bool showChart();                                        // false: no chart shows this list
    void showChartSoon();                                    // one chart for all that a script changes
    std::shared_ptr<VxDataTable> makeChartDataTable() const; // null: the list shows no rows
    virtual QStringList makeChartBrowseVarOfColumnList() const;
    QStringList getArrayOfTextByDataType(const QStringList &row) const;

    // The query and the dialogs
    int listSqlIndex() const { return m_nSQLIndex; }
    DocQueryMgr *listQuery() const;     // nullptr: it has none
    DataSourceInfo *dataSource() const; // nullptr: the app has none for its columns
    void showBrowseFilterView() override;
    static QRectF getDialogViewDefaultRect();

protected:
    QString parsingWhere(const QString &where, const QString &browseVar, int dbIndex) const override;
    // A condition of makeWhereClause() with a value in each of its places, for a list with the data source `dbIndex`.
    QString fillWhere(const QString &where, const QStringList &values, int dbIndex) const;

    // The table for a change: a new one gets the list's columns. The sum rows follow by themselves.
    VxDataTable &editTable();
    void replaceRows(const QList<QStringList> &rows); // makes a new control, and drops the marks
    // What scripts, services and imports give, as the table keeps it: numbers without the separators they are shown with.
    QStringList rowFor(QStringList cells) const;

    // Families of members for the tables of subclasses
    virtual ScriptResult get_Value(int id, const CVarArrayX &args, VariantX &value); // 203, 848
    virtual ScriptResult set_Value(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_BrowseProperty(int id, const CVarArrayX &args, VariantX &value); // 202, 360 to 370, 383
    virtual ScriptResult set_BrowseProperty(int id, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult get_ItemProperty(int id, const CVarArrayX &args, VariantX &value); // of a column; 355 to 357
    virtual ScriptResult set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_CellProperty(int id, const CVarArrayX &args, VariantX &value); // 113, 288
    ScriptResult set_CellProperty(int id, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult raw_Search(int id, const CVarArrayX &args, VariantX &value);  // 371, 372
    ScriptResult raw_SelectAction(int id, const CVarArrayX &args, VariantX &value);    // 373 to 376
    ScriptResult raw_RowAction(int id, const CVarArrayX &args, VariantX &value);       // 378 to 380
    virtual ScriptResult raw_Refresh(int id, const CVarArrayX &args, VariantX &value); // 345
    ScriptResult raw_Action(int id, const CVarArrayX &args, VariantX &value);          // 273, 381

    bool takesScriptRows() const; // a list with sum definitions only during a script's search
    TableEdits::Place placeOf(const CVarArrayX &args) const;
    int columnOf(const VariantX &argument) const; // by name or by number; -1 for an unknown name
    VariantX getVariantXAtColumnIndex(int column, const QString &text) const;

    bool m_bCursorRemain = false;       // the server has more rows
    bool m_bPrepareSearch = false;      // a script has begun a search and not ended it
    bool m_directExecuteSearch = false; // the list has searched by itself

private:
    QString cellFor(const QString &text, int column) const; // what rowFor() makes of one cell
    void convertFieldToLabel(VxDataTable &table) const;
    CAtom *searchCountAtom() const;
    CAtom *findLoadTarget(const QString &browseVar) const;
    ScriptResult getMark(RowMarks::Kind kind, const CVarArrayX &args, VariantX &value) const;
    ScriptResult setMark(RowMarks::Kind kind, const CVarArrayX &args, bool on);
    void setQueryText(int id, const QString &text);

    static const ScriptMember<Browse> s_members[];
    static const ScriptAction<Browse> s_actions[];
    std::shared_ptr<VxDataTable> m_dataTable;
    int m_nSQLIndex = -1;
    RowMarks m_marks;
    ShownRows m_shownRows{*this};
    QList<ColumnSum> m_columnSumInfo;
    bool m_bOpenApi = false; // a service has written the rows: the next search keeps them
    WeakPointer<CAtom> m_pCountAtom;
};
