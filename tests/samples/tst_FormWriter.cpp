#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Form.h"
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
    void fieldOfAStatement_data();
    void fieldOfAStatement();
    void tiedColumns();
    void scriptTables();
    void scriptRecordsOfOldVersions();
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
    QCOMPARE(archive.file().toHex(), QByteArray("01000000"
                                                "0a02004142"
                                                "0407000000"
                                                "02000000"));

    // Without "__Encoding" 1 texts are Korean of two bytes a letter.
    QCOMPARE(Archive(Versions()).text("가").body().toHex(), QByteArray("0200"
                                                                       "b0a1"));
}

void tst_FormWriter::secondMentionPointsBack()
{
    const auto inner = std::make_shared<TextList>();
    const auto outer = std::make_shared<ObjectList>(std::vector<ObjectPtr>{inner});
    Archive archive;
    archive.object(outer).object(inner).object(outer).object(nullptr);
    // The outer list is -1, since it gets its number before the list in it.
    QCOMPARE(archive.body().toHex(), QByteArray("0100"
                                                "01000000"
                                                "0300"
                                                "00000000"
                                                "feff"
                                                "ffff"
                                                "0080"));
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
             QByteArray("4300" // 67: a square
                        "0600"
                        "0400"
                        "0200"
                        "0100" // bottom, right, top, left
                        "4b00" // 75: its record
                        "00000000"
                        "64000000"
                        "0100"
                        "53"
                        "0000"
                        "0000"
                        "0000"
                        "00000000"
                        "00000000"
                        "07000000"
                        "00000000"
                        "00" // pen, shadow, outline
                        "00000000"
                        "00" // brush, inside
                        "00000000"
                        "0100"
                        "54"
                        "00000000"
                        "01000000"
                        "0000"
                        "00"
                        "00"
                        "05000000"
                        "ffffff7f"
                        "ffffffff"
                        "00000000"
                        "00000000"
                        "0600"    // no processing table before 103
                        "0000")); // included tab order
}

void tst_FormWriter::emptyFormOfTheFirstVersion()
{
    Form form;
    form.versions = {};
    form.gdi = Gdi();
    QByteArray expected("00000000"                  // no versions
                        "ffffffff");                // version of the body
    expected += QByteArray("00000000").repeated(4); // pens, brushes, fonts, pictures
    expected += "00000000"
                "05000000"; // no tables; five lists of queries
    expected += QByteArray("0100"
                           "00000000")
                    .repeated(5);
    expected += QByteArray("0000").repeated(10) + "00" + QByteArray("0000").repeated(3);
    expected += "2003e001"
                "0000"
                "0000"
                "0000"
                "0000"
                "00000000"; // frame of 480 x 800
    expected += "00000000"
                "2003e001"
                "ffffffff"
                "0000"
                "00000000"
                "00000000"
                "ffffffff"
                "00000000"; // page
    expected += "00000000"
                "00000000"
                "ffffffff"
                "00000000"; // no widgets, tab number -1
    expected += "00000000"; // no more pages
    expected += "0a000000"
                "01000000"; // script of version 10, with tables
    expected += "ffffffff"
                "00000000"
                "00000000"
                "00000000"; // no first statement, items or expressions
    expected += "00000000"
                "04000000"; // no statements, the four symbols of every script
    expected += QByteArray("01000000"
                           "00000000")
                    .repeated(4);
    expected += "00000000"
                "00000000"; // no names of widgets
    QCOMPARE(form.content().toHex(), expected);
}

void tst_FormWriter::fieldOfAStatement_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<QByteArray>("end");
    QTest::newRow("ends with the load key") << 100 << QByteArray("01");
    QTest::newRow("has a key text") << 101
                                    << QByteArray("01"
                                                  "0100"
                                                  "4b");
    QTest::newRow("says whether it counts up") << 102
                                               << QByteArray("01"
                                                             "0100"
                                                             "4b"
                                                             "01000000");
    QTest::newRow("has ties") << 103
                              << QByteArray("01"
                                            "0100"
                                            "4b"
                                            "01000000"
                                            "00000000");
}

void tst_FormWriter::fieldOfAStatement()
{
    QFETCH(int, version);
    QFETCH(QByteArray, end);
    SqlField field("A", "V");
    field.isLoadKey = true;
    field.key = "K";
    field.autoIncrease = true;
    Archive archive({{"VK_SQLNode", version}});
    field.write(archive);
    QCOMPARE(archive.body().toHex(), QByteArray("0100"
                                                "41" // the text
                                                "0100"
                                                "41"
                                                "0000"
                                                "0000" // name, alias, tail
                                                "01000000"
                                                "0200"
                                                "2356" // one variable: #V
                                                "00000000"
                                                "00000000"
                                                "ffffffff") // a column, no type, not bound
                                         + end);
}

void tst_FormWriter::tiedColumns()
{
    Input code, name;
    code.attrib.name = "CODE";
    name.attrib.name = "NAME";
    DataBinding data;
    data.tie(code, {"CUSTOMER", "CODE", InputScndAttrib::Char, 3, InputScndAttrib::LoadField});
    data.tie(name, {"CUSTOMER", "NAME"});
    // Table 0 is that of the variables without a column.
    QCOMPARE(code.fieldIndex, 0x10000);
    QCOMPARE(name.fieldIndex, 0x10001);
    QCOMPARE(name.sqlIndex, 10001);

    // The record stands in full in the table, which is read first; the widget then points back to it.
    Archive archive;
    data.write(archive, {});
    const qsizetype start = archive.body().size();
    archive.object(name.record());
    // Two tables come first, then each field with its record: the second record is number 6.
    QCOMPARE(archive.body().mid(start).toHex(), QByteArray("faff"));
}

void tst_FormWriter::scriptTables()
{
    const ScriptTables tables = Script{R"(
        var total = 0;
        on GO.click() {
            while (total < 10) {
                if (total == 5) { break; } else { total = total + 1; }
            }
            return -1;
        }
    )"}
                                    .tables({{"GO", 7}});

    // The statements in the order of the file, each with its successor and branch.
    QStringList flow;
    for (const ScriptStatement &statement : tables.statements)
        flow.append(QStringLiteral("%1 %2 %3").arg(statement.kind).arg(statement.next).arg(statement.branch));
    enum { Function = 1, If, While, Assign, Break, Return = 7, EndFunction, EndIf, EndWhile };
    const QStringList expected = {
        "4 13 -1",  // 0: total = 0, then the end of the statements outside functions
        "1 2 -1",   // 1: the handler
        "3 3 9",    // 2: while; its condition fails to 9
        "2 4 6",    // 3: if, else 6
        "5 9 -1",   // 4: break leads to the end of the loop
        "9 -1 -1",  // 5: end of the if, from where the loop goes back
        "2 7 -1",   // 6: the else part
        "4 8 -1",   // 7: total = total + 1
        "9 -1 -1",  // 8
        "10 10 -1", // 9: end of the loop
        "4 11 -1",  // 10: result = -1
        "7 12 -1",  // 11: return
        "8 -1 -1",  // 12: end of the handler
        "3 -1 -1",  // 13: yields itself
    };
    QCOMPARE(flow, expected);
    QCOMPARE(tables.first, 0);
    QCOMPARE(tables.symbols[tables.variables["total"] + 2].name, QString("7_53"));

    // A condition lies in the tables of its own statement: total, 5, ==
    const ScriptBlock &block = tables.statements[3].block;
    QCOMPARE(block.expressions, QList<QList<int>>({{0, 1, 2}}));
    QCOMPARE(block.items[0].symbol, tables.variables["total"]);
    QCOMPARE(tables.symbols[block.items[1].symbol].value, QVariant(5));
    QCOMPARE(block.items[2].symbol, 6);
}

void tst_FormWriter::scriptRecordsOfOldVersions()
{
    // The built-in function 58 is called without arguments.
    const ScriptTables tables = Script{"system.58();"}.tables();
    const auto hex = [&](int version) {
        Archive archive;
        tables.write(archive, version);
        return archive.body().toHex();
    };
    const QByteArray item = "01000000"
                            "05000000"; // one item, a method
    const QByteArray call = "00000000"
                            "ffffffff"
                            "3a000000"; // no arguments, no widget, member 58
    QVERIFY(hex(0).startsWith("00000000" + item + "00000000" + call));
    QVERIFY(hex(1).startsWith("00000000" + item +
                              "ffff"
                              "00000000" +
                              call));
    QVERIFY(hex(6).startsWith("00000000"
                              "00" +
                              item +
                              "ffff"
                              "00000000"
                              "01000000" +
                              call));
    QVERIFY(hex(10).startsWith("00000000"
                               "00000000" +
                               item +
                               "ffffffff"
                               "00000000"
                               "01000000" +
                               call));
}

static const TestCase s_case = testCase<tst_FormWriter>();

#include "tst_FormWriter.moc"
