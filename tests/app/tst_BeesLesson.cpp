#include "Drive.h"
#include "samples/bees/Lesson.h"
#include "samples/bees/Story.h"
#include "support/TestCase.h"

#include <QTest>

// A reader hears the story and takes the lesson of the book about bees.
class tst_BeesLesson : public QObject
{
    Q_OBJECT

private slots:
    void story();
    void lesson();
    void courseRunsInOrder();
};

void tst_BeesLesson::story()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    sample::beebook::addStory(book);
    book.add(sample::beebook::page("After the story"));

    QStringList steps{"wait", "tap ENGLISH", "advance 1000"};
    steps += {"swipe 330 150 60 150", "advance 10000", "swipe 60 150 330 150", "wait", "value SAID"};
    steps += {"tap ENGLISH", "advance 10000", "value SAID"};
    QCOMPARE(drive(book.app().package, steps), QStringList({"", "Now you have heard the story."}));
}

void tst_BeesLesson::lesson()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    book.add(sample::beebook::page("Before the lesson"));
    sample::beebook::addLesson(book);

    QStringList steps{"wait", "swipe 330 150 60 150", "wait", "tap WORKER", "wait", "value SAID"};
    steps += {"tap LISTEN", "advance 3000", "value SAID"};
    QCOMPARE(drive(book.app().package, steps),
             QStringList({"Yes, the workers do!", "That was the hum of many wings."}));
}

void tst_BeesLesson::courseRunsInOrder()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    sample::beebook::addLesson(book);

    QStringList steps{"wait"};
    for (const QString step : {"2", "1", "2", "3"})
        steps += {"tap STEP" + step, "advance 6000", "value SAID"};
    QCOMPARE(drive(book.app().package, steps),
             QStringList({"", "Step 1 is done.", "Step 2 is done.", "Step 3 is done. The honey is ready!"}));
}

static const TestCase s_case = testCase<tst_BeesLesson>();
#include "tst_BeesLesson.moc"
