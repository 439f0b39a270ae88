#pragma once

#include <QStringList>

#include <memory>

class VxDataTable;

// A widget that draws the rows of a list, and gets them anew whenever the list has searched.
class ListChart
{
public:
    virtual ~ListChart() = default;

    virtual bool showsList(const QString &name) const = 0; // by the list's variable name
    // The table is the chart's own; null: the list has no rows.
    virtual void showRows(std::shared_ptr<VxDataTable> table, const QStringList &columnNames) = 0;
};
