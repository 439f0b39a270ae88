/*
 * Pays at the sample bakery's checkout by card, through the app's own server, by KakaoPay and by
 * subscription, with one local server playing everybody the app talks to. `checkOut()` starts the
 * app with the relay addresses set to that server and returns the answers of the steps that ask
 * for something, in order. The tests compare those answers, then look at what the server was sent,
 * what the device was asked to open and what the log holds. Several of them end by reading a field
 * of the checkout, which shows that the user got back to it.
 */
#include "Drive.h"
#include "foundation/io/AES128.h"
#include "platform/io/Bundle.h"
#include "samples/bakery/BakeryApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

namespace {

// The checkout's STATE shows this text after a payment that did not go through.
const QString g_failed = "The payment has failed";
// Plays a payment page that reports approval. The closing "1" is the value of the script, so the
// step answers "1" in the list that `checkOut()` returns.
const QString g_approve = "page webkit.messageHandlers.approval.postMessage(''); 1";

// The server plays both relays and the app's own. The program comes to rest after each step.
QStringList checkOut(const TestServer &server, const QStringList &steps)
{
    // Steps passed in need no "wait" of their own, since one is put after each. "tap CARD" becomes
    // "tap CARD", "wait".
    QStringList all{"wait", "press Checkout", "wait"};
    for (const QString &step : steps)
        all << step << "wait";
    return drive(sample::bakery(server.url()).package, all,
                 {"--device", plat::Device::folder(), "--setting", "payment.relay=" + server.url(), "--setting",
                  "payment.kakaoRelay=" + server.url()});
}

} // namespace

// A customer of the bakery pays.
class tst_BakeryCheckout : public QObject
{
    Q_OBJECT

private slots:
    void cardPaysOnlyWhatIsApproved();
    void cardAppLeadsBack();
    void serverRegistersThePayment();
    void kakaoPayEndsOnAScreen();
    void deadRelayLetsTheUserGo();
    void kakaoPageThatFailsLetsTheUserGo();
    void breadBoxLeavesNoTraceInTheLog();
};

void tst_BakeryCheckout::cardPaysOnlyWhatIsApproved()
{
    const plat::Bench bench;
    TestServer server;
    server.on("/PayForward.do", "<p>Pay");
    server.on("/foreign", "<p>Pay");
    const QString foreign = server.url("/foreign").replace("127.0.0.1", "localhost");
    const QStringList approve{"tap CARD", g_approve, "value STATE"};
    // The page first moves to the foreign host and then reports approval from there. The host name
    // is asked for to prove that the move took place; otherwise the refusal could have another
    // cause.
    const QStringList cheat{"tap CARD", "page location = '" + foreign + "'; 1",
                            g_approve,  "page location.hostname",
                            "press X",  "value STATE"};
    // The first two answers belong to the honest payment: "1" from the script, then the paid
    // order. The next four belong to the foreign page: "1" for the move, "1" for the message, the
    // host name and the failed state. Last comes the goods field of the checkout opened anew.
    QCOMPARE(checkOut(server, approve + cheat + QStringList{"close", "press Checkout", "value GOODS"}),
             (QStringList{"1", "Order 1 is paid", "1", "1", "localhost", g_failed, "Six croissants"}));
    const TestServer::Request request = server.requests("/PayForward.do").value(0);
    QCOMPARE(request.value("P_GOODS"), "Rye bread & butter");
    QCOMPARE(request.value("P_PRICE"), "12000");
    QVERIFY(request.value("P_OID").startsWith("INICIS_Card_20"));
}

void tst_BakeryCheckout::cardAppLeadsBack()
{
    const plat::Bench bench;
    feedDevice("opens.txt", "ispmobile\n");
    TestServer server;
    server.on("/PayForward.do", "<p>Choose your card");
    const QStringList missing{"tap CARD", "page location = 'payco://pay'; 1", "alert", "answer 0"};
    // The card app comes back through the app's own address. In the second one "%3F" is an escaped
    // question mark, so it reads "Thanks?C=GOODS" once decoded.
    const QStringList there{"page location = 'ispmobile://pay'; 1", "open bakery://ZorelResult=?bankpaycode=0000",
                            "open bakery://ZorelResult=Thanks%3FC=GOODS", "value GOODS", "tap NOTE"};
    const QStringList lines = checkOut(server, missing + there);
    // The answers are counted from 0: the first page script, the alert, the second page script,
    // then GOODS. `value()` gives an empty string past the end, so too few answers fail the check
    // instead of ending the program.
    QVERIFY2(lines.value(1).contains("설치하기를 눌러주세요."), qPrintable(lines.join('\n')));
    QVERIFY(deviceCalls().contains("ispmobile://pay"));
    QCOMPARE(lines.value(3), "Rye bread & butter");
}

void tst_BakeryCheckout::serverRegistersThePayment()
{
    const plat::Bench bench;
    TestServer server;
    // The body has to match to the letter; a different order or even another space gets "fail" in
    // place of the page's address. The address is taken when the handler is made, so the handler
    // needs no reference to the server.
    server.on("/ups/MorvathSevice.do", [page = server.url("/pay?id=1")](const TestServer::Request &request) {
        return request.body == R"({"order": 1})" ? page : QString("fail");
    });
    server.on("/pay", "<p>Pay");
    // The second tap on IAMPORT has to end in the failed state without a page to approve. It also
    // shows that the paid state of the first order does not linger.
    QCOMPARE(checkOut(server, {"tap IAMPORT", g_approve, "value STATE", "tap IAMPORT", "value STATE"}),
             (QStringList{"1", "Order 1 is paid", g_failed}));
    // The address from the server already has a query, so the platform is joined to it with "&"
    // and not with "?".
    QCOMPARE(server.requests("/pay").value(0).address, "/pay?id=1&platform=IOS");
}

void tst_BakeryCheckout::kakaoPayEndsOnAScreen()
{
    const plat::Bench bench;
    TestServer server;
    const QString ready = "/ups/sys/kakao/kakaopay/QU_kakaopay_ready.jsp";
    // The buyer's name chooses the ending: Ann's page reports approval, Bob's reports failure, and
    // everyone else is sent on to the cancel page. This lets one run of the app pass through all
    // three.
    server.on(ready, [](const TestServer::Request &request) {
        if (request.value("partner_user_id") == "Ann")
            return TestServer::Reply("<script>webkit.messageHandlers.approval.postMessage('')</script>");
        if (request.value("partner_user_id") == "Bob")
            return TestServer::Reply("<script>webkit.messageHandlers.fail.postMessage('')</script>");
        return TestServer::Reply::failure(302).with("Location", "/QU_kakaopay_cancel.jsp");
    });
    // The first payment goes out under the name the form starts with; the later ones type another
    // name first. "press 확인" dismisses the closing screen, without which the next payment could
    // not begin.
    const QStringList pay{"tap KAKAO", "texts", "press 확인"};
    const QStringList lines =
        checkOut(server, pay + QStringList{"type BUYER Bob"} + pay + QStringList{"type BUYER Cy"} + pay);
    const TestServer::Request request = server.requests(ready).value(0);
    // The approval screen has to show the order number that was sent to the relay, and the price,
    // as texts of their own.
    for (const QString &text : {request.value("partner_order_id"), QString("12000")})
        QVERIFY2(lines.contains(text), qPrintable(lines.join('\n')));
    // Bob's failure and Cy's redirection lead to the same text, hence 2. Ann's payment must not
    // add a third.
    QCOMPARE(lines.count("사용자의 요청에 의해 결제가 취소되었습니다."), 2);
    const QString key = plat::Bundle::property("foundation.aesKey").toString();
    // The key travels encrypted with the key from the bundle. What comes out is still
    // percent-encoded: its space remains "%20".
    QCOMPARE(AES128::AES128DecryptString(request.value("admin_key"), key), "sample%20key");
}

void tst_BakeryCheckout::deadRelayLetsTheUserGo()
{
    const plat::Bench bench;
    TestServer server;
    server.die();
    // Both ways out are tried without a server: the card page is left with X and sets the failed
    // state, and KakaoPay's message is dismissed with 확인. TOTAL can still be read after that, so
    // the checkout was not left blocked.
    QCOMPARE(checkOut(server, {"tap CARD", "press X", "value STATE", "tap KAKAO", "press 확인", "value TOTAL"}),
             (QStringList{g_failed, "12000"}));
}

void tst_BakeryCheckout::kakaoPageThatFailsLetsTheUserGo()
{
    const plat::Bench bench;
    TestServer server;
    server.on("/ups/*", "<p>Pay");
    server.on("/next", TestServer::Reply::fault(TestServer::Reply::Dropped));
    const QString cancel = plat::Bundle::text("Cancel");
    // The first "texts" is taken while the payment page stands, the second after the page has
    // broken and Cancel was pressed. That press can succeed only if the button appeared with the
    // failure.
    const QStringList lines = checkOut(server, {"tap KAKAO", "texts", "page location = '/next'; 1", "press " + cancel,
                                                "texts", "press 확인", "value TOTAL"});
    QVERIFY(lines.contains("사용자의 요청에 의해 결제가 취소되었습니다."));
    QCOMPARE(lines.count(cancel), 0); // not while the page is there
    QCOMPARE(lines.last(), "12000");
}

void tst_BakeryCheckout::breadBoxLeavesNoTraceInTheLog()
{
    const plat::Bench bench;
    const QString log = FileLib::inside(FileLib::getDocumentsDirectory(), "log.txt");
    FileLib::makeFile(log, "\n");
    TestServer server;
    // One answer serves both the request for a billing key and the payment, since the pattern
    // covers both paths.
    server.on("/Ini*", R"({"bSuccess": true, "billingKey": "SECRETKEY", "price": "30000"})");
    // SUBSCRIBE is tapped twice, yet one payment request may reach the server. The last tap, on
    // CARD, lets a card payment run before the log is read.
    QCOMPARE(
        checkOut(server, {"type NUMBER 4111222233334444", "tap SUBSCRIBE", "tap SUBSCRIBE", "value STATE", "tap CARD"}),
        QStringList{"The first box is paid: 30000"});
    QCOMPARE(server.requests("/IniBillingKeyIssue.do").value(0).value("cardNumber"), "4111222233334444");
    QCOMPARE(server.requests("/IniBillingPayment.do").size(), 1);
    QCOMPARE(server.requests("/IniBillingPayment.do").value(0).value("billKey"), "SECRETKEY");
    // This comes before the search for secrets because an empty log would pass that search without
    // proving anything.
    QVERIFY(contentsOf(log).contains("IniBillingPayment.do"));
    for (const char *secret : {"4111222233334444", "SECRETKEY", "P_SIGNKEY"})
        QVERIFY2(!contentsOf(log).contains(secret), secret);
}

static const TestCase s_case = testCase<tst_BakeryCheckout>();
#include "tst_BakeryCheckout.moc"
