#include "Drive.h"
#include "samples/App.h"
#include "samples/customers/Customers.h"
#include "samples/gallery/Gallery.h"
#include "samples/hello/Hello.h"
#include "support/MarketServer.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// The program comes to rest after each step, and the user looks at it.
QStringList visit(const MarketServer &market, const QStringList &steps, const QStringList &words = {})
{
    QStringList all{"wait"};
    for (const QString &step : steps)
        all += QStringList{step, "wait", "advance 300"};
    return driveWith(words + QStringList{"--setting", "engine.market_address=" + market.url()}, all);
}

} // namespace

// A user with an empty launcher looks around in the store, logs in, and gets apps.
class tst_Store : public QObject
{
    Q_OBJECT

private slots:
    void lists();
    void loginStays();
    void installUpdateAndBuy();
    void fromTheMenu();
    void fromAScript();
};

void tst_Store::lists()
{
    const plat::Bench bench;
    const MarketServer market;
    QStringList steps{"press 스토어", "press 교육", "tap 300 69", "keys O'B & 100%\\n", "texts"};
    steps += {"tap 22 69", "press 더보기 ❯", "tap 340 112", "press 이름순"};
    steps += {"swipe 200 700 200 150", "swipe 200 700 200 150", "texts"};
    const QStringList printed = visit(market, steps);
    QVERIFY2(printed.contains("A name that needs care"), qPrintable(printed.join('\n')));
    QVERIFY2(printed.contains("Tool 15"), qPrintable(printed.join('\n')));
}

void tst_Store::loginStays()
{
    const plat::Bench bench;
    const MarketServer market;
    const QString idField = "tap 220 356", passwordField = "tap 220 396", autoLogin = "tap 105 436";
    QStringList steps{"press 스토어", "press ◼︎ 마이룸", idField, "keys " + MarketServer::Member + "\\n"};
    steps += {"press 확인", "alert", "answer 0", passwordField, "keys " + MarketServer::Password + "\\n"};
    steps += {autoLogin, "press 확인", "press 구매 목록"};
    QCOMPARE(visit(market, steps), QStringList{"아이디와 비밀번호를 확인하세요. | [확인]"});

    QVERIFY(visit(market, {"press 멤버십", "texts"}).contains("Club Notes"));
    steps = {"press 스토어", "press ◼︎ 마이룸", "press 캐시 충전", "page pay.click()", "wait", "texts"};
    QVERIFY(visit(market, steps).contains("35000"));
}

void tst_Store::installUpdateAndBuy()
{
    const plat::Bench bench;
    MarketServer market;
    const QStringList install{"answer 1", "alert", "answer 0"};
    const QString installed = "앱을 설치했습니다. | [확인]";
    QStringList steps{"press 스토어", "press Customers", "press 무료", "press 다운로드"};
    steps += {"tap 220 356", "keys " + MarketServer::Member + "\\n", "tap 220 396"};
    steps += {"keys " + MarketServer::Password + "\\n", "tap 105 436", "press 확인", "press 다운로드"};
    steps += install + QStringList{"press Customers", "type CITY Jeju", "press Save"};
    QStringList printed = visit(market, steps);
    QCOMPARE(printed, QStringList(installed));

    sample::Package newer = sample::customers();
    newer.version = "1.1";
    market.publish(newer);
    steps = QStringList{"press 스토어", "press Customers", "press 업데이트"} + install;
    QCOMPARE(visit(market, steps + QStringList{"press Customers", "value CITY"}), QStringList({installed, "Jeju"}));

    steps = {"press 스토어", "press ◼︎ 책", "press The Moon", "press 무료", "press 다운로드"};
    QCOMPARE(visit(market, steps + install + QStringList{"press The Moon", "back", "press The Moon"}),
             QStringList(installed)); // the book is listed

    steps = {"press 스토어", "press Customers", "press 리뷰", "press 리뷰 작성", "tap 115 351", "tap 195 400"};
    steps += {"tap 195 430", "keys Fine", "press 확인", "answer 0", "texts", "back"};
    steps += {"press Gallery", "press ₩3000", "press 구매", "page pay.click()", "press 다운로드"};
    steps += install + QStringList{"press Gallery", "press Shapes"};
    printed = visit(market, steps);
    QVERIFY2(printed.contains(installed) && printed.contains("설치됨") && printed.contains("Fine"),
             qPrintable(printed.join('\n')));
    QCOMPARE(market.value("SELECT COUNT(*) FROM purchase"), "3");
}

void tst_Store::fromTheMenu()
{
    const plat::Bench bench;
    MarketServer market(MarketServer::FirstGeneration);
    sample::Package app = sample::gallery();
    app.id = "shop";
    app.project["marketuri"] = market.url().toUtf8().toHex();
    const QString path = plat::Device::temporary() + "/shop.apk";
    FileLib::makeFile(path, app.file());

    QStringList steps{"press 스토어", "press 카테고리", "press 연예오락", "press Gallery", "press 구매"};
    steps += {"tap 220 361", "keys " + MarketServer::Member + "\\n", "tap 220 401"};
    steps += {"keys " + MarketServer::Password + "\\n", "press 확인", "answer 0"};
    steps += {"press 구매", "page pay.click()", "wait", "alert", "answer 0", "texts", "back", "press Shapes"};
    const QStringList printed = visit(market, steps, {path});
    QVERIFY2(printed.contains("앱을 설치했습니다. | [확인]") && printed.contains("설치됨"),
             qPrintable(printed.join('\n')));
}

void tst_Store::fromAScript()
{
    const plat::Bench bench;
    const MarketServer market(MarketServer::FirstGeneration), named(MarketServer::FirstGeneration);
    sample::Form form = sample::helloForm();
    form.script.text = QString(R"(on GREET.click() { StoreMove("%1", "", "P1"); })").arg(named.url());
    sample::Package app = sample::hello();
    app.add("Hello", form);
    const QString path = plat::Device::temporary() + "/hello.apk";
    FileLib::makeFile(path, app.file());

    const QStringList printed = visit(market, {"press Greet everybody", "texts", "back", "type NAME Ann"}, {path});
    QVERIFY2(printed.contains("4.5 (총 2명)") && printed.contains("구매"), qPrintable(printed.join('\n')));
    QVERIFY(named.requests().isEmpty());
}

static const TestCase s_case = testCase<tst_Store>();
#include "tst_Store.moc"
