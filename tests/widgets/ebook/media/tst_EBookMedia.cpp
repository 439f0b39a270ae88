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
    form.add<sample::EBookMedia>("W", {0, 0, 300, 200}).attrib.autoPlay = true;
    PicturePage page(std::move(form));
    PicturePage::install("hum.wav", sample::wav(5));
    page.widget().setProperty(203, {}, VariantX(QString("@DOCUMENT:/hum.wav")));
    page.bench.settle();
    const auto isPlaying = [&page] { return page.all<MediaPlayback>().first()->isPlaying(); };
    QCOMPARE(isPlaying(), plays);
    page.widget().actionAtomExecute(nullptr);
    QCOMPARE(isPlaying(), !plays);
    page.widget().stopAllSounds();
    QVERIFY(!isPlaying());
}

void tst_EBookMedia::chartTable()
{
    sample::Form form = PicturePage::described();
    form.add<sample::EBookChart>("W", {0, 0, 300, 200}).attrib.series = {
        {"A", "May", 1, "June", 2.5, "no value"}, {"short", "x", 3}, {"long", "x", "4", "y", 5, "z", 6}};
    form.add<sample::EBookChart>("EMPTY", {0, 200, 300, 200});
    const PicturePage page(std::move(form));
    const auto table = page.widget().getAttrib<EBookChartAttrib>()->makeTable();
    QCOMPARE(table->columnNameList(), QStringList({"항목이름", "A", "short", "long"}));
    QCOMPARE(table->getRowCount(), 2);
    QCOMPARE(table->getRow(0)->toStringList(), QStringList({"May", "1", "3", "4"}));
    QCOMPARE(table->getRow(1)->toStringList(), QStringList({"June", "2.5", "", "5"}));
    QCOMPARE(page.find<CAtom>("EMPTY")->getAttrib<EBookChartAttrib>()->makeTable()->columnCount(), 1);
}

static const TestCase s_case = testCase<tst_EBookMedia>();
#include "tst_EBookMedia.moc"
