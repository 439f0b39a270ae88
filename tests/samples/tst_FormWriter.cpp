#include "samples/Form.h"
#include "support/TestCase.h"

#include <QTest>

using namespace sample;

// The bytes of model files, against sequences worked out by hand.
class tst_FormWriter : public QObject
{
    Q_OBJECT

private slots:
    void values_data();
    void values();
    void fileBeginsWithItsVersions();
    void secondMentionPointsBack();
    void squareOfAnOldForm();
    void emptyFormOfTheFirstVersion();
};

void tst_FormWriter::values_data()
{
    QTest::addColumn<QVariant>("value");
    QTest::addColumn<QByteArray>("hex");
    QTest::newRow("truth") << QVariant(true) << QByteArray("00 01");
    QTest::newRow("number") << QVariant(-2) << QByteArray("04 feffffff");
    QTest::newRow("text") << QVariant(QString("가")) << QByteArray("0a 0300 eab080");
    QTest::newRow("date") << QVariant(QDate(2024, 2, 29)) << QByteArray("0c e8070000 02 1d");
    QTest::newRow("a null array is no image") << QVariant(QByteArray()) << QByteArray("0d 00 ffffffff");
    QTest::newRow("rectangle: left in the highest bits, right edge behind the last pixel")
        << QVariant(QRect(-5535, 1, 5635, 2)) << QByteArray("0e 0300 6400 0100 61ea");
    QTest::newRow("font") << QVariant::fromValue(Font{"A", 16, 1}) << QByteArray("0b 0100 41 00008041 01000000");
}

void tst_FormWriter::values()
{
    QFETCH(QVariant, value);
    QFETCH(QByteArray, hex);
    QCOMPARE(Archive().value(value).body().toHex(), hex.replace(" ", ""));
}

void tst_FormWriter::fileBeginsWithItsVersions()
{
    Archive archive({{"AB", 7}});
    archive.int32(2);
    QCOMPARE(archive.file().toHex(), QByteArray("01000000" "0a02004142" "0407000000" "02000000"));

    // Without "__Encoding" 1 texts are Korean of two bytes a letter.
    QCOMPARE(Archive(Versions()).text("가").body().toHex(), QByteArray("0200" "b0a1"));
}

void tst_FormWriter::secondMentionPointsBack()
{
    const auto inner = std::make_shared<TextList>();
    const auto outer = std::make_shared<ObjectList>(std::vector<ObjectPtr>{inner});
    Archive archive;
    archive.object(outer).object(inner).object(outer).object(nullptr);
    // The outer list is -1, since it gets its number before the list in it.
    QCOMPARE(archive.body().toHex(), QByteArray("0100" "01000000" "0300" "00000000" "feff" "ffff" "0080"));
}

void tst_FormWriter::squareOfAnOldForm()
{
    auto square = std::make_shared<Square>();
    square->rect = {1, 2, 3, 4};
    square->order = 5;
    square->scriptIndex = 6;
    square->attrib.name = "S";
    square->attrib.title = "T";
    square->attrib.penKey = 7;
    Archive archive({{"__Encoding", 1}, {"__CAtom", 102}, {"__CAttrib", 105}});
    archive.object(square);
    QCOMPARE(archive.body().toHex(),
             QByteArray("4300"                                     // 67: a square
                        "0600" "0400" "0200" "0100"                // bottom, right, top, left
                        "4b00"                                     // 75: its record
                        "00000000" "64000000" "0100" "53" "0000" "0000" "0000" "00000000" "00000000"
                        "07000000" "00000000" "00"                 // pen, shadow, outline
                        "00000000" "00"                            // brush, inside
                        "00000000" "0100" "54" "00000000" "01000000" "0000" "00" "00"
                        "05000000" "ffffff7f" "ffffffff" "00000000" "00000000" "0600" // no processing table before 103
                        "0000"));                                  // included tab order
}

void tst_FormWriter::emptyFormOfTheFirstVersion()
{
    Form form;
    form.versions = {};
    form.gdi = Gdi();
    QByteArray expected("00000000"   // no versions
                        "ffffffff"); // version of the body
    expected += QByteArray("00000000").repeated(4);           // pens, brushes, fonts, pictures
    expected += "00000000" "05000000";                        // no tables; five lists of queries
    expected += QByteArray("0100" "00000000").repeated(5);
    expected += QByteArray("0000").repeated(10) + "00" + QByteArray("0000").repeated(3);
    expected += "2003e001" "0000" "0000" "0000" "0000" "00000000"; // frame of 480 x 800
    expected += "00000000" "2003e001" "ffffffff" "0000" "00000000" "00000000" "ffffffff" "00000000"; // page
    expected += "00000000" "00000000" "ffffffff" "00000000"; // no widgets, tab number -1
    expected += "00000000";                                  // no more pages
    expected += "09000000" "00000000" "00000000";            // no script
    QCOMPARE(form.content().toHex(), expected);
}

static const TestCase s_case = testCase<tst_FormWriter>();

#include "tst_FormWriter.moc"
