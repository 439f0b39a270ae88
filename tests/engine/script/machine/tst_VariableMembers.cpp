/*
 * Checks the numbered members that script variables answer by themselves when they hold a text, a
 * number or an array, plus two that a data table answers. Each row builds a short script around a
 * variable and a member call. Positions depend on whether the form counts from 1 or 0, so the base
 * is part of a row. The array tests change global variables in one call and read them back through
 * further calls.
 */
#include "ScriptForm.h"
#include "foundation/values/VxDataTable.h"
#include "support/TestCase.h"

#include <QTest>

// What variables with texts, numbers and arrays answer themselves.
class tst_VariableMembers : public QObject
{
    Q_OBJECT

private slots:
    void members_data();
    void members();
    void arrays_data();
    void arrays();
    void table();
};

void tst_VariableMembers::members_data()
{
    QTest::addColumn<QString>("variable");
    QTest::addColumn<QString>("member");
    QTest::addColumn<bool>("isOneBased");
    QTest::addColumn<QString>("value"); // "=" and the result; "" when the call fails
    // The base is part of the row's name because the same call appears with both bases.
    const auto row = [](const char *variable, const char *member, const char *value, bool isOneBased = true) {
        QTest::addRow("%s%s, from %d", variable, member, int(isOneBased)) << variable << member << isOneBased << value;
    };
    // "bc" stands at 2 and 5 counted from 1, and at 1 and 4 counted from 0. A missing text gives
    // -1 with base 1 too.
    row(R"("abcabc")", R"(.13("bc"))", "=2");
    row(R"("abcabc")", R"(.13("BC", 3))", "=5");
    row(R"("abcabc")", R"(.13("x"))", "=-1");
    row(R"("abcabc")", R"(.14("bc"))", "=5");
    row(R"("abcabc")", R"(.13("bc"))", "=1", false);
    row(R"("abcabc")", R"(.13("bc", 2))", "=4", false);
    row(R"("abcabc")", R"(.14("bc"))", "=4", false);
    row(R"("hello")", ".16(2, 3)", "=ell");
    // A length beyond the end is cut off, even the largest integer. From position -1 the length
    // counts from the end instead, and there 9 of 5 characters is a failure.
    row(R"("hello")", ".16(4, 2147483647)", "=lo");
    row(R"("hello")", ".16(-1, 2)", "=lo");
    row(R"("hello")", ".16(-1, 9)", "");
    row(R"("hello")", ".16(10)", "=");
    row(R"("hello")", ".16()", "");
    row(R"("abc")", R"(.21("ABC"))", "=0");
    row(R"("abc")", R"(.21("ABC", 0))", "=1");
    row(R"("")", R"(.21(""))", "=1");
    row(R"("  a b  ")", ".12()", "=a b");
    row(R"("  a b  ")", ".12(1089)", "=a b  ");
    row(R"("  a b  ")", ".12(1090)", "=  a b");
    row(R"("a.b.c")", R"(.15(".", "--"))", "=a--b--c");
    row(R"("a.b.c")", R"(.15("", "-"))", "=a.b.c");
    row(R"("a.b.c")", R"(.15("."))", "");
    row(R"("Aα")", ".17", "=AΑ");
    row(R"("Aα")", ".18()", "=aα");
    row(R"("12345.5")", ".25", "=12,345.5");
    row("7.5", ".8(0)", "=8");
    row("7.5", ".8(0, 1088)", "=7");
    row("7.25", ".8(-1)", "=7.25");
    row(R"("ff")", ".9(16)", "=255");
    // Base 0 lets the prefix decide: the blank is skipped, the sign kept, 0x10 read as 16, and
    // reading stops at z.
    row(R"(" -0x10z")", ".9(0)", "=-16");
    row(R"("7.9")", ".9", "=7");
    row("255", ".11(16)", "=ff");
    row("2", ".19", "=1.414214");
    row(R"("")", ".19", "=");
    row("8", ".32(2)", "=3");
    // Without parentheses the missing base gives an empty value; with empty parentheses the call
    // fails.
    row("8", ".32", "=");
    row("8", ".32()", "");
    row("2", ".33(10)", "=1024");
    row("-2.5", ".37", "=2.5");
    row("0", ".29", "=1");
    row("1", ".6", "=1080");
    row("1.5", ".204", "=1081");
    row(R"("1")", ".6", "=1082");
    row("7", ".0(3)", "=7"); // a number is its own element
    row("7", ".1", "=-1");
    row("7", ".7()", "");
    row("7", ".203()", ""); // methods have short numbers only
}

void tst_VariableMembers::members()
{
    QFETCH(QString, variable);
    QFETCH(QString, member);
    QFETCH(bool, isOneBased);
    QFETCH(QString, value);
    // The "=" tells an empty answer from a failed call: a failure takes the whole return
    // expression with it, and nothing is left, not even the sign.
    ScriptForm form("function test() { var a = " + variable + "; return \"=\" & a" + member + "; }", isOneBased);
    QCOMPARE(form.call("test"), value);
}

void tst_VariableMembers::arrays_data()
{
    QTest::addColumn<QString>("statements");
    QTest::addColumn<QString>("elements"); // of `a`, which holds [3, "b", 2.5, "a"] at first
    const auto row = [](const char *name, const char *statements, const char *elements) {
        QTest::newRow(name) << statements << elements;
    };
    // The answer is the position counted from 0, although this form counts from 1: inserting at 2
    // gives 1.
    row("insert", "r = a.2(2, 9);", "3,9,b,2.5,a r=1");
    row("add at the end", "r = a.2(9);", "3,b,2.5,a,9 r=4");
    row("add behind a gap", "r = a.2(7, 9);", "3,b,2.5,a,,,9 r=6");
    row("add at a negative position", "r = a.2(-1, 9);", "3,b,2.5,a,9 r=4");
    row("remove two", "a.3(2, 2);", "3,a r=");
    row("remove more than there are", "a.3(3, 2147483647);", "3,b r=");
    row("remove behind the end", "a.3(5); a.3(-1); a.3(1, 0); a.3(1, -2147483647 - 1);", "3,b,2.5,a r=");
    row("remove all", "a.4();", " r=");
    row("write an element", "a.0(6) = 9;", "3,b,2.5,a,,9 r=");
    row("sort", "a.22(1087);", "2.5,3,a,b r=");
    // Numbers stay ahead of texts in both directions, so this is not simply the reversed list.
    row("sort the other way", "a.22(1088);", "3,2.5,b,a r=");
    row("sort keeps the types", "a.22(1087); r = a.0(1).6 & a.0(2).6;", "2.5,3,a,b r=10811080");
    // The text "x" must be read before b turns into an array, whose first element stays empty.
    row("write into itself", "var b = \"x\"; b.0(2) = b; a = b;", ",x r=");
    row("split", "a = \"x,,y\"; a = a.27(\",\");", "x,,y r=");
    row("split without separator", "r = \"x\"; r = r.27(\"\");", "3,b,2.5,a r=x");
    // b holds a as its first element, so b.0(1, 2) is the "b" within it. Position 9 is behind the
    // end and adds nothing to r.
    row("an inner element", "var b; b.2(a); r = b.0(1, 2); b = b.0(1, 9); r = r & b;", "3,b,2.5,a r=b");
    row("an element beyond all memory", "a.0(2147483647) = 1; r = a.2(2147483647, 1);", "3,b,2.5,a r=");
    // Every "x" is replaced by the whole text, so the length squares: 2, 4, 16, 256, 65536. The
    // next step would need 2^32 characters, yet the script must go on.
    row("a text beyond all memory",
        "var b = \"xx\"; var i = 0; while (i < 99) { b = b.15(\"x\", b); i = i + 1; } r = b.5 > 1000;",
        "3,b,2.5,a r=1");
}

void tst_VariableMembers::arrays()
{
    QFETCH(QString, statements);
    QFETCH(QString, elements);
    ScriptForm form("var a; var r = \"\"; function array() { return a; } function r() { return r; }"
                    "function test() { a.2(3); a.2(\"b\"); a.2(2.5); a.2(\"a\");" +
                        statements + "}",
                    true);
    // The answer is of no interest here; the call fills the globals a and r, which are read
    // afterwards.
    form.call("test");
    VariantX array;
    form.callFunction("array", {}, array);
    QStringList texts;
    for (int i = 0; i < array.pvaArray()->getCount(); ++i)
        texts.append((*array.pvaArray())[i].toStringX());
    QCOMPARE(texts.join(',') + " r=" + form.call("r"), elements);
}

void tst_VariableMembers::table()
{
    ScriptForm form("function rows(t) { return t.1; } function cut(t) { t.3(1, 5); return t.1; }", true);
    VxDataTable table;
    table.setColumnCount(1);
    for (const char *text : {"a", "b", "c"})
        table.addRow(QStringList(text));
    QCOMPARE(form.call("rows", {VariantX(table)}), "3");
    // Removing starts at the second row although the form counts from 1, so "a" remains. The 5
    // reaches past the end and is cut.
    QCOMPARE(form.call("cut", {VariantX(table)}), "1"); // rows count from 0
}

static const TestCase s_case = testCase<tst_VariableMembers>();
#include "tst_VariableMembers.moc"
