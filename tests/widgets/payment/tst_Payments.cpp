/*
 * Checks the payment widgets from the tap or script call to the event that tells the form how it
 * ended. A TestServer plays the relay: its list of requests shows what was sent, and the script
 * variable heard shows which event came back with which arguments. Replies are handled while the
 * bench is stepped, so the tests step it before they read heard. The last two tests do without a
 * form: one asks which senders a payment page listens to, the other how an address that a page
 * wants to open is sorted.
 */
#include "engine/widget/CAtom.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Payments.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/payment/PaymentClasses.h"
#include "widgets/payment/PaymentNavigation.h"
#include "widgets/payment/PaymentPage.h"

#include <QTest>

namespace {

// The widget "PAY" notes its events in the variable "heard". The widgets before it show a record that is read amiss.
sample::Form cardForm(int version = 106, const QString &clickAnswer = "0")
{
    sample::Form form("Test");
    form.versions["__PGAtom"] = version;
    form.add<sample::InAppBillingAtom>("STORE", {20, 100, 200, 60});
    form.add<sample::SoftBankAtom>("SOFTBANK", {20, 200, 200, 60});
    sample::PGAttrib &card = form.add<sample::PGAtom>("PAY").attrib;
    // The price is a script expression, so it carries its own quotes; the relay has to receive 900
    // without them.
    card.price = R"("900")";
    card.productName = "a&b";
    card.consumerName = "Ann";
    card.email = "mail";
    card.phone = "010";
    card.billingKey = "old";
    card.apiKey = "api";
    card.apiIv = "iv";
    card.cardNumber = "4111";
    card.cardExpiry = "2612";
    card.cardPassword = "pw";
    card.regNo = "reg";
    card.billingMerchant = "shop";
    card.billingSignKey = "sign";
    // This widget stands behind PAY in the form. Finding it shows that the records before it were
    // read to their right end in each version.
    form.add<sample::Action>("LAST", {20, 300, 200, 60});
    // The handlers of the click and of 1518 add to heard, which keeps their order visible. The
    // others replace its content with their arguments, separated by bars so that an empty or
    // misplaced one stands out.
    form.script.text = QString(R"(var heard = "";
        on PAY.click() { heard = heard & "click "; return %1; }
        on PAY.1518(why) { heard = heard & why; }
        on PAY.1523(a, b, c, d, e, f, g) { heard = a & "|" & b & "|" & c & "|" & d & "|" & e & "|" & f & "|" & g; }
        on PAY.1524(why) { heard = "no key: " & why; }
        on PAY.1525(a, b, c) { heard = a & "|" & b & "|" & c; }
        on PAY.1526(why) { heard = "not paid: " & why; })")
                           .arg(clickAnswer);
    return form;
}

ScriptResult call(TestForm &form, const QString &name, int id)
{
    VariantX value;
    return form.find<CAtom>(name)->action(id, CVarArrayX::arguments({}), value);
}

void tap(TestForm &form, const QString &name)
{
    CAtom *widget = form.find<CAtom>(name);
    widget->setRunmode();
    form.bench.tap(widget->getAtomView());
}

// The form beside a relay that knows the payment page, with another handler of the click.
struct PayForm : TestForm
{
    // The base class builds the form before relay exists, which is why described is static. The
    // address of the relay is set afterwards, in time for the first payment.
    explicit PayForm(const QString &handler) : TestForm(described(handler))
    {
        relay.on("/PayForward.do", "<p>Pay");
        plat::Bundle::setProperty("payment.relay", relay.url());
    }
    static sample::Form described(const QString &handler)
    {
        sample::Form form = cardForm();
        // This replaces the whole script of cardForm, so heard and the other handlers do not exist
        // in these tests.
        form.script.text = "on PAY.click() { " + handler + " }";
        return form;
    }
    void pay()
    {
        tap(*this, "PAY");
        // The page is asked for after the tap has been handled; stepping and settling let the
        // request reach the relay before pageCount is read.
        bench.step(1);
        bench.settle();
    }
    qsizetype pageCount() const { return relay.requests("/PayForward.do").size(); }

    TestServer relay;
};

} // namespace

class tst_Payments : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerPaymentClasses(); }
    void billingRequests_data();
    void billingRequests();
    void billingReplies_data();
    void billingReplies();
    void clickComesBeforeThePayment();
    void handlerThatPaysOpensOnePage();
    void handlerThatClosesTheFormEndsIt();
    void buttonsThatCannotPay();
    void whoTellsTheOutcome_data();
    void whoTellsTheOutcome();
    void navigation_data();
    void navigation();
};

void tst_Payments::billingRequests_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<QString>("issue");
    QTest::addColumn<QString>("payment");
    // The ampersand in a&b has to be sent as %26, or the relay would read b as a field of its own.
    const QString order = "&moid=Inicis%5FCard%5F63851364000&goodName=a%26b&buyerName=Ann";
    QTest::newRow("all fields") << 106
                                << "apiKey=api&apiIv=iv&mid=shop" + order +
                                       "&buyerEmail=mail&price=900&cardNumber=4111&cardExpire=2612&regNo=reg&cardPw=pw"
                                << "apiKey=api&signKEY=sign&mid=shop" + order + "&price=900&billKey=old";
    // Version 104 lacks the card fields, the merchant and the two keys that go with them. Their
    // names are still sent, with nothing behind them, so the relay gets the same list of fields
    // from each version.
    QTest::newRow("an older form has no card")
        << 104 << "apiKey=api&apiIv=&mid=" + order + "&buyerEmail=mail&price=900&cardNumber=&cardExpire=&regNo=&cardPw="
        << "apiKey=api&signKEY=&mid=" + order + "&price=900&billKey=old";
}

void tst_Payments::billingRequests()
{
    QFETCH(int, version);
    TestServer relay;
    relay.on("/*", "{}");
    TestForm form(cardForm(version));
    QVERIFY(form.find<CAtom>("LAST"));
    plat::Bundle::setProperty("payment.relay", relay.url());
    call(form, "PAY", 576);
    QTEST(QString(relay.requests("/IniBillingKeyIssue.do").value(0).body), "issue");
    form.bench.step(5); // the order stays that of the key
    call(form, "PAY", 577);
    QTEST(QString(relay.requests("/IniBillingPayment.do").value(0).body), "payment");
}

void tst_Payments::billingReplies_data()
{
    QTest::addColumn<int>("action");
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("heard");
    // The price and the timestamp are JSON numbers that must come out digit by digit, not as 1e+06
    // or cut to 32 bits. The other values of the key event, such as a&b and Ann, come from the
    // widget and not from the reply.
    const QString good = R"({"bSuccess": true, "billingKey": "K", "price": 1000000, "timestamp": 20240515100000})";
    QTest::newRow("key") << 3 << good << "K|a&b|1000000|Inicis_Card_63851364000|Ann|010|20240515100000";
    QTest::newRow("payment") << 4 << good << "K|1000000|20240515100000";
    // The answer is the text "false" here, not the JSON value; a check for a filled text would
    // take it for success.
    QTest::newRow("refused key") << 3 << R"({"bSuccess": "false", "resultMsg": "stolen"})"
                                 << "no key: stolen";
    // A reply without bSuccess counts as a refusal, and the reason handed over is then empty.
    QTest::newRow("silence is no success") << 4 << "{}"
                                           << "not paid: ";
    QTest::newRow("no JSON, no event") << 4 << "<html>"
                                       << "";
    QTest::newRow("no reply, no event") << 4 << ""
                                        << "";
}

void tst_Payments::billingReplies()
{
    QFETCH(int, action);
    QFETCH(QString, reply);
    TestServer relay;
    relay.on("/*", TestServer::Reply(reply));
    TestForm form(cardForm());
    plat::Bundle::setProperty("payment.relay", relay.url());
    call(form, "PAY", action);
    QCOMPARE(form.value("heard"), ""); // not inside the calling script
    form.bench.step();
    QTEST(form.value("heard"), "heard");
}

// A handler that returns 0 lets the payment go on, which fails and adds its reason to heard; -1
// stops it after the click. In both cases no wait display may be left on the screen.
void tst_Payments::clickComesBeforeThePayment()
{
    for (const auto &[answer, heard] : {std::pair{"0", "click 결제 실패"}, {"-1", "click "}}) {
        TestForm form(cardForm(106, answer));
        tap(form, "PAY"); // without a relay the payment fails at once
        form.bench.step(1);
        QCOMPARE(form.value("heard"), heard);
        QCOMPARE(form.screen.waits, 0);
    }
}

// The handler starts the payment itself through action 814, and the tap would start it again when
// the handler returns. The two together may open one page, shown by the screen of this form.
void tst_Payments::handlerThatPaysOpensOnePage()
{
    PayForm form("PAY.814();");
    plat::Controller::setRoot(form.screen.screen()->shared_from_this());
    form.pay();
    QCOMPARE(form.pageCount(), 1);
    QCOMPARE(plat::Controller::top()->presenter(), form.screen.screen());
}

// The form is closed while its click handler still runs. The payment that would follow has to
// notice this and must not ask for a page of a form that is gone.
void tst_Payments::handlerThatClosesTheFormEndsIt()
{
    PayForm form("form.233();");
    bool isHeard = false;
    form.screen.onClose = [&] {
        isHeard = true;
        form.document->closeModel();
    };
    form.pay();
    QVERIFY(isHeard);
    QCOMPARE(form.pageCount(), 0);
}

// The two widgets fail in different ways: a tap on SOFTBANK still raises the click, event 53,
// while a tap on STORE shows an alert instead. The count covers the whole form, so it stays at 1
// after the second tap.
void tst_Payments::buttonsThatCannotPay()
{
    TestForm form(cardForm());
    QCOMPARE(call(form, "SOFTBANK", 814), ScriptResult::NoRecord);
    QCOMPARE(call(form, "STORE", 814), ScriptResult::NotServed);
    tap(form, "SOFTBANK");
    form.bench.step(1);
    QCOMPARE(form.raisedCount(53), 1);
    tap(form, "STORE");
    form.bench.step(1);
    QCOMPARE(form.raisedCount(53), 1);
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, "결제 요청에 실패 하였습니다.");
}

// A sender counts if its host is that of the first page or belongs to a listed gateway, as
// m.bank.test belongs to bank.test. If the first page came over https, a sender without it is
// ignored even when its host would do.
void tst_Payments::whoTellsTheOutcome_data()
{
    QTest::addColumn<QString>("first"); // page
    QTest::addColumn<QString>("sender");
    QTest::addColumn<bool>("counts");
    QTest::newRow("the host that was opened") << "https://pay.test/a"
                                              << "https://pay.test" << true;
    QTest::newRow("the same where nothing is secure") << "http://pay.test/a"
                                                      << "http://pay.test" << true;
    QTest::newRow("a payment host") << "https://pay.test/a"
                                    << "https://m.bank.test" << true;
    QTest::newRow("another host") << "https://pay.test/a"
                                  << "https://evil.test" << false;
    QTest::newRow("whoever answers without https") << "https://pay.test/a"
                                                   << "http://pay.test" << false;
    QTest::newRow("the same for a payment host") << "https://pay.test/a"
                                                 << "http://m.bank.test" << false;
}

void tst_Payments::whoTellsTheOutcome()
{
    // The least that a PaymentPage needs: each address may open, and a message that gets past the
    // check of its sender sets isTold.
    struct Payment : PaymentPage
    {
        bool mayOpen(const QString &) override { return true; }
        void takeMessage(const QString &, const QVariant &) override { isTold = true; }
        void showNoPage(const QString &) override {}
        void backKeyPressed() override {}
        plat::WebView &page() { return *addPage(0); }
        bool isTold = false;
    };
    QFETCH(QString, first);
    QFETCH(QString, sender);
    const plat::Bench bench;
    plat::Device::current().network = 0;
    plat::Bundle::setProperty("payment.gateways", "bank.test");
    const auto payment = std::make_shared<Payment>();
    plat::WebView &page = payment->page();
    payment->start(first);
    // Calls the handler of the page directly, as if the page had posted the message, so that the
    // sender can be chosen freely.
    page.onMessage("approval", {}, QUrl(sender));
    QTEST(payment->isTold, "counts");
}

void tst_Payments::navigation_data()
{
    using Go = PaymentNavigation;
    QTest::addColumn<QString>("address");
    QTest::addColumn<Go::Kind>("kind");
    QTest::addColumn<QString>("text");
    const QString back = "InipayMobile/mx_rreturn.jsp?url=";
    // Whatever follows the marker is the page to return to, with its own query; the next row has
    // it escaped and must give the same text.
    QTest::newRow("return page") << "https://a/" + back + "https://b/c?d=1" << Go::Return << "https://b/c?d=1";
    QTest::newRow("escaped return page") << "https://a/" + back + "https%3A%2F%2Fb%2Fc%3Fd=1" << Go::Return
                                         << "https://b/c?d=1";
    QTest::newRow("return page without a page") << "https://a/" + back << Go::Allow << "";
    // The scheme of the app decides here, although the address also contains the marker of a
    // return page. The text is the store address set in navigation, followed by the page of the
    // app.
    QTest::newRow("the bank app carries its way back")
        << "kftc-bankpay://pay?to=" + back + "x" << Go::CardApp << "store/kr/app/id398456030";
    // The host of the store is found in the query as well and without regard to capitals.
    QTest::newRow("store in capitals") << "https://a/?SHOP.TEST" << Go::Store << "";
    QTest::newRow("result") << "https://a/ZorelResult=My%20form?C=A,B" << Go::Result << "My form?C=A,B";
    QTest::newRow("result without a form") << "payco://a/ZorelResult=done" << Go::Allow << "";
    QTest::newRow("schemes come in small letters") << "newsmartpib://pay" << Go::CardApp << "store/kr/app/id998256157";
    QTest::newRow("app without a store page") << "payco://pay" << Go::CardApp << "";
    QTest::newRow("nothing after the last slash") << "payco://pay/" << Go::Allow << "";
}

void tst_Payments::navigation()
{
    QFETCH(QString, address);
    const plat::Bench bench;
    // PaymentNavigation::of takes nothing but the address, so both settings have to be in place
    // before it is called.
    plat::Bundle::setProperty("payment.store", "store");
    plat::Bundle::setProperty("payment.storeHost", "shop.test");
    const PaymentNavigation navigation = PaymentNavigation::of(address);
    QTEST(navigation.kind, "kind");
    QTEST(navigation.text, "text");
}

static const TestCase s_case = testCase<tst_Payments>();
#include "tst_Payments.moc"
