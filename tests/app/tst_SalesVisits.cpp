/*
 * Plans, deletes and moves through visits in a calendar by touch and compares what its fields say.
 * visit() fixes the day and the holidays on the disk, opens the visits and adds the steps of the
 * test. It writes into the folders of the current bench, so each test has to make its bench before
 * calling it. What comes back are the answers to "value" and "texts", in the order of the steps.
 */
#include "Drive.h"
#include "samples/sales/SalesApp.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// Opens the visits on 15 May 2024, which is a holiday.
QStringList visit(const QStringList &steps)
{
    // With a fixed day the calendar opens on May 2024 whenever the test runs; the captions and
    // coordinates in the steps rely on it.
    FileLib::makeFile(plat::Device::folder() + "/device.ini", "today=2024-05-15T10:00:00\n");
    FileLib::makeFile(FileLib::inside(FileLib::getDocumentsDirectory(), "calendarHoliday1.txt"),
                      R"({"years":[{"year":"2024","months":[{"month":"5","days":[)"
                      R"({"dateName":"Feast","startDate":"20240515","endDate":"20240515"}]}]}]})");
    return drive(sample::sales().package, QStringList{"wait", "press Visits", "wait"} + steps,
                 {"--device", plat::Device::folder()});
}

} // namespace

// A salesperson plans visits in the calendar.
class tst_SalesVisits : public QObject
{
    Q_OBJECT

private slots:
    void visitAcrossTheEndOfTheMonth();
    void markTellsWhatIsHidden();
    void knownTitleMovesNoVisit();
    void anotherDayLetsGoOfTheVisit();
    void pickerLeadsToAnotherMonth();
};

void tst_SalesVisits::visitAcrossTheEndOfTheMonth()
{
    const plat::Bench bench;
    // The drag on the picker goes up by 40 and moves the last day on by a month, from 20 May to 20
    // June. The swipe to the left then turns to June, where the same visit must be found.
    const QStringList out =
        visit({"press 20", "texts", "type TITLE Kim's day", "tap LAST", "wait", "drag 195 380 195 340", "advance 500",
               "lift", "wait", "press 확인", "wait", "tap ADD", "wait", "swipe 330 420 60 420", "wait",
               "press Kim's day", "value TAPPED"});
    // 04/13 is 20 May 2024 in the lunar calendar, whose fourth month began on 8 May.
    QVERIFY2(out.contains("04/13") && out.contains("Feast"), qPrintable(out.join('|')));
    QCOMPARE(out.last(), "Kim's day: 2024-05-20 - 2024-06-20");
}

void tst_SalesVisits::markTellsWhatIsHidden()
{
    const plat::Bench bench;
    const QStringList again{"close", "wait", "press Visits", "wait"}; // what was deleted stays so
    // The mark counts the visits that find no room. Once Silva, who was visible, is deleted, Park
    // moves into the free place, and +3 becomes +2 with Novak and Miller.
    QCOMPARE(visit(QStringList{"press +3", "value TAPPED", "press Silva", "tap DELETE", "wait"} + again +
                   QStringList{"press +2", "value TAPPED"}),
             (QStringList{"Park, Novak, Miller", "Novak, Miller"}));
}

void tst_SalesVisits::knownTitleMovesNoVisit()
{
    const plat::Bench bench;
    // Miller already has a visit. Adding the title again on the 20th brings a question, and after
    // the answer the old visit is still where it was.
    QCOMPARE(visit({"press 20", "type TITLE Miller", "wait", "tap ADD", "wait", "answer 0", "wait", "press +3",
                    "value TAPPED"}),
             QStringList{"Park, Novak, Miller"});
}

void tst_SalesVisits::anotherDayLetsGoOfTheVisit()
{
    const plat::Bench bench;
    // Choosing the 20th drops the chosen visit, so the tap on DELETE has nothing to delete. Silva
    // can still be opened afterwards.
    QCOMPARE(visit({"press Silva", "press 20", "tap DELETE", "wait", "answer 0", "wait", "press Silva", "value TITLE"}),
             QStringList{"Silva"});
}

void tst_SalesVisits::pickerLeadsToAnotherMonth()
{
    const plat::Bench bench;
    // The picker is opened and left with "back" first, which must change nothing. The second time
    // it is moved by one month, so day 20 means 20240620; a month kept from the first visit would
    // give another date.
    QCOMPARE(visit({"press 2024년 5월", "back", "press 2024년 5월", "drag 290 740 290 700", "advance 500", "lift",
                    "wait", "press 완료", "wait", "press 20", "value LAST"}),
             QStringList{"20240620"});
}

static const TestCase s_case = testCase<tst_SalesVisits>();
#include "tst_SalesVisits.moc"
