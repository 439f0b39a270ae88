/*
 * Gives the chart tests an open form with one chart and short texts for its data. A test may
 * change the sample form that addChart() has filled before it hands the form to ChartForm. After
 * that, fill() sends rows in and drawn() reads the values of the drawn points back.
 */
#pragma once

#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "samples/widgets/Charts.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/chart/ChartAtom.h"
#include "widgets/chart/ChartClasses.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/list/ListClasses.h"

// The chart "CHART" with the categories K and the series A and B.
inline sample::ChartAtom &addChart(sample::Form &form, const QString &name = "CHART")
{
    // Runs for each chart that is added, so registering has to bear repetition.
    registerChartClasses();
    registerListClasses();
    auto &chart = form.add<sample::ChartAtom>(name, {10, 100, 360, 240});
    chart.attrib.queryItems = chart.attrib.listItems = sample::chartLines("T", {"K", "A", "B"});
    return chart;
}

// An open form with that chart.
class ChartForm : public TestForm
{
public:
    explicit ChartForm(sample::Form form) : TestForm(std::move(form)), chart(find<ChartAtom>("CHART")) { open(); }

    // Rows as one text: "a,1,2;b,3,4".
    void fill(const QString &rows = "a,1,2;b,3,4")
    {
        CVarArrayX table;
        for (const QString &row : rows.split(u';'))
            table.add(cells(row));
        chart->setProperty(203, {}, table);
    }
    static CVarArrayX cells(const QString &row)
    {
        CVarArrayX array;
        for (const QString &cell : row.split(u','))
            array.add(cell);
        return array;
    }
    QString drawn() const { return drawn(*chart); }
    static QString drawn(const ChartAtom &chart) // the values of all points
    {
        // For the rows "a,1,2;b,3,4" the result is "1 2 3 4", category by category. A chart
        // without a view gives an empty text; with a view, there must be at least one frame.
        QStringList values;
        if (const ChartGLView *view = chart.chartView()) {
            for (const auto &point : view->renderer().glFrame().back().alPointLabels)
                values.append(point.value.value());
        }
        return values.join(u' ');
    }

    ChartAtom *chart;
};
