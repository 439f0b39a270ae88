#pragma once

#include "foundation/values/VxDataTable.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/ChartMaker.h"

// Table, items and settings of a chart. Rows are written as "Jan|10|4 / Feb|20|5": a category, then a cell for each
// series. The columns and their items are named K, S1, S2 and so on.
struct TestChart
{
    explicit TestChart(const QString &rows, int type = ChartType::Bar, int function = ChartFunction::Raw)
    {
        for (const QString &row : rows.split(" / "))
            table.addRow(row.split('|'));
        QStringList names;
        for (int i = 0; i < table.getRow(0)->getCount(); ++i) {
            auto item = std::make_shared<ChartItemAttrib>();
            item->fieldName = item->itemName = i ? QString("S%1").arg(i) : "K";
            item->chartCategory = i ? "1" : "0";
            item->chartType = type;
            item->chartFunction = function;
            names.append(item->fieldName);
            items.push_back(item);
        }
        table.setColumnNameList(names);
    }

    // At this size a scene unit is 10 points. The plot begins at (-14.5, -6.5), and is 31 wide and 12 high.
    ChartScene scene(QSizeF size = {400, 200}) const { return ChartMaker::make(*settings, items, table, size); }
    ChartGLFrame plot() const { return scene().frames.back(); }

    VxDataTable table;
    ChartItems items;
    std::shared_ptr<ChartSettings> settings = std::make_shared<ChartSettings>();
};
