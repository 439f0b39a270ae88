/*
 * Checks the geometry and the texts that a chart is made of, without drawing them. A TestChart
 * gives a scene, whose frames hold primitives and text labels; the helpers at the top turn these
 * into short strings with the corner of the plot as zero. In these units a plot in the default
 * view is 31 wide and 12 high, so most expected numbers can be worked out by hand. The last test
 * runs odd values through many types and asks only for finite coordinates.
 */
#include "TestChart.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"
#include "widgets/chart/scene/ChartAxes.h"
#include "widgets/chart/scene/ColorManager.h"
#include "widgets/chart/scene/MathHelper.h"

#include <QTest>

#include <cmath>

namespace {

QString rounded(double number)
{
    // Adding 0.0 turns a negative zero into a plain one, so that -0.001 gives "0" and not "-0".
    return QString::number(std::round(number * 100) / 100 + 0.0);
}

// "left..right bottom..top" of each primitive that stands for a point, from the corner of the plot.
QStringList boxesOf(const ChartGLFrame &plot)
{
    QStringList boxes;
    for (const Primitive &primitive : plot.alPrimitive) {
        // A negative index marks primitives that belong to no point, and these would only get in
        // the way of the expected boxes.
        if (primitive.pointIndex < 0)
            continue;
        QPolygonF corners;
        // The plot begins at x = -14.5 and y = -6.5 in the scene, so this shift makes its lower
        // left corner the zero.
        for (const Primitive::Vertex &vertex : primitive.vertices)
            corners.append(vertex.at.toPointF() + QPointF(14.5, 6.5));
        const QRectF box = corners.boundingRect();
        // y grows upwards in the scene, while QRectF calls the smaller y its top. So top() is the
        // lower edge here and is written first.
        boxes.append(rounded(box.left()) + ".." + rounded(box.right()) + ' ' + rounded(box.top()) + ".." +
                     rounded(box.bottom()));
    }
    return boxes;
}

QString textsOf(const ChartGLFrame &frame)
{
    QStringList texts;
    for (const TextLabel &label : frame.alTextLabels)
        texts.append(label.value());
    return texts.join(' ');
}

QString heightOf(const QString &text, const ChartGLFrame &plot)
{
    const auto label = std::ranges::find(plot.alTextLabels, text, &TextLabel::value);
    // The height is measured from the same zero as in boxesOf, so an axis label can be compared
    // with the top of a bar.
    return label == plot.alTextLabels.end() ? "none" : rounded(label->anchor().y() + 6.5);
}

} // namespace

class tst_ChartMaker : public QObject
{
    Q_OBJECT

private slots:
    void roundLabels_data();
    void roundLabels();
    void valueTexts_data();
    void valueTexts();
    void placement_data();
    void placement();
    void axisAgreesWithSeries_data();
    void axisAgreesWithSeries();
    void seriesInOwnBands();
    void axisAndCategoryTexts();
    void slices();
    void piesKeepApart_data();
    void piesKeepApart();
    void legendPlace_data();
    void legendPlace();
    void plotKeepsRoomBelowLegendAndTitle();
    void crowdedLegend();
    void stepsAndMarkersHaveNoLegend();
    void lowChartGetsNoEmptyLegendRow();
    void titleWithUnit();
    void oddValuesStayFinite_data();
    void oddValuesStayFinite();
};

void tst_ChartMaker::roundLabels_data()
{
    QTest::addColumn<double>("start");
    QTest::addColumn<double>("end");
    QTest::addColumn<bool>("normal");
    QTest::addColumn<QList<double>>("labels");
    // The steps agree with the range divided by 8 and taken up to the next 1, 2 or 5 times a power
    // of ten: 44 / 8 = 5.5 gives 10, and 22 / 8 = 2.75 gives 5.
    QTest::newRow("from 0") << 3. << 47. << true << QList<double>{0, 10, 20, 30, 40};
    QTest::newRow("inside the range") << 3. << 47. << false << QList<double>{10, 20, 30, 40};
    QTest::newRow("downwards") << 47. << 3. << false << QList<double>{40, 30, 20, 10};
    // The first label is the start cut towards 0 to a whole step: -7 begins at -5, just as 3
    // begins at 0 above.
    QTest::newRow("steps of 5") << -7. << 15. << true << QList<double>{-5, 0, 5, 10, 15};
    QTest::newRow("steps of 0.2") << 0. << 1. << true << QList<double>{0, 0.2, 0.4, 0.6, 0.8, 1};
    // Without a range there is no step to take, and the one value is the only label.
    QTest::newRow("no range") << 4. << 4. << true << QList<double>{4};
}

void tst_ChartMaker::roundLabels()
{
    QFETCH(double, start);
    QFETCH(double, end);
    QFETCH(bool, normal);
    QTEST(MathHelper::getLabelsWithStart(start, end, 8, normal), "labels");
}

void tst_ChartMaker::valueTexts_data()
{
    QTest::addColumn<int>("style");
    QTest::addColumn<int>("decimals");
    QTest::addColumn<int>("factor");
    QTest::addColumn<QString>("text");
    // This style ignores the number of decimals, and a factor of 0 leaves the value undivided.
    QTest::newRow("plain keeps its decimals") << 0 << 1 << 0 << "1234.5678";
    QTest::newRow("divided") << 0 << 0 << 1000 << "1.234568";
    // Rounding to two decimals would give .57.
    QTest::newRow("currency is cut, not rounded") << 1 << 2 << 0 << "₩1,234.56";
    QTest::newRow("no zeros are added") << 2 << 6 << 1 << "1,234.5678";
    // The value is neither multiplied by 100 nor rounded up to 1235, and the negative factor has
    // no effect.
    QTest::newRow("percent") << 3 << 0 << -5 << "1234%";
}

void tst_ChartMaker::valueTexts()
{
    QFETCH(int, style);
    QFETCH(int, decimals);
    QFETCH(int, factor);
    ChartSettings settings;
    settings.nYaxisScaleStyle = style;
    settings.nYAxisDecimal = decimals;
    settings.nYaxisDivideFactor = factor;
    QTEST(ChartAxes::getStringLabel(1234.5678, settings), "text");
}

void tst_ChartMaker::placement_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("rows");
    QTest::addColumn<QString>("boxes");
    // The gap before, between and after groups is half a bar. Three groups of two bars thus take 6
    // + 4 / 2 = 8 bar widths, and 31 / 8 = 3.875 for each bar.
    QTest::newRow("bars stand in groups") << 0 << "A|1|2 / B|3|4 / C|5|6"
                                          << "1.94..5.81 0..2, 5.81..9.69 0..4, 11.63..15.5 0..6, 15.5..19.38 0..8, "
                                             "21.31..25.19 0..10, 25.19..29.06 0..12";
    // The range from -5 to 15 spreads over 12 units, 0.6 for each 1, which puts the zero line at
    // 3.
    QTest::newRow("a negative bar hangs from 0") << 0 << "A|-5 / B|15"
                                                 << "4.43..13.29 0..3, 17.71..26.57 3..12";
    // With no positive value the zero line is the upper edge of the plot, and the bars hang from
    // 12.
    QTest::newRow("negative bars stay inside") << 0 << "A|-5 / B|-10"
                                               << "4.43..13.29 6..12, 17.71..26.57 0..12";
    QTest::newRow("the other bars, of one series") << 7 << "A|5"
                                                   << "7.75..23.25 0..12";
    // Values run along the width here: 31 / 20 = 1.55 for each 1, with zero at 7.75. The first
    // category is the lowest.
    QTest::newRow("flat bars") << 1 << "A|-5 / B|15"
                               << "0..7.75 1.71..5.14, 7.75..31 6.86..10.29";
    // Each point owns the segment that leads to it, so the first one has no width. Points are 31 /
    // 2 = 15.5 apart.
    QTest::newRow("a line begins at the axis") << 3 << "A|5 / B|10"
                                               << "0..0 6..6, 0..15.5 6..12";
    // The area starts 4.43 from the axis, where a first bar would start, and its foot is at 0.2
    // instead of 0.
    QTest::newRow("an area") << 2 << "A|5 / B|10"
                             << "4.43..4.43 0.2..6, 4.43..19.93 0.2..12";
    QTest::newRow("steps fill the width") << 11 << "A|5 / B|10"
                                          << "0..15.5 6..6, 15.5..31 12..12";
    // A marker is a square of 0.8. Its middle is at the height of the value, while its left edge
    // is at the place of the category.
    QTest::newRow("markers") << 12 << "A|5 / B|10"
                             << "4.43..5.23 5.6..6.4, 19.93..20.73 11.6..12.4";
    QTest::newRow("an unknown type") << 9 << "A|5 / B|10"
                                     << "";
}

void tst_ChartMaker::placement()
{
    QFETCH(int, type);
    QFETCH(QString, rows);
    QTEST(boxesOf(TestChart(rows, type).plot()).join(", "), "boxes");
}

void tst_ChartMaker::axisAgreesWithSeries_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<int>("lowType");
    QTest::addColumn<int>("bandHigh");
    QTest::addColumn<QString>("height"); // of 30, between 20 and 60
    // From the minimum of 20, the value 30 is at (30 - 20) / (60 - 20) * 12 = 3.
    QTest::newRow("bars from the minimum") << 0 << 1 << 100 << "3";
    // From the fixed 10 it is at (30 - 10) / (60 - 10) * 12 = 4.8.
    QTest::newRow("bars from a fixed value") << 0 << 2 << 100 << "4.8";
    QTest::newRow("a line from the minimum") << 3 << 1 << 100 << "3";
    QTest::newRow("a line from a fixed value") << 3 << 2 << 100 << "4.8";
    // This low type starts at 0, and the band takes 80 of 100: 30 / 60 * 12 * 0.8 = 4.8.
    QTest::newRow("a line in a band, as books have it") << 3 << -1 << 80 << "4.8";
}

void tst_ChartMaker::axisAgreesWithSeries()
{
    QFETCH(int, type);
    QFETCH(int, lowType);
    QFETCH(int, bandHigh);
    QFETCH(QString, height);
    TestChart chart("A|30 / B|20 / C|60", type);
    chart.items[1]->yLowType = lowType;
    chart.items[1]->yLowValue = 10;
    chart.items[1]->yRangeHigh = bandHigh;
    const ChartGLFrame plot = chart.plot();
    // The part after the last ".." is the upper edge of the first box.
    QCOMPARE(boxesOf(plot).first().section("..", -1), height);
    // The axis label 30 must be at the height of the value 30; series and axis would tell
    // different stories if one of them missed the low value or the band.
    QCOMPARE(heightOf("30", plot), height);
    // Whatever the axis starts from, the label of the point shows the value from the table.
    QCOMPARE(plot.alPointLabels.front().category.value(), "A\n30");
}

void tst_ChartMaker::seriesInOwnBands()
{
    TestChart chart("A|10|5", ChartType::Line);
    chart.items[1]->yRangeHigh = chart.items[2]->yRangeLow = 50;
    // Both series are measured against the common maximum of 10. The first fills its lower half,
    // up to 6, and the second reaches 6 + 5 / 10 * 6 = 9.
    QCOMPARE(boxesOf(chart.plot()), QStringList({"0..0 6..6", "0..0 9..9"}));
    QCOMPARE(textsOf(chart.plot()), "A"); // no axis fits both

    TestChart ofBook("A|10|5", ChartType::Line);
    ofBook.items[1]->yLowType = ofBook.items[2]->yLowType = -1;
    QCOMPARE(textsOf(ofBook.plot()), "0 2 4 6 8 10 A");
}

void tst_ChartMaker::axisAndCategoryTexts()
{
    TestChart chart("A|3 / A|47 / |5 / B|9");
    chart.settings->xAxisTitle = "Month";
    // The maximum of 47 is added above the round labels. The second A is not repeated, and the
    // empty category leaves an empty text, hence the two spaces before B.
    QCOMPARE(textsOf(chart.plot()), "0 10 20 30 40 47 A  B");
    const ChartScene scene = chart.scene(); // the title keeps clear of the labels
    QCOMPARE(textsOf(scene.frames.front()), "Month");
    // The title frame begins exactly where the plot frame ends, as the y of these rectangles grows
    // downwards.
    QCOMPARE(scene.frames.front().rectangle.top(), scene.frames.back().rectangle.bottom());
    // Category labels lie below the plot, and in two different rows: A one unit down and B two.
    QCOMPARE(heightOf("A", chart.plot()), "-1");
    QCOMPARE(heightOf("B", chart.plot()), "-2");
    QCOMPARE(textsOf(TestChart("A|47").plot()), "0 47 A");

    // Only the item of the category is left, and without a series neither axis nor categories get
    // a text.
    chart.items.resize(1);
    QCOMPARE(textsOf(chart.plot()), "");
}

void tst_ChartMaker::slices()
{
    TestChart chart("A|30 / B|0 / C|-4 / D|70", ChartType::Pie);
    chart.settings->isLegend = true;
    chart.settings->xAxisTitle = "not for pies";
    const ChartScene scene = chart.scene();
    const ChartGLFrame &legend = scene.frames.front(), &plot = scene.frames.back();
    // Categories without a slice are still listed in the legend, but only values above 0 get a
    // slice and a label.
    QCOMPARE(textsOf(legend), "A B C D");
    QCOMPARE(textsOf(plot), "30 70");
    QCOMPARE(plot.alPrimitive.size(), 2);

    const Primitive::Vertex &rim = plot.alPrimitive[1].vertices[1];
    // The second slice begins where the first ends, at 360 * 30 / 100 = 108 degrees from the x
    // axis. If -4 counted in the total, it would be 360 * 30 / 96 = 112.5.
    QCOMPARE(qRound(qRadiansToDegrees(std::atan2(rim.at.y(), rim.at.x()))), 108);
    // The colour follows the row of the table, not the number of the slice: D is the second slice
    // but has the fourth colour, the same as in the legend.
    QCOMPARE(QColor(rim.colour[0], rim.colour[1], rim.colour[2]), ColorManager::palette(0)[3]);
    QCOMPARE(rim.colour, legend.alPrimitive[3].vertices[3].colour);
}

void tst_ChartMaker::piesKeepApart_data()
{
    QTest::addColumn<QString>("rows");
    QTest::newRow("two") << "A|1|2";
    QTest::newRow("four smaller ones") << "A|1|2|3|4";
}

void tst_ChartMaker::piesKeepApart()
{
    QFETCH(QString, rows);
    const ChartGLFrame plot = TestChart(rows, ChartType::Pie).scene({200, 400}).frames.back();
    // In a view 200 wide the scene reaches from -10 to 10. Each pie has to begin right of the one
    // before, and the last has to end within the view.
    float end = -10; // the left edge of the view
    for (const Primitive &pie : plot.alPrimitive) {
        const auto byX = [](const Primitive::Vertex &a, const Primitive::Vertex &b) { return a.at.x() < b.at.x(); };
        const auto [left, right] = std::ranges::minmax_element(pie.vertices, byX);
        QVERIFY(left->at.x() > end - 0.01F);
        end = right->at.x();
    }
    QVERIFY(end < 10.01F);
}

void tst_ChartMaker::legendPlace_data()
{
    QTest::addColumn<int>("position");
    QTest::addColumn<int>("alignment");
    QTest::addColumn<QPointF>("share"); // of the spare room, left of the legend and above it
    QTest::addColumn<int>("columns");
    QTest::newRow("top, at the end") << 0 << 2 << QPointF(1, 0) << 3;
    QTest::newRow("bottom, centred") << 1 << 1 << QPointF(0.5, 1) << 3;
    QTest::newRow("top, filled") << 0 << 3 << QPointF(0, 0) << 3;
    QTest::newRow("left, filled") << 2 << 3 << QPointF(0, 0) << 1;
    // On the right, the alignment changes nothing: all three rows expect the upper corner and a
    // single column.
    QTest::newRow("right") << 3 << 0 << QPointF(1, 0) << 1;
    QTest::newRow("right, centred") << 3 << 1 << QPointF(1, 0) << 1;
    QTest::newRow("right, at the end") << 3 << 2 << QPointF(1, 0) << 1;
}

void tst_ChartMaker::legendPlace()
{
    QFETCH(int, position);
    QFETCH(int, alignment);
    QFETCH(QPointF, share);
    TestChart chart("A|1|2|3");
    chart.settings->isLegend = true;
    chart.settings->nLegendPosition = position;
    chart.settings->nLegendAlignment = alignment;
    const ChartScene scene = chart.scene({400, 300});
    const QRectF legend = scene.frames.front().rectangle, plot = scene.frames.back().rectangle;
    // A share of 0.5 puts half of the spare width on the left of the legend; a share of 1 pushes
    // it to the far edge.
    QCOMPARE(legend.topLeft(), QPointF(share.x() * (400 - legend.width()), share.y() * (300 - legend.height())));
    QTEST(scene.nodeInfo.xNodeCount, "columns");
    // A legend at the top or bottom costs the plot height, and one at the side costs it width.
    QCOMPARE(plot.size(), position < 2 ? QSizeF(400, 300 - legend.height()) : QSizeF(400 - legend.width(), 300));
    // Legend and plot share an edge, so the legend is shrunk a little to keep rounding from
    // counting as an overlap.
    QVERIFY(!plot.intersects(legend.adjusted(0.01, 0.01, -0.01, -0.01)));
}

void tst_ChartMaker::plotKeepsRoomBelowLegendAndTitle()
{
    TestChart chart("A|1");
    chart.settings->isLegend = true;
    chart.settings->nLegendAlignment = ChartSettings::Fill;
    chart.settings->nLegendBorder = ChartSettings::AroundBand;
    chart.settings->chartTitle = "Title";
    const ChartScene scene = chart.scene();
    // The frames come in the order legend, its band, title, plot. The band spans the whole width,
    // though it is only as high as the legend.
    QCOMPARE(scene.frames.size(), 4);
    const double legend = scene.frames[0].rectangle.height();
    QCOMPARE(scene.frames[1].rectangle, QRectF(0, 0, 400, legend));
    // The title takes 20 of the 200, which leaves 180 less the legend.
    QCOMPARE(scene.frames[3].rectangle, QRectF(0, legend + 20, 400, 180 - legend));
}

void tst_ChartMaker::crowdedLegend()
{
    TestChart chart("A" + QString("|1").repeated(20));
    chart.settings->isLegend = true;
    for (const auto &item : chart.items)
        item->itemName = "Revenue";
    chart.items[2]->itemName = "Cost";
    const ChartScene scene = chart.scene();
    // Long names are cut to three letters and two dots, while Cost fits as it is.
    QVERIFY(textsOf(scene.frames.front()).startsWith("Rev.. Cost Rev.."));
    QCOMPARE(scene.nodeInfo.yNodeCount, 2);
    QCOMPARE(scene.frames.front().alTextLabels.size(), size_t(2 * scene.nodeInfo.xNodeCount));

    TestChart pie(QStringList(30, "Product|1").join(" / "), ChartType::Pie);
    pie.settings->isLegend = true;
    pie.settings->nLegendPosition = ChartSettings::Right;
    const QRectF plot = pie.scene().frames.back().rectangle;
    QCOMPARE(plot.height(), 200);
    // Even with 30 entries beside it, the plot keeps more than a quarter of the 400.
    QCOMPARE_GT(plot.width(), 100);

    pie.table.addRow({QString("Product ").repeated(20), "1"}); // its name ends in dots, so that the swatches show
    // A name of 160 characters must not push the legend out of the view.
    QVERIFY(QRectF(0, 0, 400, 200).contains(pie.scene().frames.front().rectangle));
}

void tst_ChartMaker::stepsAndMarkersHaveNoLegend()
{
    for (const int type : {ChartType::OtherBar, ChartType::Step, ChartType::Marker}) {
        TestChart chart("A|1|2", type);
        chart.settings->isLegend = true;
        // The plot is the only frame, although the legend is switched on.
        QCOMPARE(chart.scene().frames.size(), 1);
    }
}

void tst_ChartMaker::lowChartGetsNoEmptyLegendRow()
{
    TestChart chart("A|1");
    chart.settings->isLegend = true;
    QCOMPARE(chart.scene({400, 100}).nodeInfo.yNodeCount, 1);
}

void tst_ChartMaker::titleWithUnit()
{
    TestChart chart("A|1");
    // The title contains a place marker of QString::arg. It has to come out unchanged, and not be
    // replaced by the unit.
    chart.settings->chartTitle = "100%1";
    chart.settings->nYaxisDivideFactor = 1000;
    chart.settings->bShowDivideFactor = true;
    const ChartScene scene = chart.scene({400, 300});
    QCOMPARE(textsOf(scene.frames.front()), "100%1  " + plat::Bundle::text("Unit") + "(1000)");
    QCOMPARE(scene.frames.back().rectangle, QRectF(0, 20, 400, 280));
}

void tst_ChartMaker::oddValuesStayFinite_data()
{
    QTest::addColumn<QString>("rows");
    QTest::addColumn<QSizeF>("size");
    // An empty cell and a text both count as 0, so the maximum is 0 and nothing can be divided by
    // it.
    QTest::newRow("all 0") << "A|0|0 / B||x" << QSizeF(400, 200);
    QTest::newRow("nothing positive") << "A|-1 / B|-1" << QSizeF(400, 200);
    // The distance between the two values is 3.4e308, more than a double can hold.
    QTest::newRow("a range beyond all numbers") << "A|1.7e308 / B|-1.7e308 / C|1.7e308" << QSizeF(400, 200);
    // Dividing by a number as small as 1e-320 gives infinity.
    QTest::newRow("tiny") << "A|1e-320 / B|0" << QSizeF(400, 200);
    // These are neighbouring doubles, 16 apart. A smaller step added to 1e17 can leave it
    // unchanged, so a loop over labels might never get to its end.
    QTest::newRow("huge and close") << "A|1e17 / B|100000000000000016" << QSizeF(400, 200);
    QTest::newRow("no room") << "A|1" << QSizeF(0, 0);
    QTest::newRow("no room beside the legend") << "A|1" << QSizeF(3, 12);
}

void tst_ChartMaker::oddValuesStayFinite()
{
    QFETCH(QString, rows);
    QFETCH(QSizeF, size);
    // The range goes past the known types on both sides, and the low types run from -1 to 3, which
    // makes 75 charts for each row.
    for (int type = -1; type <= 13; ++type) {
        for (int lowType = -1; lowType <= 3; ++lowType) {
            TestChart chart(rows, type);
            chart.items[1]->yLowType = lowType;
            chart.settings->isLegend = true;
            chart.settings->chartTitle = "Title";
            for (const ChartGLFrame &frame : chart.scene(size).frames) {
                for (const Primitive &primitive : frame.alPrimitive)
                    for (const Primitive::Vertex &vertex : primitive.vertices)
                        QVERIFY(std::isfinite(vertex.at.length()));
                for (const TextLabel &label : frame.alTextLabels)
                    QVERIFY(std::isfinite(label.anchor().length()));
            }
        }
    }
}

static const TestCase s_case = testCase<tst_ChartMaker>();

#include "tst_ChartMaker.moc"
