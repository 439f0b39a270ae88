/*
 * Checks the text helpers of StringLib and URLEncoding: trimming, placeholders, rounding of
 * decimal texts, escapes and byte order marks. Texts go in and come out, so most tests are tables
 * of a rule, an input and the expected text. The tests share no state; only the one for byte order
 * marks needs a file, which it writes into a temporary folder. Many rows fix what happens with odd
 * input, which callers may depend on.
 */
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "support/TestCase.h"

#include <QTemporaryDir>
#include <QTest>

class tst_StringLib : public QObject
{
    Q_OBJECT

private slots:
    void texts_data();
    void texts();
    void positions();
    void rounding_data();
    void rounding();
    void integers();
    void escapes();
    void byteOrderMarks_data();
    void byteOrderMarks();
};

void tst_StringLib::texts_data()
{
    QTest::addColumn<QString>("result");
    QTest::addColumn<QString>("expected");
    const auto row = [](const char *rule, const QString &result, const QString &expected) {
        QTest::newRow(rule) << result << expected;
    };

    row("line breaks are no blanks", StringLib::trimAll(" \ta b\n"), "a b\n");
    // Zeros in front go, the sign stays, and only the digits before the point are grouped.
    row("thousands of a negative number with zeros in front", StringLib::insertComma("-0001234567.891"),
        "-1,234,567.891");
    row("thousands of exactly three digits", StringLib::insertComma("123"), "123");
    row("thousands of zeros alone", StringLib::insertComma("000"), "0");
    row("thousands of a fraction alone", StringLib::insertComma("0.5"), "0.5");
    row("thousands of a lone minus", StringLib::insertComma("-"), "-");
    // Characters are counted from the right without checking that they are digits.
    row("thousands need no digits", StringLib::insertComma("12a4"), "1,2a4");

    // The prefix is dropped together with its colon and slash, and backslashes become slashes.
    row("a path prefix counts in any letter case", StringLib::removeVKPath("@download:/a\\b.png"), "a/b.png");
    row("a path without prefix", StringLib::removeVKPath("files\\a.txt"), "files/a.txt");
    row("an unknown prefix stays", StringLib::removeVKPath("@OTHER:/a"), "@OTHER:/a");

    // Only {0} and {1} have a value, so the other braces are left as text.
    row("placeholders out of range stay", StringLib::stringWithCsharpStyleFormat("{1}-{0}-{2}-{x}-{-1}", {"a", "b"}, 2),
        "b-a-{2}-{x}-{-1}");
    // Values are not searched for placeholders: the {1} that came from the first value is not
    // replaced by b.
    row("a placeholder inside a value stays", StringLib::stringWithCsharpStyleFormat("{0}{1}", {"{1}", "b"}, 2),
        "{1}b");
    // The count may be larger than the list; only values that exist are used.
    row("a count above the list", StringLib::stringWithCsharpStyleFormat("{0}{1}", {"a"}, 5), "a{1}");

    // Blanks around the names go, the second column of T1 is joined to the first, and x, which has
    // no table, is left out. If no name has a table, as in the next row, the text comes back
    // unchanged.
    row("columns of one table are merged", StringLib::serialRollBackParsing("T1.A, T1.B ,x,T2.C"), "T1.A.B,T2.C");
    row("nothing to merge", StringLib::serialRollBackParsing("a,b"), "a,b");
    // The apostrophe stays as it is.
    row("XML escapes", StringLib::stringWithXmlSafe("<a b=\"c\">&'"), "&lt;a b=&quot;c&quot;&gt;&amp;'");
}

void tst_StringLib::texts()
{
    QFETCH(QString, result);
    QFETCH(QString, expected);
    QCOMPARE(result, expected);
}

void tst_StringLib::positions()
{
    const QString text = "abcABC";
    // B stands at 4 and b at 1, so letter case matters, and positions count from the start of the
    // text, not from where the search begins.
    QCOMPARE(StringLib::indexOf(text, QString("B"), 2), 4);
    QCOMPARE(StringLib::indexOf(text, QString("b"), 0), 1);
    QCOMPARE(StringLib::indexOf(text, QString("b"), 6), -1);
    QCOMPARE(StringLib::indexOf(text, QString("B")), 4);
    // QString::indexOf would find an empty text at 0; these functions report that it is not found.
    QCOMPARE(StringLib::indexOf(text, QString()), -1);
    QCOMPARE(StringLib::lastIndexOf(text, QString()), -1);
}

void tst_StringLib::rounding_data()
{
    QTest::addColumn<QString>("number");
    QTest::addColumn<QString>("decimals");
    QTest::addColumn<QStringList>("expected"); // nearest, down, up
    QTest::newRow("halves away from 0") << "2.125"
                                        << "2" << QStringList{"2.13", "2.12", "2.13"};
    // Down means toward smaller numbers and up toward larger ones, not toward or away from 0: -2.5
    // gives -3 and -2.
    QTest::newRow("negative halves away from 0") << "-2.5"
                                                 << "0" << QStringList{"-3", "-3", "-2"};
    QTest::newRow("decimal digits, not those of a double") << "2.345"
                                                           << "2" << QStringList{"2.35", "2.34", "2.35"};
    QTest::newRow("exact numbers stay") << "1.1"
                                        << "2" << QStringList{"1.10", "1.10", "1.10"};
    // As a double, 0.29 times 100 falls just below 29, and rounding down would then give 0.28.
    QTest::newRow("0.29 is not 0.28999") << "0.29"
                                         << "2" << QStringList{"0.29", "0.29", "0.29"};
    // Rounding -99.995 at the second decimal carries into a new digit in front.
    QTest::newRow("a carry through all digits") << "-99.995"
                                                << "2" << QStringList{"-100.00", "-100.00", "-99.99"};
    QTest::newRow("decimals are filled up") << "1234.5"
                                            << "2" << QStringList{"1234.50", "1234.50", "1234.50"};
    // An empty number of decimals counts as 0.
    QTest::newRow("no decimals named") << "0.4"
                                       << "" << QStringList{"0", "0", "1"};
    // A result of zero loses its minus, but rounding down still gives -0.01.
    QTest::newRow("0 has no sign") << "-0.001"
                                   << "2" << QStringList{"0.00", "-0.01", "0.00"};
    QTest::newRow("an exponent") << "1.25e1"
                                 << "1" << QStringList{"12.5", "12.5", "12.5"};
    // Text that is no number counts as 0 and gets its decimals, whereas empty text stays empty.
    QTest::newRow("no number") << "abc"
                               << "1" << QStringList{"0.0", "0.0", "0.0"};
    QTest::newRow("nothing") << ""
                             << "2" << QStringList{"", "", ""};
}

void tst_StringLib::rounding()
{
    QFETCH(QString, number);
    QFETCH(QString, decimals);
    QFETCH(QStringList, expected);
    // Without a third argument the nearest value is taken; 1088 rounds down and 1087 up.
    QCOMPARE(StringLib::handlePeriod(number, decimals), expected[0]);
    QCOMPARE(StringLib::handlePeriod(number, decimals, 1088), expected[1]);
    QCOMPARE(StringLib::handlePeriod(number, decimals, 1087), expected[2]);
}

void tst_StringLib::integers()
{
    // The second argument is the number of digits to clear, here down to hundreds: 1250 is 12.5
    // hundreds and becomes 13. The third chooses nearest (0), down (1) or up (2).
    QCOMPARE(StringLib::handleInteger("1250", 2, 0), "1300.000000");
    QCOMPARE(StringLib::handleInteger("1250", 2, 1), "1200.000000");
    // Up is toward larger numbers here too, so -1250 gives -1200.
    QCOMPARE(StringLib::handleInteger("-1250", 2, 2), "-1200.000000");
    QCOMPARE(StringLib::handleInteger("7", 2, 2), "100.000000");
    QCOMPARE(StringLib::handleInteger("7", 2, 0), "0.000000");
}

void tst_StringLib::escapes()
{
    const QString text = QStringLiteral("가 a-b&c=1+%");
    // The signs that part a query, & = and +, stay, so this suits a whole address; queryValue
    // escapes them as well, so that a value cannot end early.
    QCOMPARE(StringLib::stringByAddingPercentEncoding(text), "%EA%B0%80%20a-b&c=1+%25");
    QCOMPARE(URLEncoding::queryValue(text), "%EA%B0%80%20a-b%26c%3D1%2B%25");
    // The same text in EUC-KR takes two bytes for the syllable instead of three. Here the hyphen
    // is escaped as well, while euckrEncoding keeps it and writes a blank as +.
    QCOMPARE(URLEncoding::urlEncodeUsingEncoding(text, TextEncoding::EucKr), "%B0%A1%20a%2Db%26c%3D1%2B%25");
    QCOMPARE(URLEncoding::euckrEncoding(text), "%B0%A1+a-b%26c%3D1%2B%25");
    QCOMPARE(URLEncoding::euckrEncoding(QStringLiteral("뷁")), ""); // only the code page has it
    // A plus stays a plus, so blanks written by euckrEncoding do not come back as blanks.
    QCOMPARE(URLEncoding::urlDecodeUsingEncoding("%B0%A1+a", TextEncoding::EucKr), QStringLiteral("가+a"));
    QCOMPARE(StringLib::stringByRemovingPercentEncoding("%EA%B0%80%20a"), QStringLiteral("가 a"));
    // A cut escape, letters that are not hexadecimal and a byte that is not UTF-8 all give null,
    // not a partly decoded text.
    for (const char *broken : {"100%", "%4", "%zz", "%FF"})
        QVERIFY2(StringLib::stringByRemovingPercentEncoding(broken).isNull(), broken);

    // The last a wins, b has no equals sign and is left out, and the value of c ends at its second
    // equals sign.
    const QMap<QString, QString> expected{{"a", "4"}, {"c", "2"}};
    QCOMPARE(StringLib::queryDictionary("a=1&b&c=2=3&a=4"), expected);
}

void tst_StringLib::byteOrderMarks_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<int>("encoding");
    // The literal is split because the letters abc are hexadecimal digits and would otherwise be
    // read as part of the last escape.
    QTest::newRow("UTF-8 with mark") << QByteArray("\xEF\xBB\xBF"
                                                   "abc")
                                     << int(TextEncoding::Utf8);
    // These four bytes could also be the mark of little-endian UTF-32, but UTF-16 is expected. The
    // length is given because the array would otherwise end at the first zero.
    QTest::newRow("two zeros after the little-endian mark")
        << QByteArray("\xFF\xFE\0\0a", 5) << int(TextEncoding::Utf16LittleEndian);
    QTest::newRow("UTF-32") << QByteArray("\0\0\xFE\xFF\0", 5) << int(TextEncoding::Utf32BigEndian);
    QTest::newRow("big-endian") << QByteArray("\xFE\xFF\0a\0", 5) << int(TextEncoding::Utf16BigEndian);
    // The same mark as above with one byte less: four bytes are not enough, and the answer falls
    // back to UTF-8.
    QTest::newRow("too short to tell") << QByteArray("\xFE\xFF\0a", 4) << int(TextEncoding::Utf8);
}

void tst_StringLib::byteOrderMarks()
{
    QFETCH(QByteArray, bytes);
    QFETCH(int, encoding);
    const QTemporaryDir folder;
    QFile file(folder.filePath("text"));
    QVERIFY(file.open(QIODevice::WriteOnly));
    file.write(bytes);
    // Closing writes out what is still buffered; the checks below open the file by its name.
    file.close();
    QCOMPARE(int(StringLib::checkEncoding(file.fileName())), encoding);
    QCOMPARE(int(StringLib::checkEncodingOfURL(QUrl::fromLocalFile(file.fileName()))), encoding);
}

static const TestCase s_case = testCase<tst_StringLib>();

#include "tst_StringLib.moc"
