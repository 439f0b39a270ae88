/*
 * Fires events at a form and reads a script variable `log` to see which handlers ran and how far.
 * form.9002() starts another handler from within a running one, which is allowed for some events
 * only. form.9001() opens a message box and stops the script there; the box lands in form.boxes,
 * and resume() passes the answer in and runs what is left. How much is left depends on where the
 * call stood: in a handler, a loop, a called function or outside them all.
 */
#include "ScriptForm.h"
#include "support/TestCase.h"

#include <QTest>

// Which handlers run for an event, and how one waits for the answer to its message box.
class tst_ScriptHandlers : public QObject
{
    Q_OBJECT

private slots:
    void guard_data();
    void guard();
    void results();
    void globalScript();
    void box_data();
    void box();
    void boxInLoop();
    void boxAsLoopCondition();
    void boxInCalledFunction();
    void boxesOfTwoForms();
    void boxOutsideFunctions();
    void boxOfClosedForm();
};

void tst_ScriptHandlers::guard_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QString>("log");
    // The log puts brackets around the inner call: first what the inner handler wrote, then the
    // result of form.9002(). Here the handler of EDIT.5 wrote nothing, though the result is 1.
    QTest::newRow("another handler is refused") << "3_5"
                                                << "(1)";
    QTest::newRow("a forced function") << "@f"
                                       << "(f1)";
    QTest::newRow("the form closes") << "IM35"
                                     << "(35 1)";
    QTest::newRow("another form event") << "IM34"
                                        << "(1)";
    QTest::newRow("event 80") << "3_80"
                              << "(80 1)";
    QTest::newRow("a changed value") << "3_98"
                                     << "(98 1)";
    // Only a name that cannot be found gives 0; a refused handler gives 1.
    QTest::newRow("no such handler") << "@none"
                                     << "(0)";
}

void tst_ScriptHandlers::guard()
{
    QFETCH(QString, name);
    QFETCH(QString, log);
    ScriptForm form(
        "var log = \"\"; var event; function f() { log = log + \"f\"; } function getLog() { return log; }"
        "on EDIT.5() { log = log + \"5 \"; } on 35() { log = log + \"35 \"; } on 36() { log = log + \"36 \"; }"
        "on EDIT.80() { log = log + \"80 \"; } on EDIT.98() { log = log + \"98 \"; }"
        "function start(name) { event = name; }"
        "on LIST.click() { log = log + \"(\"; var ran = form.9002(event); log = log + ran + \")\"; }");
    // The name is kept in a script variable, because the click handler takes no argument and has
    // to find it there.
    form.call("start", {name});
    // LIST.click is the outer handler, and form.9002() is called while it runs.
    QVERIFY(form.handle("4_53"));
    QCOMPARE(form.call("getLog"), log);
    // The same event that was refused inside the click handler runs once that handler has ended.
    QVERIFY(form.handle("3_5")); // nothing runs any more
    QCOMPARE(form.call("getLog"), log + "5 ");
}

void tst_ScriptHandlers::results()
{
    ScriptForm form("on 35() { return -1; } on 34() { var a = 1; } function sum(a, b) { return a + b; }");
    VariantX value;
    // The result -1 makes the call false, as does a missing handler for IM36 below. A handler
    // without a return counts as true.
    QVERIFY(!form.callMsgHandlerWithEventId(35, {}, &value));
    QVERIFY(form.callMsgHandlerWithEventId(34, {}, &value)); // a handler without result leaves no old one
    QVERIFY(!form.handle("IM36"));
    // Surplus arguments are ignored and missing ones are empty: 1 + 2 gives 3, and 1 with nothing
    // gives 1. Function names must match in case.
    QCOMPARE(form.call("sum", {1, 2, 3}), "3");
    QCOMPARE(form.call("sum", {1}), "1");
    QCOMPARE(form.call("SUM", {1, 2}), "-");
}

// Other scripts call functions of the global one through its container.
void tst_ScriptHandlers::globalScript()
{
    ScriptForm form("function f(a) { return a + 1; } on 34() { return form.9002(\"f\"); }");
    VariantX value;
    ScriptServer &server = *form.getScriptServer();
    QCOMPARE(server.actionWithObjName("f", 0, CVarArrayX::arguments({1}), value), ScriptResult::Done);
    QCOMPARE(value.toInt(), 2);
    QCOMPARE(server.actionWithObjName("g", 0, {}, value), ScriptResult::NotServed);
    // A closed script serves nothing: neither the function that worked above nor the form's own
    // event.
    server.setOpen(false);
    QCOMPARE(server.actionWithObjName("f", 0, {}, value), ScriptResult::NotServed);
    QVERIFY(!form.handle("IM34"));
}

void tst_ScriptHandlers::box_data()
{
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("log");
    QTest::newRow("the answer reaches the statement")
        << "log = log + \"a\"; log = log + form.9001(); log = log + \"b\";"
        << "a7b";
    QTest::newRow("as a condition") << "if (form.9001() == 7) { log = log + \"yes\"; } else { log = log + \"no\"; }"
                                    << "yes";
    // The box opens inside the If. After the answer the rest of the block runs, and then the
    // statement behind it.
    QTest::newRow("within an If, whose end it passes")
        << "if (1) { var a; a = form.9001(); log = log + a; } log = log + \"b\";"
        << "7b";
    // `a` held "old" before the box, but locals do not survive the wait, so only 7 and "b" are
    // logged.
    QTest::newRow("locals are empty afterwards") << "var a = \"old\"; log = log + form.9001(); log = log + a + \"b\";"
                                                 << "7b";
    QTest::newRow("two boxes") << "log = log + form.9001(); log = log + \"-\"; log = log + form.9001();"
                               << "7-7";
}

void tst_ScriptHandlers::box()
{
    QFETCH(QString, body);
    QFETCH(QString, log);
    ScriptForm form("var log = \"\"; function getLog() { return log; } on 42() {" + body + "}");
    QVERIFY(!form.handle("IM42")); // the handler waits
    // The size is read again in each pass, because resuming the first box may open a second one.
    for (std::size_t i = 0; i < form.boxes.size(); ++i) {
        // Calls made during the wait must neither disturb the paused handler nor change its log.
        const QString before = form.call("getLog"); // other calls run as ever
        QVERIFY(form.call("getLog") == before);
        form.boxes[i]->resume(7);
        // Were it taken, an 8 or a second run of the rest would show in the log.
        form.boxes[i]->resume(8); // a second tap does nothing
    }
    QCOMPARE(form.call("getLog"), log);
}

// After the answer the rest of that pass runs; the loop itself is over.
void tst_ScriptHandlers::boxInLoop()
{
    // Only the first pass gets as far as a box. With the answer 5 it logs "5.", then neither a
    // second pass nor "end" follows, although `i` is just 1.
    ScriptForm form("var log = \"\"; function getLog() { return log; }"
                    "on 42() { var i = 0; while (i < 3) { i = i + 1; log = log + form.9001(); log = log + \".\"; }"
                    "log = log + \"end\"; }");
    form.handle("IM42");
    QCOMPARE(form.boxes.size(), 1u);
    form.boxes[0]->resume(5);
    QCOMPARE(form.call("getLog"), "5.");
    QCOMPARE(form.boxes.size(), 1u);
}

// Each pass takes the answer that was given for it, and no earlier one again.
void tst_ScriptHandlers::boxAsLoopCondition()
{
    // With the box in the condition the loop does go on, unlike one with the box in its body.
    // Three answers of 7 log three x, and 8 ends the loop.
    ScriptForm form("var log = \"\"; function getLog() { return log; }"
                    "on 42() { while (form.9001() == 7) { log = log + \"x\"; } log = log + \"end\"; }");
    form.handle("IM42");
    // Each resume may open the next box, so the one waiting is the last in the list.
    for (const int answer : {7, 7, 7, 8})
        form.boxes.back()->resume(answer);
    QCOMPARE(form.call("getLog"), "xxxend");
}

void tst_ScriptHandlers::boxInCalledFunction()
{
    // The handler logs "a" and waits inside ask(). The answer finishes ask() only, so "b" is never
    // logged.
    ScriptForm form("var log = \"\"; function getLog() { return log; }"
                    "function ask() { var answer = form.9001(); log = log + answer; return answer; }"
                    "on 42() { log = log + \"a\"; ask(); log = log + \"b\"; }");
    form.handle("IM42");
    form.boxes[0]->resume(5);
    QCOMPARE(form.call("getLog"), "a5"); // the function ends, and nothing behind its call runs
    // A new event starts the handler from its beginning: it logs "a" again and stops at a new box.
    form.handle("IM42");
    QCOMPARE(form.call("getLog"), "a5a");
}

void tst_ScriptHandlers::boxesOfTwoForms()
{
    const QString text = "var log = \"\"; function getLog() { return log; } on 42() { log = log + form.9001(); }";
    ScriptForm first(text);
    ScriptForm second(text);
    first.handle("IM42");
    second.handle("IM42");
    // Both scripts wait at the same time, so each box has to lead back to its own form with its
    // own answer.
    first.boxes[0]->resume(1);
    second.boxes[0]->resume(2);
    QCOMPARE(first.call("getLog"), "1");
    QCOMPARE(second.call("getLog"), "2");
}

void tst_ScriptHandlers::boxOutsideFunctions()
{
    // The box opens while the form runs its top-level code. That code is not taken up again after
    // the answer, so the log stays empty.
    ScriptForm form("var log = \"\"; log = log + form.9001(); log = log + \"b\"; function getLog() { return log; }");
    QCOMPARE(form.boxes.size(), 1u);
    form.boxes[0]->resume(1);
    QCOMPARE(form.call("getLog"), "");
}

void tst_ScriptHandlers::boxOfClosedForm()
{
    auto form = std::make_unique<ScriptForm>("on 42() { form.9001(); }");
    form->handle("IM42");
    // The box is held on its own and outlives the form. Resuming it then has nothing to run, and
    // the test only asks that the call returns.
    const std::shared_ptr<PausedScript> box = form->boxes[0];
    form.reset();
    box->resume(1);
}

static const TestCase s_case = testCase<tst_ScriptHandlers>();
#include "tst_ScriptHandlers.moc"
