/*
 * Builds two forms with charts of the table SALES, which differ in where the charts get their
 * numbers. Revenue gives each chart its own query for single rows and leaves the adding up to the
 * chart. Regions lets the database add up the rows for a list, and its chart and its button then
 * refer to that list by name.
 */
#include "samples/sales/Revenue.h"

#include "samples/stock/StockLists.h"
#include "samples/widgets/Charts.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

constexpr int SumFunction = 1;

Form salesForm(const QString &title)
{
    return titledForm(title, "SALES");
}

// The first field names the groups and the others are the values. The chart and its query share
// one name. The caller gets the attributes back to set titles and the like.
ChartAttrib &addQueryChart(Form &form, const QString &name, const QRect &rect, const QStringList &fields, int type)
{
    auto &chart = form.add<ChartAtom>(name, rect);
    chart.listSqlIndex = form.data.add(name, "SELECT " + fields.join(", ") + " FROM SALES ORDER BY ROWID");
    for (const QString &field : fields)
        chart.attrib.addColumn("SALES", field);
    // The query returns rows as they are stored, so several rows of the same month or region have
    // to be summed here.
    chart.attrib.queryItems = chartLines("SALES", fields, type, SumFunction);
    chart.attrib.startsWithForm = chart.attrib.legend = true;
    chart.attrib.yScaleStyle = 2;
    return chart.attrib;
}

Form revenueForm()
{
    Form form = salesForm("Revenue");
    ChartAttrib &months = addQueryChart(form, "MONTHS", {10, 145, 460, 330}, {"MONTH", "AMOUNT", "COST"}, BarChart);
    months.title = "Amount and cost";
    months.xTitle = "Month";
    months.yTitle = "Euro";
    months.toolbar = true;
    addQueryChart(form, "SHARES", {10, 525, 460, 320}, {"REGION", "AMOUNT"}, PieChart).title = "Amount by region";
    return form;
}

Form regionsForm()
{
    Form form = salesForm("Regions");
    ReportBrowse &list = addReport(form, "REGIONS", {0, TitleHeight, 480, 240});
    // The sums keep the names AMOUNT and COST, so the columns of the list can go on calling them
    // SALES.AMOUNT and SALES.COST.
    list.listSqlIndex = form.data.add(
        "BY_REGION", "SELECT REGION, SUM(AMOUNT) AS AMOUNT, SUM(COST) AS COST FROM SALES GROUP BY REGION");
    list.attrib.listFlags = BrowseAttrib::StartsWithForm;
    addColumn(list.attrib, "Region", "SALES.REGION", 180);
    addColumn(list.attrib, "Amount", "SALES.AMOUNT", 150, "int");
    addColumn(list.attrib, "Cost", "SALES.COST", 150, "int");

    const QStringList fields{"REGION", "AMOUNT", "COST"};
    ChartAttrib &lines = form.add<ChartAtom>("LINES", {10, 370, 460, 300}).attrib;
    lines.list = "REGIONS";
    // No SumFunction here, since the list already has one row for each region.
    lines.listItems = chartLines("SALES", fields, LineChart);
    lines.legend = true;
    lines.yScaleStyle = 2;

    constexpr int chartScreen = 8;
    ActionAttrib &button = addButton(form, "Large chart", "LARGE", gridCell(1, 730, 60), chartScreen).attrib;
    // The list, like the chart above, is found by its name, so renaming REGIONS means changing all
    // three places.
    button.refName = "REGIONS";
    button.chartTitle = "Amount and cost by region";
    button.chartItems = chartObjects(chartLines("SALES", fields));
    return form;
}

} // namespace

void offerRevenue(App &app)
{
    app.offer("Revenue", revenueForm());
}

void offerRegions(App &app)
{
    // The step names the button by its title, so a new title has to be entered here as well.
    app.offer("Regions", regionsForm(), {"press Large chart", "wait", "press ✕", "wait", "close"});
}

} // namespace sample
