/*
 * Draws an office table from a described form into an image and judges it by its pixels. The
 * merged cell test probes single points for fill, lines and empty ground, and the text test
 * measures where the red ink lies. Sizes in the form agree with 15 units to a pixel, so a height
 * of 900 ends at 60 and one of 1350 at 90.
 */
#include "samples/widgets/WebMedia.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/web/WebClasses.h"
#include "widgets/web/table/TableCore.h"
#include "widgets/web/table/TableOffice.h"
#include "widgets/web/table/TableOfficeAttrib.h"

#include <QPainter>
#include <QTest>

class tst_TableOffice : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerWebClasses(); }
    void mergedCell_data();
    void mergedCell();
    void text_data();
    void text();
};

namespace {

constexpr int kRed = sample::argb(255, 0, 0);

QImage drawn(const QList<QList<sample::OfficeCell>> &rows, int version = 102)
{
    sample::Form described("Test");
    described.versions["__CTableCore"] = version;
    described.add<sample::TableOffice>("TABLE").attrib.rows = rows;
    const TestForm form(std::move(described));
    QImage image(300, 100, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    form.find<TableOffice>("TABLE")->getAttrib<TableOfficeAttrib>()->getTableCore()->drawItem(painter, {0, 0});
    return image;
}

// Gives the smallest rectangle around the red pixels, or a null one if there are none. The margin
// of 100 over green takes in softened letter edges but leaves out white, grey and black.
QRect redPart(const QImage &image)
{
    QRect part;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            if (qRed(image.pixel(x, y)) > qGreen(image.pixel(x, y)) + 100)
                part |= QRect(x, y, 1, 1);
        }
    }
    return part;
}

} // namespace

void tst_TableOffice::mergedCell_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("fill");
    QTest::addColumn<bool>("isRed");
    // The stored version decides what counts: up to 100 the height must come from the rows
    // spanned, at 101 a colour other than white is enough to fill, and from 102 on only the flag
    // matters.
    QTest::newRow("an older form has no merged height") << 100 << true << true;
    QTest::newRow("each colour but white fills") << 101 << false << true;
    QTest::newRow("the flag fills") << 102 << true << true;
    QTest::newRow("only the flag") << 102 << false << false;
}

void tst_TableOffice::mergedCell()
{
    QFETCH(int, version);
    QFETCH(bool, fill);
    const sample::OfficeCell plain;
    const sample::OfficeCell merged{.height = 464, .mergeHeight = 900, .rowSpan = 2, .backColor = kRed, .fill = fill};
    // The empty first row takes no height, and the cell with a rowSpan of -1 is the one covered by
    // the merged cell above it.
    const QImage image = drawn({{}, {plain, merged}, {plain, {.rowSpan = -1}}}, version);
    // Both points lie in the merged cell, the first where the line between the rows would run, so
    // the fill must go through it. Below, the same height in the first column must show that line.
    QTEST(image.pixelColor(150, 30) == Qt::red && image.pixelColor(150, 58) == Qt::red, "isRed");
    for (const QPoint line : {QPoint(50, 30), QPoint(0, 45), QPoint(150, 60)})
        QVERIFY(qRed(image.pixel(line)) < 200);
    for (const QPoint empty : {QPoint(50, 45), QPoint(50, 62), QPoint(202, 15)})
        QCOMPARE(image.pixelColor(empty), Qt::white);
}

void tst_TableOffice::text_data()
{
    QTest::addColumn<int>("align");
    QTest::addColumn<int>("runs");
    QTest::addColumn<int>("fontKey");
    QTest::addColumn<QRect>("holdsFirstRun");
    // One align value serves both directions. The first run takes up to 30 by 22 in a cell of 100
    // by 90, so centred it starts at (100 - 30) / 2 = 35 and (90 - 22) / 2 = 34.
    QTest::newRow("near") << 0 << 1 << 0 << QRect(0, 0, 30, 22);
    QTest::newRow("centre") << 1 << 1 << 0 << QRect(35, 34, 30, 22);
    QTest::newRow("far") << 2 << 1 << 0 << QRect(70, 68, 30, 22);
    QTest::newRow("too wide begins at the edge") << 1 << 8 << 0 << QRect(0, 34, 30, 22);
    QTest::newRow("no such font") << 0 << 1 << 7 << QRect();
}

void tst_TableOffice::text()
{
    QFETCH(int, align);
    QFETCH(int, runs);
    QFETCH(int, fontKey);
    QFETCH(QRect, holdsFirstRun);
    sample::OfficeParagraph paragraph{QList<sample::OfficeRun>(runs, {"HH", fontKey}), align};
    // Only the first run is red, so the ink tells where the text begins however many runs follow.
    paragraph.runs[0].color = kRed;
    const QRect ink = redPart(drawn({{{.paragraphs = {paragraph}, .height = 1350, .vertAlign = align}}}));
    // A null rectangle is contained in nothing, so text that fails to appear fails the rows that
    // expect some.
    QVERIFY(holdsFirstRun.isNull() ? ink.isNull() : holdsFirstRun.contains(ink));
}

static const TestCase s_case = testCase<tst_TableOffice>();
#include "tst_TableOffice.moc"
