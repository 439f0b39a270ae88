/*
 * Signs a guest in with Naver, sends a message by mail and push, and checks what the guest is told
 * when those services cannot be reached. `driveBakery()` runs the sample bakery with the service
 * addresses given by each test and joins all answers into one string, so the tests search for
 * texts instead of counting answers. What leaves the app is checked on the other side, in the
 * server's requests and the device's calls.
 */
#include "Drive.h"
#include "samples/bakery/BakeryApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

namespace {

// Settings are given without their common beginning: "naverLogin=x" reaches the program as
// "--setting", "social.naverLogin=x".
QString driveBakery(const QStringList &settings, const QStringList &steps)
{
    QStringList words{"--device", plat::Device::folder()};
    for (const QString &setting : settings)
        words << "--setting"
              << "social." + setting;
    return drive(sample::bakery().package, steps, words).join('|');
}

} // namespace

class tst_BakeryGuests : public QObject
{
    Q_OBJECT

private slots:
    void loginFillsTheProfile();
    void contactSendsMailAndPush();
    void missingServicesAreTold();
};

void tst_BakeryGuests::loginFillsTheProfile()
{
    const plat::Bench bench;
    TestServer server;
    // The link covers the whole page, so the tap at (190, 400) hits it wherever the page stands.
    // It sends back the state it was given, as OAuth demands, so that the app can match the answer
    // to its request.
    server.on("/oauth2.0/authorize", [](const TestServer::Request &request) {
        return QString("<a href='%1?code=secret-code&state=%2' style='position:fixed;inset:0'>Agree</a>")
            .arg(request.value("redirect_uri"), request.value("state"));
    });
    server.on("/oauth2.0/token", QJsonObject{{"access_token", "secret-token"}});
    server.on("/v1/nid/me", R"({"message":"success","response":{"name":"Kim Mina","email":"mina@mail.example"}})");
    const QString log = FileLib::getDocumentsDirectory() + "/log.txt";
    FileLib::makeFile(log, "\n");

    const QString shown = driveBakery({"naverLogin=" + server.url(), "naverApi=" + server.url()},
                                      {"wait", "press Sign in", "wait", "tap NAVER", "wait", "texts", "tap 190 400",
                                       "wait", "advance 2000", "value NAME", "value EMAIL", "value STATUS"});
    for (const char *text : {"네이버 로그인", "Kim Mina", "mina@mail.example", "Welcome!"})
        QVERIFY2(shown.contains(text), qPrintable(shown));
    // The log has to show the token request first, or its silence about secrets would mean
    // nothing. The code and the token both begin with "secret-", so one search covers the two.
    QVERIFY(contentsOf(log).contains("/oauth2.0/token"));
    QVERIFY(!contentsOf(log).contains("secret-"));
}

void tst_BakeryGuests::contactSendsMailAndPush()
{
    const plat::Bench bench;
    TestServer server;
    server.on("/pushapp.do", "Y");
    driveBakery(
        {"pushRelay=" + server.url("/pushapp.do")},
        {"wait", "press Contact", "wait", "tap TEXT", "keys Two loaves", "tap MAIL", "wait", "tap PUSH", "wait"});
    // Text, address and file are looked for in what the device was asked to do; the push goes to
    // the server instead and is checked below.
    const QString calls = deviceCalls();
    for (const char *text : {"orders@bakery.example", "Two loaves", "/prices.txt"})
        QVERIFY2(calls.contains(text), qPrintable(calls));
    QCOMPARE(server.last().value("message"), "Two loaves");
}

void tst_BakeryGuests::missingServicesAreTold()
{
    const plat::Bench bench;
    // Each visit pairs its steps with the text it has to show. No push relay is set for either,
    // and the login address is a port of this machine that the test serves nothing on.
    const std::pair<QStringList, QString> visits[] = {
        {{"wait", "press Contact", "wait", "tap PUSH", "advance 1000", "texts"}, "메시지를 보낼 수 없습니다."},
        {{"wait", "press Sign in", "wait", "tap NAVER", "wait", "texts"}, "서비스에 연결할 수 없습니다."}};
    for (const auto &[steps, told] : visits) {
        const QString shown = driveBakery({"naverLogin=http://127.0.0.1:9"}, steps);
        QVERIFY2(shown.contains(told), qPrintable(shown));
    }
}

static const TestCase s_case = testCase<tst_BakeryGuests>();
#include "tst_BakeryGuests.moc"
