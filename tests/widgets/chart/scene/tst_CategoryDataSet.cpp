/*
 * Checks how table rows and chart items become the points of a chart: the grouping by category,
 * the functions, the reading of numbers and the search for an item's column. Charts are written as
 * text, with " / " between rows and "|" between cells, the first cell being the category. pointsOf
 * turns the resulting points back into text, so that a test can compare a whole chart with one
 * string.
 */
#include "TestChart.h"
#include "support/TestCase.h"

#include <QTest>

class tst_CategoryDataSet : public QObject
{
    Q_OBJECT

private slots:
    void points_data();
    void points();
    void seriesWithoutFunction();
    void itemsFindTheirColumns();
    void itemWithoutColumnLeavesGap();

private:
    static QString pointsOf(const TestChart &chart)
    {
        const CategoryDataSet data(chart.table, chart.items,
                                   ChartMaker::makeChartItemIndex(chart.table.columnNameList(), chart.items));
        QStringList points;
        // The value is read only after hasValue agrees, which keeps a gap ("none") apart from a
        // real 0.
        for (int i = 0; i < data.size(); ++i)
            points.append(data.getCategory(i) + '=' + (data.hasValue(i) ? QString::number(data.getData(i)) : "none"));
        return points.join(' ');
    }
};

void tst_CategoryDataSet::points_data()
{
    QTest::addColumn<QString>("rows");
    QTest::addColumn<int>("function");
    QTest::addColumn<QString>("points");
    const QString rows = "B|10 / A|-5 / B|7";
    QTest::newRow("raw values repeat their category") << rows << 0 << "B=10 A=-5 B=7";
    QTest::newRow("sum, in the order of the first rows") << rows << 1 << "B=17 A=-5";
    QTest::newRow("frequency") << rows << 2 << "B=2 A=1";
    QTest::newRow("average") << rows << 3 << "B=8.5 A=-5";
    QTest::newRow("maximum") << rows << 4 << "B=10 A=-5";
    QTest::newRow("minimum") << rows << 5 << "B=7 A=-5";
    QTest::newRow("an unknown function gives 0") << rows << 6 << "B=0 A=0";
    // Both rows of B stay apart here, unlike with function 6, yet neither gets a value other than
    // 0.
    QTest::newRow("a negative function keeps every row") << rows << -1 << "B=0 A=0 B=0";
    QTest::newRow("series follow each other in a category") << "A|1|2 / a|5|6 / A|3|4" << 1 << "A=4 A=6 a=5 a=6";
    QTest::newRow("the leading number counts") << "A|12abc|abc| 3.5|" << 0 << "A=12 A=0 A=3.5 A=0";
    // The comma in 1,5 is not followed by three digits, so reading stops there and gives 1.
    QTest::newRow("only thousands commas go") << "A|-12,345.5|1,000,000|1,5" << 0 << "A=-12345.5 A=1e+06 A=1";
    QTest::newRow("a short row") << "A|1|2 / B" << 0 << "A=1 A=2 B=0 B=0";
    // 1e999 does not fit a double, and neither does 1e308 + 1e308, as the largest is about
    // 1.8e308.
    QTest::newRow("too large counts as 0") << "A|1e999 / B|1e308 / B|1e308" << 1 << "A=0 B=0";
}

void tst_CategoryDataSet::points()
{
    QFETCH(QString, rows);
    QFETCH(int, function);
    QTEST(pointsOf(TestChart(rows, ChartType::Bar, function)), "points");
}

void tst_CategoryDataSet::seriesWithoutFunction()
{
    TestChart chart("A|1|2|3|4 / A|1|2|3|6", ChartType::Bar, ChartFunction::Sum);
    // Inside a grouped chart, a raw series and one with the category "0" give 0, while the others
    // keep their own function: 1 + 1 = 2 and (4 + 6) / 2 = 5.
    chart.items[2]->chartFunction = ChartFunction::Raw;
    chart.items[3]->chartCategory = "0";
    chart.items[4]->chartFunction = ChartFunction::Average;
    QCOMPARE(pointsOf(chart), "A=2 A=0 A=0 A=5");
}

void tst_CategoryDataSet::itemsFindTheirColumns()
{
    const auto item = [](const char *field, const char *title, const char *name) {
        auto item = std::make_shared<ChartItemAttrib>();
        item->fieldName = field;
        item->itemTitle = title;
        item->itemName = name;
        return item;
    };
    const ChartItems items{item("ID", "Title", "name"),   item("", "Title", "name"), item("", "", "name"),
                           item("gone", "Title", "name"), item("gone", "", "Name"),  item("open(", "", ""),
                           item("gone", "", "gone")};
    // ID goes to COUNT(ID) at 2 although ID itself stands at 3. A field that is empty or not found
    // gives way to the title, then to the name, where Name matches name.
    QCOMPARE(ChartMaker::makeChartItemIndex({"name", "Title", "COUNT(ID)", "ID", "open("}, items),
             QList<int>({2, 1, 0, 1, 0, 4, CategoryDataSet::noColumn}));
}

void tst_CategoryDataSet::itemWithoutColumnLeavesGap()
{
    TestChart chart("A|1|2");
    chart.items[1]->fieldName = chart.items[1]->itemName = "gone";
    QCOMPARE(pointsOf(chart), "A=none A=2");
    QCOMPARE(chart.plot().alPointLabels.size(), 1);

    chart.settings->arColName = {"K", "S2", "gone"}; // hold over the names of the table
    // Index 2 is now called "gone", so the first series reads the cell 2.
    QCOMPARE(chart.plot().alPointLabels.at(0).value.value(), "2");
}

static const TestCase s_case = testCase<tst_CategoryDataSet>();

#include "tst_CategoryDataSet.moc"
