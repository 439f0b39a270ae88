/*
 * Plays a series in which named widgets do their jobs in turn. Starting the series runs the job of
 * the first widget; its report through atomExecuteComplte() brings on the next, and after the last
 * one the next pass or the end. SeriesForm collects the names of the widgets whose jobs ran, while
 * log() shows what the animations reported.
 */
#include "PlayingForm.h"
#include "engine/animation/AtomExecuteAnimationAttrib.h"
#include "support/TestCase.h"

#include <QTest>

// Widgets that do their jobs one after another.
class tst_AtomExecuteAnimation : public QObject
{
    Q_OBJECT

private slots:
    void series_data();
    void series();
    void eachWaitsForTheOneBefore();
    void startingAgain();
    void scriptStartsItOnce();
    void nothingFollowsOnceTheFormIsLeft();
    void reportAfterTheAnimationHasGone();
};

namespace {

struct SeriesForm : PlayingForm
{
    explicit SeriesForm(const QString &names, bool reportsAtOnce = false)
    {
        static_cast<AtomExecuteAnimationAttrib &>(series.attrib()).m_strAtomPropervar = names;
        for (Actor *actor : {&a(), &b()}) {
            // Captures the pointer by value, since the loop variable is gone when the job runs.
            // The name is noted before the report, because the report may start the next job at
            // once.
            actor->job = [=, this] {
                jobs += actor->getProperVar();
                if (reportsAtOnce)
                    actor->atomExecuteComplte();
            };
        }
    }

    // Set up before the constructor's body, which writes the names into it.
    AnimationBase &series = animate(AnimationKind::AtomExecute);
    QString jobs = "";
};

} // namespace

void tst_AtomExecuteAnimation::series_data()
{
    QTest::addColumn<QString>("names");
    QTest::addColumn<int>("passes");
    QTest::addColumn<QString>("jobs");
    QTest::newRow("two passes") << "B,A" << 2 << "BABA";
    QTest::newRow("0 is one pass") << "A,B" << 0 << "AB";
    QTest::newRow("a name twice") << "A,B,A" << 1 << "AB";
    // " B" with its blank matches no widget and is passed over, so the series still ends.
    QTest::newRow("a blank belongs to the name") << "A, B" << 1 << "A";
    // The passes must not be counted down one by one here, as no job would ever interrupt them.
    QTest::newRow("no widgets end at once") << "" << INT_MAX << "";
    // With jobs that report at once, a next job called from within each report would nest 100000
    // levels deep.
    QTest::newRow("many passes need no deep stack") << "A" << 100000 << QString(100000, 'A');
}

void tst_AtomExecuteAnimation::series()
{
    QFETCH(QString, names);
    QFETCH(int, passes);
    SeriesForm form(names, true);
    form.series.attrib().nPlayCount = passes;
    // Set to follow the series, this second animation would show in the log if it were played.
    PlayingForm::follow(form.animate(), form.series);
    form.series.start();
    QTEST(form.jobs, "jobs");
    QCOMPARE(form.log(), "1"); // no animation follows the series
}

void tst_AtomExecuteAnimation::eachWaitsForTheOneBefore()
{
    SeriesForm form("A,B");
    form.series.attrib().nPlayCount = 2;
    form.series.attrib().nBeginTime = 3;
    form.series.start();
    form.bench.step(2.9);
    QCOMPARE(form.jobs, "");
    form.bench.step(0.2);
    // It is A's turn, so this report must not move the series on.
    form.b().atomExecuteComplte(); // a job that the user gave it
    QCOMPARE(form.jobs, "A");
    form.a().atomExecuteComplte();
    form.b().atomExecuteComplte();
    QCOMPARE(form.jobs, "ABA"); // the second pass has no delay
    form.a().atomExecuteComplte();
    // The last job has started but not reported, so the series is not over yet.
    QCOMPARE(form.log(), "");
    form.b().atomExecuteComplte();
    QCOMPARE(form.log(), "1");
}

void tst_AtomExecuteAnimation::startingAgain()
{
    SeriesForm form("A,B");
    form.series.start();
    form.a().atomExecuteComplte();
    form.series.start();
    // The series waits for A again, so B's late report is ignored. Otherwise B would start a
    // second time too early.
    form.b().atomExecuteComplte(); // belongs to the first start
    QCOMPARE(form.jobs, "ABA");
    form.a().atomExecuteComplte();
    form.b().atomExecuteComplte();
    QCOMPARE(form.jobs, "ABAB");
    QCOMPARE(form.log(), "1");
}

void tst_AtomExecuteAnimation::scriptStartsItOnce()
{
    SeriesForm form("A,B");
    form.open(); // from now on both managers hold it
    VariantX answer;
    form.document->action(-1, 564, CVarArrayX::arguments({QString("1")}), answer);
    // With two managers finding number 1, a double start would give "AA".
    QCOMPARE(form.jobs, "A");
}

void tst_AtomExecuteAnimation::nothingFollowsOnceTheFormIsLeft()
{
    SeriesForm form("A,B");
    form.series.start();
    form.manager().exitWithStopAllAnimations();
    form.a().atomExecuteComplte();
    // Neither the late report nor a new start may run a job once the form has been left.
    form.series.start();
    QCOMPARE(form.jobs, "A");
    QCOMPARE(form.log(), "");
}

void tst_AtomExecuteAnimation::reportAfterTheAnimationHasGone()
{
    SeriesForm form("A,B");
    form.series.start();
    // Takes the animation out of the list while A is still at work. form.series must not be used
    // from here on.
    form.manager().setAniList({});
    // The report now has no series to go to, and B must not start.
    form.a().atomExecuteComplte();
    QCOMPARE(form.jobs, "A");
}

static const TestCase s_case = testCase<tst_AtomExecuteAnimation>();
#include "tst_AtomExecuteAnimation.moc"
