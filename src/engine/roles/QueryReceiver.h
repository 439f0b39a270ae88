#pragma once

#include <QStringList>

class VxDataTable;

// Implemented by the widgets that take more than one value from the result of a form's query. Each fills what its kind
// takes.
class QueryReceiver
{
public:
    virtual ~QueryReceiver() = default;

    virtual void setBufferData(const VxDataTable &, int /*colIndex*/) {} // a combo box offers the column's values
    virtual void fillQueryDataExecute(const VxDataTable &) {}            // a calendar shows the rows

    // A report list gets column after column, and is reloaded at the end.
    virtual void clear() {}
    virtual void addColumnList(const QStringList & /*cells*/, const QString & /*colName*/) {}
};
