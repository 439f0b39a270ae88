#pragma once

#include "platform/scroll/TableOwner.h"
#include "widgets/chart/builder/ChartBuilder.h"

// The page that lists the other pages, and stores the chart's settings.
class ChartMenuDialog : public ChartBuilder, private plat::TableOwner
{
public:
    explicit ChartMenuDialog(const Chart &chart);

private:
    int rowCount(plat::Table &) override;
    double rowHeight(plat::Table &, int) override { return getDialogViewTableRowHeight(); }
    plat::Cell *cell(plat::Table &, int row) override;
    void rowTapped(plat::Table &, int row) override;
};
