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
    sample::beebook::addLesson(book);

    QStringList steps{"wait", "tap STEP1", "wait", "texts", "tap WORKER", "wait", "value SAID"};
    steps += {"tap LISTEN", "advance 3000", "value SAID"};
    const QStringList printed = drive(book.app().package, steps);
    QVERIFY2(printed.size() == 3, qPrintable(printed.join('\n')));
    QVERIFY(printed[0].contains("nectar") && !printed[0].contains("How is honey made?"));
    QCOMPARE(printed[1], "Yes, the workers do!");
    QCOMPARE(printed[2], "That was the hum of many wings.");
}

static const TestCase s_case = testCase<tst_BeesLesson>();
#include "tst_BeesLesson.moc"
