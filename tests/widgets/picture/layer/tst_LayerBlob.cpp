/*
 * Checks the byte layout of layer blobs against little-endian bytes written by hand. The constants
 * and helpers build a blob piece by piece: a count of objects, then a four-byte tag, the common
 * fields and what the kind adds. Table rows go into a canvas and come out again, while one test
 * reads a free line directly to look at its fields. The last test gives a canvas the blob that it
 * has handed out itself.
 */
#include "Shown.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/picture/layer/FreeLineDraw.h"
#include "widgets/picture/layer/LayerBlob.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"

#include <QTest>

namespace {

QByteArray hex(const char *digits)
{
    return QByteArray::fromHex(digits);
}

// Eight bytes of length, the bytes, and a closing zero that the length leaves out: "abc" makes 8 +
// 3 + 1 = 12 bytes.
QByteArray counted(const QByteArray &bytes)
{
    const qint64_le length(bytes.size());
    return QByteArray(reinterpret_cast<const char *>(&length), 8) + bytes + '\0';
}

// From (10, 20), width 2, red, zoom 1, group 3, selectable
const QByteArray kCommon =
    hex("0000000000002440 0000000000003440 0000000000000040 0000803f 00000000 00000000 0000803f 03000000 01");
const QByteArray kPoint = hex("0000000000003e40 0000000000004440");                   // (30, 40)
// Six floats, the middles included: 10, 20, 30 across and 20, 40, 60 down.
const QByteArray kBox = hex("00002041 0000a041 0000f041 0000a041 00002042 00007042"); // 10 to 30, 20 to 60
const QByteArray kLine = hex("05000000") + kCommon + kPoint;
const QByteArray kOne = hex("01000000");

// The tag is the low byte of a four-byte number, so three zeros follow it.
QByteArray boxed(char tag, const QByteArray &rest)
{
    return kOne + tag + hex("000000") + kCommon + kBox + rest;
}

} // namespace

class tst_LayerBlob : public QObject
{
    Q_OBJECT

private slots:
    void readAndWritten_data();
    void readAndWritten();
    void fields();
    void rememberedBlob();
};

void tst_LayerBlob::readAndWritten_data()
{
    QTest::addColumn<QByteArray>("blob");
    QTest::addColumn<QByteArray>("written"); // null: it is refused
    const auto same = [](const char *name, const QByteArray &blob) { QTest::newRow(name) << blob << blob; };
    const QByteArray size = hex("0f000000"), none = hex("00000000"), picture = counted(plainPicture(Qt::red)) + '\1';
    same("line", kOne + kLine);
    same("rectangle", boxed(7, {}));
    same("ellipse", boxed(8, {}));
    same("marker", boxed(4, size));
    same("text", boxed(9, counted("a흠c") + size));
    same("picture", boxed(11, picture));
    same("picture with caption", boxed(12, picture + counted("abc") + size));
    same("free line", boxed(6, kPoint + kBox + kOne + hex("0000003f 0000803f")));
    QTest::newRow("no blob") << QByteArray() << none;
    QTest::newRow("one byte") << hex("07") << none;
    QTest::newRow("count below 0") << hex("ffffffff") + kLine << none;
    // The count of 2 covers tag 10, which has no bytes behind it. The line is read next and goes
    // out with a count of 1.
    QTest::newRow("an unknown tag counts") << hex("02000000 0a000000") + kLine << kOne + kLine;
    // A text or picture that cannot be read turns empty, but its object stays.
    QTest::newRow("no UTF-8") << boxed(9, counted("a\xed") + size) << boxed(9, counted("") + size);
    QTest::newRow("no picture") << boxed(11, counted("abc") + '\1') << boxed(11, counted("") + '\1');
    QTest::newRow("a photo is no layer") << plainPicture(Qt::red) << QByteArray();
    QTest::newRow("nor is a JPEG") << plat::jpeg(QImage::fromData(plainPicture(Qt::red)), 1) << QByteArray();
    QTest::newRow("cut off") << (kOne + kLine).chopped(1) << QByteArray();
    QTest::newRow("length below 0") << boxed(9, hex("ffffffffffffffff 00") + size) << QByteArray();
    // The length is 2^63 - 1, so adding it to a position would overflow.
    QTest::newRow("endless text") << boxed(9, hex("ffffffffffffff7f 00") + size) << QByteArray();
    QTest::newRow("too many points") << boxed(6, kPoint + kBox + hex("ffffff7f")) << QByteArray();
}

void tst_LayerBlob::readAndWritten()
{
    QFETCH(QByteArray, blob);
    QFETCH(QByteArray, written);
    plat::Bench bench;
    ScanLayerDrawView canvas({0, 0, 100, 100});
    // Two lines are there beforehand, so a refused blob that cleared or changed the canvas would
    // show.
    const QByteArray before = hex("02000000") + kLine + kLine;
    QVERIFY(canvas.setObjectData(before, false));
    QCOMPARE(canvas.setObjectData(blob, false), !written.isNull());
    QCOMPARE(canvas.getObjectData(), written.isNull() ? before : written);
}

void tst_LayerBlob::fields()
{
    // The box is stored twice. Zeros in the first copy tell the two apart.
    const QByteArray first = QByteArray(24, 0);
    const auto objects =
        LayerBlob::read(hex("01000000 06000000") + kCommon + first + kPoint + kBox + kOne + hex("0000003f 0000803f"));
    const auto &line = dynamic_cast<FreeLineDraw &>(*objects.value().at(0));
    QCOMPARE(line.point, QPointF(10, 20));
    QCOMPARE(line.lineWidth, 2);
    QCOMPARE(line.lineColor.toColor(), Qt::red);
    QCOMPARE(line.groupIndex, 3);
    QCOMPARE(line.endPoint, QPointF(30, 40));
    QCOMPARE(line.box(), QRectF(10, 20, 20, 40)); // the second copy
    QCOMPARE(line.middlePointArray, {QPointF(0.5, 1)});
}

void tst_LayerBlob::rememberedBlob()
{
    plat::Bench bench;
    ScanLayerDrawView canvas({0, 0, 100, 100});
    canvas.setObjectData(kOne + kLine, false);
    // With true a blob is added to what is there, but the canvas knows its own blob and adds
    // nothing.
    canvas.setObjectData(canvas.getObjectData(), true);
    QCOMPARE(canvas.drawObjectArray().size(), 1);
    canvas.setObjectData(kOne + kLine, true); // equal bytes are another blob
    QCOMPARE(canvas.drawObjectArray().size(), 2);
    // An object without saveEnable is missing from the blob and from its count: two lines are
    // held, one is written.
    canvas.drawObjectArray()[0]->saveEnable = false;
    QCOMPARE(canvas.getObjectData(), kOne + kLine);
}

static const TestCase s_case = testCase<tst_LayerBlob>();
#include "tst_LayerBlob.moc"
