/*
 * Puts the digital and the analog clock widget through their paces against a time that begins at
 * 10:00 and moves on with bench.step(). A test describes a form with one widget named IT, opens it
 * in ClockForm and sends it actions and properties by number. Two results are compared: what is on
 * the screen, as text or as the angles of the hands, and the answer of action 203, which gives the
 * time as bare digits.
 */
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Clocks.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/clock/AnalogClock.h"
#include "widgets/clock/ClockClasses.h"
#include "widgets/clock/DigitalClock.h"

#include <QTest>
#include <QtMath>

namespace {

using Kind = sample::DigitalClockAttrib;
constexpr int Start = 231, Stop = 184, Pause = 195;

// A form with one clock, at ten in the morning.
struct ClockForm : TestForm
{
    explicit ClockForm(sample::Form form) : TestForm(std::move(form))
    {
        open();
        // This step already takes a little time, which is why timer() finds 2 and not 3 seconds
        // right after opening.
        bench.step();
    }
    LumoClock &it() const { return *find<LumoClock>("IT"); }
    QString shown() const { return find<DigitalClock>("IT")->shownText(); }
    QString run(int id, std::initializer_list<VariantX> args = {}) const
    {
        VariantX answer;
        it().action(id, CVarArrayX::arguments(args), answer);
        return answer.toStringX();
    }
};

sample::Form digital(int kind, bool autoPlay = false)
{
    sample::Form form;
    auto &record = form.add<sample::DigitalClock>("IT", {20, 20, 200, 60}).attrib;
    record.functionKind = kind;
    record.autoPlay = autoPlay;
    // Set for each kind, but seen only by the timer: rows of setTime_data() that set nothing
    // expect 000003.
    record.timerSeconds = 3;
    return form;
}

} // namespace

class tst_Clocks : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerClockClasses(); }
    void setTime_data();
    void setTime();
    void wallClock();
    void stopWatch();
    void timer();
    void hands_data();
    void hands();
};

void tst_Clocks::setTime_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<int>("unit");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("time");
    QTest::addColumn<QString>("shown");
    // Returns the row so that the three texts can be streamed after kind and unit, in the order of
    // the columns above.
    const auto row = [](const char *name, int kind, int unit) -> QTestData & {
        return QTest::newRow(name) << kind << unit;
    };
    row("four digits are minutes and seconds", Kind::Clock, 0) << "0930"
                                                               << "000930"
                                                               << "00:09:30";
    row("six begin with the hours", Kind::Clock, 0) << "093000"
                                                    << "093000"
                                                    << "09:30:00";
    // Hours wrap at a day: 25 - 24 = 1.
    row("a clock goes round", Kind::Clock, 1035) << "25"
                                                 << "010000"
                                                 << "01:00:00";
    row("another length sets nothing", Kind::Timer, 0) << "930"
                                                       << "000003"
                                                       << "00:00:03";
    row("another unit sets nothing", Kind::Timer, 7) << "9"
                                                     << "000003"
                                                     << "00:00:03";
    row("minutes", Kind::Timer, 1036) << "1.5"
                                      << "000130"
                                      << "00:01:30";
    row("less than nothing", Kind::Timer, 1037) << "-5"
                                                << "000000"
                                                << "00:00:00";
    // The expected time is 2147483647 seconds, the largest 32-bit int, without its 24855 whole
    // days: 11647 seconds remain, which are 3:14:07.
    row("too much", Kind::Timer, 1035) << "99999999999999999999"
                                       << "031407"
                                       << "03:14:07";
    // Milliseconds: 75500 are 1 minute 15.5 seconds, and the half second is dropped. The answer of
    // a stopwatch has three more digits than that of a clock.
    row("a stopwatch's head start", Kind::StopWatch, 1038) << "75500"
                                                           << "000115000"
                                                           << "01:15.00";
    row("an unknown kind", 3, 1037) << "5"
                                    << "000000"
                                    << "88:88:88";
}

void tst_Clocks::setTime()
{
    QFETCH(int, kind);
    QFETCH(int, unit);
    QFETCH(QString, value);
    ClockForm form(digital(kind));
    // Unit 0 stands for no argument at all; the value is then read as a row of digits.
    form.it().setProperty(203, unit ? CVarArrayX::arguments({unit}) : CVarArrayX(), value);
    QTEST(form.run(203), "time");
    // The answer of 203 is there at once, but the text is compared only after a refresh and a
    // step.
    form.it().refresh();
    form.bench.step();
    QTEST(form.shown(), "shown");
}

void tst_Clocks::wallClock()
{
    ClockForm form(digital(Kind::Clock, true));
    form.bench.step(5.5);
    QCOMPARE(form.shown(), "10:00:05"); // a tick draws once
    form.run(Pause);
    form.bench.step(5);
    // The five seconds of the pause are not made up for: 5.5 + 1.1 gives 6 whole seconds, not 11.
    form.run(Start);
    form.bench.step(1.1);
    QCOMPARE(form.shown(), "10:00:06");
    QCOMPARE(form.run(203, {1035}), "10");
    QCOMPARE(form.run(203, {1038}), "0");
}

void tst_Clocks::stopWatch()
{
    ClockForm form(digital(Kind::StopWatch));
    form.run(Pause); // before the start, and below twice: neither counts
    form.bench.step(1);
    form.run(Start);
    form.bench.step(2.5);
    for (int i = 0; i < 2; ++i) {
        form.run(Pause);
        form.bench.step(5);
    }
    // Only the 2.5 seconds before the first pause count. The last three digits are milliseconds.
    QCOMPARE(form.run(203), "000002500");
    form.run(Start);
    form.bench.step(1.005);
    // 2.5 + 1.005 = 3.505 seconds; the text cuts this to hundredths, while unit 1038 still answers
    // all 505 milliseconds.
    QCOMPARE(form.shown(), "00:03.50");
    QCOMPARE(form.run(203, {1038}), "505");
    form.run(Stop);
    QCOMPARE(form.shown(), "00:00.00");
    // After a stop the answer is back to six digits, without milliseconds.
    QCOMPARE(form.run(203), "000000");
}

void tst_Clocks::timer()
{
    ClockForm form(digital(Kind::Timer, true));
    // The text drops fractions: a little under 3 seconds left shows as 2, and 1.1 seconds later
    // about 1.9 shows as 1.
    QCOMPARE(form.shown(), "00:00:02");
    form.bench.step(1.1);
    QCOMPARE(form.shown(), "00:00:01");
    form.bench.step(5);
    QCOMPARE(form.shown(), "00:00:00");
    QCOMPARE(form.raisedCount(WidgetEvent::TimerEnded), 1);
    // A refresh winds the timer back to its 3 seconds but does not set it going.
    form.it().refresh();
    form.bench.step();
    QCOMPARE(form.shown(), "00:00:03");

    form.run(Start);
    // Closed while the timer runs, the form must not raise the event a second time, though more
    // than 3 seconds pass.
    form.document->closeModel();
    form.bench.step(5);
    QCOMPARE(form.raisedCount(WidgetEvent::TimerEnded), 1);
}

void tst_Clocks::hands_data()
{
    QTest::addColumn<bool>("autoPlay");
    QTest::addColumn<QList<int>>("degrees"); // from twelve o'clock: hour, minute, second
    // At 15:30 the hour hand is halfway between three and four: 3.5 * 30 = 105 degrees.
    QTest::newRow("a clock that stands keeps the time") << false << QList{105, 180, 0};
    QTest::newRow("one that goes shows the present again") << true << QList{300, 0, 12};
}

void tst_Clocks::hands()
{
    QFETCH(bool, autoPlay);
    sample::Form design;
    design.add<sample::AnalogClock>("IT", {20, 20, 200, 200}).attrib.autoPlay = autoPlay;
    ClockForm form(std::move(design));
    form.it().setContentString("153000", true);
    form.bench.step(2.5);
    QList<int> degrees;
    // The hands are the children of the last view inside the widget, in the order hour, minute,
    // second.
    const auto &hands = form.it().getAtomView()->views().back()->views();
    QCOMPARE(hands[1]->bounds().height(), 100); // it reaches the rim, however fine the screen is
    for (const plat::View *hand : hands)
        degrees.append(qRound(qRadiansToDegrees(hand->state().pose.turnZ)) - 180);
    // A hand that points to twelve is turned by 180 degrees, hence the subtraction above.
    QTEST(degrees, "degrees");
    // The answer is the present time in both rows, even where the hands stand at 15:30.
    QCOMPARE(form.run(203), "100002");
}

static const TestCase s_case = testCase<tst_Clocks>();
#include "tst_Clocks.moc"
