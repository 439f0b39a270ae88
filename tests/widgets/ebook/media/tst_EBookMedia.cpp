/*
 * Plays short generated sounds in a media widget and turns chart series into a table, checking
 * both through the widgets' numbered properties, actions and events. The media tests share one
 * order: build the page, install the sound file, give the widget its path, then let the bench
 * settle before asking for anything. Bench steps are in seconds, while positions and durations are
 * in milliseconds. The chart test needs no sound and reads the table straight from the attributes.
 */
#include "../PicturePage.h"
#include "engine/widget/MediaPlayback.h"
#include "foundation/values/VxDataTable.h"
#include "samples/widgets/EBookMedia.h"
#include "support/TestCase.h"
#include "widgets/ebook/media/EBookChartAttrib.h"

#include <QTest>

// The player and the chart of book pages.
class tst_EBookMedia : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void flagsCountFromTheirVersion_data();
    void flagsCountFromTheirVersion();
    void scriptsHearOfEachEnd_data();
    void scriptsHearOfEachEnd();
    void loadsAgainInAQuickLinkGroup();
    void chartTable();
};

void tst_EBookMedia::flagsCountFromTheirVersion_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("plays");
    QTest::newRow("the path alone") << 99 << false;
    QTest::newRow("no flags yet") << 101 << false;
    QTest::newRow("starts by itself") << 102 << true;
}

void tst_EBookMedia::flagsCountFromTheirVersion()
{
    QFETCH(int, version);
    QFETCH(bool, plays);
    sample::Form form = PicturePage::described();
    form.versions["__Flash"] = version;
    // The flag is on in each row, so the stored version alone decides whether it counts: 102
    // starts playing, 101 does not.
    form.add<sample::EBookMedia>("W", {0, 0, 300, 200}).attrib.autoPlay = true;
    PicturePage page(std::move(form));
    PicturePage::install("hum.wav", sample::wav(5));
    page.widget().setProperty(203, {}, VariantX(QString("@DOCUMENT:/hum.wav")));
    page.bench.settle();
    const auto isPlaying = [&page] { return page.all<MediaPlayback>().first()->isPlaying(); };
    QCOMPARE(isPlaying(), plays);
    // Executing the widget turns its state over: it starts a silent clip and stops a running one.
    // The stop that follows must leave silence in either case.
    page.widget().actionAtomExecute(nullptr);
    QCOMPARE(isPlaying(), !plays);
    page.widget().stopAllSounds();
    QVERIFY(!isPlaying());
}

void tst_EBookMedia::scriptsHearOfEachEnd_data()
{
    QTest::addColumn<bool>("repeats");
    QTest::addColumn<int>("ends"); // within 8 s
    QTest::addColumn<int>("position");
    QTest::newRow("it stops at its end") << false << 1 << 4000;
    QTest::newRow("it begins anew") << true << 2 << 1000;
}

void tst_EBookMedia::scriptsHearOfEachEnd()
{
    QFETCH(bool, repeats);
    sample::Form form = PicturePage::described();
    form.versions["__Flash"] = 102;
    form.add<sample::EBookMedia>("W", {0, 0, 300, 200}).attrib.repeatPlay = repeats;
    PicturePage page(std::move(form));
    PicturePage::install("hum.wav", sample::wav(4));
    page.widget().setProperty(203, {}, VariantX(QString("@DOCUMENT:/hum.wav")));
    page.bench.settle();
    const auto position = [&page] {
        VariantX value;
        page.widget().getProperty(485, {}, value);
        return qRound(value.toDouble());
    };
    VariantX none;
    page.widget().action(231, {}, none);
    page.widget().setProperty(485, {}, 3000); // milliseconds
    page.widget().action(195, {}, none);
    page.bench.step(1);
    // The clip lasts 4 seconds, so if it had run on from 3000 during this second, the position
    // would have moved and the end would have been near.
    QCOMPARE(position(), 3000);
    QCOMPARE(page.raisedCount(1516), 0);

    page.widget().action(345, {}, none); // from the beginning
    page.widget().setProperty(485, {}, 1000);
    // Eight seconds from 1000 make 9000 = 2 * 4000 + 1000, so a repeating clip passes two ends and
    // stands at 1000 again. Without repeating it ends once, after 3 seconds, and stays at 4000.
    page.bench.step(8);
    QTEST(page.raisedCount(1516), "ends");
    QTEST(position(), "position");
}

void tst_EBookMedia::loadsAgainInAQuickLinkGroup()
{
    sample::Form form = PicturePage::described();
    form.add<sample::EBookMedia>("W", {0, 0, 300, 200});
    PicturePage page(std::move(form));
    PicturePage::install("hum.wav", sample::wav(4));
    page.widget().setProperty(203, {}, VariantX(QString("@DOCUMENT:/hum.wav")));
    page.bench.settle();
    page.widget().setMainView(page.widget().getMainView()); // as the group does
    page.widget().initControl();
    page.bench.settle();
    VariantX duration;
    page.widget().getProperty(722, {}, duration);
    QCOMPARE(duration.toDouble(), 4000); // milliseconds
}

void tst_EBookMedia::chartTable()
{
    sample::Form form = PicturePage::described();
    // A series is its name followed by pairs of label and value. The first series sets the rows,
    // May and June, and its last label makes none because no value follows. The others are matched
    // by position, not by label: "short" leaves its second cell empty, and the third pair of
    // "long" is dropped.
    form.add<sample::EBookChart>("W", {0, 0, 300, 200}).attrib.series = {
        {"A", "May", 1, "June", 2.5, "no value"}, {"short", "x", 3}, {"long", "x", "4", "y", 5, "z", 6}};
    form.add<sample::EBookChart>("EMPTY", {0, 200, 300, 200});
    const PicturePage page(std::move(form));
    const auto table = page.widget().getAttrib<EBookChartAttrib>()->makeTable();
    QCOMPARE(table->columnNameList(), QStringList({"항목이름", "A", "short", "long"}));
    QCOMPARE(table->getRowCount(), 2);
    QCOMPARE(table->getRow(0)->toStringList(), QStringList({"May", "1", "3", "4"}));
    QCOMPARE(table->getRow(1)->toStringList(), QStringList({"June", "2.5", "", "5"}));
    // A chart without series still has the column for the labels.
    QCOMPARE(page.find<CAtom>("EMPTY")->getAttrib<EBookChartAttrib>()->makeTable()->columnCount(), 1);
}

static const TestCase s_case = testCase<tst_EBookMedia>();
#include "tst_EBookMedia.moc"
