/*
 * Runs small script texts through a ScriptForm and compares the text that a script function
 * answers with the expected one. Most tests are driven by rows: a data slot supplies script
 * fragments, and the test of the same name wraps them in functions where needed and calls `test`.
 * A failing operation is expected to leave the script running, so the failure rows read a variable
 * or result afterwards to see what was left behind. The comparison in `shortWays` runs the same
 * operation over many kinds of operands in two ways and demands equal types and contents.
 */
#include "ScriptForm.h"
#include "engine/script/machine/FormExe.h"
#include "engine/script/machine/ScriptOperators.h"
#include "engine/script/objects/CDataTableServer.h"
#include "foundation/values/VxDataTable.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// What scripts compute, and how they go on when something fails.
class tst_ScriptMachine : public QObject
{
    Q_OBJECT

private slots:
    // QtTest finds the rows of a test by name, so a slot and its _data partner must be renamed
    // together. The partner runs first, then the test once per row.
    void expressions_data();
    void expressions();
    void failures_data();
    void failures();
    void statements_data();
    void statements();
    void forLoop();
    void functions_data();
    void functions();
    void members();
    void arrays();
    void shortWays();
    void depth();
    void globalStatements();
};

namespace {

// What the function `test` of a script answers.
QString resultOf(const QString &text)
{
    // The form is new for each text, so global variables do not carry over from one row to the
    // next.
    ScriptForm form(text);
    return form.call("test");
}

// A value with its type, and all that it holds.
QString described(const VariantX &value)
{
    // The type goes in front because equal texts can hide different values, such as the number 1
    // and the text "1". An array of "p" and 4 becomes its type and a colon, then [type:p][type:4];
    // inner arrays nest the same way.
    QString text = QString::number(value.type()) + ':';
    const CVarArrayX *array = value.pvaArray();
    for (int i = 0; array && i < array->getCount(); ++i)
        text += '[' + described((*array)[i]) + ']';
    // An engine object is compared by its type alone. An array has already told its contents in
    // the loop.
    return array || value.type() == VariantX::EngineObject ? text : text + value.toStringX();
}

} // namespace

void tst_ScriptMachine::expressions_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("result");
    const auto row = [](const char *expression, const char *result) {
        QTest::newRow(expression) << expression << result;
    };
    row("\"1\" + 2", "12");
    row("1 + 2", "3");
    row("1 + 2.5", "3.5");
    // Integer sums and products wrap at 32 bits: 65536 * 65536 is 2^32, which leaves 0, and adding
    // 7 gives 7. A power stops at the largest integer instead, as 2 ^ 40 below shows.
    row("2147483647 + 1", "-2147483648");
    row("65536 * 65536 + 7", "7");
    row("2 + 3 * 4 - 1", "13");
    row("7 / 2", "3.5");
    row("8 / 2", "4");
    // The remainder takes the sign of the left side, and a divisor of 0 gives the left side back.
    row("(0 - 7) % 3", "-1");
    row("7 % 0", "7");
    row("7 % (0 - 1)", "0");
    row("7.9 % 4", "3");
    // The operator & joins texts and binds more loosely than +, so 0.1 + 0.2 is added first and
    // then written as 0.3.
    row("1 & 2", "12");
    row("0.1 + 0.2 & \"\"", "0.3");
    // Equality of a text and a number does not go by numeric value: "1.0" is not 1, and "-5" is
    // not -5. Order does, as soon as one side is a number, so "2" < 10 holds while "2" < "10" does
    // not.
    row("\"10\" == 10", "1");
    row("\"1.0\" == 1", "0");
    row("\"\" == 0", "0");
    row("0 - 5 == \"-5\"", "0");
    row("\"2\" < 10", "1");
    row("\"2\" < \"10\"", "0");
    row("\"1.5\" < 2", "1");
    row("\"abc\" < \"abd\"", "1");
    row("\"B\" < \"a\"", "1");
    row("\"a\" != \"A\"", "1");
    // An empty operand drops out of arithmetic and leaves the other one, even in 5 / empty.
    // Comparisons, && and || turn false with it, so empty == 5 and empty != 5 are both 0.
    row("empty + 5", "5");
    row("5 - empty", "5");
    row("5 / empty", "5");
    row("empty == 5", "0");
    row("empty != 5", "0");
    row("empty && 1", "0");
    row("empty || 1", "0");
    row("-empty & \"x\"", "x");
    // As a condition the text "0" is false but "0.0" is true, so a text is not judged by its
    // numeric value.
    row("\"0\" && 1", "0");
    row("\"x\" && 1", "1");
    row("\"0.0\" || 0", "1");
    row("2 ^ 10", "1024");
    // Two integers give an integer power, so the half of 2 ^ -1 is lost. With 2.0 the fraction
    // stays.
    row("2 ^ (0 - 1)", "0");
    row("2.0 ^ 0.5 > 1.41", "1");
    row("2 ^ 40", "2147483647");
    row("-\"5\"", "-5");
    row("-(3 - 1)", "-2");
    row("format(\"{1} of {0}\", three, \"x\")", "x of 3");
}

void tst_ScriptMachine::expressions()
{
    QFETCH(QString, expression);
    QFETCH(QString, result);
    // The expression stands once for a value and once for a condition, which take different ways.
    ScriptForm form("var empty; var three = 3;"
                    "function test() { return " +
                    expression +
                    "; }"
                    "function isTrue() { if (" +
                    expression +
                    ") { return 1; } return 0; }"
                    "function repeats() { var n = 0; while (" +
                    expression + ") { n = n + 1; if (n > 2) { break; } } return n; }");
    QCOMPARE(form.call("test"), result);
    // The expected truth follows from the result text: "" and "0" are false, while negative
    // results such as -1 count as true.
    const bool isTrue = !result.isEmpty() && result != "0";
    QCOMPARE(form.call("isTrue"), isTrue ? "1" : "0");
    // The break bounds a condition that stays true: n reaches 3, exceeds 2, and the loop ends
    // there.
    QCOMPARE(form.call("repeats"), isTrue ? "3" : "0");
}

void tst_ScriptMachine::failures_data()
{
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("result");
    QTest::newRow("a failed expression assigns nothing") << "var a = 1; a = 2 + 1 / 0; return a;"
                                                         << "1";
    QTest::newRow("a failed condition is false") << "if (1 / 0) { return 1; } return 2;"
                                                 << "2";
    QTest::newRow("a failed comparison is false") << "if (1 / 0 < 5) { return 1; } return 2;"
                                                  << "2";
    // i goes 3, 2, then 1, which the If turns into 0. The condition 6 / 0 then fails and ends the
    // loop with i at 0.
    QTest::newRow("a loop whose condition fails ends")
        << "var i = 3; while (6 / i > 1) { i = i - 1; if (i == 1) { i = 0; } } return i;"
        << "0";
    // The failed argument arrives as an empty b, so the first call adds nothing to the 2 of the
    // second.
    QTest::newRow("a failed argument is missing") << "return second(1, 1 / 0) & second(1, 2);"
                                                  << "2";
    // The failure comes after "b" has been joined, yet s must stay "a" and not become "ab".
    QTest::newRow("no part of a failed text is appended") << "var s = \"a\"; s = s + \"b\" + 1 / 0 + \"c\"; return s;"
                                                          << "a";
    // Unserved members differ in what they leave: the method keeps a at 1, EDIT.404 assigns an
    // empty value, and "EDIT".404, with the widget named by a text, keeps a at 1 again.
    QTest::newRow("a method that nobody serves") << "var a = 1; a = form.404(); return a;"
                                                 << "1";
    QTest::newRow("a property that nobody serves is empty") << "var a = 1; a = EDIT.404; return a & \"x\";"
                                                            << "x";
    QTest::newRow("a property of a named widget that nobody serves") << "var a = 1; a = \"EDIT\".404; return a & \"x\";"
                                                                     << "1x";
    QTest::newRow("the statement after a refused write runs") << "EDIT.404 = 1; \"EDIT\".404 = 1; return 5;"
                                                              << "5";
    // Doubling from one character reaches 2^26 = 67108864 after 26 passes. Further doublings are
    // refused and s keeps its text, whether + or format would have made it longer.
    QTest::newRow("a text that grows without end")
        << "var s = \"x\"; var i = 0; while (i < 40) { s = s + s; i = i + 1; }"
           "while (i > 0) { s = format(\"{0}{0}\", s); i = i - 1; } return s.length;"
        << "67108864";
    QTest::newRow("arrays within arrays without end")
        << "var a; var i = 0; while (i < 500) { var outer; outer.2(a); a = outer; i = i + 1; } return a.count;"
        << "1";
    // Written out in full, the contents would about double with each pass, far beyond any memory
    // after 90 of them. The count still rises by one per pass.
    QTest::newRow("an array that takes itself again and again")
        << "var a; var i = 0; while (i < 90) { a.2(a); i = i + 1; } return a.count;"
        << "90";
    QTest::newRow("a call without its function") << "var a = 1; a = a + parent.203; return a;"
                                                 << "1";
}

void tst_ScriptMachine::failures()
{
    QFETCH(QString, body);
    QFETCH(QString, result);
    QCOMPARE(resultOf("function second(a, b) { return b; } function test() {" + body + "}"), result);
}

void tst_ScriptMachine::statements_data()
{
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("result");
    QTest::newRow("else if")
        << "var i = 0; var s = \"\"; while (i < 4) {"
           "if (i == 0) { s = s + \"a\"; } else if (i == 1) { s = s + \"b\"; } else { s = s + \"c\"; }"
           "i = i + 1; } return s;"
        << "abcc";
    QTest::newRow("continue within an If") << "var i = 0; var s = \"\"; while (i < 5) {"
                                              "i = i + 1; if (i % 2 == 0) { continue; } s = s + i; } return s;"
                                           << "135";
    // With i at 3 and 4 only the outer If holds. At 5 the break must leave the loop from inside
    // both.
    QTest::newRow("break within two Ifs") << "var i = 0; while (1) { i = i + 1; if (i > 2) { if (i > 4) { break; } } }"
                                             "return i;"
                                          << "5";
    QTest::newRow("the inner loop ends alone")
        << "var i = 0; var s = \"\"; while (i < 3) { i = i + 1; var j = 0;"
           "while (1) { j = j + 1; if (j == i) { break; } } s = s + j; } return s;"
        << "123";
    QTest::newRow("return out of nested blocks")
        << "var i = 0; while (1) { while (1) { i = i + 1; if (i == 7) { return i; } } }"
        << "7";
    // If `inner` kept its value between passes, it would grow 1, 3, 6 and the answer would be 136.
    QTest::newRow("variables of a block begin empty each time")
        << "var i = 0; var s = \"\"; while (i < 3) { i = i + 1; var inner; inner = inner + i; s = s + inner; } return "
           "s;"
        << "123";
    QTest::newRow("statements behind a return") << "return 1; return 2;"
                                                << "1";
}

void tst_ScriptMachine::statements()
{
    QFETCH(QString, body);
    QFETCH(QString, result);
    QCOMPARE(resultOf("function test() {" + body + "}"), result);
}

// In a For loop the successor of a Continue is the step, which is also the last statement of the loop.
void tst_ScriptMachine::forLoop()
{
    // `passes` is a safety stop: if Continue skipped the step, i would stay 0 and the loop would
    // end after 9 passes with an empty s. The Continue sits within two Ifs, so the jump has to
    // leave both.
    const sample::Script script{
        "function test() { var i = 0; var passes = 0; var s = \"\"; while (i < 6 && passes < 9) { passes = passes + 1;"
        "if (i % 2 == 0) { if (i < 9) { continue; } } s = s + i; i = i + 1; } return s; }"};
    sample::ScriptTables tables = script.tables();
    using Statement = sample::ScriptStatement;
    // A statement without a successor has next == -1. Among the assignments of this script that
    // holds for i = i + 1 alone, as it closes the loop body.
    const auto isStep = [](const Statement &one) { return one.kind == Statement::Assign && one.next == -1; };
    const auto isContinue = [](const Statement &one) { return one.kind == Statement::Continue; };
    const auto step = std::find_if(tables.statements.begin(), tables.statements.end(), isStep);
    // `next` is an index into the statements, so the position of the step is written into the
    // Continue. The text itself has a While loop, and this link gives it the flow of a For loop.
    std::find_if(tables.statements.begin(), tables.statements.end(), isContinue)->next =
        int(step - tables.statements.begin());
    QCOMPARE(ScriptForm(script, tables).call("test"), "135");
}

void tst_ScriptMachine::functions_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("result");
    QTest::newRow("each call has its own variables")
        << "function fib(n) { if (n < 2) { return n; } var a = fib(n - 1); return a + fib(n - 2); }"
           "function test() { return fib(15); }"
        << "610";
    QTest::newRow("two results of one function")
        << "function f(n) { return n; } function test() { return f(1) + f(2) * f(3); }"
        << "7";
    // The return ends the call, so the doubling behind it does not run and f(5) gives 5, not 10.
    // Read without parentheses, f is its latest result, 5 and no longer 4.
    QTest::newRow("the result can be read and changed before the end")
        << "function f(n) { return n; f = f * 2; } function test() { f(4); return f(5) & f; }"
        << "55";
    QTest::newRow("more arguments than parameters")
        << "function f(a) { return a; } function test() { return f(1, 2, 3); }"
        << "1";
    // The 2 of the first call must not linger in b, or the answer would be 32x.
    QTest::newRow("fewer arguments") << "function f(a, b) { return a & b & \"x\"; }"
                                        "function test() { f(1, 2); return f(3); }"
                                     << "3x";
    QTest::newRow("an argument is a copy") << "function f(a) { a = a + 1; return a; }"
                                              "function test() { var a = 1; return f(a) & a; }"
                                           << "21";
    // next() raises g to 2 between the two reads of g, so the arguments are 1, 2 and 2.
    QTest::newRow("arguments are read in their order")
        << "var g = 1; function next() { g = g + 1; return g; } function f(a, b, c) { return a & b & c; }"
           "function test() { return f(g, next(), g); }"
        << "122";
    // g is read after next() has raised it to 2, giving 2 + 10. Read before the call it would give
    // 11.
    QTest::newRow("an operand is read when the operator works")
        << "var g = 1; function next() { g = g + 1; return 10; } function test() { return g + next(); }"
        << "12";
    // "a" and "b" are joined before f runs, so its "!" does not reach the sum, and the assignment
    // then replaces what f wrote.
    QTest::newRow("a text that a call changes while it grows")
        << "var s = \"a\"; function f() { s = s + \"!\"; return \"f\"; } function test() { s = s + \"b\" + f(); return "
           "s; }"
        << "abf";
    // The last s must be the old "ab". Reading the text while it grows in place would give
    // "ab-ab-".
    QTest::newRow("a text appended to itself") << "function test() { var s = \"ab\"; s = s + \"-\" + s; return s; }"
                                               << "ab-ab";
    QTest::newRow("numbers first, then a text") << "function test() { var s = 1; s = s + 2 + \"x\" + 3; return s; }"
                                                << "3x3";
    QTest::newRow("the last result of another function")
        << "function f() { return \"f\"; } function g() { return f; } function test() { f(); return g(); }"
        << "f";
}

void tst_ScriptMachine::functions()
{
    QFETCH(QString, text);
    QFETCH(QString, result);
    QCOMPARE(resultOf(text), result);
}

void tst_ScriptMachine::members()
{
    // `name` starts as the 7 set below. The answer does not end in 7, so the first call of
    // form.9003 must have changed the variable handed to it.
    ScriptForm form("var name; function test(i) {"
                    "EDIT.value = \"Ann\"; \"LIST\"[i].title = EDIT.value + i; name = \"LIST\".value;"
                    "form.9003(name); return form.9003(name + 1) & name; }");
    form.members["LIST.203"] = 7;
    QCOMPARE(form.call("test", {2}), "out");
    QCOMPARE(form.members["3.203"].toStringX(), "Ann");
    QCOMPARE(form.members["LIST[2].279"].toStringX(), "Ann2");
}

void tst_ScriptMachine::arrays()
{
    // Counted from 0, position a.count lies just behind the end, so "end" is added as a sixth
    // element. Counted from 1 it is the last element, and 16 is replaced. Changing `copy` must
    // leave a.at(2) as it was.
    const QString text = "function test() { var a; var i = 0; while (i < 5) { a.2(i * i); i = i + 1; }"
                         "a.at(1) = \"one\"; a.at(a.count) = \"end\";"
                         "var copy = a; copy.at(2) = 0; return a.count & a.at(1) & a.at(2) & a.at(4); }";
    QCOMPARE(ScriptForm(text).call("test"), "6one416");
    QCOMPARE(ScriptForm(text, true).call("test"), "5one19");
}

// The machine does frequent work in place. The outcome must be that of the general way, whatever the operands are.
void tst_ScriptMachine::shortWays()
{
    // The numbers 0 to 14 select one kind of operand each, from an empty value over numbers, texts
    // and a list to a table row and the table itself.
    const QString operands = R"(
        function operand(n, table) {
            var empty; var list; list.2("p"); list.2(4);
            if (n == 0) { return empty; }     if (n == 1) { return 0; }       if (n == 2) { return 1; }
            if (n == 3) { return 2; }         if (n == 4) { return 0 - 7; }   if (n == 5) { return 2147483647; }
            if (n == 6) { return 1.5; }       if (n == 7) { return 2.0; }     if (n == 8) { return ""; }
            if (n == 9) { return "1"; }       if (n == 10) { return "text"; } if (n == 11) { return list; }
            if (n == 12) { return list.20; }  if (n == 13) { return table.0(0); }
            return table;
        })";
    constexpr int firstObject = 13, count = 15;
    VxDataTable cells;
    cells.setColumnCount(2);
    cells.addRow(QStringList{"Kim", "41"});
    VariantX table;
    table.setValueWithCObjectX(std::make_shared<CDataTableServer>(&cells, false));
    const auto valueOf = [&](ScriptForm &form, const char *function, int first, int second) {
        VariantX value;
        // A negative `second` means a call of `operand`, which takes one selector. The other
        // functions take two.
        const bool isOperand = second < 0;
        form.callFunction(
            function, isOperand ? CVarArrayX::arguments({first, table}) : CVarArrayX::arguments({first, second, table}),
            value);
        return value;
    };
    const auto function = [](const char *name, const QString &body) {
        return QString("function %1(m, n, table) { var a = operand(m, table); var b = operand(n, table); var r; %2 }")
            .arg(name, body);
    };

    // Long numbers, two arguments and a position that is no integer take the general way.
    const std::pair<const char *, const char *> members[] = {
        {"r = a.1;", "r = a.202;"},
        {"r = a.5;", "r = a.201;"},
        {"r = a.2(b);", "r = a.2(0 - 1, b);"},
        {"r = a.2(a);", "r = a.2(0 - 1, a);"},
        {"r = a.0(n - 2);", "r = a.0(n - 2.0);"},
        {"a.0(0) = b;", "a.0(0.0) = b;"},
        {"a.0(n - 2) = b;", "a.0(n - 2.0) = b;"},
        {"a.0(n - 2) = a;", "a.0(n - 2.0) = a;"},
    };
    // The answer holds a as well as r, because a member may change its variable and not just
    // return something. Appending with two arguments keeps this collecting off the short way.
    const QString both = "var all; all.2(0 - 1, a); all.2(0 - 1, r); return all;";
    for (const auto &[fast, general] : members) {
        for (const bool isOneBased : {false, true}) {
            ScriptForm form(operands + function("fast", fast + both) + function("general", general + both), isOneBased);
            // The quotient selects a and the remainder b: case 47 is operand 3 with operand 2.
            // Stopping at 13 * 15 keeps the row and the table out of the left side only.
            for (int i = 0; i < firstObject * count; ++i) {
                // `fast` is a structured binding, which a lambda could not capture by name before
                // C++20, hence the copy. The text in front of the outcome tells which case failed.
                const auto outcome = [&, fast = fast](const char *way) {
                    return QString("%1 of %2, %3 = ").arg(fast).arg(i / count).arg(i % count) +
                           described(valueOf(form, way, i / count, i % count));
                };
                QCOMPARE(outcome("fast"), outcome("general"));
            }
        }
    }

    const std::pair<QString, Operator> operators[] = {{"+", Operator::Plus},       {"-", Operator::Minus},
                                                      {"*", Operator::Multiply},   {"%", Operator::Modulus},
                                                      {"==", Operator::Equal},     {"!=", Operator::NotEqual},
                                                      {"<", Operator::LessThan},   {">", Operator::GreaterThan},
                                                      {"<=", Operator::LessEqual}, {">=", Operator::GreaterEqual}};
    for (const auto &[sign, code] : operators) {
        ScriptForm form(operands + function("value", "return a " + sign + " b;") +
                        function("branch", "if (a " + sign + " b) { return 1; } return 0;"));
        for (int i = 0; i < count * count; ++i) {
            VariantX left = valueOf(form, "operand", i / count, -1), general;
            // The operator function is called directly, without the machine, and serves as the
            // yardstick for both script functions.
            operate(code, left, valueOf(form, "operand", i % count, -1), general, false);
            const QString name = QString("%1 %2 %3 = ").arg(i / count).arg(sign).arg(i % count);
            QCOMPARE(name + described(valueOf(form, "value", i / count, i % count)), name + described(general));
            // A comparison within an If may take another way than one whose value is returned, so
            // its truth is checked separately.
            QCOMPARE(name + valueOf(form, "branch", i / count, i % count).toStringX(),
                     name + QString::number(general.toBool()));
        }
    }

    // The two positions go inwards: element 0 of a is the row, and element 1 of that is the cell
    // "41".
    ScriptForm form("function test(table) { var a; a.2(table.0(0)); return a.0(0, 1); }");
    QCOMPARE(form.call("test", {table}), "41"); // a row arrives as an array
}

void tst_ScriptMachine::depth()
{
    ScriptForm form(
        "var count; function down(n) { if (n == 1) { return 1; } return down(n - 1) + 1; }"
        "function again() { count = count + 1; form.9002(\"@again\"); } function counted() { return count; }");
    QCOMPARE(form.call("down", {1700}), "1700");
    // The failed down(1) leaves down(2) without a result, so down(3) is empty + 1 = 1, and
    // down(1701) is 1701 - 2.
    QCOMPARE(form.call("down", {1701}), "1699"); // the last call fails, and with it the sum around it
    // `count` must be global, since each call has its own variables. That `counted` still works
    // afterwards shows that the levels were given back.
    form.call("again");                          // each call goes through an object
    QCOMPARE(form.call("counted"), "1700");
}

void tst_ScriptMachine::globalStatements()
{
    // Run to its end the loop would leave a at 16 and the first answer would be 17. One pass
    // leaves 2.
    ScriptForm form("var a = 1; while (a < 10) { a = a * 2; } function test() { a = a + 1; return a; }");
    QCOMPARE(form.call("test"), "3"); // outside functions a loop runs once and ends everything
    QCOMPARE(form.call("test"), "4");
    // Running the script anew sets a to 1 and then 2 again, whatever `test` had added.
    form.executeScript();
    QCOMPARE(form.call("test"), "3");
}

static const TestCase s_case = testCase<tst_ScriptMachine>();
#include "tst_ScriptMachine.moc"
