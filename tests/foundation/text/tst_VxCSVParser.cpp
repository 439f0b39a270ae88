/*
 * Checks the CSV parser on single lines, on line breaks and on files. A table of lines drives
 * fields(), which parses each line twice, once dropping empty fields and once keeping them, and
 * expects exactly one row back both times. The other two tests fix how a text splits into rows and
 * what a file's bytes turn into.
 */
#include "support/TestCase.h"

#include "foundation/text/VxCSVParser.h"

#include <QTemporaryFile>
#include <QTest>

using Rows = QList<QStringList>;

class tst_VxCSVParser : public QObject
{
    Q_OBJECT

private slots:
    void fields_data();
    void fields();
    void lines();
    void files();
};

void tst_VxCSVParser::fields_data()
{
    QTest::addColumn<QString>("line");
    QTest::addColumn<QStringList>("fields");
    QTest::addColumn<QStringList>("withEmpty");
    QTest::newRow("empty field") << "a,,b" << QStringList{"a", "b"} << QStringList{"a", "", "b"};
    // A comma at the end opens no further field, so even the call that keeps empty fields returns
    // one.
    QTest::newRow("comma at the end") << "a," << QStringList{"a"} << QStringList{"a"};
    QTest::newRow("quoted comma") << R"("a,b",c)" << QStringList{"a,b", "c"} << QStringList{"a,b", "c"};
    QTest::newRow("after a quoted field") << R"("a",b,c)" << QStringList{"a", "b", "c"} << QStringList{"a", "b", "c"};
    QTest::newRow("blanks behind quoted fields")
        << R"("a" ,b,"c" )" << QStringList{"a", "b", "c"} << QStringList{"a", "b", "c"};
    QTest::newRow("empty quotes") << R"(a,"",b)" << QStringList{"a", "b"} << QStringList{"a", "", "b"};
    QTest::newRow("doubled quote") << R"("a""b")" << QStringList{"a\"b"} << QStringList{"a\"b"};
    // Without a closing quote the field runs to the end of the line and takes the comma along.
    QTest::newRow("unclosed quote") << R"(a,"b,c)" << QStringList{"a", "b,c"} << QStringList{"a", "b,c"};
    QTest::newRow("a quote inside a field opens none")
        << R"(disk 5",10,cable 3",20)" << QStringList{"disk 5", "10", "cable 3", "20"}
        << QStringList{"disk 5", "10", "cable 3", "20"};
    // The blank before the quote becomes a field of its own. It is not empty, so both calls keep
    // it.
    QTest::newRow("a blank before the quote")
        << R"(a, "b,c")" << QStringList{"a", " ", "b,c"} << QStringList{"a", " ", "b,c"};
    QTest::newRow("quote at the end") << R"(a,")" << QStringList{"a"} << QStringList{"a"};
}

void tst_VxCSVParser::fields()
{
    QFETCH(QString, line);
    QFETCH(QStringList, fields);
    QFETCH(QStringList, withEmpty);
    QCOMPARE(VxCSVParser::getCSVArrayData(line), Rows{fields});
    QCOMPARE(VxCSVParser::getCSVArrayData(line, true), Rows{withEmpty});
}

void tst_VxCSVParser::lines()
{
    // A carriage return with its line feed is one break, the empty line between two breaks gives a
    // row without fields, and U+2028 separates rows as well.
    QCOMPARE(VxCSVParser::getCSVArrayData("a\r\n\nb\u2028c"), (Rows{{"a"}, {}, {"b"}, {"c"}}));
}

void tst_VxCSVParser::files()
{
    QTemporaryFile file;
    QVERIFY(file.open());
    file.write(QByteArray::fromHex("fffe00ac2c0062000a00")); // UTF-16: 가,b and a line break
    file.close();
    // The break at the end opens one more row, which stays empty.
    QCOMPARE(VxCSVParser::arrayWithCSVFileURL(QUrl::fromLocalFile(file.fileName())), (Rows{{"가", "b"}, {}}));
    QCOMPARE(VxCSVParser::arrayWithCSVFile(file.fileName() + ".missing"), Rows());
}

static const TestCase s_case = testCase<tst_VxCSVParser>();
#include "tst_VxCSVParser.moc"
