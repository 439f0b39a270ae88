#include "Drive.h"
#include "samples/bees/Lesson.h"
#include "support/TestCase.h"

#include <QTest>

// A reader takes the lesson of the book about bees.
class tst_BeesLesson : public QObject
{
    Q_OBJECT

private slots:
    void lesson();
};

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

static const TestCase s_case = testCase<tst_BeesLesson>();
#include "tst_BeesLesson.moc"
