/*
 * Builds lists of text steps, hands them to drive() and compares what comes back. Steps such as
 * tap, swipe and wait act on the app, while value, alert and texts report, so an expected list
 * follows the order of the reporting steps. Each test holds a bench of its own while it drives the
 * app.
 */
#include "Drive.h"
#include "platform/drawing/Drawing.h"
#include "samples/deliveries/DeliveriesApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <QTest>

// A user checks a delivery, sets limits, attaches a picture, and sorts a parcel.
class tst_Deliveries : public QObject
{
    Q_OBJECT

private slots:
    void delivery();
    void limits();
    void papers();
    void shelves();
};

void tst_Deliveries::delivery()
{
    const plat::Bench bench;
    const QStringList read{"value NO",          "value DAMAGED", "value INTACT",
                           "value TEMPERATURE", "value STARS",   "value ACCEPTED"};
    QStringList steps{"wait", "press Deliveries", "wait", "press Delivery", "wait", "tap PREVIOUS", "wait"};
    steps += read;
    steps += {"swipe 165 285 250 285", "swipe 135 500 135 380", "tap 280 605", "tap ACCEPTED", "tap SAVE", "wait"};
    // Going to the previous delivery and back shows that the edits were kept: 5 is the other
    // delivery's STARS, and the second reading of the six values starts at 2 again.
    steps += {"tap PREVIOUS", "wait", "value STARS", "tap NEXT", "wait"};
    QCOMPARE(drive(sample::deliveries().package, steps + read).join(' '), "2 3 17 2 3 N 5 2 10 10 30 4 Y");
}

void tst_Deliveries::limits()
{
    const plat::Bench bench;
    QStringList steps{"wait", "press Deliveries", "wait", "press Limits", "wait", "value ALLOWED"};
    steps += {"swipe 95 178 160 178", "value ALLOWED", "tap NEXT", "wait", "tap NEXT", "wait", "value CHECKED"};
    QCOMPARE(drive(sample::deliveries().package, steps),
             QStringList({"Weight: 200 to 800 kg", "Weight: 394 to 800 kg", "5 of 8 checks done"}));
}

void tst_Deliveries::papers()
{
    const plat::Bench bench;
    QImage photo(40, 30, QImage::Format_RGB32);
    photo.fill(Qt::red);
    // The picture has to be in place before drive() runs the steps.
    feedDevice("pictures/note.png", plat::png(photo));

    QStringList steps{"wait", "press Deliveries", "wait", "press Papers", "wait"};
    steps += {"tap DOCS", "answer 1", "wait", "answer 1", "wait", "keys Driver's note", "answer 1", "wait"};
    steps += {"tap SAVE", "wait", "tap PREVIOUS", "wait", "tap DOCS", "alert", "answer 0", "wait"};
    steps += {"tap NEXT", "wait", "tap DOCS", "alert"};
    const QStringList sheets = drive(sample::deliveries().package, steps);
    // Guards the indexes below: with fewer than two alerts, sheets[1] would be out of range.
    QVERIFY2(sheets.size() == 2, qPrintable(sheets.join('\n')));
    QVERIFY(!sheets[0].contains("Driver's note"));
    QVERIFY(sheets[1].contains("Driver's note"));
}

void tst_Deliveries::shelves()
{
    const plat::Bench bench;
    QStringList steps{"wait", "press Deliveries", "wait", "press Shelves", "wait"};
    steps += {"swipe 130 450 290 270", "wait", "value RESULT", "tap QUESTION", "advance 5000", "texts"};
    const QStringList printed = drive(sample::deliveries().package, steps);
    QCOMPARE(printed.value(0), "It goes to the dry store");
    // The question may come in pieces, so spaces and bars are dropped before the search.
    QVERIFY2(printed.join("").remove(' ').remove('|').contains("Wheredoesitgo?"), qPrintable(printed.join('\n')));
}

static const TestCase s_case = testCase<tst_Deliveries>();
#include "tst_Deliveries.moc"
