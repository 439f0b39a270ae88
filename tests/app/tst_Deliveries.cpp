#include "Drive.h"
#include "platform/drawing/Drawing.h"
#include "samples/deliveries/DeliveriesApp.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTest>

// A user attaches a picture to a delivery, and sorts a parcel.
class tst_Deliveries : public QObject
{
    Q_OBJECT

private slots:
    void papers();
    void shelves();
};

void tst_Deliveries::papers()
{
    const plat::Bench bench;
    QImage photo(40, 30, QImage::Format_RGB32);
    photo.fill(Qt::red);
    QDir().mkpath(plat::Device::folder() + "/pictures");
    FileLib::makeFile(plat::Device::folder() + "/pictures/note.png", plat::png(photo));

    QStringList steps{"wait", "press Deliveries", "wait", "press Papers", "wait"};
    steps += {"tap DOCS", "answer 1", "wait", "answer 1", "wait", "keys Driver's note", "answer 1", "wait"};
    steps += {"tap SAVE", "wait", "tap PREVIOUS", "wait", "tap DOCS", "alert", "answer 0", "wait"};
    steps += {"tap NEXT", "wait", "tap DOCS", "alert"};
    const QStringList sheets = drive(sample::deliveries().package, steps);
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
    QCOMPARE(printed.value(0), "PARCEL goes to DRY");
    QVERIFY2(printed.join("").remove(' ').remove('|').contains("Wheredoesitgo?"), qPrintable(printed.join('\n')));
}

static const TestCase s_case = testCase<tst_Deliveries>();
#include "tst_Deliveries.moc"
