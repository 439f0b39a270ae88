/*
 * Checks the cutting of SQL into code, texts, quoted names and remarks, and two functions that
 * depend on those borders: one readies a statement for more text behind it, the other finds a
 * keyword in the outermost code. Expected borders and positions are written into the test strings
 * as marks, which each test removes before the call. Many rows put an apostrophe where it opens
 * nothing, since one wrong border shifts all that follow.
 */
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlPieces.h"
#include "support/TestCase.h"

#include <QTest>

class tst_SqlPieces : public QObject
{
    Q_OBJECT

private slots:
    void pieces_data();
    void pieces();
    void openEnd_data();
    void openEnd();
    void keyword_data();
    void keyword();
};

void tst_SqlPieces::pieces_data()
{
    constexpr int sqlite = DataSourceInfo::Sqlite, mySql = DataSourceInfo::MySql;
    QTest::addColumn<int>("dbKind");
    QTest::addColumn<QString>("pieces"); // | stands between them
    QTest::addColumn<QString>("kinds");  // Code, Text, Double quotes, Name, Remark; small: without end
    const auto row = [](const char *name, int dbKind, const char *pieces, const char *kinds) {
        QTest::newRow(name) << dbKind << pieces << kinds;
    };
    row("nothing", sqlite, "", "");
    row("texts", sqlite, R"(A=|'it''s "A"'|+|"a ""b"" 'c'")", "CTCD");
    // Four quotes in a row are one complete text holding a single quote. The last text has no end,
    // so its letter is small.
    row("side by side", sqlite, R"(''''|"a"|'b)", "TDt");
    // A doubled closing bracket belongs to the name, so [a]]b] is one piece.
    row("names", sqlite, R"([it's]|.|`a "b`|=|[a]]b])", "NCNCN");
    row("remarks", sqlite, "A|-- it's /*\n|B|/* '-- */|-1-|/*/ it's", "CRCRCr");
    row("markers of a new key", sqlite, "([<7>],|'[<8>]'|)", "CTC");
    row("a backslash is a letter", sqlite, R"('\'| B |'\')", "TCT");
    // The backslash escapes within both kinds of quotes but not between backticks, where the name
    // ends at the next backtick.
    row("in MySQL it escapes", mySql, R"('\' B '|\|"\"\\"|`\`)", "TCDN");
    // In MySQL -- starts a remark only with space behind it, so 5--1 is arithmetic. Here # needs a
    // blank behind it too, which keeps #NAME code.
    row("remarks of MySQL", mySql, "5--1 #NAME |# it's\n|A |-- it's", "CRCr");
    // Brackets make no name in MySQL, so the text between them is a piece of its own.
    row("words that are yet to be turned into MySQL", mySql, "[SYSDATE]+[|'P'|]", "CTC");
}

void tst_SqlPieces::pieces()
{
    QFETCH(int, dbKind);
    QFETCH(QString, pieces);
    QFETCH(QString, kinds);
    const QString sql = QString(pieces).remove(u'|');
    QStringList texts;
    QString found;
    for (const SqlPiece &piece : sqlPieces(sql, dbKind)) {
        // Each piece starts where the ones before it end, so no character is lost or counted
        // twice.
        QCOMPARE(piece.start, texts.join("").size());
        texts.append(piece.text.toString());
        // The kind serves as an index into these letters, so their order must follow the values of
        // the enum.
        const QChar letter = QStringView(u"CTDNR")[piece.kind];
        found += piece.isClosed ? letter : letter.toLower();
    }
    QCOMPARE(texts.join(u'|'), pieces);
    QCOMPARE(found, kinds);
}

void tst_SqlPieces::openEnd_data()
{
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QString>("open");
    const auto row = [](const char *name, const char *sql, const char *open) { QTest::newRow(name) << sql << open; };
    row("nothing", "", "");
    row("as it is", "A -- x\nB ", "A -- x\nB ");
    // Semicolons and remarks are taken off the end until code is reached; the semicolon between A
    // and B stays, and so does the blank behind B.
    row("semicolons", "A;B ; /* x */; -- y", "A;B ");
    row("in a text", "A=';", "A=';");
    // Without the line break, whatever is appended would become part of the remark.
    row("a line's remark", "A -- it's", "A -- it's\n");
    row("a remark without end", "A /* x;", "A /* x;*/");
    row("a remark with its end", "A -- x\n", "A -- x\n");
}

void tst_SqlPieces::openEnd()
{
    QFETCH(QString, sql);
    QTEST(openEnded(sql, nullptr), "open");
}

void tst_SqlPieces::keyword_data()
{
    QTest::addColumn<QString>("sql"); // ^ stands in front of what is found
    QTest::addColumn<int>("dbKind");
    const auto row = [](const char *name, const char *sql, int dbKind = DataSourceInfo::Sqlite) {
        QTest::newRow(name) << sql << dbKind;
    };
    row("at the start", "^ORDER BY A");
    row("any case and space", "(A=1)^order\n  by(A)");
    row("not in texts", "A='it''s ORDER BY' OR B=\" ORDER BY \" ^ORDER BY A");
    row("not in quoted names", "[ORDER BY]=`ORDER BY` ^ORDER BY A");
    // The parenthesis within the text must not close the subquery, or the inner ORDER BY would be
    // found.
    row("not in parentheses", "A IN (SELECT ')' FROM T ORDER BY 1) ^ORDER BY A");
    // Likewise, the parenthesis in the remark must not open a level that never closes.
    row("not in remarks", "A /* it's ORDER BY */ -- ORDER BY (\n^ORDER BY A");
    row("whole words only", "REORDER BY, T.ORDER BY, ORDER BYTE, ORDERBY, ORDER");
    row("a text without end", "A=' ORDER BY A");
    row("a backslash is a letter", "A='\\' ^ORDER BY A");
    // The escaped quote keeps the text open up to the third quote, so the first ORDER BY is part
    // of the value.
    row("or keeps the quote", "A='\\' ORDER BY ' ^ORDER BY A", DataSourceInfo::MySql);
}

void tst_SqlPieces::keyword()
{
    QFETCH(QString, sql);
    QFETCH(int, dbKind);
    const DataSourceInfo source("", "", "shop", "K", "", dbKind, 0);
    // The mark is the only character removed, so its index is also the position expected in the
    // clean text. Without a mark indexOf gives -1, which stands for not found.
    QCOMPARE(findKeyword(QString(sql).remove(u'^'), u"ORDER BY", &source), sql.indexOf(u'^'));
}

static const TestCase s_case = testCase<tst_SqlPieces>();
#include "tst_SqlPieces.moc"
