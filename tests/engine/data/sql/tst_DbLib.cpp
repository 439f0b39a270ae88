/*
 * Checks the translation of neutral SQL, with words in brackets and placeholders for the owner,
 * into the SQL of one database. The kind in the DataSourceInfo picks the dialect, so the same text
 * is sent through with several kinds and the results are compared. Placeholders for owners may
 * point to another source by its index, which is why that test fills an AppSetting with three
 * sources and passes it along, while the test of words passes none.
 */
#include "support/TestCase.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/DbLib.h"

#include <QTest>

// Dialect-neutral SQL in the words of each database.
class tst_DbLib : public QObject
{
    Q_OBJECT

private slots:
    void commonSql();
    void words_data();
    void words();
    void owners_data();
    void owners();
};

void tst_DbLib::commonSql()
{
    // One bracketed word or one placeholder for the owner is enough to make a statement common
    // SQL; widget names and numbers between question marks are not.
    QVERIFY(DbLib::isCommonSql("SELECT [SYSDATE]"));
    QVERIFY(DbLib::isCommonSql("SELECT * FROM _OWNER_ T"));
    QVERIFY(DbLib::isCommonSql("SELECT * FROM #DB오너 T"));
    QVERIFY(!DbLib::isCommonSql("SELECT * FROM T WHERE A = '#V' AND B = ?1?"));
}

void tst_DbLib::words_data()
{
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QStringList>("results"); // MS SQL, MySQL, SQLite
    // Kept apart because it holds quotes itself, which the row on texts further down has to
    // double.
    const QString sqliteNow = "DATETIME (STRFTIME('%s','now'), 'unixepoch', 'localtime')";
    QTest::newRow("now") << "[SYSDATE]" << QStringList{"GETDATE ()", "CURRENT_TIMESTAMP", sqliteNow};
    QTest::newRow("functions") << "[ISNULL](A,0) [SUBSTR](A,1) [RAND]()"
                               << QStringList{"isnull(A,0) SUBSTRING(A,1) RAND()", "isnull(A,0) SUBSTRING(A,1) RAND()",
                                              "IFNULL(A,0) SUBSTR(A,1) RANDOM()"};
    const auto same = [](const QString &text) { return QStringList{text, text, text}; };
    // Question marks around a number are dropped, ?112? becoming 112, and ['U'] loses only its
    // brackets.
    QTest::newRow("plain words, styles, letters")
        << "[CASE] [CONVERT]([CHAR], D, ?112?) [XTYPE]=['U']" << same("CASE CONVERT(CHAR, D, 112) XTYPE='U'");
    QTest::newRow("joins texts") << "A [||] B [CONCAT] C" << same("A + B + C");
    // Words are matched by case: [CASE] is known, [case] is not and keeps its brackets.
    QTest::newRow("an unknown word stays") << "[NO WORD] [case]" << same("[NO WORD] [case]");
    // Words are replaced inside a typed text too. The SQLite form brings quotes along, so 'now'
    // has to become ''now'' there, or the text would end early.
    QTest::newRow("a text keeps its end")
        << "A = 'at [SYSDATE] or [LEN]'"
        << QStringList{"A = 'at GETDATE () or LEN'", "A = 'at CURRENT_TIMESTAMP or LEN'",
                       "A = 'at " + QString(sqliteNow).replace("'", "''") + " or LEN'"};
}

void tst_DbLib::words()
{
    QFETCH(QString, sql);
    QFETCH(QStringList, results);
    // These kinds stand in the same order as the results in each row.
    const int kinds[] = {0, 5, 7};
    for (int i = 0; i < 3; ++i)
        QCOMPARE(DbLib::getDbmsQuery(sql, DataSourceInfo("", "", "db", "K", "dbo", kinds[i], 0), nullptr), results[i]);
    // A kind without a dialect gives an empty statement, whatever the input.
    QCOMPARE(DbLib::getDbmsQuery(sql, DataSourceInfo("", "", "db", "K", "dbo", 1, 0), nullptr), ""); // no dialect
}

void tst_DbLib::owners_data()
{
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QString>("result");
    QTest::newRow("blanks behind it go") << "SELECT * FROM _OWNER_  CUSTOMER "
                                         << "SELECT * FROM b.dbo.CUSTOMER";
    // The number in parentheses is the index of a source, with or without a blank before it: 0
    // gives "a." and 2 gives "c.". Neither has an owner, so only the database name is written.
    QTest::newRow("of another source") << "FROM _OWNER_(0)C, #DB오너 (2)D"
                                       << "FROM a.C, c.D";
    // There are sources 0 to 2, so 3 falls back to the source that the statement is meant for.
    QTest::newRow("beyond the list") << "FROM _OWNER_(3)C"
                                     << "FROM b.dbo.C";
    QTest::newRow("no number counts as 0") << "FROM _OWNER_(x)C"
                                           << "FROM a.C";
    // The next closing parenthesis lies behind the quote. Taking all up to it as an index would
    // swallow the quote and leave the text open.
    QTest::newRow("a typed one takes no quote away") << "(A = '_OWNER_(') AND B = 'x'"
                                                     << "(A = 'b.dbo.(') AND B = 'x'";
    QTest::newRow("no index") << "FROM _OWNER_(C"
                              << "FROM b.dbo.(C";
}

void tst_DbLib::owners()
{
    QFETCH(QString, sql);
    QFETCH(QString, result);
    AppSetting setting;
    // The last argument repeats the index under which the source is stored. Only source 1 has an
    // owner, so "b.dbo." in a result shows that its own source was used.
    setting.setDataSourceInfo(0, std::make_shared<DataSourceInfo>("", "", "a", "A", "", 5, 0));
    setting.setDataSourceInfo(1, std::make_shared<DataSourceInfo>("", "", "b", "B", "dbo", 0, 1));
    setting.setDataSourceInfo(2, std::make_shared<DataSourceInfo>("", "", "c", "C", "", 5, 2));
    QCOMPARE(DbLib::getDbmsQuery(sql, *setting.getDataSourceInfoWithDBIndex(1), &setting), result);
}

static const TestCase s_case = testCase<tst_DbLib>();

#include "tst_DbLib.moc"
