/*
 * Checks how HolidayManager fetches, keeps and reloads the holidays of a month, with a local
 * server in place of the service. Each row gives a key, the reply, the expected holidays and the
 * number of requests. A first manager fetches the month, a second one starts from the stored file,
 * and both must give the same list.
 */
#include "platform/io/Bundle.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "widgets/calendar/HolidayManager.h"

#include <QTest>

namespace {

// A call returns what is known so far and may start a request; settle() lets the reply arrive, so
// the third call sees its holidays. After a failed reply that third call asks again.
QString holidaysOfMarch(HolidayManager &manager, plat::Bench &bench)
{
    manager.getHoliDayList(2024, 3);
    manager.getHoliDayList(2024, 3); // asks no second time
    bench.settle();
    QStringList texts;
    for (const CalendarScheduleData &day : manager.getHoliDayList(2024, 3))
        texts << day.title + ' ' + day.startDate.right(2) + '-' + day.endDate.right(2);
    bench.settle(); // for the second request after an error
    return texts.join(", ");
}

QString item(const QString &name, const QString &date)
{
    return "<item><dateName>" + name + "</dateName><locdate>" + date + "</locdate></item>";
}

QString reply(const QString &items)
{
    return "<response><body><items>" + items + "</items></body></response>";
}

} // namespace

class tst_HolidayManager : public QObject
{
    Q_OBJECT

private slots:
    void replies_data();
    void replies();
};

void tst_HolidayManager::replies_data()
{
    QTest::addColumn<QString>("key");
    QTest::addColumn<QString>("answer");
    QTest::addColumn<QString>("holidays");
    QTest::addColumn<int>("requests");
    const QString key = "a%2Bb%3D";
    QTest::newRow("days of one name are a span, but not substitutes")
        << key
        << reply(item("설날", "20240310") + item("설날", "20240309") + item("설날", "20240311") +
                 item("대체공휴일", "20240312") + item("대체공휴일", "20240320"))
        << "설날 09-11, 대체공휴일 12-12, 대체공휴일 20-20" << 1;
    QTest::newRow("a month without holidays is kept too") << key << reply("") << "" << 1;
    // Nothing is kept after an error, so both managers ask twice: 2 times 2 requests.
    QTest::newRow("after an error it is asked again") << key << "<response><header/></response>"
                                                      << "" << 4;
    // Cuts off "onse>": the item itself is complete, but a broken reply counts as an error.
    QTest::newRow("a reply that breaks off") << key << reply(item("A", "20240301")).chopped(5) << "" << 4;
    QTest::newRow("no key, no request") << "" << reply(item("A", "20240301")) << "" << 0;
}

void tst_HolidayManager::replies()
{
    QFETCH(QString, key);
    QFETCH(QString, answer);
    QFETCH(QString, holidays);
    QFETCH(int, requests);
    plat::Bench bench;
    TestServer server;
    server.on("/days", TestServer::Reply(answer));
    plat::Bundle::setProperty("calendar.holidayService", server.url("/days"));
    plat::Bundle::setProperty("calendar.holidayKey", key);

    HolidayManager first, afterRestart;
    QCOMPARE(holidaysOfMarch(first, bench), holidays);
    afterRestart.loadFileToHoliday();
    afterRestart.loadFileToHoliday(); // doubles nothing
    QCOMPARE(holidaysOfMarch(afterRestart, bench), holidays);
    QCOMPARE(server.requests().size(), requests);
    // The key is percent-encoded already and must reach the address unchanged, not as
    // a%252Bb%253D. Without requests there is no last one to look at.
    if (requests > 0)
        QCOMPARE(server.last().address, "/days?ServiceKey=a%2Bb%3D&solYear=2024&solMonth=03");
}

static const TestCase s_case = testCase<tst_HolidayManager>();
#include "tst_HolidayManager.moc"
