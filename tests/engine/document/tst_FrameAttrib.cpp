/*
 * Writes sample records to an archive, reads them back with the engine's own classes and checks
 * the values that come out, across stored versions, flags and damaged sizes. Most tests go through
 * read(), which also proves that a record consumed exactly its own bytes. with() sets the versions
 * an archive claims to have, and frameOf() gives a ready FrameAttrib to the tests that care about
 * sizes worked out after reading.
 */
#include "engine/document/FrameAttrib.h"

#include "engine/document/TarnwickBank.h"
#include "engine/document/page/ViewAttrib.h"
#include "engine/document/processing/CCompareExpr.h"
#include "foundation/archive/CArchiveX.h"
#include "samples/writer/Frame.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// The small records that describe a form as a whole.
class tst_FrameAttrib : public QObject
{
    Q_OBJECT

private slots:
    void versions_data();
    void versions();
    void packedBottomBar();
    void oldLandscapeForm();
    void sizeOnScreen_data();
    void sizeOnScreen();
    void turning();
    void damagedSize();
    void menuHeights();
    void registryVersions_data();
    void registryVersions();
    void comparison_data();
    void comparison();
};

namespace {

constexpr int Behind = 4711; // written behind a record, to see that it was read to its end

// Reads one record and tells whether it ended where it should. A record that takes a field too few
// or too many misses the marker or leaves bytes over, so this fails even when the values look
// right.
template <class Record> bool read(Record &record, const sample::Archive &written)
{
    // The marker goes into a copy, so the caller's archive stays as it was written.
    sample::Archive archive = written;
    CArchiveX reader(archive.int32(Behind).file());
    // The version map stands in front of the record and has to be read first, since serialize()
    // chooses its fields by it.
    reader.serializeVersionMap();
    record.serialize(reader);
    return reader.toInt() == Behind && reader.atEnd();
}

// Starts from the newest versions and replaces those named. A negative number removes the entry,
// so the archive looks as if that version had never been written.
sample::Versions with(const QMap<QString, int> &versions)
{
    sample::Versions all = sample::newestVersions();
    for (auto it = versions.begin(); it != versions.end(); ++it) {
        if (it.value() < 0)
            all.remove(it.key());
        else
            all[it.key()] = it.value();
    }
    return all;
}

FrameAttrib frameOf(const QSize &size, unsigned flags)
{
    sample::Frame frame;
    frame.size = size;
    frame.flags = flags;
    sample::Archive archive;
    frame.write(archive);
    FrameAttrib attrib;
    read(attrib, archive);
    return attrib;
}

} // namespace

void tst_FrameAttrib::versions_data()
{
    QTest::addColumn<int>("frameVersion");
    QTest::addColumn<int>("builderVersion");
    QTest::addColumn<int>("topBar");
    QTest::addColumn<int>("bottomStart");
    QTest::addColumn<qint64>("animation");
    QTest::addColumn<int>("navigation");

    // The same frame is written for each row; only the version pair differs. Up to 101/100 the bar
    // heights are not used, from 102/101 the stored 50 and 700 count, and the navigation height
    // stays at 64 until 106/103 brings the stored 48.
    QTest::newRow("no versions") << -1 << -1 << 0 << 0 << qint64(0) << 64;
    QTest::newRow("before bars") << 100 << 100 << 0 << 0 << qint64(0) << 64;
    QTest::newRow("bars that do not count yet") << 101 << 100 << 0 << 800 << qint64(0) << 64;
    QTest::newRow("bars by height") << 102 << 101 << 50 << 700 << qint64(0) << 64;
    // This row and the next two expect the same values as the one before. They are here because
    // the record itself differs by version and must still be read to its end.
    QTest::newRow("title font") << 103 << 102 << 50 << 700 << qint64(0) << 64;
    QTest::newRow("meta data") << 104 << 102 << 50 << 700 << qint64(0) << 64;
    QTest::newRow("log time") << 105 << 102 << 50 << 700 << qint64(0) << 64;
    QTest::newRow("animation, heights of the design") << 106 << 103 << 50 << 700 << qint64(77) << 48;
}

void tst_FrameAttrib::versions()
{
    QFETCH(int, frameVersion);
    QFETCH(int, builderVersion);
    sample::Frame frame;
    // Text outside ASCII, which has to survive in every version.
    frame.title = "주문";
    frame.topBarHeight = 50;
    frame.bottomBarStart = 700;
    frame.bottomBarEnd = 800;
    frame.metaData = {{"author", "kim"}};
    frame.animation = 77;
    frame.navigationHeight = 48;
    sample::Archive archive(with({{"__FA", frameVersion}, {"__FA80", builderVersion}}));
    frame.write(archive);

    FrameAttrib attrib;
    QVERIFY(read(attrib, archive));
    QCOMPARE(attrib.designSize(), VxSize(480, 800));
    QCOMPARE(attrib.title(), QString("주문"));
    QTEST(attrib.topBarHeight(), "topBar");
    QTEST(attrib.bottomBarStartH(), "bottomStart");
    QTEST(attrib.uiFormAnimation(), "animation");
    QTEST(attrib.modelNavigationHeight(), "navigation");
}

void tst_FrameAttrib::packedBottomBar()
{
    sample::Frame frame;
    frame.bottomBarStart = 700;
    // The bar ends short of the form's edge at 800. Taking the edge for the end would give a
    // height of 100 instead of 80.
    frame.bottomBarEnd = 780;
    sample::Archive archive;
    frame.write(archive);
    FrameAttrib attrib;
    QVERIFY(read(attrib, archive));
    QCOMPARE(attrib.bottomBarEndH(), 780);
    QCOMPARE(attrib.bottomBarHeight(), 80);
}

void tst_FrameAttrib::oldLandscapeForm()
{
    sample::Frame frame;
    frame.flags = sample::Frame::Horizontal;
    frame.bottomBarStart = 400;
    frame.bottomBarEnd = 480;
    // Only the builder version is set back; the frame version stays the newest. A landscape form
    // of that age must keep the stored start of 400.
    sample::Archive archive(with({{"__FA80", 101}}));
    frame.write(archive);
    FrameAttrib attrib;
    QVERIFY(read(attrib, archive));
    QCOMPARE(attrib.bottomBarStartH(), 400); // its widgets would stand behind the bar
}

void tst_FrameAttrib::sizeOnScreen_data()
{
    QTest::addColumn<unsigned>("flags");
    QTest::addColumn<QSizeF>("screen");
    QTest::addColumn<QSize>("size");

    using Frame = sample::Frame;
    const QSizeF fixed(320, 568), large(390, 844);
    // The status bar comes off the height: 800 - 20 = 780 on the fixed screen, 480 - 20 = 460 once
    // a landscape form has swapped its sides, and 800 - 47 = 753 on the larger one. Without a
    // status bar the full 800 remain.
    QTest::newRow("fixed screen") << 0u << fixed << QSize(480, 780);
    QTest::newRow("fixed screen, landscape form") << unsigned(Frame::Horizontal) << fixed << QSize(800, 460);
    QTest::newRow("other screens") << 0u << large << QSize(480, 753);
    QTest::newRow("no status bar") << unsigned(Frame::NoStatusBar) << large << QSize(480, 800);
}

void tst_FrameAttrib::sizeOnScreen()
{
    QFETCH(unsigned, flags);
    QFETCH(QSizeF, screen);
    QFETCH(QSize, size);
    plat::Device device;
    device.screen = screen;
    // Nothing calls the bench, but it has to live until the comparison is done, because
    // getFrameSize depends on the device it sets up.
    const plat::Bench bench(device);
    QCOMPARE(frameOf({480, 800}, flags).getFrameSize(), VxSize(size.width(), size.height()));
}

void tst_FrameAttrib::turning()
{
    // Without a status bar nothing is taken off the height, so the sizes below can be compared as
    // they are.
    FrameAttrib attrib = frameOf({480, 800}, sample::Frame::NoStatusBar);
    attrib.setHorizonalView(true);
    // The second call must change nothing. Swapping the sides again would bring back 480 x 800.
    attrib.setHorizonalView(true);
    QVERIFY(attrib.isHorizonalView());
    QCOMPARE(attrib.designSize(), VxSize(800, 480));
    QCOMPARE(attrib.getFrameSize(), VxSize(480, 800));
}

void tst_FrameAttrib::damagedSize()
{
    // With flags 0 the status bar is subtracted from the height, and taking anything from INT_MIN
    // overflows, which is undefined for signed numbers in C++.
    const FrameAttrib attrib = frameOf({INT_MIN, INT_MIN}, 0);
    QCOMPARE(attrib.getFrameSize().Width(), INT_MIN); // and no overflow in the height
}

void tst_FrameAttrib::menuHeights()
{
    sample::PageLook look;
    look.topMenuHeight = 40;
    look.menu = {"one", 2};
    // The height of 40 is set in both rounds but counts only with the MenuArea flag; without it
    // the answer is 0. Archive and ViewAttrib are new each time, so nothing carries over.
    for (const unsigned flags : {0u, unsigned(sample::PageLook::MenuArea)}) {
        look.flags = flags;
        sample::Archive archive;
        look.write(archive);
        ViewAttrib attrib;
        QVERIFY(read(attrib, archive));
        QCOMPARE(attrib.formSize(), VxSize(480, 800));
        QCOMPARE(attrib.getTopMenuHeight(), flags ? 40 : 0);
    }
}

void tst_FrameAttrib::registryVersions_data()
{
    QTest::addColumn<int>("version");
    // -1 stands for an archive without this version entry, as in with().
    for (const int version : {-1, 101, 102, 103})
        QTest::addRow("%d", version) << version;
}

void tst_FrameAttrib::registryVersions()
{
    QFETCH(int, version);
    sample::Archive archive(with({{"__NB", version}}));
    sample::Registry().write(archive);
    TarnwickBank bank;
    // No values are compared: what matters is that each version is read exactly to its end.
    QVERIFY(read(bank, archive));
}

void tst_FrameAttrib::comparison_data()
{
    QTest::addColumn<QString>("sign");
    QTest::addColumn<bool>("hasRight");
    QTest::newRow("an operator ends the record") << "=" << false;
    QTest::newRow("without operator a second operand follows") << "" << true;
}

void tst_FrameAttrib::comparison()
{
    QFETCH(QString, sign);
    QFETCH(bool, hasRight);
    sample::Archive archive;
    // Both operands are null objects, so the sign alone decides how long the record is.
    archive.int32(3).object(nullptr).text(sign);
    // After "=" nothing more is written. A reader that looked for a second operand there would run
    // into the marker, and one that skipped it after an empty sign would stop too early; read()
    // catches both.
    if (hasRight)
        archive.object(nullptr);
    CCompareExpr expression;
    QVERIFY(read(expression, archive));
    QCOMPARE(expression.CJKind(), 3);
}

static const TestCase s_case = testCase<tst_FrameAttrib>();

#include "tst_FrameAttrib.moc"
