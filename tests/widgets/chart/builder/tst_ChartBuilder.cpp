/*
 * Works through the pages of the chart builder as a user would and checks what reaches the chart's
 * settings and items. User shows the form on the bench screen, fills the chart and opens one page.
 * Its helpers look views up anew in the front page, because a tap can open or close pages. The
 * tests then press OK or Cancel and compare the settings, the items or the drawn values.
 */
#include "ChartForm.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"
#include "widgets/chart/builder/ChartBuilder.h"
#include "widgets/chart/builder/SwatchButton.h"
#include "widgets/chart/builder/VxButtonGridView.h"
#include "widgets/chart/scene/ColorManager.h"

#include <QTest>

namespace {

sample::Form formWithChart(const QString &list)
{
    sample::Form form;
    addChart(form).attrib.list = list;
    return form;
}

// A chart with rows, and a user in front of its pages.
class User : public ChartForm
{
public:
    // The form has to be on the screen and the chart filled before the page opens. Page -1 opens
    // none, which lets a test prepare the chart first and open the page itself.
    explicit User(int page, const QString &list = {}) : ChartForm(formWithChart(list))
    {
        bench.screen().insert(screen.screen()->view());
        chart->settings().arColName = {"K", "A", "B"};
        fill();
        chart->openChartBuilder(page);
        bench.step();
    }

    QList<ChartBuilder *> pages() { return viewsIn<ChartBuilder>(&bench.screen()); }
    // Needs an open page, as last() must not be called on an empty list.
    template <class Kind> QList<Kind *> inFront() { return viewsIn<Kind>(pages().last()); }
    // Half a second passes after the tap, so that what it starts has happened before the next
    // lookup.
    void tap(plat::View *view)
    {
        bench.tap(view);
        bench.step(0.5);
    }
    // Counts only labels with the wanted text: press("Setting", 1) passes over the first and taps
    // the second. It returns right after the tap, which may close the page that holds the labels.
    // A missing label fails the test, but QFAIL leaves only this method and the test goes on.
    void press(const char *key, int skipped = 0)
    {
        for (plat::Label *label : inFront<plat::Label>()) {
            if (label->text() == plat::Bundle::text(key) && skipped-- == 0)
                return tap(label);
        }
        QFAIL(key);
    }
    void tick(const char *key) // the button before that label
    {
        const auto &views = pages().last()->dialogView()->views();
        const auto label = std::ranges::find_if(views, [key](plat::View *view) {
            const auto *text = dynamic_cast<plat::Label *>(view);
            return text && text->text() == plat::Bundle::text(key);
        });
        QVERIFY2(label != views.end(), key);
        // The button is the neighbour just before the label in the dialog's views, so the label
        // must not be the first view.
        tap(label[-1]);
    }
};

} // namespace

class tst_ChartBuilder : public QObject
{
    Q_OBJECT

private slots:
    void pagesThatDoNotOpen();
    void typePage();
    void typeWithoutButtonStays();
    void coloursWaitForOk_data();
    void coloursWaitForOk();
    void designedColoursStay();
    void labelsPageFromTheMenu();
    void axisTakesAnotherItem_data();
    void axisTakesAnotherItem();
    void pageOutlastsItsChart();
};

void tst_ChartBuilder::pagesThatDoNotOpen()
{
    // DataPage stays closed here because the chart names no list; axisTakesAnotherItem() opens it
    // with one.
    for (const int page : {-1, int(ChartBuilderDelegate::DataPage), int(ChartBuilderDelegate::SaveSettings), 5})
        QVERIFY(User(page).pages().isEmpty());
}

void tst_ChartBuilder::typePage()
{
    User user(ChartBuilderDelegate::TypePage);
    // A QPointer turns null when its object is deleted, which shows at the end that OK has
    // replaced the chart view instead of changing it.
    const QPointer<ChartGLView> before = user.chart->chartView();
    auto *grid = user.inFront<VxButtonGridView>().first();
    QCOMPARE(grid->getSelect(), ChartType::Bar);
    user.tap(grid->getButtonWithTag(ChartType::Donut));
    user.tick("3D");
    user.tick("Fixed a Point of View");
    user.press("OK");
    for (const auto &item : user.chart->getChartItem())
        QCOMPARE(item->chartType, ChartType::Donut);
    QVERIFY(user.chart->settings().b3D);
    QCOMPARE(user.chart->settings().iControlType, ChartSettings::Move);
    QVERIFY(user.pages().isEmpty() && !before && user.chart->chartView());
}

// The type has to be set before the page opens, hence -1. OK without a choice must not write a
// type of the page's own over it.
void tst_ChartBuilder::typeWithoutButtonStays()
{
    User user(-1);
    user.chart->getChartItem()[1]->chartType = ChartType::OtherBar;
    user.chart->openChartBuilder(ChartBuilderDelegate::TypePage);
    user.bench.step();
    user.press("OK");
    QCOMPARE(user.chart->getChartItem()[1]->chartType, ChartType::OtherBar);
}

void tst_ChartBuilder::coloursWaitForOk_data()
{
    QTest::addColumn<bool>("confirms");
    QTest::newRow("OK") << true;
    QTest::newRow("Cancel") << false;
}

void tst_ChartBuilder::coloursWaitForOk()
{
    QFETCH(bool, confirms);
    User user(ChartBuilderDelegate::DisplayPage);
    // Row 0 leads to the palettes and row 1 to the templates. The last swatch in front is then
    // palette 5 or template 7, as the comparisons below expect.
    for (const int row : {0, 1}) {
        user.tap(user.inFront<SwatchButton>()[row]);
        user.tap(user.inFront<SwatchButton>().last());
    }
    user.tap(user.inFront<plat::TextBox>()[1]);
    user.bench.type("Month");
    user.press(confirms ? "OK" : "Cancel");
    const ChartSettings &look = user.chart->settings();
    QVERIFY(user.pages().isEmpty());
    QCOMPARE(look.xAxisTitle, confirms ? "Month" : "");
    QCOMPARE(look.chartPalette, confirms ? 5 : 0);
    QCOMPARE(look.colorBackground, confirms ? ColorManager::chartTemplate(7)[0] : QColor(Qt::white));
}

// OK may apply a template only if the user has chosen one. Comparing the choice with the template
// shown at the start would not do, since the second part chooses that same one and expects its
// colours.
void tst_ChartBuilder::designedColoursStay()
{
    User user(ChartBuilderDelegate::DisplayPage);
    const ChartSettings &look = user.chart->settings();
    const QColor axis = look.colorXAxis;
    user.press("OK");
    QCOMPARE(look.colorXAxis, axis);

    user.chart->openChartBuilder(ChartBuilderDelegate::DisplayPage);
    user.bench.step();
    user.tap(user.inFront<SwatchButton>()[1]);
    user.tap(user.inFront<SwatchButton>()[0]); // the template that the button shows from the start
    user.press("OK");
    QCOMPARE(look.colorXAxis, ColorManager::chartTemplate(0)[4]);
}

void tst_ChartBuilder::labelsPageFromTheMenu()
{
    User user(ChartBuilderDelegate::MenuPage);
    user.press("Chart High Property");
    // The labels page takes the place of the menu, so one page is open and not two.
    QCOMPARE(user.pages().size(), 1);
    user.tick("Display Point Label");
    user.press("OK");
    QVERIFY(user.chart->settings().bPointLabel && !user.chart->settings().isXaxisLabelStaggered);
}

void tst_ChartBuilder::axisTakesAnotherItem_data()
{
    // From the rows a,1,2 and b,3,4, the sum of column B is 2 and 4 for the first series, with 0
    // for the second: "2 0 4 0". After Cancel the page has shown the new item, but the chart keeps
    // "1 2 3 4".
    QTest::addColumn<int>("axis");
    QTest::addColumn<QByteArray>("button");
    QTest::addColumn<QString>("shown"); // for the first series
    QTest::addColumn<QString>("drawn");
    const QString before = "A, " + plat::Bundle::text("Real Value"), after = "B, " + plat::Bundle::text("Sum");
    // Among sums, a series without function has no values.
    QTest::newRow("the first series") << 1 << QByteArray("OK") << after << "2 0 4 0";
    QTest::newRow("Cancel") << 1 << QByteArray("Cancel") << after << "1 2 3 4";
    QTest::newRow("later series are fixed") << 2 << QByteArray("OK") << before << "1 2 3 4";
}

void tst_ChartBuilder::axisTakesAnotherItem()
{
    QFETCH(int, axis);
    QFETCH(QByteArray, button);
    QFETCH(QString, shown);
    User user(ChartBuilderDelegate::DataPage, "LIST");
    for (const auto &item : user.chart->getChartItem())
        item->chartType = ChartType::HorzBar;
    // The first "Setting" is passed over, so axis 1 is the first series and axis 2 the second.
    user.press("Setting", axis);
    user.press("B");
    user.press("Sum");
    user.press("OK");
    // The OK before this closes only the choice of the item; the chart must not change until the
    // page itself is confirmed.
    QCOMPARE(user.drawn(), "1 2 3 4");
    QStringList labels;
    for (const plat::Label *label : user.inFront<plat::Label>())
        labels.append(label->text());
    QVERIFY2(labels.contains(shown), qPrintable(labels.join('|')));
    user.press(button.constData());
    // Draws anew from the settings, so that after Cancel too the values come from what the chart
    // now holds and not from an old drawing.
    user.chart->makeGLView();
    QTEST(user.drawn(), "drawn");
    QCOMPARE(user.chart->getChartItem()[1]->chartType, ChartType::HorzBar); // the type that the user has chosen stays
}

void tst_ChartBuilder::pageOutlastsItsChart()
{
    User user(-1);
    std::shared_ptr<ChartAtom> chart = ChartAtom::makeAtRunTime(user.bench.screen());
    chart->setChartViewController(user.screen.screen());
    chart->openChartBuilder(ChartBuilderDelegate::TypePage);
    // The test gives up its hold on the chart while the page is open. The taps and the OK that
    // follow have to work without it, and the page must still close.
    chart.reset();
    user.bench.step();
    user.tap(user.inFront<VxButtonGridView>().first()->getButtonWithTag(ChartType::Pie));
    user.press("OK");
    QVERIFY(user.pages().isEmpty());
}

static const TestCase s_case = testCase<tst_ChartBuilder>();
#include "tst_ChartBuilder.moc"
