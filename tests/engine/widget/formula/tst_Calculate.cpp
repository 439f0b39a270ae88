/*
 * Checks formulas in two stages: Compiler::preParsing turns the text of a formula into a postfix
 * list of tokens, and Calculate works such a list out to a text. The compile and words tables look
 * at the first stage alone, results and rows run both, and damaged hands in nesting that is too
 * deep and operators without operands. Names in a formula are looked up in an AtomMap filled with
 * plain pointers, so the tests own the widgets in shared pointers until the result has been
 * compared.
 */
#include "TestWidgets.h"
#include "engine/document/page/AtomMap.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/Calculate.h"
#include "engine/widget/formula/Compiler.h"
#include "engine/widget/formula/Token.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// A list with one column, AMOUNT.
class Amounts : public Rows
{
public:
    int builtContent() const override { return int(amounts.size()); }
    // A row outside the list reads as empty text, because QStringList::value falls back to an
    // empty string, and so does a column of another name.
    QString getData(int row, const QString &name, bool) const override
    {
        return name == "AMOUNT" ? amounts.value(row) : "";
    }
    QStringList amounts;
};

// Puts a compiled formula into one string, "text:kind" for each token in list order. An empty list
// gives an empty string, which is how the tables below say that a formula yields nothing.
QString text(const CObArray &tokens)
{
    QStringList texts;
    for (const Token *token : tokens.all<Token>())
        texts << QStringLiteral("%1:%2").arg(token->getTokenString()).arg(token->getTokenKind());
    return texts.join(u' ');
}

} // namespace

// Formulas: how their text is read, and what comes out of them.
class tst_Calculate : public QObject
{
    Q_OBJECT

private slots:
    void compile_data();
    void compile();
    void words_data();
    void words();
    void results_data();
    void results();
    void rows_data();
    void rows();
    void damaged();
};

void tst_Calculate::compile_data()
{
    QTest::addColumn<QString>("formula");
    QTest::addColumn<QString>("tokens");
    const auto row = [](const char *formula, const char *tokens) {
        QTest::newRow(formula) << QString::fromUtf8(formula) << QString::fromUtf8(tokens);
    };
    // Operands come before their operator: price and 2 are multiplied first, then tax is added. In
    // these rows names have kind 50, texts 51, numbers 52, operators 100 and functions 200.
    row("price * 2 + tax", "price:50 2:52 *:100 tax:50 +:100");
    // The joining | ranks the same as +, so the two run from left to right: (a | b) + c.
    row("a | b + c", "a:50 b:50 |:100 c:50 +:100");
    // Grouping from the left matters here: with 9, 3 and 2 it gives 4, while a - (b - c) would
    // give 8.
    row("a - b - c", "a:50 b:50 -:100 c:50 -:100");
    // A minus sign in front of a value becomes -_U, which takes one operand and binds tighter than
    // the + behind it.
    row("-a + b", "a:50 -_U:100 b:50 +:100");
    row("a - -b", "a:50 b:50 -_U:100 -:100");
    row("a * (b + c)", "a:50 b:50 c:50 +:100 *:100");
    row("(a > 1 OR b > 2) AND c == \"x\"", "a:50 1:52 >:100 b:50 2:52 >:100 OR:100 c:50 x:51 ==:100 AND:100");
    // Comparisons do not chain: after a < b the rest leaves no token.
    row("a < b < c", "a:50 b:50 <:100");
    row("+5", "");
    row("x == true", "x:50 ==:100");
    // An escaped quote loses its backslash, while \n stays as two characters.
    row(R"("say \"a\" \n")", R"(say "a" \n:51)");
    row("@SUM(total)", "total:50 SUM:200");
    row("@합계(total)", "total:50 SUM:200");
    row("@SUM()", "");
    row("@DAMOUNT(start, 7)", "start:50 7:52 DAMOUNT:200");
    row("@DAMOUNT(start, days)", "start:50 days:50 DAMOUNT:200");
    // The sign between two times has its own kind, 20, and comes before them, unlike the postfix
    // order elsewhere. A lone time, as in the next row, compiles to nothing.
    row("@TTERM(t1 + t2)", "+:20 t1:50 t2:50 TTERM:200");
    row("@TTERM(-t1)", "");
    // The position is kept as text, kind 51, where the days of DAMOUNT are a number. Without the
    // third argument nothing is compiled.
    row("@ROUND(a, -3, U)", "a:50 -3:51 U:51 ROUND:200");
    row("@ROUND(a, -3)", "");
    // Braces group part of a condition as brackets do elsewhere: the OR pair is finished before
    // the AND.
    row("@IF({a>1 OR b>2} AND c>3, 'yes', no)",
        "a:50 1:52 >:100 b:50 2:52 >:100 OR:100 c:50 3:52 >:100 AND:100 yes:51 no:50 IF:200");
    row("@IF(a>b, 100, total)", "a:50 b:50 >:100 100:51 total:50 IF:200");
    // A branch made of one lone quote becomes an empty text, and \' inside quotes becomes a plain
    // quote.
    row("@IF(a>b, ', 'it\\'s')", "a:50 b:50 >:100 :51 it's:51 IF:200");
    row("@FOO(x)", "");
    row("", "");
}

void tst_Calculate::compile()
{
    QFETCH(QString, formula);
    QFETCH(QString, tokens);
    QCOMPARE(text(Compiler::preParsing(formula)), tokens);
}

void tst_Calculate::words_data()
{
    QTest::addColumn<QString>("formula");
    QTest::addColumn<QString>("words");
    const auto row = [](const char *formula, const char *words) {
        QTest::newRow(formula) << QString::fromUtf8(formula) << QString::fromUtf8(words);
    };
    row("x>=10||(y)&&z", "x >= 10 OR ( y ) AND z");
    // Between two plain names && does not split the word, whereas behind the bracket in the row
    // above it turns into AND.
    row("a&&b", "a&&b");
    row("@SUM(x)", "@ SUM ( x )");
    row("@기간계산(x)", "@ DTERM ( x )");
    row("@DS(x)", "@ DSYSTEM ( x )");
    // A point inside a number belongs to it, but a point in a name ends the word there.
    row("1.5+a.b", "1.5 + a. b");
    row("a=", "a");
    row("<", "");
}

void tst_Calculate::words()
{
    QFETCH(QString, formula);
    QFETCH(QString, words);
    QCOMPARE(Compiler::makeTokenArray(formula).join(u' '), words);
}

void tst_Calculate::results_data()
{
    QTest::addColumn<QString>("formula");
    QTest::addColumn<QString>("result");
    const auto row = [](const char *formula, const char *result) {
        QTest::newRow(formula) << QString(formula) << QString(result);
    };
    // Arithmetic gives ten decimals; joined to a text, as two rows below, the same number loses
    // its trailing zeros.
    row("price * qty", "3000.0000000000");
    // With an operand that is no number + joins the texts; - has no such meaning and gives an
    // empty result.
    row("abc + qty", "abc2");
    row("price * qty + \" won\"", "3000 won");
    row("abc - qty", "");
    row("qty / 0", "0");
    row("7 % 4", "3.0000000000");
    // The product must not come out as a negative zero.
    row("0 * -5", "0.0000000000");
    row("-qty", "-2.0000000000");
    row("-abc", "");
    row("qty >= 10", "FALSE");
    row("qty <> 10", "TRUE");
    row("price > qty", "TRUE"); // as numbers, not as texts
    row("abc == \"abc\"", "TRUE");
    // The part behind the point does not change what is read: price.unit gives the value of price.
    // In the next row a name missing from the map counts as empty text.
    row("price.unit | abc", "1500abc");
    row("nobody | abc", "abc");
    row("@IF(qty > 1, 'yes', 'no')", "yes");
    row("@IF(qty > 2, TRUE, FALSE)", "FALSE");
    // The condition has to come out as TRUE or FALSE; a bare 2 picks neither branch.
    row("@IF(qty, 'yes', 'no')", "");
    row("abc == \"SUM\"", "FALSE"); // a text, not the function
    row("@DAMOUNT(day, 1)", "20240201");
    row("@DAMOUNT(day, -31)", "20231231");
    row("@DAMOUNT(empty, 1)", "20240516"); // from today on
    row("@DAMOUNT(day, 30000)", "21060322");
    row("@DAMOUNT(abc, 1)", "");
    row("@DAMOUNT(short, 1)", ""); // and not 11 November
    // The days between two dates carry no sign, so swapping them gives 30 again, and both ways of
    // writing a date are understood.
    row("@DTERM(day, newYear)", "30");
    row("@DTERM(newYear, day)", "30");
    row("@DTERM(empty, empty)", "0");
    row("@TTERM(time + term)", "110015");
    row("@TTERM(stored + term)", "110015");
    // A sum past midnight wraps: 23:30 plus one hour is 00:30. A difference below zero does not
    // wrap, as time - noon shows with its empty result.
    row("@TTERM(late + hour)", "003000");
    row("@TTERM(time - hour)", "083000");
    row("@TTERM(time - noon)", "");
    row("@DISTANCE(equator, degree)", "111195");
    row("@DISTANCE(degree, equator)", ""); // only the start has a name behind
    // A negative position names the decimal that is rounded away: -3 takes the third one, so
    // 1234.5678 becomes 1234.57. A positive one counts digits before the point: 2 with U lifts
    // 1234 to 1300.
    row("@ROUND(exact, -3, R)", "1234.57");
    row("@ROUND(exact, -1, D)", "1234");
    row("@ROUND(exact, 2, U)", "1300");
    row("@ROUND(qty, 3, U)", "0.0");
    row("@ROUND(abc, 2, )", "");
    // Position 0 hands the value back as it is, so a text passes here although it fails in the row
    // above.
    row("@ROUND(abc, 0, )", "abc");
}

void tst_Calculate::results()
{
    QFETCH(QString, formula);
    QFETCH(QString, result);
    const plat::Bench bench; // today is 15 May 2024
    const std::pair<QString, QString> values[] = {
        {"price", "1500"},          {"qty", "2"},        {"abc", "abc"},           {"day", "20240131"},
        {"newYear", "2024-01-01"},  {"time", "093000"},  {"term", "013015"},       {"late", "233000"},
        {"hour", "010000"},         {"noon", "120000"},  {"exact", "1234.5678"},   {"empty", ""},
        {"equator", "0, 10, Here"}, {"degree", "0, 11"}, {"short", "2024-1-1 10"}, {"stored", "09:30:00.0000000"}};
    std::vector<std::shared_ptr<Touch>> widgets;
    AtomMap names;
    // The map gets the plain pointer, while the vector keeps the widget alive until Calculate has
    // read it.
    for (const auto &[name, value] : values) {
        widgets.push_back(std::make_shared<Touch>());
        widgets.back()->setDisplayData(value);
        names.setAt(name, widgets.back().get());
    }
    QCOMPARE(Calculate(nullptr, Compiler::preParsing(formula), &names, -1).getResult(), result);
}

void tst_Calculate::rows_data()
{
    QTest::addColumn<QString>("formula");
    QTest::addColumn<QStringList>("amounts");
    QTest::addColumn<QString>("result");
    const auto row = [](const char *name, const char *formula, const QStringList &amounts, const char *result) {
        QTest::newRow(name) << QString(formula) << amounts << QString(result);
    };
    const QStringList some = {"10", "", "5.5"};
    row("empty rows add nothing", "@SUM(AMOUNT)", some, "15.5000000000");
    // The empty row is left out of the divisor too: 15.5 / 2 is 7.75, not 15.5 / 3.
    row("nor do they count", "@AVERAGE(AMOUNT)", some, "7.7500000000");
    row("greatest", "@MAX(AMOUNT)", some, "10.0000000000");
    row("least", "@MIN(AMOUNT)", some, "5.5000000000");
    // One text among the rows spoils the whole sum instead of being skipped.
    row("one row is no number", "@SUM(AMOUNT)", {"1", "n/a"}, "");
    row("no rows", "@SUM(AMOUNT)", {}, "0.0000000000");
    row("greatest of none", "@MAX(AMOUNT)", {}, "");
    // Outside a function the name stands for the row given to Calculate, here row 2: 5.5 * 2.
    row("value of one row", "AMOUNT * 2", some, "11.0000000000");
}

void tst_Calculate::rows()
{
    QFETCH(QString, formula);
    QFETCH(QStringList, amounts);
    QFETCH(QString, result);
    const auto list = std::make_shared<Amounts>();
    list->amounts = amounts;
    const auto amount = std::make_shared<Touch>();
    // The name must be AMOUNT, the one column for which the list returns data. The list is handed
    // over as a plain pointer and has to outlive the calculation.
    amount->getAttrib()->setProperVar("AMOUNT");
    amount->setAtomtoPatchOccur(list.get());
    AtomMap names;
    names.setAt("AMOUNT", amount.get());
    QCOMPARE(Calculate(nullptr, Compiler::preParsing(formula), &names, 2).getResult(), result);
}

void tst_Calculate::damaged()
{
    // Extreme nesting, whether of brackets or of signs, has to end with an empty list.
    QVERIFY(Compiler::preParsing(QString(100000, u'(')).isEmpty());
    QVERIFY(Compiler::preParsing(QString(100000, u'-') + "a").isEmpty());
    // The count is 10001 names plus 10000 operators, so a long formula is read in full.
    QCOMPARE(Compiler::preParsing("a" + QString("+a").repeated(10000)).getCount(), 20001); // long, not deep
    CObArray operators;
    // None of these operators finds an operand before it; the result must be empty text. No token
    // needs a lookup by name, so the map can be null.
    for (const char *name : {"==", "IF", "-_U", "*"})
        operators.add(std::make_shared<Token>(name, Token::Operator));
    QCOMPARE(Calculate(nullptr, operators, nullptr, -1).getResult(), "");
}

static const TestCase s_case = testCase<tst_Calculate>();
#include "tst_Calculate.moc"
