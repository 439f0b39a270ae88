/*
 * Stores people in the address book, reads them back through a new service object, and lets a
 * simulated user choose one on screen. The book is kept in persons.json in the device's folder, so
 * it lasts longer than the object that wrote it. Choosing is answered during a later bench.step(),
 * with a null pointer if the user gave up.
 */
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/Table.h"
#include "platform/services/Contacts.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QFile>
#include <QTest>

using plat::Contacts;

// The phone's own address book and the screen on which the user chooses from it.
class tst_Contacts : public QObject
{
    Q_OBJECT

private slots:
    void peopleAreKept();
    void damagedBookIsLeftAlone();
    void userChooses();
};

void tst_Contacts::peopleAreKept()
{
    plat::Bench bench;
    QVERIFY(plat::service<Contacts>().all().isEmpty());
    // Both numbers have the same label, so they must be kept as a list of pairs; a map would lose
    // one.
    QVERIFY(plat::service<Contacts>().add({.name = "김민수", .phones = {{"휴대폰", "010-1"}, {"휴대폰", "010-2"}}}));
    QVERIFY(plat::service<Contacts>().add({.name = "Lee", .mails = {{"home", "lee@example.com"}}}));
    // Drops the object, so the next call makes a new one that can know these people only from
    // storage.
    plat::slot<Contacts>().reset();
    const QList<Contacts::Person> people = plat::service<Contacts>().all();
    QCOMPARE(people.size(), 2);
    QCOMPARE(people[0].phones, (QList<QPair<QString, QString>>{{"휴대폰", "010-1"}, {"휴대폰", "010-2"}}));
    QCOMPARE(people[1].id, "2");
    QCOMPARE(people[1].mails.value(0).second, "lee@example.com");
}

void tst_Contacts::damagedBookIsLeftAlone()
{
    plat::Bench bench;
    QFile file(plat::Device::folder() + "/persons.json");
    QVERIFY(file.open(QFile::WriteOnly));
    // The closing brackets are missing. Adding must fail and leave the 15 bytes as they are, since
    // writing a new book would wipe out what could still be rescued.
    file.write("[{\"name\": \"Kim\"");
    file.close();
    QVERIFY(!plat::service<Contacts>().add({.name = "Lee"}));
    QCOMPARE(file.size(), 15);
}

void tst_Contacts::userChooses()
{
    plat::Bench bench;
    QStringList chosen;
    const auto note = [&](const Contacts::Person *person) { chosen << (person ? person->name : "cancelled"); };
    // Even without a root controller the callback is owed an answer: it gets null, the first
    // "cancelled".
    plat::service<Contacts>().pick(note); // there is no screen to show it on
    bench.step();

    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    for (const QString name : {"김민수", "Lee Ji-eun", "Park"})
        plat::service<Contacts>().add({.name = name, .phones = {{"mobile", name == "Park" ? "" : "010-1234-5678"}}});
    // Looked up anew at each call, because each pick brings its own screen.
    const auto table = [] { return viewIn<plat::Table>(plat::Controller::top()->view()); };
    plat::service<Contacts>().pick(note);
    bench.step(1);
    bench.tap(table()->cellAt(1));
    bench.step(1);
    plat::service<Contacts>().pick(note);
    bench.step(1);
    bench.tap(&bench.screen(), {40, 69}); // Cancel
    bench.step(1);
    plat::service<Contacts>().pick(note);
    bench.step(1);
    // The back key must count as giving up, just like the Cancel button.
    plat::pressBackKey();
    bench.step(1);
    QCOMPARE(chosen, QStringList({"cancelled", "Lee Ji-eun", "cancelled", "cancelled"}));
    plat::Controller::setRoot(nullptr);
}

static const TestCase s_case = testCase<tst_Contacts>();

#include "tst_Contacts.moc"
