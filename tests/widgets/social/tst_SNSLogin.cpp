#include "foundation/io/FileLib.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Keys.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Socials.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/input/InputClasses.h"
#include "widgets/social/AuthorizationBaseViewController.h"
#include "widgets/social/LoginButton.h"
#include "widgets/social/SNSLogin.h"
#include "widgets/social/SocialClasses.h"

#include <QTemporaryDir>
#include <QTest>

namespace {

using Kind = sample::SNSLoginAttrib;
const QStringList Inputs{"TOKEN", "ID", "NICK", "IMAGE", "MAIL", "NAME"};

sample::Form loginForm(int kind)
{
    sample::Form form("Login");
    auto &login = form.add<sample::SNSLogin>("LOGIN").attrib;
    login.oauthKind = kind;
    std::tie(login.clientId, login.clientSecret, login.redirectUrl) = std::tuple("I", "S&", "http://App.example/back");
    std::tie(login.tokenVar, login.profileId, login.profileNickname) = std::tuple("TOKEN", "ID", "NICK");
    std::tie(login.profileImageUrl, login.profileEmail, login.profileName) = std::tuple("IMAGE", "MAIL", "NAME");
    for (const QString &name : Inputs)
        form.add<sample::Input>(name, {20, 100, 400, 50});
    form.script.text = R"(
        var heard = "";
        on LOGIN.1531(token) { heard = heard & "yes " & token; }
        on LOGIN.1532(reason) { heard = heard & "no " & reason; }
    )";
    return form;
}

// A login button, and one server for all services. Its login page leads straight back with that query.
struct Login
{
    Login(int kind, const QString &query, const QByteArray &profile) : form(loginForm(kind))
    {
        for (const QString name : {"naver", "kakao", "google", "facebook", "twitter", "apple"}) {
            plat::Bundle::setProperty("social." + name + "Login", server.url("/login"));
            plat::Bundle::setProperty("social." + name + "Api", server.url("/api"));
        }
        server.on("/*", [=](const TestServer::Request &request) -> TestServer::Reply {
            if (request.path.endsWith("token"))
                return request.value("code") == "old" ? R"({"error":"expired"})" : R"({"access_token":"t+1"})";
            if (request.path.startsWith("/api"))
                return profile.isEmpty() ? TestServer::Reply::failure(400, R"({"error":{"message":"Gone"}})") : profile;
            if (query.isEmpty())
                return "Who are you?";
            const QString back = "http://app.example/back" + QString(query).replace("STATE", request.value("state"));
            return TestServer::Reply::failure(302).with("Location", back.toUtf8());
        });
        form.open();
        plat::Controller::setRoot(form.screen.screen()->shared_from_this());
    }

    void run()
    {
        form.find<SNSLogin>("LOGIN")->startLogin();
        waitForTheEnd();
    }
    void waitForTheEnd()
    {
        for (QDeadlineTimer limit(30000); form.screen.screen()->presented() && !limit.hasExpired();) {
            form.bench.settle(0.05);
            form.bench.step();
        }
        form.bench.step(2);
    }
    QString inputs() const
    {
        QStringList texts;
        for (const QString &name : Inputs)
            texts << form.find<CAtom>(name)->getContentString(false);
        return texts.join('|');
    }
    QStringList requests() const
    {
        QStringList lines;
        for (const auto &request : server.requests()) {
            const QString line =
                request.method + ' ' + request.address + ' ' + request.body + request.header("Authorization");
            lines << line.trimmed()
                         .replace(QRegularExpression("state=\\d{7,8}"), "state=N")
                         .replace("http://App.example/back", "R");
        }
        return lines;
    }

    TestForm form;
    TestServer server;
};

} // namespace

class tst_SNSLogin : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void success_data();
    void success();
    void otherEndings_data();
    void otherEndings();
    void cancel();
    void redirectAddress();
    void tokenDeletion();
    void oldRecordsShowTheBuiltInButton();
    void ownersPictureComesFirst();
};

void tst_SNSLogin::initTestCase()
{
    registerInputClasses();
    registerSocialClasses();
}

void tst_SNSLogin::success_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QByteArray>("profile");
    QTest::addColumn<QString>("inputs");
    QTest::addColumn<QStringList>("requests");
    QTest::newRow("Naver")
        << 0 << QByteArray(R"({"message":"ok","response":{"id":"7","profile_image":"p","email":"m","name":"안나"}})")
        << "t+1|7||p|m|안나"
        << QStringList{
               "GET /login/oauth2.0/authorize?response_type=code&client_id=I&redirect_uri=R&state=N&locale=ko_KR",
               "GET "
               "/login/oauth2.0/token?grant_type=authorization_code&client_id=I&client_secret=S%26&code=4/"
               "0A%2B&state=N",
               "GET /api/v1/nid/me Bearer t+1"};
    QTest::newRow("Kakao")
        << 1
        << QByteArray(
               R"({"id":31234567890,"kakao_account":{"email":"m","profile":{"nickname":"A","profile_image_url":"p"}}})")
        << "t+1|31234567890|A|p|m|A"
        << QStringList{"GET /login/oauth/authorize?client_id=I&redirect_uri=R&response_type=code",
                       "POST /login/oauth/token "
                       "grant_type=authorization_code&client_id=I&redirect_uri=R&code=4/0A%2B&client_secret=S%26",
                       "GET /api/v2/user/me Bearer t+1"};
    QTest::newRow("Google")
        << 2 << QByteArray(R"({"id":"7","picture":"p","email":"m","name":"Ann"})") << "t+1|7||p|m|Ann"
        << QStringList{
               "GET "
               "/login/o/oauth2/v2/auth?scope=email%20profile&response_type=code&redirect_uri=R&client_id=I&state=N",
               "POST /login/o/oauth2/token "
               "code=4/0A%2B&client_id=I&client_secret=S%26&redirect_uri=R&grant_type=authorization_code",
               "GET /api/oauth2/v1/userinfo?access_token=t%2B1"};
    QTest::newRow("Facebook leaves the token's input alone")
        << 3 << QByteArray(R"({"id":"7","email":"m","name":"Ann"})") << "|7|||m|Ann"
        << QStringList{"GET /login/v9.0/dialog/oauth?client_id=I&redirect_uri=R&state=N&scope=public_profile,email",
                       "GET /api/v9.0/oauth/access_token?client_id=I&redirect_uri=R&client_secret=S%26&code=4/0A%2B",
                       "GET /api/v9.0/me?fields=id,name,email Bearer t+1"};
}

void tst_SNSLogin::success()
{
    QFETCH(int, kind);
    QFETCH(QByteArray, profile);
    Login login(kind, "?code=4%2F0A%2B&state=STATE#_=_", profile);
    login.run();
    QTEST(login.requests(), "requests");
    QTEST(login.inputs(), "inputs");
    QCOMPARE(login.form.value("heard"), "yes t+1");
}

void tst_SNSLogin::otherEndings_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("query");
    QTest::addColumn<int>("requests");
    QTest::addColumn<QString>("heard");
    QTest::newRow("a foreign state is not exchanged") << 0 << "?code=c&state=1" << 1 << "";
    QTest::newRow("nor is a code without state") << 0 << "?code=c" << 1 << "";
    QTest::newRow("no token, no event") << 0 << "?code=old&state=STATE" << 2 << "";
    QTest::newRow("an error text comes as it is") << 0 << "?error_description=Not%20now" << 1 << "no Not%20now";
    QTest::newRow("a success without profile") << 0 << "?code=c&state=STATE" << 3 << "yes t+1";
    QTest::newRow("Facebook fails without profile") << 3 << "?code=c&state=STATE" << 3 << "no Gone";
    QTest::newRow("Facebook keeps a refusal to itself") << 3 << "?error_description=no" << 1 << "";
    QTest::newRow("Apple exchanges nothing") << 5 << "?code=c&state=STATE" << 1 << "";
}

void tst_SNSLogin::otherEndings()
{
    QFETCH(int, kind);
    QFETCH(QString, query);
    Login login(kind, query, {});
    login.run();
    QVERIFY(!login.form.screen.screen()->presented());
    QTEST(int(login.requests().size()), "requests");
    QTEST(login.form.value("heard"), "heard");
}

void tst_SNSLogin::cancel()
{
    Login login(Kind::Naver, {}, {});
    login.form.find<SNSLogin>("LOGIN")->startLogin();
    login.form.find<SNSLogin>("LOGIN")->startLogin(); // as the click handler may: there is one page
    login.form.bench.settle();
    login.form.bench.step(1);
    QVERIFY(login.form.screen.screen()->presented());
    plat::pressBackKey();
    login.waitForTheEnd();
    QVERIFY(!login.form.screen.screen()->presented());
    QCOMPARE(login.form.value("heard"), "");
}

void tst_SNSLogin::redirectAddress()
{
    QVERIFY(!AuthorizationRedirect::read("https://a.example/?next=app://back?code=c", "app://back"));
    QVERIFY(!AuthorizationRedirect::read("https://a.example/?code=c", ""));
    QCOMPARE(AuthorizationRedirect::read("app12://back?code=c==", "App12://Back").value().code, "c==");
}

void tst_SNSLogin::tokenDeletion()
{
    Login login(Kind::Naver, {}, {});
    login.form.find<SNSLogin>("LOGIN")->deleteToken("t+ 1");
    QCOMPARE(login.requests(), QStringList{"GET /login/oauth2.0/token?grant_type=delete&client_id=I&client_secret=S%26"
                                           "&access_token=t%2B%201&service_provider=NAVER"});
}

void tst_SNSLogin::oldRecordsShowTheBuiltInButton()
{
    sample::Form old = loginForm(Kind::Naver);
    old.versions.remove("__SNSLoginAttrib");
    old.gdi.add(sample::Picture{plat::png(QImage(7, 5, QImage::Format_RGB32)), {}});
    TestForm form(std::move(old));
    form.open();
    const auto *button = dynamic_cast<plat::ImageView *>(form.find<SNSLogin>("LOGIN")->getAtomView()->views().back());
    QVERIFY(button);
    QCOMPARE(button->picture().image, loginButtonImage(Kind::Naver, 0));
}

void tst_SNSLogin::ownersPictureComesFirst()
{
    const plat::Bench bench;
    const QTemporaryDir folder;
    QVERIFY(QDir(folder.path()).mkpath("res"));
    FileLib::makeFile(folder.filePath("res/appleLogin_icon.png"), plat::png(QImage(7, 5, QImage::Format_RGB32)));
    plat::Bundle::setFolder(folder.path());
    QCOMPARE(loginButtonImage(Kind::Apple, 2).size(), QSize(7, 5));
    QVERIFY(loginButtonImage(Kind::Apple, 0).width() > 7);
    plat::Bundle::setFolder({});
}

static const TestCase s_case = testCase<tst_SNSLogin>();
#include "tst_SNSLogin.moc"
