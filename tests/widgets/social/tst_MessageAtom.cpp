#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/FileLib.h"
#include "platform/io/Bundle.h"
#include "platform/services/OtherApps.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/PictureFields.h"
#include "samples/widgets/Socials.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/input/InputClasses.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/picture/field/Scan.h"
#include "widgets/social/MessageAtom.h"
#include "widgets/social/SocialClasses.h"

#include <QDir>
#include <QTest>

namespace {

using Type = sample::MessageAttrib;

struct Composers : plat::OtherApps
{
    bool canOpen(const QString &) override { return true; }
    bool open(const QString &address) override
    {
        opened << address;
        return opens;
    }
    bool canSend(bool) override { return exist; }
    void compose(const Letter &letter, std::function<void(Sent)>) override { letters << letter; }
    void share(const QVariantList &, plat::View *, std::function<void(bool)>) override {}
    bool preview(const QString &) override { return false; }

    bool exist = true, opens = true;
    QStringList opened;
    QList<Letter> letters;
};

// The widget "SEND" beside the inputs "TEXT" and "FILE" and the picture "PHOTO", in an app with the file "my menu.txt".
struct Desk
{
    explicit Desk(const std::function<void(Type &)> &design, const QString &script = {})
        : form(described(design, script))
    {
        plat::slot<plat::OtherApps>().reset(apps);
        const QString folder = FileLib::inside(AppManager::getAppsPath(), "shop/assets/model_archive");
        if (folder.isEmpty() || !QDir().mkpath(folder))
            qFatal("The app has no folder");
        FileLib::makeFile(folder + "/my menu.txt", "menu");
        FileLib::makeFile(folder + "/../secret.txt", "secret");
        form.appSetting->setAppId("shop");
        form.open();
        form.find<CAtom>("TEXT")->setContentString("a&b=c d", false);
        form.find<CAtom>("FILE")->setContentString("@PATH:/my menu.txt", false);
        form.find<Scan>("PHOTO")->setImageData("photo");
    }

    static sample::Form described(const std::function<void(Type &)> &design, const QString &script)
    {
        sample::Form form("Desk");
        design(form.add<sample::MessageAtom>("SEND", {20, 20, 80, 80}).attrib);
        form.add<sample::Input>("TEXT", {20, 120, 300, 50});
        form.add<sample::Input>("FILE", {20, 180, 300, 50});
        form.add<sample::Scan>("PHOTO", {20, 240, 100, 100});
        form.script.text = script;
        return form;
    }

    void tap()
    {
        form.bench.step();
        form.bench.tap(form.find<MessageAtom>("SEND")->getAtomView());
    }

    TestForm form;
    Composers *apps = new Composers;
};

} // namespace

class tst_MessageAtom : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void mail();
    void attachments_data();
    void attachments();
    void withoutComposers();
    void push_data();
    void push();
    void smsService();
    void whatSends_data();
    void whatSends();
};

void tst_MessageAtom::initTestCase()
{
    registerInputClasses();
    registerPictureClasses();
    registerSocialClasses();
}

void tst_MessageAtom::mail()
{
    Desk desk([](Type &message) {
        message.receiver = "\"a@x,b@x;c@x\"";
        message.cc = "\"d@x;e@x\"";
        message.subject = "NOBODY";
        message.content = "TEXT";
    });
    desk.tap();
    QCOMPARE(desk.apps->letters.size(), 1);
    const auto &letter = desk.apps->letters[0];
    QVERIFY(letter.mail && letter.blind.isEmpty());
    QCOMPARE(letter.to, QStringList({"a@x", "b@x;c@x"}));
    QCOMPARE(letter.copy, QStringList({"d@x", "e@x"}));
    QCOMPARE(letter.subject, "NOBODY");
    QCOMPARE(letter.text, "a&b=c d");
}

void tst_MessageAtom::attachments_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("attach");
    QTest::addColumn<QString>("files");
    QTest::newRow("a dot names a file") << 0 << "my menu.txt"
                                        << "my menu.txt=menu";
    QTest::newRow("no way out of the model folder") << 0 << "../secret.txt"
                                                    << "";
    QTest::newRow("mail counts all names") << 0 << "TEXT,NOBODY,PHOTO,FILE"
                                           << "image2.png=photo|my menu.txt=menu";
    QTest::newRow("SMS counts what it found") << 1 << "TEXT,PHOTO,FILE,\"my menu.txt\""
                                              << "image0.jpg=photo|image1.jpg=menu|image2.jpg=menu";
}

void tst_MessageAtom::attachments()
{
    QFETCH(int, type);
    QFETCH(QString, attach);
    Desk desk([&](Type &message) {
        message.messageType = type;
        message.attach = attach;
    });
    desk.tap();
    QCOMPARE(desk.apps->letters.size(), 1);
    QStringList files;
    for (const QString &path : desk.apps->letters[0].files) {
        QFile file(path);
        QVERIFY(file.open(QIODevice::ReadOnly));
        files << QFileInfo(path).fileName() + '=' + file.readAll();
    }
    QTEST(files.join('|'), "files");
}

void tst_MessageAtom::withoutComposers()
{
    for (const auto &[type, address] :
         {std::pair(0, "mailto:a@x%3Fbcc%3Db@x?subject=&body=a%26b%3Dc%20d"), std::pair(1, "sms:")}) {
        Desk desk([&](Type &message) {
            message.messageType = type;
            message.receiver = "\"a@x?bcc=b@x\"";
            message.content = "TEXT";
        });
        desk.apps->exist = false;
        desk.tap();
        QCOMPARE(desk.apps->opened, QStringList{address});

        const auto &shown = desk.form.bench.screen().views();
        const auto before = shown.size();
        desk.apps->opens = false;
        desk.form.bench.step(1); // else it is a double tap
        desk.tap();
        desk.form.bench.step(0.5);
        QCOMPARE(shown.size(), before + 1); // the user is told
    }
}

void tst_MessageAtom::push_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("receiver");
    QTest::addColumn<QString>("address");
    const QString rest = "&packagename=P&productcode=C&projectname=N&message=a%26b%3Dc%20d&parameter=A&title=N";
    const QString end = "&fcm=Y&contrycode=kr&projectid=T";
    QTest::newRow("relay") << 2 << "123456789"
                           << "/relay.do?receivcer=123456789" + rest + end;
    QTest::newRow("app server; ten characters add a type")
        << 3 << "1234567890"
        << "/ups/pushapp.do?receivcer=1234567890" + rest + "&type=ios" + end;
}

void tst_MessageAtom::push()
{
    QFETCH(int, type);
    QFETCH(QString, receiver);
    Desk desk([&](Type &message) {
        message.messageType = type;
        std::tie(message.receiver, message.cc, message.bcc, message.subject) = std::tuple(receiver, "P", "C", "N");
        std::tie(message.content, message.attach, message.title) = std::tuple("TEXT", "A", "\"T\"");
    });
    TestServer server;
    plat::Bundle::setProperty("social.pushRelay", server.url("/relay.do"));
    desk.form.appSetting->setServerUri(server.url());
    desk.tap();
    QTEST(QString(server.last().address), "address");
}

void tst_MessageAtom::smsService()
{
    Desk desk([](Type &message) {
        message.messageType = Type::ServiceSms;
        std::tie(message.cc, message.bcc, message.subject) = std::tuple("shop", "word", "0212345678");
        std::tie(message.receiver, message.content) = std::tuple("01011112222", "TEXT");
    });
    TestServer server;
    server.on("/token", QJsonObject{{"schema", "Bearer"}, {"accessToken", "T1"}});
    plat::Bundle::setProperty("script.smsTokenService", server.url("/token"));
    plat::Bundle::setProperty("script.smsSendService", server.url("/send"));
    desk.tap();
    QCOMPARE(server.requests("/token").value(0).header("X-IB-Client-Passwd"), "word");
    for (const char *text : {"0212345678", "1011112222", "a&b=c d"})
        QVERIFY2(server.last().body.contains(text), server.last().body);
}

void tst_MessageAtom::whatSends_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("script");
    QTest::addColumn<int>("clicks");
    QTest::addColumn<int>("letters");
    QTest::newRow("a tap") << 0 << "" << 1 << 1;
    QTest::newRow("an unknown type only clicks") << 5 << "" << 1 << 0;
    QTest::newRow("a script sends without a click") << 0 << "on open() { SEND.717(); }" << 1 << 2;
    QTest::newRow("disabled") << 0 << "disabled" << 0 << 0;
}

void tst_MessageAtom::whatSends()
{
    QFETCH(int, type);
    QFETCH(QString, script);
    const bool isDisabled = script == "disabled";
    Desk desk([&](Type &message) { message.messageType = type; }, isDisabled ? "" : script);
    desk.form.find<CAtom>("SEND")->getAttrib()->setDisabled(isDisabled);
    desk.tap();
    desk.tap(); // a double tap sends once
    QTEST(desk.form.raisedCount(53), "clicks");
    QTEST(int(desk.apps->letters.size()), "letters");
}

static const TestCase s_case = testCase<tst_MessageAtom>();
#include "tst_MessageAtom.moc"
