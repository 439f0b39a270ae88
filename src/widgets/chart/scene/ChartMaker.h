#pragma once

#include "widgets/chart/scene/CategoryDataSet.h"
#include "widgets/chart/scene/ChartGLFrame.h"

struct ChartSettings;

// Turns the settings, the items and a table into a scene. It keeps none of them.
class ChartMaker
{
public:
    static ChartScene make(const ChartSettings &settings, const ChartItems &items, const VxDataTable &table,
                           QSizeF size); // in points
    // The column of each item, or CategoryDataSet::noColumn. A column named SUM(AMOUNT) counts as AMOUNT.
    static QList<int> makeChartItemIndex(QStringList columnNames, const ChartItems &items);
};
