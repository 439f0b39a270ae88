/*
 * Compares the requests that MarketManager sends, letter by letter, and looks at what it leaves in
 * the documents directory and the keychain after a login, a logout or a failure. In the request
 * table each row makes one call, and the last address seen by the server is the result. Login
 * tests make a second MarketManager in place of the next program start: it can know only what the
 * first one stored. Other tests read the server's tables, count its requests or search the log.
 */
#include "MarketBench.h"
#include "foundation/io/FileLib.h"
#include "platform/core/Program.h"
#include "platform/io/Keychain.h"
#include "store/market/MarketQuery.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>

// What the client sends, and what it keeps of a login.
class tst_MarketManager : public QObject
{
    Q_OBJECT

private slots:
    void requests_data();
    void requests();
    void scrambledTextsArriveWhole();
    void hosts();
    void savedLogin_data();
    void savedLogin();
    void savedIdWithABar();
    void olderFileLosesItsPassword();
    void failedLoginKeepsNothing();
    void refusedLoginIsNotRepeated();
    void logHoldsNoSecret();
    void pictures();
};

namespace {

using Call = std::function<void(MarketManager &)>;

// Gives an empty text for a file that cannot be opened, so a check for emptiness also passes when
// the file was never written.
QString document(const QString &name)
{
    QFile file(FileLib::getDocumentsDirectory() + '/' + name);
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

QByteArray keptPassword()
{
    return plat::Keychain::value("store", "StoreLoginPassword");
}

// The list calls need somebody to answer; the request rows look at the address alone.
void ignore(const std::optional<QList<MarketAppInfo>> &) {}

} // namespace

void tst_MarketManager::requests_data()
{
    QTest::addColumn<QString>("licence");
    QTest::addColumn<Call>("call");
    QTest::addColumn<QString>("sent");
    const auto row = [](const char *name, const QString &licence, const Call &call, const QString &sent) {
        QTest::newRow(name) << licence << call << sent;
    };
    const QString list = "listx&ca=" + QString("모바일모델").toUtf8().toPercentEncoding() + "&st=";
    // The & in the number would begin a new field if it were sent bare, so the rows that use this
    // app show whether it is escaped.
    const MarketAppInfo app{.appNumber = "P&1", .sellerId = "s", .marketID = "M1"};

    // The password has the same letter in the first and seventh place, where the key begins again.
    // The + of the ID must go out as %2B, since a bare + is commonly read as a blank in a query.
    row(
        "the key begins again at the seventh letter; a blank is held", "",
        [](auto &m) {
            PageLoad load;
            m.login(load, "a+b", ";aaaaa;", false, false, [](const auto &) {});
            // Lets the request go out while load still exists: it ends with this lambda, before
            // requests() comes to its own settle().
            plat::Program::settle(60);
        },
        "li&id=82a%2Bb&pw=EHBsdHB2EA%3D%3D");
    // The % of the condition is itself escaped, %41 to %2541, so the market decodes it back to %41
    // and not to the letter A.
    row(
        "a list", "", [](auto &m) { m.getAppList("A='%41'", "B", "-1", 20, ignore); },
        list + "ProductList&co=A%3D'%2541'&cs=20&ob=B&pr=-1&la=Y");
    // An empty paid filter leaves the field pr out altogether, while an empty condition and order
    // are still sent as co= and ob=.
    row(
        "books, without a paid filter", "",
        [](auto &m) { m.setIsBookRequest(true), m.getAppList("", "", "", 0, ignore); },
        list + "ProductList&co=&cs=0&ob=&la=Y&at=BK");
    // With a licence code the condition, the order, the paid filter and the cursor of 20 are all
    // dropped from the address.
    row(
        "a premium list carries the code alone", "C7", [](auto &m) { m.getAppList("A", "B", "1", 20, ignore); },
        list + "ProductList&lic=C7&la=Y");
    // Unlike the plain list above, this one sends no co= for an empty condition.
    row(
        "a member market leaves out what is empty", "",
        [](auto &m) { m.getMemberMarketAppList("M 1", 3, "", "B", ignore); },
        list + "MemberList&pid=M%201&cs=3&ob=B&la=Y");
    row(
        "details", "C7",
        [app = app](auto &m) mutable {
            PageLoad load;
            m.getAppDetailInfo(load, app, "M1");
            plat::Program::settle(60);
        },
        "listx&pid=P%261&st=ProductDetail&co=M1&lic=C7&");
    // Nobody is logged in here, so the ID is sent as an empty field and not left out.
    row(
        "a free purchase", "",
        [=](auto &m) {
            PageLoad load;
            m.purchasedFreeApp(load, app, [](const auto &) {});
            plat::Program::settle(60);
        },
        "marketcheck&st=FreePay&pid=P%261&id=&si=s&mid=M1");
    // The fields named escaped go out as given: A%20B must not become A%2520B. The + of the
    // carrier is sent as a minus, and an empty password still has its field pw=.
    row(
        "enrolment escapes nothing twice, and always sends a password", "",
        [](auto &m) {
            PageLoad load;
            m.enrollUser(load, {.loginId = "a", .escapedName = "A%20B", .escapedCarrier = "U+", .job = "03"},
                         [](const auto &) {});
            plat::Program::settle(60);
        },
        "se&st=UserJoin&ui=a&pw=&un=A%20B&mp=&tc=U-&jo=03");
}

void tst_MarketManager::requests()
{
    QFETCH(QString, licence);
    QFETCH(Call, call);
    QFETCH(QString, sent);
    MarketBench bench;
    bench.market->setCustomerLicenseString(licence);
    call(*bench.market);
    bench.settle();
    QCOMPARE(QString(bench.server.last().address), "/zorelstore.do?dbname=QUILLO&os=iOS&sn=" + sent);
}

void tst_MarketManager::scrambledTextsArriveWhole()
{
    MarketBench bench;
    // Quotes, &, %, + and ; have a meaning of their own in an address or a statement, and the
    // Korean letters need more than one byte; a text that is cut or decoded twice would come out
    // changed.
    const QString text = "좋아요; it's 100% & more + ~~~>>>???";
    const MarketManager &market = *bench.market;
    const MarketEnrolment bo{.loginId = "bo@example.com", .password = text, .escapedName = "Bo", .company = text};
    QVERIFY(bench.reply([&](auto &load, auto &answer) { market.enrollUser(load, bo, answer); }).isYes());
    // The ID is taken now, so the market has to say no.
    QVERIFY(!bench.reply([&](auto &load, auto &answer) { market.userIDCheck(load, bo.loginId, answer); }).isYes());
    // Called with an ID and a password, logIn() returns the fault, if there is one, so the ! means
    // success. The form without them returns success itself.
    QVERIFY(!bench.logIn("bo@example.com", text, false, false));
    const auto member = bench.loaded<MarketMember>([&](auto &load, auto &m) { market.getUserInfo(load, m); });
    QCOMPARE(member.name, "Bo");
    const MarketAppInfo app{.appNumber = MarketServer::Hello};
    const auto inquire = [&](auto &load, auto &answer) { market.registerCounsel(load, app, text, text, answer); };
    QCOMPARE(bench.reply(inquire).message(), "Inquiry sent.");
    // In an answer the part before the bar is the yes or no, and the part behind it is the message
    // for the user.
    bench.server.spoil("CounselRegister", TestServer::Reply::korean("N|잠시 후 다시 하세요"));
    QCOMPARE(bench.reply(inquire).message(), "잠시 후 다시 하세요");
    QVERIFY(
        bench.reply([&](auto &load, auto &answer) { market.registerReport(load, app, "3", text, answer); }).isYes());
    // Reads the stored texts from the server's own tables, so a mistake made alike in sending and
    // in reading back cannot hide.
    QCOMPARE(bench.server.value("SELECT COMPANY || TITLE || inquiry.CONTENT || TYPE || report.CONTENT "
                                "FROM member, inquiry, report WHERE NAME = 'Bo'"),
             text + text + text + '3' + text);
}

void tst_MarketManager::hosts()
{
    MarketBench bench;
    MarketServer storage;
    // A second server takes the part of the storage, so its request count tells which host was
    // asked.
    plat::Bundle::setProperty("store.marketStorageUrl", storage.url());
    QVERIFY(bench.logIn());
    bench.market->getTestAppList(ignore);
    bench.settle();
    QVERIFY(!bench.download(MarketServer::TestApp).isEmpty());
    QCOMPARE(storage.requests().size(), 3);
    bench.market->getAppList("", "", "", 0, ignore);
    QCOMPARE(bench.details(MarketServer::Hello).appName, "Hello");
    QCOMPARE(storage.requests().size(), 3); // any other list leads back to the market

    // Names ending in .invalid are reserved and never resolve. The details below can arrive only
    // if the store host is exchanged for the service host, 127.0.0.1.
    plat::Bundle::setProperty("store.marketStoreHost", "shop.invalid");
    plat::Bundle::setProperty("store.marketServiceHost", "127.0.0.1");
    bench.market->logout();
    bench.market->setMarketUrl(storage.url().replace("127.0.0.1", "shop.invalid"));
    QVERIFY(bench.market->isLogin()); // other markets know no members
    QCOMPARE(bench.details(MarketServer::Hello).appName, "Hello");
    // A bare # would begin the fragment and cut the address, so P#1 becomes P%231. The mail ID is
    // empty because of the logout above.
    QCOMPARE(bench.market->getPurchaseUrl({.appNumber = "P#1", .canUsePoint = true}),
             bench.market->marketUrl() + "/ups/qumarket/mobile/s/buy01_m.html?C=pcode:P%231,id_mail:");
}

void tst_MarketManager::savedLogin_data()
{
    QTest::addColumn<bool>("autoLogin");
    QTest::addColumn<bool>("saveID");
    QTest::addColumn<QString>("file");
    // The file holds four fields between bars: the ID, whether to keep it, the place of the
    // password, now left empty, and whether to log in automatically.
    QTest::newRow("nothing is kept") << false << false << "|N||N";
    QTest::newRow("the ID alone") << false << true << "82ann@example.com|Y||N";
    // Auto-login needs the ID, so the second field becomes Y although saveID is false.
    QTest::newRow("auto-login keeps the ID too") << true << false << "82ann@example.com|Y||Y";
}

void tst_MarketManager::savedLogin()
{
    QFETCH(bool, autoLogin);
    QFETCH(bool, saveID);
    QFETCH(QString, file);
    MarketBench bench;
    // Leaves an ID and a password behind, so the row that keeps nothing has something to clear
    // away.
    QVERIFY(bench.logIn(true)); // an earlier one
    QVERIFY(bench.logIn(autoLogin, saveID));
    QCOMPARE(document("StoreProperty"), file);
    QCOMPARE(!keptPassword().isEmpty(), autoLogin);
    MarketManager next;
    QCOMPARE(bench.logsInAutomatically(next), autoLogin);
    // The typed ID comes back without the 82 that stands before it in the file.
    QCOMPARE(next.typedId(), autoLogin || saveID ? MarketServer::Member : "");

    bench.market->logout();
    QVERIFY(!bench.market->isLogin());
    // A logout empties the file in each case, but an ID that was to be saved stays in this manager
    // for the next login.
    QCOMPARE(!bench.market->ID().isEmpty(), saveID);
    QCOMPARE(document("StoreProperty"), "|N||N");
    QVERIFY(keptPassword().isEmpty());
}

void tst_MarketManager::savedIdWithABar()
{
    MarketBench bench;
    // The bar also parts the fields of the file, and this password looks like two of its marks;
    // neither may shift what is read back.
    const QString id = "a|b@example.com", password = "Y|N";
    const MarketEnrolment bo{.loginId = id, .password = password, .escapedName = "Bo"};
    QVERIFY(bench.reply([&](auto &load, auto &answer) { bench.market->enrollUser(load, bo, answer); }).isYes());
    QVERIFY(!bench.logIn(id, password, true, true));
    MarketManager next;
    QCOMPARE(next.typedId(), id);
    QVERIFY(bench.logsInAutomatically(next));
}

void tst_MarketManager::olderFileLosesItsPassword()
{
    MarketBench bench;
    // Files of the older form carry the scrambled password as their third field.
    const QByteArray password = MarketQuery::marketScramble(MarketServer::Password).toUtf8();
    FileLib::makeFile(FileLib::getDocumentsDirectory() + "/StoreProperty", "82ann@example.com|Y|" + password + "|Y");
    MarketManager first;
    QVERIFY(bench.logsInAutomatically(first));
    QCOMPARE(document("StoreProperty"), "82ann@example.com|Y||Y");
    // The file holds no password any more, so this second start can log in only with the one moved
    // to the keychain.
    MarketManager next;
    QVERIFY(bench.logsInAutomatically(next));
}

void tst_MarketManager::failedLoginKeepsNothing()
{
    MarketBench bench;
    // The market's own word comes back for a refusal, and an empty text when no answer came at
    // all. Both count as faults.
    QCOMPARE(bench.logIn(MarketServer::Member, "wrong", true, true), QString("fail"));
    bench.server.die();
    QCOMPARE(bench.logIn(MarketServer::Member, MarketServer::Password, true, true), QString(""));
    QVERIFY(!bench.market->isLogin());
    QVERIFY(bench.market->ID().isEmpty());
    QVERIFY(document("StoreProperty").isEmpty());
}

void tst_MarketManager::refusedLoginIsNotRepeated()
{
    MarketBench bench;
    QVERIFY(bench.logIn(true));
    MarketManager next;
    bench.server.die(); // what has not reached the market may go out again
    QVERIFY(!bench.logsInAutomatically(next));
    bench.server.revive();
    bench.server.spoil("sn=li&", "fail");
    // Forgets the requests so far, so the count below covers the three tries alone.
    bench.server.forget();
    for (int page = 0; page < 3; ++page)
        QVERIFY(!bench.logsInAutomatically(next));
    // The first try is refused and the manager remembers it; the other two fail without asking the
    // market.
    QCOMPARE(bench.server.requests().size(), 1);
}

void tst_MarketManager::logHoldsNoSecret()
{
    MarketBench bench;
    FileLib::makeFile(FileLib::getDocumentsDirectory() + "/log.txt");
    QVERIFY(bench.logIn(true));
    QVERIFY(!bench.download(MarketServer::Hello).isEmpty());
    // A request that fails may be logged in another way than one that succeeds, so one of each is
    // made before the log is searched.
    bench.server.die();
    QVERIFY(!bench.logIn());
    const QString log = document("log.txt");
    // Shows that something was logged; an empty log would pass the search below and prove nothing.
    QVERIFY(log.contains("Download URL"));
    // The password is looked for both as typed and as sent, and sn= would give away a logged
    // request address.
    for (const QString &secret :
         {MarketServer::Password, MarketQuery::marketScramble(MarketServer::Password), QString("sn=")})
        QVERIFY2(!log.contains(secret), qPrintable(secret));
}

void tst_MarketManager::pictures()
{
    MarketBench bench;
    const MarketManager &market = *bench.market;
    const auto app = bench.loaded<MarketAppInfo>([&](auto &load, auto &a) { market.getAppScreenShot(load, a); },
                                                 bench.details(MarketServer::Hello));
    QCOMPARE(app.arScreenShotUrl, QStringList({"hello-shot1.png", "hello-shot2.png"}));
    const auto screenShot = [&](int index) {
        return bench.loaded<QImage>([&](auto &load, auto &shown) {
            market.getAppScreenShotImage(load, app, index, [&](const QImage &image) { shown = image; });
        });
    };
    const auto banner = [&] {
        return bench.loaded<QImage>([&](auto &load, auto &shown) {
            market.getMarketBannerImage(load, [&](const QImage &image) { shown = image; });
        });
    };
    const QImage none = plat::Bundle::image("store_noscreenshot"), shot = screenShot(0);
    QVERIFY(!none.isNull() && !shot.isNull() && shot != none);

    bench.server.forget();
    // There are two shots, so index 2 lies behind the last one and gives the bundled picture
    // without a request.
    QCOMPARE(screenShot(2), none);
    QVERIFY(!banner().isNull());
    // Without a licence code the banner did not come from the market either.
    QVERIFY(bench.server.requests().isEmpty());

    bench.market->setCustomerLicenseString("C7");
    const QImage own = banner();
    // The banner of a licence has to be fetched, so with the server dead the same call falls back
    // to another picture, and never to a null one.
    bench.server.die();
    const QImage placeholder = banner();
    QVERIFY(!own.isNull() && !placeholder.isNull() && own != placeholder);
}

static const TestCase s_case = testCase<tst_MarketManager>();

#include "tst_MarketManager.moc"
