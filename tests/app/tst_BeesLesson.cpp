/*
 * Takes the lesson page of the bees book through its sounds, its question and its course of steps.
 * Each test builds a small book, adding a plain page before or after the lesson where it needs one
 * to turn from or to, and reads SAID to learn which events have reached the page.
 */
#include "Drive.h"
#include "samples/bees/Lesson.h"
#include "support/TestCase.h"

#include <QTest>

// A reader takes the lesson of the book about bees.
class tst_BeesLesson : public QObject
{
    Q_OBJECT

private slots:
    void leavingThePageEndsItsSound();
    void lesson();
    void courseRunsInOrder();
};

void tst_BeesLesson::leavingThePageEndsItsSound()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    sample::beebook::addLesson(book);
    book.add(sample::beebook::page("After the lesson"));

    // The sound is left after one second and the reader stays away for ten, time enough for it to
    // have ended. SAID is still empty on return, so its end was not reported. The second listening
    // runs undisturbed and does report it.
    QStringList steps{"wait", "tap LISTEN", "advance 1000"};
    steps += {"swipe 330 150 60 150", "advance 10000", "swipe 60 150 330 150", "wait", "value SAID"};
    steps += {"tap LISTEN", "advance 10000", "value SAID"};
    QCOMPARE(drive(book.app().package, steps), QStringList({"", "That was the hum of many wings."}));
}

void tst_BeesLesson::lesson()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    book.add(sample::beebook::page("Before the lesson"));
    sample::beebook::addLesson(book);

    const QStringList steps{"wait", "swipe 330 150 60 150", "wait", "tap WORKER", "wait", "value SAID"};
    QCOMPARE(drive(book.app().package, steps), QStringList("Yes, the workers do!"));
}

void tst_BeesLesson::courseRunsInOrder()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    sample::beebook::addLesson(book);

    QStringList steps{"wait"};
    // Step 2 is tapped too early and has to leave SAID empty. After that 1, 2 and 3 follow in
    // order, and each tells that it is done.
    for (const QString step : {"2", "1", "2", "3"})
        steps += {"tap STEP" + step, "advance 7000", "value SAID"};
    QCOMPARE(drive(book.app().package, steps),
             QStringList({"", "Step 1 is done.", "Step 2 is done.", "Step 3 is done. The honey is ready!"}));
}

static const TestCase s_case = testCase<tst_BeesLesson>();
#include "tst_BeesLesson.moc"
