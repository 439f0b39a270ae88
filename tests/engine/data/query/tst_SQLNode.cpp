/*
 * Checks how tables get short aliases and how aliases and a row limit enter SQL text, by comparing
 * what the static functions return with expected strings. Data slots fill tables of rows, and the
 * slot of the same name then runs once for each row; edge values of the alias functions stand in a
 * slot of their own. The aliasing rows on quotes and remarks guard one rule: a name inside a typed
 * value or a remark stays as it is, while the same name around it is replaced.
 */
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/DBMgrNode.h"
#include "support/TestCase.h"

#include <QTest>

// Aliases of tables, and texts from outside that become part of a statement.
class tst_SQLNode : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs private slots in the order of declaration. A slot ending in _data is no test
    // itself but fills the table for its namesake.
    void aliases_data();
    void aliases();
    void otherAliases();
    void tableAliasing_data();
    void tableAliasing();
    void limit_data();
    void limit();
};

void tst_SQLNode::aliases_data()
{
    QTest::addColumn<int>("number");
    QTest::addColumn<QString>("alias");
    QTest::addColumn<QString>("symbol");
    QTest::newRow("first") << 1 << "a"
                           << "ⓐ";
    QTest::newRow("last letter") << 26 << "z"
                                 << "ⓩ";
    // An alias is the number minus one, written in base 26 with a as the digit 0: 27 - 1 = 26 = 1
    // * 26 + 0, which gives "ba". By this count "aa" would be "a" again with a leading zero.
    QTest::newRow("two letters") << 27 << "ba"
                                 << "ⓑⓐ";
    // 676 - 1 = 675 = 25 * 26 + 25, the highest value of two digits, so 677 needs a third letter.
    QTest::newRow("last of two letters") << 676 << "zz"
                                         << "ⓩⓩ";
    QTest::newRow("three letters") << 677 << "baa"
                                   << "ⓑⓐⓐ";
}

void tst_SQLNode::aliases()
{
    QFETCH(int, number);
    QFETCH(QString, alias);
    QFETCH(QString, symbol);
    QCOMPARE(SQLNode::getAliasIntToString(number), alias);
    // Reading an alias back has to accept capitals too.
    QCOMPARE(SQLNode::getAliasStringToInt(alias.toUpper()), number);
    QCOMPARE(SQLNode::getAliasSymbol(number), symbol);
    QCOMPARE(SQLNode::getAliasSymbolToInt(symbol), number);
}

void tst_SQLNode::otherAliases()
{
    // The two readers differ on empty input: the plain one gives the number of the first alias,
    // the one for symbols gives -1.
    QCOMPARE(SQLNode::getAliasStringToInt(""), 1);
    QCOMPARE(SQLNode::getAliasSymbolToInt(""), -1);
    QCOMPARE(SQLNode::getAliasSymbolWithString("A_z"), "ⓐ_ⓩ");
    QCOMPARE(SQLNode::getAliasIntToString(0), "");
    // A thousand letters are far beyond what an int can count, and the result must still not turn
    // negative or zero.
    QVERIFY(SQLNode::getAliasSymbolToInt(QString(1000, u'ⓩ')) > 0);
}

void tst_SQLNode::tableAliasing_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("result");
    QTest::newRow("any letter case") << "EMP.A = Emp.B AND dept.C = 1"
                                     << "a.A = a.B AND b.C = 1";
    // A letter or digit next to the name makes it another name, and the Korean letter counts as
    // one.
    QTest::newRow("whole names only") << "TEMP.A = EMP2.A AND 부EMP.A = 1"
                                      << "TEMP.A = EMP2.A AND 부EMP.A = 1";
    // EMP.OLD has to win over EMP, which is also a key; otherwise this would become "a.OLD.A".
    QTest::newRow("longer name") << "EMP.OLD.A = EMP.A"
                                 << "c.A = a.A";
    QTest::newRow("name of a widget") << "EMP.A = #EMP.A OR EMP.B = ?EMP.A?"
                                      << "a.A = #EMP.A OR a.B = ?EMP.A?";
    QTest::newRow("a typed value stays") << "EMP.A = 'EMP.A' AND EMP.B = 1"
                                         << "a.A = 'EMP.A' AND a.B = 1";
    // A doubled quote does not end a value. The last value, '''', is one quote between two
    // delimiters, and EMP.B in front of it still has to be replaced.
    QTest::newRow("quotes in a value") << "EMP.A = 'O''EMP.A''' AND EMP.B = ''''"
                                       << "a.A = 'O''EMP.A''' AND a.B = ''''";
    // For this kind of database a backslash is a plain letter, so the first value ends at its
    // second quote and EMP.B lies outside.
    QTest::newRow("backslash in a value") << R"(EMP.A = '\\' AND EMP.B = '\\''EMP.A')"
                                          << R"(a.A = '\\' AND a.B = '\\''EMP.A')";
    QTest::newRow("markers in a value") << "EMP.A = '[<EMP.A>] #EMP.A [SYSDATE] \" ⓐA'"
                                        << "a.A = '[<EMP.A>] #EMP.A [SYSDATE] \" ⓐA'";
    // The apostrophe in the remark opens no value; if it did, EMP.B would be taken for text and
    // stay.
    QTest::newRow("a remark") << "EMP.A /* it's EMP.A */ = EMP.B"
                              << "a.A /* it's EMP.A */ = a.B";
    QTest::newRow("names in brackets") << "[it's EMP.A] = [No 1].A AND EMP.B = 1"
                                       << "[it's EMP.A] = d.A AND a.B = 1";
    QTest::newRow("quote without end") << "EMP.A = 'EMP.A"
                                       << "a.A = 'EMP.A";
}

void tst_SQLNode::tableAliasing()
{
    QFETCH(QString, text);
    QFETCH(QString, result);
    const int kind = DataSourceInfo::Sqlite;
    // The keys are in mixed case on purpose, as the lookup must ignore case on both sides.
    const SQLNode::AliasMap tables{{"Emp", "a"}, {"DEPT", "b"}, {"EMP.OLD", "c"}, {"[No 1]", "d"}};
    QCOMPARE(SQLNode::tableAliasing(text, tables, kind), result);
    QCOMPARE(SQLNode::tableAliasing(text, {{"Emp", "a"}}, kind), text); // one table needs no alias
}

void tst_SQLNode::limit_data()
{
    QTest::addColumn<QString>("sql");
    QTest::addColumn<bool>("isLimited");
    QTest::newRow("plain") << "SELECT A FROM T" << true;
    QTest::newRow("has its own") << "SELECT A FROM T LIMIT 5" << false;
    QTest::newRow("within a name") << "SELECT LIMIT_DATE FROM T" << false;
    QTest::newRow("small letters") << "SELECT A FROM T limit 5" << true;
    QTest::newRow("within a typed value") << "SELECT A FROM T WHERE A = 'O''LIMIT'" << true;
    // MySQL reads \' as a quote within the value, so LIMIT is still text here and the statement
    // gets its limit.
    QTest::newRow("behind a quote of MySQL") << R"(SELECT A FROM T WHERE A = 'it\'s LIMIT')" << true;
}

void tst_SQLNode::limit()
{
    QFETCH(QString, sql);
    QFETCH(bool, isLimited);
    const DataSourceInfo source("", "", "shop", "K", "", DataSourceInfo::MySql, 0);
    // In MySQL the number before the comma is the count of rows to skip, 61, and the one behind it
    // the most rows to return, 60.
    QCOMPARE(DBMgrNode::addLimitQuery(sql, 61, 60, source), isLimited ? sql + " LIMIT 61, 60" : sql);
}

static const TestCase s_case = testCase<tst_SQLNode>();

#include "tst_SQLNode.moc"
