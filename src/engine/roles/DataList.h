#pragma once

#include <QString>
#include <QStringList>

class CAtom;
class VxDataTable;

// What a form, its data binding and other widgets ask of a widget that lists the rows of a query.
class DataList
{
public:
    virtual ~DataList() = default;

    virtual bool browseStart(int operation) = 0; // runs its query and shows the rows
    // The values in the condition may be sealed: it must go through the list's query.
    virtual bool browseStartWithWhere(const QString &where, bool isStartedFromScript) = 0;
    // The condition that links the list to another widget, with #VALUE for that widget's value; "": no such column.
    virtual QString makeWhereClause(CAtom *atom, const QString &browseVar) = 0;
    virtual bool openDetailForm(const QString &formName) = 0;
    virtual void showBrowseFilterView() = 0;
    virtual bool isTree() const = 0;

    virtual QStringList columnTitles() const = 0;

    // Rows
    virtual VxDataTable *dataTable() const = 0;
    virtual bool checkChartCanMake() const = 0;
    virtual int getTotalCount() const = 0;
    virtual QString getCellDataAtRowIndex(int rowIndex, const QString &colName) const = 0;
    virtual void setData(const QString &text, int rowIndex, const QString &itemName) = 0;
    virtual void limitRows(int count) = 0;         // drops the rows behind that many
    virtual void reloadDataTable() = 0;            // shows other rows, from the top
    virtual void reloadTableView() = 0;            // the rows, marks and edits stay
    virtual void setIsOpenApi(bool isOpenApi) = 0; // a web service filled the list
};
