/*
 * Puts charts on a simulated screen, touches them and looks at the pixels, the picked point and
 * the texts that result. ShownChart is its own delegate, so it can count renders and note scroll
 * locks and opened pages. The tests ask it where a point lies on the view, tap or drag there
 * through the bench, and then read the state of the renderer. Pixels on the screen are read after
 * the bench has stepped, since that is when a changed view renders.
 */
#include "TestChart.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/chart/ChartBuilderDelegate.h"
#include "widgets/chart/scene/ChartGLView.h"

#include <QPainter>
#include <QTest>

namespace {

// A chart on the screen that notes what it tells its widget, and how often it renders.
class ShownChart : public ChartGLView, private ChartGLViewDelegate, private ChartBuilderDelegate
{
public:
    explicit ShownChart(const TestChart &chart, QSizeF size = {380, 200})
        : ChartGLView({{}, size}, chart.table, chart.settings, chart.items)
    {
        setGlViewDelegate(this);
        setBuilderDelegate(this);
    }
    void setZoomInOut(bool in) override { ChartGLView::setZoomInOut(in); }
    void switchTouchType() override { ChartGLView::switchTouchType(); }

    QPointF placeOf(QVector3D point) const { return renderer().project(plot(), point).value(); }
    QPointF barOf(int point) const // a little above its foot
    {
        // The point has to be one that a primitive carries, because the search result is used
        // without a check. For lines and areas this finds their segments in the same way.
        const auto bar = std::ranges::find(plot().alPrimitive, point, &Primitive::pointIndex);
        // y grows downwards on the view, so taking 5 away moves up into the bar.
        return placeOf(bar->touchPoint) - QPointF(0, 5);
    }
    // -1 means that nothing is selected.
    int picked() const { return renderer().selectPrim() ? renderer().selectPrim()->pointIndex : -1; }
    QStringList shownValues() const // of points; in brackets when they are pale
    {
        QStringList texts;
        for (const auto [label, bold] : renderer().drawList(plot())) {
            // Labels are matched by address, not by text, so an axis label that reads "40" is not
            // mistaken for the value 40 of a point. This needs the draw list to point into the
            // very frame that plot() returns.
            if (std::ranges::any_of(plot().alPointLabels, [&](const auto &point) {
                    return label == &point.value || label == &point.category;
                }))
                texts.append(bold ? label->value() : '(' + label->value() + ')');
        }
        return texts;
    }
    // The plot is the last frame; a legend or a title comes before it, which is why tests find
    // those with front().
    const ChartGLFrame &plot() const { return renderer().glFrame().back(); }

    int renderCount = 0;
    bool isScrollable = true;
    QList<int> openedPages;

private:
    void refresh(const QRectF &part) override
    {
        // Counted before the base class does the work, so this gives the number of calls, not of
        // finished pictures.
        ++renderCount;
        ChartGLView::refresh(part);
    }
    void setScrollable(bool scrollable) override { isScrollable = scrollable; }
    void openChartBuilder(int page) override { openedPages.append(page); }
    void chartBuilderConfirm() override {}
    ChartItems &getChartItem() override { return m_items; }
    const VxDataTable *getDataTable() override { return nullptr; }
    const ChartItems &getChartItemOrigin() override { return m_items; }
    void saveChartProperty() override {}

    ChartItems m_items;
};

// The second colour of the palette, in any shade.
int greenPixels(const QImage &picture)
{
    int green = 0;
    // Every second pixel in both directions is looked at, so a result of 100 stands for about 400
    // green pixels.
    for (int y = 0; y < picture.height(); y += 2) {
        for (int x = 0; x < picture.width(); x += 2) {
            const QRgb pixel = picture.pixel(x, y);
            green += qGreen(pixel) > qBlue(pixel) + 40 && qGreen(pixel) > qRed(pixel);
        }
    }
    return green;
}

void tapOnce(plat::Bench &bench, plat::View *view, QPointF at)
{
    bench.tap(view, at);
    bench.step(0.5); // the next tap is not its second
}

} // namespace

class tst_ChartGLView : public QObject
{
    Q_OBJECT

private slots:
    void everyTypeShows_data();
    void everyTypeShows();
    void firstAreaStandsInFront();
    void barIsAsHighAsItsValue();
    void gridStaysBehindTheBars();
    void rendersOnlyAfterChange();
    void tapPicksBar();
    void nearBarsCompete();
    void allValuesShow();
    void legendChoosesSeries();
    void severalLinesTakeNoTouches();
    void fingerMovesAndTurns();
    void zoomHasLimits();
    void doubleTapOpensMenu();
    void narrowViewShowsWholePlot();
    void textsAtTheEdgeStayWhole();
};

void tst_ChartGLView::everyTypeShows_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<bool>("in3D");
    // Each type runs twice, flat and in 3D, which makes 16 rows.
    for (const int type : {0, 1, 2, 3, 5, 6, 11, 12}) {
        QTest::addRow("%d flat", type) << type << false;
        QTest::addRow("%d in 3D", type) << type << true;
    }
}

void tst_ChartGLView::everyTypeShows()
{
    QFETCH(int, type);
    QFETCH(bool, in3D);
    plat::Bench bench;
    TestChart chart("Jan|30|12 / Feb|47|20 / Mar|22|35 / Apr|38|18", type);
    chart.settings->b3D = in3D;
    // With alpha 0 the background must leave the corner of the picture white, and not turn it
    // black, for example.
    chart.settings->colorBackground = QColor(255, 255, 255, 0);
    const QImage picture = plat::Screen::picture(bench.screen().add<ShownChart>(chart));
    QCOMPARE(picture.pixelColor(1, 1), QColor(Qt::white));
    // Green belongs to the second series, or the second slice of a pie, so this shows that more
    // than the first colour was drawn.
    QCOMPARE_GT(greenPixels(picture), 100);
}

void tst_ChartGLView::firstAreaStandsInFront()
{
    const auto greenOf = [](const QString &rows) {
        plat::Bench bench;
        const TestChart chart(rows, ChartType::Area);
        return greenPixels(plat::Screen::picture(bench.screen().add<ShownChart>(chart)));
    };
    // The second series is higher here (30 against 10 and 20) and shows above the first. With the
    // values swapped, the first series covers nearly all of it.
    QCOMPARE_GT(greenOf("Jan|10|30 / Feb|20|30"), 5'000);
    QCOMPARE_LT(greenOf("Jan|30|10 / Feb|30|20"), 2'000); // what stands out at its side
}

void tst_ChartGLView::gridStaysBehindTheBars()
{
    plat::Bench bench;
    TestChart chart("A|40 / B|40");
    const auto middleOfBar = [&](const QColor &grid) {
        chart.settings->yAxisGridLineColor = grid;
        auto *view = bench.screen().add<ShownChart>(chart);
        const QPoint foot = view->barOf(0).toPoint();
        // Both bars have the highest value, so this block of 40 by 100 lies within the first one.
        // A grid line drawn over the bar would make the red and the white picture differ.
        return view->renderer().render(1).copy(foot.x() - 20, foot.y() - 100, 40, 100);
    };
    QCOMPARE(middleOfBar(Qt::red), middleOfBar(Qt::white));
}

void tst_ChartGLView::barIsAsHighAsItsValue()
{
    plat::Bench bench;
    auto *page = bench.screen().add(QRectF(0, 0, 760, 400));
    page->setAnchor({0, 0});
    page->setPosition({0, 0});
    // The page is shown at half size, so the chart of 760 by 400 covers 380 by 200 on the screen,
    // and x from the view has to be halved too.
    page->setPose({.scaleX = 0.5, .scaleY = 0.5});
    TestChart chart("A|22 / B|40");
    // White grid lines cannot be taken for the bar when the pixel above it is tested.
    chart.settings->yAxisGridLineColor = Qt::white;
    const double x = page->add<ShownChart>(chart, QSizeF(760, 400))->barOf(0).x() / 2;
    bench.step();
    // This gives 166 - 66 = 100, so the pixel at 98 must be white and the one at 101 must not.
    const double top = 166 - 120 * 22 / 40.; // the plot is 120 high, and stands on 166
    QCOMPARE(bench.pixel(x, top - 2), QColor(Qt::white));
    QVERIFY(bench.pixel(x, top + 1) != QColor(Qt::white));
}

void tst_ChartGLView::rendersOnlyAfterChange()
{
    plat::Bench bench;
    auto *view = bench.screen().add<ShownChart>(TestChart("A|1"));
    bench.step(1);
    // Moving the view changes only its place, so the picture already rendered is used again.
    view->setPosition({200, 300});
    bench.step(1);
    QCOMPARE(view->renderCount, 1);

    // Two changes before the next step are served by one render.
    view->setZoomInOut(true);
    view->setZoomInOut(true);
    bench.step(1);
    QCOMPARE(view->renderCount, 2);
}

void tst_ChartGLView::tapPicksBar()
{
    plat::Bench bench;
    auto *view = bench.screen().add<ShownChart>(TestChart("A|22 / B|40 / C|0"));
    const QPointF bar = view->barOf(1);
    const QColor selected(255, 210, 190);
    tapOnce(bench, view, {bar.x() + 10, 5}); // above it counts too
    QCOMPARE(bench.pixel(bar.x(), bar.y()), selected);
    QCOMPARE(view->shownValues(), QStringList{"B\n40"});

    // A bar of height 0 can still be picked, and the pick takes the colour away from the bar
    // before it.
    tapOnce(bench, view, view->barOf(2));
    QCOMPARE(view->shownValues(), QStringList{"C\n0"});
    QVERIFY(bench.pixel(bar.x(), bar.y()) != selected);

    // 10 points beside the bar was a hit and 14 is not, so its reach ends between them. The miss
    // also clears the selection of C.
    tapOnce(bench, view, bar + QPointF(14, 0));
    QCOMPARE(view->picked(), -1);
}

void tst_ChartGLView::nearBarsCompete()
{
    plat::Bench bench;
    auto *view = bench.screen().add<ShownChart>(TestChart("A" + QString("|1").repeated(19))); // 14.5 points apart
    tapOnce(bench, view, view->barOf(3) + QPointF(4, 0));
    QCOMPARE(view->picked(), 3);
    // This tap is 6 from bar 3 and 8.5 from bar 4, yet bar 4 gets it. The change comes between 4
    // and 6 points, before the midpoint at 7.25.
    tapOnce(bench, view, view->barOf(3) + QPointF(6, 0));
    QCOMPARE(view->picked(), 4);
}

void tst_ChartGLView::allValuesShow()
{
    plat::Bench bench;
    TestChart chart("A|22 / B|40");
    chart.settings->bPointLabel = true;
    auto *view = bench.screen().add<ShownChart>(chart);
    QCOMPARE(view->shownValues(), QStringList({"22", "40"}));
    tapOnce(bench, view, view->barOf(1));
    // The picked point comes first and gains its category, while the other value stays but turns
    // pale.
    QCOMPARE(view->shownValues(), QStringList({"B\n40", "(22)"}));

    TestChart crowded("A|0" + QString("|1000").repeated(30));
    crowded.settings->bPointLabel = true;
    // 30 of the 31 labels have the same height and would run into each other, so most of them are
    // left out.
    QCOMPARE_LT(ShownChart(crowded).shownValues().size(), 10);
}

void tst_ChartGLView::legendChoosesSeries()
{
    plat::Bench bench;
    TestChart chart("A|11|22 / B|33|44");
    chart.settings->isLegend = true;
    auto *view = bench.screen().add<ShownChart>(chart);
    const QRectF legend = view->renderer().glFrame().front().rectangle;
    // Two entries share the width of the legend, so the middle of the second lies a quarter of the
    // width right of the centre.
    const QPointF second = legend.center() + QPointF(legend.width() / 4, 0);
    tapOnce(bench, view, second);
    QCOMPARE(view->shownValues(), QStringList({"22", "44"}));
    tapOnce(bench, view, view->barOf(0));
    QCOMPARE(view->picked(), -1);
    // The tap on the bar in between picked nothing and left the chosen series as it was. Otherwise
    // this tap would choose the series again instead of letting it go.
    tapOnce(bench, view, second);
    QCOMPARE(view->shownValues(), QStringList());
}

void tst_ChartGLView::severalLinesTakeNoTouches()
{
    plat::Bench bench;
    TestChart chart("A|1|2 / B|3|4", ChartType::Line);
    // Even with moving switched on, a chart of more than one line stays where it is.
    chart.settings->iControlType = ChartSettings::Move;
    auto *view = bench.screen().add<ShownChart>(chart);
    const QPointF point = view->barOf(1);
    tapOnce(bench, view, point);
    bench.drag(view, {50, 0});
    QCOMPARE(view->picked(), -1);
    QCOMPARE(view->barOf(1), point);
}

void tst_ChartGLView::fingerMovesAndTurns()
{
    plat::Bench bench;
    TestChart chart("A|1");
    chart.settings->chartTitle = "Rests";
    auto *view = bench.screen().add<ShownChart>(chart);
    const auto drag = [&](QPointF by) {
        plat::Screen::press({20, 100});
        plat::Screen::move(QPointF(20, 100) + by);
        // The page around the chart must not scroll while the finger is down, and may do so again
        // once it is lifted.
        QVERIFY(!view->isScrollable);
        plat::Screen::release();
        QVERIFY(view->isScrollable);
    };
    const auto title = [&] { return view->renderer().project(view->renderer().glFrame().front(), {1, 0, 0}); };
    const auto titleBefore = title();
    const QPoint right = view->placeOf({5, 0, 0}).toPoint(), left = view->placeOf({-5, 0, 0}).toPoint();

    view->switchTouchType();
    drag({40, 20}); // a unit for 10 points; beside the title a unit shows 9 points long
    // 40 and 20 points make 4 and 2 units, and at 9 points a unit that is 36 and 18.
    QCOMPARE(view->placeOf({5, 0, 0}).toPoint(), right + QPoint(36, 18));

    view->switchTouchType();
    // 320 points across make half a turn, so the point at x = 5 lands where x = -5 was, shifted by
    // the earlier move. The title takes no part in either.
    drag({320, 0});
    QCOMPARE(view->placeOf({5, 0, 0}).toPoint(), left + QPoint(36, 18));
    QCOMPARE(title(), titleBefore);

    for (int i = 0; i < 4; ++i)
        view->setZoomInOut(true);
    // The touch types follow each other in a round of three: pick, move, turn. Two switches lead
    // from turning past picking to moving, and the two at the end back to picking.
    view->switchTouchType();
    view->switchTouchType();
    const QPointF before = view->placeOf({});
    drag({40, 20});
    // The zoomed plot still follows the finger by the same distance on the view, and along the
    // view's own directions despite the half turn.
    QCOMPARE((view->placeOf({}) - before).toPoint(), QPoint(36, 18)); // as far as before
    view->switchTouchType();

    view->switchTouchType();
    QCOMPARE(chart.settings->iControlType, ChartSettings::Pick);
}

void tst_ChartGLView::zoomHasLimits()
{
    ShownChart view(TestChart("A|1"));
    const auto zoom = [&](bool in) {
        for (int i = 0; i < 12; ++i)
            view.setZoomInOut(in);
        return qRound(view.placeOf({1.8F, 0, 0}).x() - view.placeOf({}).x());
    };
    // 90 points for 1.8 units are 50 a unit at the upper limit; 10 points are about 5.6 a unit at
    // the lower one.
    QCOMPARE(zoom(true), 90);
    QCOMPARE(zoom(false), 10);
}

void tst_ChartGLView::doubleTapOpensMenu()
{
    plat::Bench bench;
    auto *view = bench.screen().add<ShownChart>(TestChart("A|1"));
    // Without the pause of tapOnce, the second tap follows soon enough to make a double tap, which
    // opens one page.
    bench.tap(view);
    bench.tap(view);
    QCOMPARE(view->openedPages, QList<int>{100});
    QVERIFY(view->isScrollable);
}

void tst_ChartGLView::narrowViewShowsWholePlot()
{
    const ShownChart view(TestChart("A|1"), {200, 400});
    // The width decides the scale here: 20 units fill 200 points, 10 each. The label near the top
    // shows that the plot still uses the height.
    QCOMPARE(qRound(view.placeOf({-10, 0, 0}).x()), 0);
    QCOMPARE(qRound(view.placeOf({10, 0, 0}).x()), 200);
    QCOMPARE_LT(view.placeOf(view.plot().alPointLabels.front().value.anchor()).y(), 50); // on top of the bar
}

void tst_ChartGLView::textsAtTheEdgeStayWhole()
{
    const TextLabel label({}, "₩12,500,000", Qt::black, 0.1);
    const auto ink = [&label](double x) {
        QImage picture(300, 40, QImage::Format_Grayscale8);
        picture.fill(Qt::white);
        QPainter painter(&picture);
        painter.setClipRect(picture.rect());
        label.draw(painter, {x, 20}, {}, true, 1);
        painter.end();
        int sum = 0;
        for (int y = 0; y < picture.height(); ++y) {
            // The darkness of all pixels is summed up, at most 300 * 40 * 255 = 3,060,000, which
            // fits an int.
            for (int column = 0; column < picture.width(); ++column)
                sum += 255 - qGray(picture.pixel(column, y));
        }
        return sum;
    };
    // Centred on x = 10 or x = 290 the text would lose a part beyond the border. It has to shift
    // inwards to keep the ink it has in the middle.
    QCOMPARE_GT(ink(10), 0.95 * ink(150));
    QCOMPARE_GT(ink(290), 0.95 * ink(150));
}

static const TestCase s_case = testCase<tst_ChartGLView>();

#include "tst_ChartGLView.moc"
