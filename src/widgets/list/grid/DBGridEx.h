#pragma once

#include "engine/roles/OpenInput.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/base/BrowseQuery.h"
#include "widgets/list/grid/GridEdits.h"
#include "widgets/list/grid/GridHeader.h"

#include <array>

class UIDBGridExAtom;

// The editable grid: the first block of a query's rows, which the form's save writes back where they were changed.
//
// DBGridExSave.cpp holds the write-back, DBGridExScript.cpp the members for scripts.
class DBGridEx : public Browse, public OpenInput
{
    STORED_CLASS(DBGridEx, Browse)
public:
    enum Query { SearchQuery, SaveQuery, InsertTemplate, UpdateTemplate, DeleteTemplate };

    int getSqlIndex(Query kind) const { return m_nSQLindices[kind]; }
    const QString &where() const { return m_strWhere; }

    // For the grid's view
    using Browse::getFont;
    const GridHeader &headerCells() const { return m_headMergePosition; }
    int shownRowCount() const { return m_bShowsRows ? shownRows().count() : 0; }
    QString shownText(int viewRow, int column) const;
    bool isChecked(int row, int column) const;
    void toggleCheck(int row, int column);
    QString editText(int row, int column) const; // the value without its display format
    void setTypedText(int row, int column, const QString &text);
    void keepAboveKeyboard(std::optional<double> bottom); // of the edited cell, in the view; none: the edit is over
    void takeFocus();
    void didSelectRow(int row);
    void onHeaderTap(int column);
    void sortFieldItem(int column);

    void serialize(CArchiveX &archive) override;
    bool setExcelValue(const QList<QStringList> &rows, int currentIndex, bool isAttach) override;
    void showDataOnControl(const VxDataTable *table) override; // always shows the grid's own table
    bool isNeverCleared() const override { return true; }
    void initControl() override;
    void removeControl() override;
    void finishInput() override { endEdit(); }
    void saveFinished(SaveOutcome outcome) override;
    bool resignAtom(CAtom *nextAtom) override;
    void drawItem() override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool isLoadField() const override { return true; }
    bool canSave() const override;
    int saveOrDelete(SqlKind kind, int tableIndex) override; // a deletion saves too

    bool browseStart(int isStartedFromScript) override { return browseStartWithWhere("", isStartedFromScript != 0); }
    bool browseStartWithWhere(const QString &where, bool isStartedFromScript) override;
    int getTotalCount() const override { return m_bShowsRows ? dataRowCount() : 0; }
    void reloadDataTable() override; // for other rows: edits and marks go

    void clear() override;
    void reloadTableView() override;
    void refreshHeaderColumn() override;
    void resetSelectedRow(int row) override;

protected:
    ScriptResult set_Value(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value) override;

private:
    UIDBGridExAtom *view() const;
    void endEdit();
    void showRows();
    GridEdits::Row &openRow(int row); // call it before the row changes

    QString getQuery(Query kind, const QString &where = {}, const QString &orderby = {}); // "": there is none
    std::shared_ptr<VxDataTable> onSearchDBIO(Query kind, const QString &where, const QString &orderby);
    void takeReply(const std::shared_ptr<VxDataTable> &reply);
    void trimCells(VxDataTable &reply);
    bool isOnXmlServer() const;
    QString shownValue(const QString &stored, int column) const; // the value as the grid's table holds it

    bool executeSQLDirect(const QString &insertQuery, const QString &updateQuery);
    QStringList oldValues(const QStringList &loaded) const;

    GridEdits::Row &openCell(int row, int column, const QString &text); // call it before a script writes the text
    void writeRow(int row, const QStringList &cells);
    void writeColumn(int column, const QStringList &cells);
    void writeCell(int row, int column, const QString &text);
    int getGridColumnRealNumber(const VariantX &argument) const;
    ScriptResult raw_Clear(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<DBGridEx> s_gridMembers[];
    static const ScriptAction<DBGridEx> s_gridActions[];
    BrowseQuery m_query{*this};
    QString m_strWhere = "";
    std::array<int, 5> m_nSQLindices{}; // by Query
    GridHeader m_headMergePosition;
    GridEdits m_edits;
    bool m_bShowsRows = false;
};
