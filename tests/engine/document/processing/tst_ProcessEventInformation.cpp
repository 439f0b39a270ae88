/*
 * Tests that describe a small form, attach entries with steps and conditions to a numbered event,
 * fire that event with processEvent and look at the answer, the widgets or the script's variables.
 * The description comes first, because it is moved into a TestForm; variables and widget contents
 * can be set only on the document that this creates. An answer of -1 says that the event was
 * cancelled or is held up, while 1 or the answer of a step says that it went on. Rows for a test
 * come from the function of the same name that ends in _data.
 */
#include "engine/document/processing/ProcessEventInformation.h"

#include "engine/document/FormEvents.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/MemberId.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"

#include <QTest>

// The no-code processing of events: which entries run, and when they cancel the event.
class tst_ProcessEventInformation : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void comparison_data();
    void comparison();
    void joins_data();
    void joins();
    void entries();
    void widgetSteps_data();
    void widgetSteps();
    void whiteColour();
    void digits_data();
    void digits();
    void failingStep();
    void question();
    void stepRaisesItsOwnEvent();
};

namespace {

// Entries are stored under this number and processEvent is called with it. The two have to agree,
// or the entries of a test would not be found.
constexpr int Event = 41;
using Condition = sample::Condition;

// Whether the entry with these conditions runs. An entry that runs and doesn't go on answers -1.
bool holds(const QList<Condition> &conditions)
{
    sample::Form form("Conditions");
    sample::Entry &entry = form.processing.before(Event);
    entry.conditions = conditions;
    // Clearing goesOn makes a running entry visible. It has no steps, so -1 is its sole trace;
    // when the conditions fail, the event gives another answer and holds() returns false.
    entry.goesOn = false;
    TestForm test(std::move(form));
    // Conditions reach this variable as 저장결과. The comparison rows that use the name count on the
    // 1.
    test.document->PMVariable().setAt(PMVariableName::SaveResult, QString("1"));
    return test.document->processEvent(0, Event) == -1;
}

} // namespace

void tst_ProcessEventInformation::comparison_data()
{
    QTest::addColumn<QString>("left");
    QTest::addColumn<int>("comparison");
    QTest::addColumn<QString>("right");
    QTest::addColumn<bool>("isTrue");
    // Both sides are numbers, so 12 is greater than 9. Compared as texts the answer would be the
    // opposite, as the letter 1 comes before 9.
    QTest::newRow("numbers by their value") << "12" << int(Condition::Greater) << "9" << true;
    // 9a is no number, which turns the whole comparison into one of texts: 1 comes before 9, and
    // Greater fails.
    QTest::newRow("texts letter by letter") << "12" << int(Condition::Greater) << "9a" << false;
    // As texts 9 and 9.0 would differ. They are equal by value, which LessEqual accepts.
    QTest::newRow("less or equal") << "9" << int(Condition::LessEqual) << "9.0" << true;
    QTest::newRow("not equal") << "a" << int(Condition::NotEqual) << "A" << true;
    QTest::newRow("a variable by its name") << "저장결과" << int(Condition::Equal) << "1" << true;
    // Quotes keep the name from being looked up, so the name itself is compared with 1.
    QTest::newRow("the same in quotes is a text") << "\"저장결과\"" << int(Condition::Equal) << "1" << false;
    // Two empty sides do not count as equal: NotEqual holds here although both texts are the same.
    QTest::newRow("nothing on both sides") << "" << int(Condition::NotEqual) << "" << true;
    // A comparison with a number that is not known lets the entry run instead of blocking it.
    QTest::newRow("an unknown comparison") << "a" << 6 << "b" << true;
}

void tst_ProcessEventInformation::comparison()
{
    QFETCH(QString, left);
    QFETCH(int, comparison);
    QFETCH(QString, right);
    QTEST(holds({{left, Condition::Comparison(comparison), right}}), "isTrue");
}

void tst_ProcessEventInformation::joins_data()
{
    QTest::addColumn<QString>("expression"); // 0 and 1 stand for conditions, * for and, + for or, . ends it
    QTest::addColumn<bool>("isTrue");
    QTest::newRow("none") << "" << true;
    QTest::newRow("and") << "1*0" << false;
    QTest::newRow("or") << "0+1" << true;
    QTest::newRow("and first") << "1*0+1" << true;
    // Joins are worked off from left to right: (1 or 0) and 0 is false. If "and" came first, 1 or
    // (0 and 0) would be true.
    QTest::newRow("or first: no precedence") << "1+0*0" << false;
    // The end sign closes the list behind the 0, so the 1 after it no longer counts.
    QTest::newRow("behind the end") << "0.1" << false;
}

void tst_ProcessEventInformation::joins()
{
    QFETCH(QString, expression);
    QList<Condition> conditions;
    // A digit becomes the condition "1 equals digit", which is true for 1 and false for 0. Any
    // other sign is stored as the join of the condition before it, so an expression must start
    // with a digit: last() may not be called on an empty list.
    for (const QChar sign : expression) {
        if (sign.isDigit())
            conditions.append({"1", Condition::Equal, sign});
        else
            conditions.last().join = sign == '*' ? Condition::And : sign == '+' ? Condition::Or : Condition::End;
    }
    QTEST(holds(conditions), "isTrue");
}

void tst_ProcessEventInformation::entries()
{
    sample::Form form("Entries");
    // Entries of one event run in the order in which they are added. This one has no conditions,
    // the next has one that cannot hold, the third refuses, and the fourth must not be reached.
    sample::Entry &first = form.processing.before(Event);
    first.step<sample::ScriptStep>("note", QStringList("2.5"));
    first.step<sample::ScriptStep>("note", QStringList("\"a\""));
    first.step<sample::ScriptStep>("note", QStringList("저장결과"));
    sample::Entry &other = form.processing.before(Event);
    other.conditions = {{"1", Condition::Equal, "2"}};
    other.step<sample::ScriptStep>("refuse");
    form.processing.before(Event).step<sample::ScriptStep>("refuse");
    form.processing.before(Event).step<sample::ScriptStep>("note", QStringList("\"behind\""));
    // The & joins texts, so notes keeps the arguments as well as the order of the calls. refuse()
    // cancels the event through its answer of -1.
    form.script.text = R"(
        var notes = "";
        function note(text) { notes = notes & text; return 1; }
        function refuse() { return -1; }
    )";
    TestForm test(std::move(form));
    test.document->PMVariable().setAt(PMVariableName::SaveResult, QString("7"));
    QCOMPARE(test.document->processEvent(0, Event), -1);
    // The fraction arrives as 2.5, the quoted text without its quotes and the variable as its
    // content 7. The word "behind" would show that an entry had run after the refusal.
    QCOMPARE(test.value("notes"), "2.5a7");
    // The entries were added with before(), which belongs to the 0 above. With 1 none of them
    // runs, and the event is not cancelled.
    QCOMPARE(test.document->processEvent(1, Event), 1);
}

void tst_ProcessEventInformation::widgetSteps_data()
{
    QTest::addColumn<QString>("output");
    QTest::addColumn<QString>("input");
    QTest::addColumn<QString>("target"); // what TARGET and TAKER hold after it
    QTest::addColumn<QString>("taker");
    QTest::newRow("a text is written") << ""
                                       << "\"new\""
                                       << "new"
                                       << "";
    QTest::newRow("so is a fraction") << ""
                                      << "0.5"
                                      << "0.5"
                                      << "";
    // The largest unsigned number of 32 bits is 4294967295, so a detour through such an integer
    // would change this one.
    QTest::newRow("and a number above 32 bits") << ""
                                                << "5000000000"
                                                << "5000000000"
                                                << "";
    // Without quotes SOURCE is the name of a widget, and its content is written instead of the
    // word.
    QTest::newRow("another widget's text is written") << ""
                                                      << "SOURCE"
                                                      << "Kim"
                                                      << "";
    QTest::newRow("a formula's result without its zeros") << ""
                                                          << "SUM"
                                                          << "2.5"
                                                          << "";
    // An output turns the direction round: TARGET is read into TAKER and keeps its own text.
    QTest::newRow("with an output it is read") << "TAKER"
                                               << ""
                                               << "old"
                                               << "old";
}

void tst_ProcessEventInformation::widgetSteps()
{
    QFETCH(QString, output);
    QFETCH(QString, input);
    constexpr int value = 203;
    sample::Form form("Widgets");
    for (const char *name : {"TARGET", "SOURCE", "TAKER", "SUM"})
        form.add<sample::Input>(name, {0, 0, 100, 60});
    // The reference points at the step inside the form, so output and input have to be set before
    // the form is moved into the TestForm.
    auto &step = form.processing.before(Event).step<sample::WidgetStep>("TARGET", value);
    step.output = output;
    step.input = input;
    TestForm test(std::move(form));
    test.document->getAtomByVaName("TARGET")->setContentString("old", false);
    test.document->getAtomByVaName("SOURCE")->setContentString("Kim", false);
    test.document->getAtomByVaName("SUM")->setContentString("2.5000000000", false);
    test.document->processEvent(0, Event);
    QTEST(test.document->getAtomByVaName("TARGET")->getContentString(true), "target");
    QTEST(test.document->getAtomByVaName("TAKER")->getContentString(true), "taker");
}

// Its number is that of a cancelled event.
void tst_ProcessEventInformation::whiteColour()
{
    sample::Form form("Colours");
    form.add<sample::Input>("TARGET", {0, 0, 100, 60});
    // White is 0xffffffff, which is -1 as a signed number of 32 bits. The value that a step writes
    // must not be taken for its answer, or painting something white would cancel the event.
    form.processing.before(Event).step<sample::WidgetStep>("TARGET", MemberId::BackColour).input = "-1";
    TestForm test(std::move(form));
    QCOMPARE(test.document->processEvent(0, Event), 1);
}

void tst_ProcessEventInformation::digits_data()
{
    QTest::addColumn<QString>("typed");
    QTest::addColumn<QString>("inText");  // what a built-in function writes into a text
    QTest::addColumn<QString>("plusOne"); // what a script makes of it
    QTest::newRow("a number") << "12"
                              << "12"
                              << "13";
    // The text keeps the zero in front, while the script still calculates: 101234 + 1 = 101235.
    QTest::newRow("a zero in front") << "0101234"
                                     << "0101234"
                                     << "101235";
    QTest::newRow("a fraction") << "0.50"
                                << "0.5"
                                << "1.5";
    // These 19 digits lie above 9223372036854775807, the largest signed integer of 64 bits, and a
    // double would round them. They stay a text, and the script's + puts the 1 behind them instead
    // of adding it.
    QTest::newRow("more digits than a number holds") << "9410123456789012345"
                                                     << "9410123456789012345"
                                                     << "94101234567890123451";
}

void tst_ProcessEventInformation::digits()
{
    QFETCH(QString, typed);
    constexpr int formatString = 4;
    sample::Form form("Digits");
    for (const char *name : {"SOURCE", "TAKER"})
        form.add<sample::Input>(name, {0, 0, 100, 60});
    sample::Entry &entry = form.processing.before(Event);
    // The first argument is the quoted format, the second the widget whose content replaces %s.
    // The result goes to the output, TAKER.
    entry.step<sample::BuiltInStep>(formatString, QStringList{"\"%s\"", "SOURCE"}).output = "TAKER";
    entry.step<sample::ScriptStep>("count", QStringList("SOURCE"));
    form.script.text = "var sum = 0; function count(number) { sum = number + 1; return 1; }";
    TestForm test(std::move(form));
    test.document->getAtomByVaName("SOURCE")->setContentString(typed, false);
    test.document->processEvent(0, Event);
    QTEST(test.document->getAtomByVaName("TAKER")->getContentString(true), "inText");
    QTEST(test.value("sum"), "plusOne");
}

void tst_ProcessEventInformation::failingStep()
{
    sample::Form form("Failing");
    sample::Entry &entry = form.processing.before(Event);
    // The form has no widget GONE. A step that cannot find its widget is passed over, so note
    // still runs and its 5 becomes the answer of the event.
    entry.step<sample::WidgetStep>("GONE", 203);
    entry.step<sample::ScriptStep>("note");
    form.script.text = "var notes = 0; function note() { notes = notes + 1; return 5; }";
    TestForm test(std::move(form));
    QCOMPARE(test.document->processEvent(0, Event), 5);
    QCOMPARE(test.value("notes"), "1");
}

// What stands behind it must not happen before somebody has answered.
void tst_ProcessEventInformation::question()
{
    sample::Form form("Question");
    sample::Entry &entry = form.processing.before(Event);
    form.add<sample::Input>("TAKER", {0, 0, 100, 60});
    entry.step<sample::BuiltInStep>(2, QStringList{"\"Sure?\"", "1016"}).output = "TAKER"; // a box with "Yes" and "No"
    entry.step<sample::ScriptStep>("note");
    form.processing.before(Event).step<sample::ScriptStep>("note");
    form.script.text = "var notes = 0; function note() { notes = notes + 1; return 5; }";
    TestForm test(std::move(form));
    test.document->getAtomByVaName("TAKER")->setContentString("old", false);
    // The open question holds up the rest of its own entry and the entry after it. TAKER keeps its
    // text because there is no answer yet that could be written into it.
    QCOMPARE(test.document->processEvent(0, Event), -1);
    QCOMPARE(test.document->getAtomByVaName("TAKER")->getContentString(true), "old");
    QCOMPARE(test.value("notes"), ""); // the script has not even begun
}

// Each query ends with the event that these steps belong to.
void tst_ProcessEventInformation::stepRaisesItsOwnEvent()
{
    constexpr int searchEnd = 42;
    sample::Form form("Circle");
    sample::Entry &entry = form.processing.before(searchEnd);
    // The query raises event 42 when it ends, which runs this entry again from within itself.
    // Without a limit the circle would never return.
    entry.step<sample::NamedStep>(sample::NamedStep::Query, "FIRST");
    entry.step<sample::NamedStep>(sample::NamedStep::Query, "SECOND");
    TestForm test(std::move(form));
    test.document->processEvent(0, searchEnd);
    const int raised = test.raisedCount(searchEnd);
    // The circle has to be cut somewhere; the exact count is left open between 1000 and 1999.
    QVERIFY(raised >= 1000 && raised < 2000);
    test.document->processEvent(0, searchEnd); // and the steps run again the next time
    // The count goes on from the first event, so twice the number means that the limit starts
    // afresh with the second one.
    QCOMPARE(test.raisedCount(searchEnd), 2 * raised);
}

static const TestCase s_case = testCase<tst_ProcessEventInformation>();
#include "tst_ProcessEventInformation.moc"
