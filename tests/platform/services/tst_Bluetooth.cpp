/*
 * Lets Bluetooth objects find each other, link and exchange values inside one process, and then
 * reads a made-up device from a JSON file. Calls only start something: the answers come through
 * the callbacks while bench.step() runs, so the tests step after each stage before they use its
 * result. The callbacks write into common lists, which checks the order across different kinds of
 * event as well as the content.
 */
#include "platform/services/Bluetooth.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>

using plat::Bluetooth;

// Two phones that talk without an adapter, and devices from a file.
class tst_Bluetooth : public QObject
{
    Q_OBJECT

private slots:
    void twoPhones();
    void endOfAPeer();
    void devicesFromAFile();
};

void tst_Bluetooth::twoPhones()
{
    plat::Bench bench;
    // Made directly and not fetched as the service, since that gives one shared object and this
    // test needs two.
    const auto one = Bluetooth::make(), other = Bluetooth::make();
    QString peer, name;
    QStringList heard;
    one->onState = [&](bool on) { heard << (on ? "on" : "off"); };
    one->onFound = [&](const QString &id, const QString &called, int) { peer = id, name = called; };
    one->onLink = [&](const QString &, bool on) { heard << (on ? "linked" : "gone"); };
    one->onContent = [&](const QString &, const QStringList &, const QStringList &values) { heard << values; };
    one->onValue = [&](const QString &, const QString &, const QByteArray &bytes) { heard << bytes; };
    other->onWatched = [&](const QString &value) { heard << "watched " + value; };
    other->onWritten = [&](const QString &value, const QByteArray &bytes) { heard << value + ' ' + bytes; };

    // Nobody advertises yet, so the scan has to stay without a find. It goes on running and meets
    // the other phone once that one appears.
    one->scan(true, {"A0"});
    bench.step(1);
    QVERIFY(peer.isEmpty());
    other->advertise(true, "A0", {"A0", "A1"}, "Kim's phone");
    bench.step(1);
    QCOMPARE(name, "Kim's phone");
    one->link(peer, true);
    bench.step(1);
    // Exploring needs the link, and watching and writing come after the values are known, hence a
    // step between the stages.
    one->explore(peer, {"A0"}, {});
    bench.step(1);
    one->watch(peer, "A0", true);
    // This write never shows up at the other side: the expected list has only the one to A1,
    // although A0 can be watched.
    one->write(peer, "A0", "refused", true);
    one->write(peer, "A1", "hello", true);
    bench.step(1);
    QCOMPARE(heard, QStringList({"on", "linked", "A0", "A1", "watched A0", "A1 hello"}));

    // The queue refuses what is too much and tells when there is room.
    heard.clear();
    int sent = 0;
    other->onReady = [&] { heard << "ready"; };
    // The loop ends at the first refusal, so sent counts what was accepted. The number in front
    // makes each value different.
    while (other->send("A0", QByteArray::number(sent) + QByteArray(30, 'x')))
        ++sent;
    bench.step(1);
    // One entry for each accepted value and one "ready", so nothing in the queue was lost or
    // doubled.
    QCOMPARE(heard.size(), sent + 1);
    // 31 bytes were sent, the digit 0 and 30 letters, but a notification brings only the first 20.
    QCOMPARE(heard[0].size(), 20);
    QVERIFY(heard.contains("ready"));
    one->link(peer, false);
    bench.step(1);
    // After the link has ended, the only new entry is "gone"; this value must not arrive.
    other->send("A0", "nobody hears");
    bench.step(1);
    QCOMPARE(heard.size(), sent + 2);
    QCOMPARE(heard.last(), "gone");
}

void tst_Bluetooth::endOfAPeer()
{
    plat::Bench bench;
    auto &phone = plat::service<Bluetooth>();
    // Owned by the test, so that it can vanish in the middle of a link.
    auto other = Bluetooth::make();
    QStringList found;
    QList<bool> links;
    phone.onFound = [&](const QString &id, const QString &, int) { found << id; };
    phone.onLink = [&](const QString &, bool on) { links << on; };
    other->advertise(true, "A0", {"A0", "A1"}, "other");
    bench.step(1);
    // An empty list of services sets no filter, so the peer that offers A0 is found.
    phone.scan(true, {});
    bench.step(1);
    QCOMPARE(found.size(), 1);
    phone.link(found[0], true);
    bench.step(1);
    other.reset();
    bench.step(1);
    // The id is still known but nobody is behind it. The attempt is answered with false, which
    // makes the second false in links after the one for the lost peer, and the read has to pass
    // without harm.
    phone.link(found[0], true);
    phone.read(found[0], "A0");
    bench.step(1);
    QCOMPARE(links, QList<bool>({true, false, false}));
}

void tst_Bluetooth::devicesFromAFile()
{
    plat::Bench bench;
    QFile file(plat::Device::folder() + "/bluetooth.json");
    QVERIFY(file.open(QFile::WriteOnly));
    // The device offers one value that can be read and that notifies, with two texts to say, and
    // one that takes writes only.
    file.write(R"([{"name": "Scale", "signal": -70, "service": "181d", "values": [
                     {"id": "2a9d", "uses": ["read", "notify"], "says": ["61.5", "61.6"]},
                     {"id": "2a9e", "uses": ["writeQuietly"]}]}])");
    file.close();
    auto &phone = plat::service<Bluetooth>();
    QString scale;
    QStringList heard;
    // Takes the id only if the signal strength from the file came through as well.
    phone.onFound = [&](const QString &id, const QString &, int signal) { scale = signal == -70 ? id : ""; };
    phone.onValue = [&](const QString &, const QString &value, const QByteArray &bytes) { heard << value + bytes; };
    // The file has its ids in small letters. They are searched for and reported in capitals, so
    // both spellings have to meet.
    phone.scan(true, {"181D"});
    bench.step(1);
    phone.link(scale, true);
    bench.step(1);
    QCOMPARE(phone.uses(scale, "2A9D"), Bluetooth::Reads | Bluetooth::Notifies);
    // Reading gives the first text. Watching afterwards starts again from the front and gives
    // both, which is why 61.5 is heard twice.
    phone.read(scale, "2A9D");
    bench.step(0.1);
    phone.watch(scale, "2A9D", true);
    phone.write(scale, "2A9E", "tare", false);
    bench.step(5);
    QCOMPARE(heard, QStringList({"2A9D61.5", "2A9D61.5", "2A9D61.6"}));
    QFile calls(plat::Device::folder() + "/calls.txt");
    QVERIFY(calls.open(QFile::ReadOnly));
    // A write to a device from a file has no partner, so it is noted in calls.txt with the id and
    // the bytes.
    QCOMPARE(calls.readAll(), "bluetooth 2A9E tare\n");
}

static const TestCase s_case = testCase<tst_Bluetooth>();

#include "tst_Bluetooth.moc"
