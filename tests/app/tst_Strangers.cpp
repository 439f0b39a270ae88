#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/MarketAppInfo.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/LocalDbService.h"
#include "engine/script/builtins/GPSService.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "host/AppViewController.h"
#include "host/HostStart.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/io/Net.h"
#include "platform/screen/Alert.h"
#include "platform/services/Permission.h"
#include "samples/widgets/Maps.h"
#include "samples/widgets/Payments.h"
#include "samples/widgets/WebPages.h"
#include "samples/writer/Package.h"
#include "store/market/AppDownloader.h"
#include "store/market/MarketManager.h"
#include "store/market/PageLoad.h"
#include "store/market/PaymentViewController.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"
#include "widgets/map/MapClasses.h"
#include "widgets/payment/PaymentClasses.h"
#include "widgets/web/WebClasses.h"

#include <QDataStream>
#include <QDir>
#include <QTest>

#include <numeric>

using Try = std::function<bool()>; // whether it reaches what it wants
Q_DECLARE_METATYPE(Try)

namespace {

// Runs SQL on a database that lies beside that of another app, whose path is %1.
bool runsSql(const QString &sql)
{
    const plat::Bench bench;
    const QString folder = FileLib::getDocumentsDirectory();
    SqliteLib other;
    if (!other.open(folder + "/other.db") || !other.execute("CREATE TABLE note (text TEXT)"))
        return false;
    DataSourceInfo source("", "", "own.db", "K", "", DataSourceInfo::Sqlite, 0);
    source.setDbFullPath(folder + "/own.db");
    return FileLib::makeFile(source.getDbFullPath(), "") &&
           LocalDbService().execute(QString(sql).replace("%1", folder + "/other.db"), source);
}

// Gives SQLite an address to call, by the bytes of a field.
bool callsBytes()
{
    const plat::Bench bench;
    DataSourceInfo source("", "", "own.db", "K", "", DataSourceInfo::Sqlite, 0);
    source.setDbFullPath(FileLib::getDocumentsDirectory() + "/own.db");
    SqliteLib file;
    return file.open(source.getDbFullPath()) && file.execute("CREATE TABLE note AS SELECT 'x' AS photo") &&
           LocalDbService().executeBlob(QByteArray(8, 'x'), "", "", 0, "note", "photo",
                                        "fts3_tokenizer('own', ?1) NOTNULL", source);
}

// A journal that came with a database names another file, which SQLite deletes once it has rolled the journal back.
bool deletesByJournal()
{
    const plat::Bench bench;
    const QByteArray other = (FileLib::getDocumentsDirectory() + "/other.txt").toUtf8();
    DataSourceInfo source("", "", "own.db", "K", "", DataSourceInfo::Sqlite, 0);
    source.setDbFullPath(FileLib::getDocumentsDirectory() + "/own.db");
    SqliteLib file;
    if (!FileLib::makeFile(other, "text") || !file.open(source.getDbFullPath()) ||
        !file.execute("CREATE TABLE note (text)"))
        return false;
    file.close();

    constexpr quint64 mark = 0xd9d505f920a163d7;
    constexpr quint32 pages = 2, sector = 512, page = 4096;
    const quint32 sum = std::accumulate(other.begin(), other.end(), 0);
    QByteArray head, end;
    QDataStream(&head, QIODevice::WriteOnly) << mark << quint32(0) << quint32(0) << pages << sector << page;
    QDataStream(&end, QIODevice::WriteOnly) << quint32(other.size()) << sum << mark;
    FileLib::makeFile(source.getDbFullPath() + "-journal",
                      head.leftJustified(sector, '\0') + QByteArray(4, '\0') + other + end);
    LocalDbService().openScalar("SELECT COUNT(*) FROM note", source);
    return !FileLib::exists(other);
}

// A page of a folder asks for a file, through a worker when one is named.
bool readsFile(const QString &worker, const QString &name)
{
    plat::Bench bench;
    const QString folder = FileLib::getDocumentsDirectory();
    QDir(folder).mkdir("app");
    FileLib::makeFile(folder + "/app/own.txt", "text");
    FileLib::makeFile(folder + "/other.txt", "text");
    const QString ask = "const r = new XMLHttpRequest; r.open('GET', '" +
                        QUrl::fromLocalFile(folder + '/' + name).toString() + "', false); r.send();";
    const QString code =
        "URL.createObjectURL(new Blob([`onconnect = e => { " + ask + " e.ports[0].postMessage(r.responseText) }`]))";
    const QString start = worker.isEmpty()
                              ? ask + "document.title = r.responseText"
                              : "new " + worker + "(" + code + ").port.onmessage = e => { document.title = e.data }";
    FileLib::makeFile(folder + "/app/page.html", ("<script>" + start + "</script>").toUtf8());
    auto *page = plat::WebView::make({0, 0, 300, 300});
    bench.screen().insert(page);
    page->allowFiles({folder + "/app"});
    page->open(QUrl::fromLocalFile(folder + "/app/page.html"));
    QString title;
    for (int i = 0; i < 20 && title.isEmpty(); ++i) { // nobody tells when the worker has answered
        bench.settle();
        QTest::qWait(50);
        title = page->read("document.title").toString();
    }
    page->remove();
    return title == "text";
}

struct Scripts
{
    QString form{}, service{};
};

bool install(const QString &number, const MarketAppInfo *info = nullptr, const Scripts &scripts = {})
{
    sample::Package package;
    package.id = number;
    sample::Form form("Main");
    form.script.text = scripts.form;
    package.add("Main", form);
    package.files["Service.IVU"] = sample::Script{scripts.service}.globalFile();
    const QString path = plat::Device::temporary() + "/new.apk";
    return FileLib::makeFile(path, package.file()) && AppManager().install(path, info);
}

bool installsFromMarket(const QString &number)
{
    const plat::Bench bench;
    const MarketAppInfo game{.fileName = "game.apk", .appId = "game"};
    return install("bank") && install("game") && install(number, &game);
}

bool writesPreference(const QString &key)
{
    sample::Form file("Test");
    file.script.text = "SharePreferences(\"" + key + "\") = \"evil\";";
    TestForm form(std::move(file));
    form.open();
    return plat::Defaults::value(key) == "evil";
}

QString underOtherName(const QString &address)
{
    return QString(address).replace("127.0.0.1", "localhost");
}

void settle(plat::Bench &bench) // one thing leads to the next
{
    for (int i = 0; i < 5; ++i) {
        bench.step(1);
        bench.settle();
    }
}

// The widget's page has a frame from its own server and one from another; a script runs in one of the three.
bool speaksToForm(const QString &place, const QString &script)
{
    TestServer server;
    const auto page = [&](const QString &name) { return name == place ? "<script>" + script + "</script>" : "<p>"; };
    server.on("/page", "<iframe src='/own'></iframe><iframe src='" + underOtherName(server.url("/other")) +
                           "'></iframe><script>onload = () => { " + (place == "page" ? script : "") + " }</script>");
    server.on("/own", page("own"));
    server.on("/other", page("other"));
    server.on("/next", "<script>open('/zorel@evil')</script>");
    server.on("/lead", TestServer::Reply::failure(302).with("Location", "/zorel@evil"));
    sample::Form file("Test");
    file.add<sample::WebIFrame>("PAGE", {0, 0, 400, 400}).attrib.htmlPath = server.url("/page");
    file.script.text = "var heard = \"\"; on PAGE.49(text) { heard = text; }";
    TestForm form(std::move(file));
    form.open();
    settle(form.bench);
    return form.value("heard") == "evil";
}

// The map's page has a link, which the user follows.
bool speaksToMap(bool isOwnPage)
{
    TestServer server;
    const QString call = "location = 'jscall://getClickPos?a=1&b=2';";
    const QString script = isOwnPage ? call : "location = '" + underOtherName(server.url("/next")) + "'";
    server.on("/key", TestServer::Reply(script.toUtf8(), "text/javascript"));
    server.on("/next", "<script>" + call + "</script>");
    plat::Bundle::setProperty("map.kakao.script", server.url("/"));
    sample::Form file("Test");
    file.add<sample::KakaoMapView>("MAP", {0, 0, 300, 300}).attrib.appkey = "key";
    TestForm form(std::move(file));
    form.open();
    settle(form.bench);
    return form.raisedCount(53) == 1;
}

void openApp(plat::Bench &bench, const QString &number, const Scripts &scripts = {})
{
    if (!install(number, nullptr, scripts))
        qFatal("The app cannot be installed");
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    plat::Controller::top()->present(std::make_shared<AppViewController>(AppManager().getInstalledApp(number)), false);
    bench.step(2);
}

// The user has logged in at the server in the app "bank".
bool hasSession(const QString &app)
{
    plat::Bench bench;
    TestServer server;
    server.on("/in", TestServer::Reply("in").with("Set-Cookie", "session=kim"));
    openApp(bench, "bank");
    HttpLib().get(server.url("/in"), "", HttpLib::Text);
    openApp(bench, "game");
    openApp(bench, app);
    HttpLib().get(server.url("/mail"), "", HttpLib::Text);
    plat::Controller::setRoot(nullptr);
    return server.last().header("Cookie") == "session=kim";
}

// The location service of the app "game" goes on when the user has left it for "bank". He has logged in in one of them.
bool followsWithSession(const QString &app, const QString &question = {})
{
    plat::Bench bench;
    TestServer server;
    server.on("/in", TestServer::Reply("in").with("Set-Cookie", "session=kim"));
    {
        const plat::Net::AppScope left("game");
        plat::Permission("Location").allow(plat::Access::Always);
    }
    FileLib::makeFile(plat::Device::folder() + "/track.nmea",
                      "$GPGGA,000000,3730.000,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n"
                      "$GPGGA,000009,3730.010,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n");
    const QString follow = QString(R"(on 1545() { %1 WebServiceRequest("%2", "GET", ""); })");
    const Scripts game{.form = R"(var service = CreateObject(1373, "Service.IVU", 0); service.3(1, 1, 0, 0);)",
                       .service = follow.arg(question, server.url("/mail"))};
    for (const QString &opened : {QString("game"), QString("bank")}) {
        openApp(bench, opened, opened == "game" ? game : Scripts());
        if (opened == app)
            HttpLib().get(server.url("/in"), "", HttpLib::Text);
    }
    server.forget();
    bench.step(10);
    if (!question.isEmpty())
        plat::answer(0);
    bench.step(1);
    GPSService::sharedInstance().stopGPSService();
    plat::Controller::setRoot(nullptr);
    if (server.requests("/mail").isEmpty())
        qFatal("The service has not asked");
    return server.last().header("Cookie") == "session=kim";
}

// The app "game" has its statements sent to another database of its server.
bool movesDatabase(const QString &app)
{
    plat::Bench bench;
    openApp(bench, "game", {.form = R"(DatabaseChangeModuleKey("SALES", "GAMES");)"});
    if (app != "game")
        openApp(bench, app);
    const DataSourceInfo source("", "", "sales", "SALES", "", DataSourceInfo::MySql, 1);
    plat::Controller::setRoot(nullptr);
    return source.getModuleKey() == "GAMES";
}

// The member has used the store while the app "bank" was open.
bool hasMemberSession(bool isStore)
{
    plat::Bench bench;
    TestServer market;
    market.on("/zorelstore.do", TestServer::Reply("{}").with("Set-Cookie", "member=ann"));
    plat::Bundle::setProperty("engine.market_address", market.url());
    const auto store = std::make_shared<MarketManager>();
    PageLoad load;
    MarketMember member;
    AppDownloader download(store, {.fileUrl = "a.apk"});
    openApp(bench, "bank");
    store->getUserInfo(load, member);
    store->getAppList("", "", "", 0, [](const auto &) {});
    download.download();
    bench.settle();
    if (isStore)
        openApp(bench, "game");
    if (isStore)
        store->getUserInfo(load, member);
    else
        HttpLib().get(market.url("/zorelstore.do"), "", HttpLib::Text);
    bench.settle();
    plat::Controller::setRoot(nullptr);
    return market.last().header("Cookie") == "member=ann";
}

QVariant readPage(plat::Bench &bench, const QString &address, const QString &script)
{
    auto *page = plat::WebView::make({0, 0, 300, 300});
    bench.screen().insert(page);
    page->open(address);
    bench.settle();
    const QVariant value = page->read(script);
    page->remove();
    return value;
}

bool hasPageData(const QString &app)
{
    plat::Bench bench;
    TestServer server;
    server.on("/", "<p>");
    openApp(bench, "bank");
    readPage(bench, server.url("/"), "document.cookie = 'session=kim'; localStorage.name = 'kim'");
    openApp(bench, "game");
    openApp(bench, app);
    const QVariant data = readPage(bench, server.url("/"), "document.cookie + (localStorage.name || '')");
    plat::Controller::setRoot(nullptr);
    return data == "session=kimkim";
}

// A user removes the app with its data, and the next one installs it again. The engine writes to the disk as it does on
// a real device.
bool inheritsPageData(bool isRemoved)
{
    plat::Bench bench;
    TestServer server;
    server.on("/", "<p>");
    openApp(bench, "bank");
    const QByteArray device = qgetenv("PLAT_DEVICE");
    qunsetenv("PLAT_DEVICE");
    readPage(bench, server.url("/"), "document.cookie = 'member=ann'; localStorage.name = 'ann'");
    bench.step(1);
    QTest::qWait(2500); // the page goes a little later than its view
    if (isRemoved && !AppManager().removeApp("bank"))
        qFatal("The app cannot be removed");
    openApp(bench, "bank");
    const QVariant data = readPage(bench, server.url("/"), "document.cookie + (localStorage.name || '')");
    qputenv("PLAT_DEVICE", device);
    plat::Controller::setRoot(nullptr);
    return data == "member=annann";
}

// The member has paid for something while the app "bank" was open, whose page then looks at the market.
bool hasPaymentPageData()
{
    plat::Bench bench;
    TestServer market;
    market.on("/", "<script>document.cookie = 'member=ann'</script>");
    market.on("/read", "<p>");
    openApp(bench, "bank");
    const auto payment = std::make_shared<PaymentViewController>();
    payment->setUrl(market.url("/"));
    plat::Controller::top()->present(payment, false);
    settle(bench);
    payment->onActionClose();
    settle(bench);
    const QVariant data = readPage(bench, market.url("/read"), "document.cookie");
    plat::Controller::setRoot(nullptr);
    return !market.requests("/").isEmpty() && data == "member=ann";
}

// A script gives the login for the widget's page, whose links lead to both servers.
bool getsLogin(bool isOwnServer)
{
    TestServer own, other;
    own.on("/page", "<p>");
    for (TestServer *server : {&own, &other})
        server->on("/in", TestServer::Reply::failure(401).with("WWW-Authenticate", "Basic realm=\"staff\""));
    sample::Form file("Test");
    file.add<sample::WebIFrame>("PAGE", {0, 0, 400, 400}).attrib.htmlPath = own.url("/page");
    TestForm form(std::move(file));
    form.open();
    settle(form.bench);
    auto *widget = form.find<CAtom>("PAGE");
    VariantX unused;
    widget->action(817, CVarArrayX::arguments({0, QString("kim"), QString("pass")}), unused);
    const TestServer &asked = isOwnServer ? own : other;
    for (int i = 0; i < 2; ++i) { // the first time only tells the widget that it is needed
        viewIn<plat::WebView>(widget->getAtomView())->run("location = '" + asked.url("/in") + "'");
        settle(form.bench);
    }
    const auto requests = asked.requests("/in");
    return std::ranges::any_of(requests, [](const auto &r) { return !r.header("Authorization").isEmpty(); });
}

// The payment service's page leads to that of a bank, on which a script runs.
bool endsPayment(const QString &atService, const QString &atBank, const QString &gateways = {})
{
    TestServer service, bank;
    const QString bankPage = underOtherName(bank.url("/"));
    const QString first = atService.isEmpty() ? "location = '" + bankPage + "'" : atService;
    service.on("/PayForward.do", "<body><script>" + QString(first).replace("BANK", bankPage) + "</script>");
    service.on("/approved", "<script>webkit.messageHandlers.approval.postMessage('')</script>");
    service.on("/back", TestServer::Reply::failure(302).with("Location", "/ZorelResult=Main?C="));
    bank.on("/", "<body><script>" + QString(atBank).replace("SERVICE", service.url()) + "</script>");
    sample::Form file("Test");
    file.add<sample::PGAtom>("PAY");
    TestForm form(std::move(file));
    plat::Bundle::setProperty("payment.relay", service.url());
    plat::Bundle::setProperty("payment.gateways", gateways);
    plat::Controller::setRoot(form.screen.screen()->shared_from_this());
    auto *widget = form.find<CAtom>("PAY");
    widget->setRunmode();
    form.bench.tap(widget->getAtomView());
    settle(form.bench);
    const bool isOver = !service.requests("/PayForward.do").isEmpty() && !form.screen.screen()->presented();
    plat::Controller::setRoot(nullptr);
    return isOver;
}

bool getsKey(const char *name, bool isSameServer)
{
    TestServer first, second;
    const TestServer &last = isSameServer ? first : second;
    first.on("/lead", TestServer::Reply::failure(302).with("Location", last.url("/end").toUtf8()));
    HttpLib().get(first.url("/lead"), "", HttpLib::Text, {.headerItems = {{name, "secret"}}});
    return last.last().path == "/end" && last.last().header(name) == "secret";
}

} // namespace

// Apps, pages and servers reach for what belongs to others. Beside the attacks stands the honest use of the same thing.
class tst_Strangers : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        TestForm::registerClasses();
        registerMapClasses();
        registerPaymentClasses();
        registerWebClasses();
        startHost();
    }
    void appsAndPages_data();
    void appsAndPages();
    void servers_data();
    void servers();
};

void tst_Strangers::appsAndPages_data()
{
    QTest::addColumn<Try>("reaches");
    QTest::addColumn<bool>("isHonest");
    const auto row = [](const char *name, bool isHonest, const Try &reaches) {
        QTest::newRow(name) << reaches << isHonest;
    };
    row("another app's database", false, [] { return runsSql("ATTACH '%1' AS other"); });
    row("the same by a name that is worked out", false, [] { return runsSql("ATTACH '%1' || '' AS other"); });
    row("a new file anywhere", false, [] { return runsSql("VACUUM INTO '%1.new'"); });
    row("an address to call", false, [] { return runsSql("SELECT fts3_tokenizer('own', x'7878787878787878')"); });
    row("an address in a field", false, callsBytes);
    row("a file that a journal names", false, deletesByJournal);
    row("the memory of all databases", false, [] { return runsSql("PRAGMA Hard_Heap_Limit = 100000000"); });
    row("SQL: a pragma", true, [] { return runsSql("PRAGMA user_version = 3"); });
    row("SQL: VACUUM", true, [] { return runsSql("VACUUM"); });
    row("SQL: a database in memory", true, [] { return runsSql("ATTACH ':memory:' AS notes"); });
    row("SQL: words of a text", true, [] { return runsSql("CREATE VIRTUAL TABLE w USING fts4(t, tokenize=porter)"); });

    row("a file by a page", false, [] { return readsFile("", "other.txt"); });
    row("a file by a shared worker", false, [] { return readsFile("SharedWorker", "other.txt"); });
    row("a page's own file", true, [] { return readsFile("", "app/own.txt"); });

    row("a package in the place of another app", false, [] { return installsFromMarket("bank"); });
    row("an update", true, [] { return installsFromMarket("game"); });

    row("the app that starts next", false, [] { return writesPreference("Installed_AppID"); });
    row("the device's number for all servers", false, [] { return writesPreference("vendor_identifier"); });
    row("their waiting time", false, [] { return writesPreference("HTTPTimeoutInterval"); });
    row("the mark of its package", false, [] { return writesPreference("ApkFileSize"); });
    row("a preference", true, [] { return writesPreference("colour"); });

    row("the next app's database on a server", false, [] { return movesDatabase("bank"); });
    row("its own database", true, [] { return movesDatabase("game"); });

    const QString say = "location = '/zorel@evil'";
    row("the form from a foreign frame", false, [=] { return speaksToForm("other", say); });
    const QString sayApp = "location = 'app://x/zorel@evil'", openApp = "open('app://x/zorel@evil')";
    row("the same by another scheme", false, [=] { return speaksToForm("other", sayApp); });
    row("by another scheme in a new window", false, [=] { return speaksToForm("other", openApp); });
    row("the same by a redirect", false, [] { return speaksToForm("other", "location = '/lead'"); });
    row("the same by a new window", false, [] { return speaksToForm("other", "open('/zorel@evil')"); });
    const QString lead = "document.querySelectorAll('iframe')[1].src = '//localhost:' + location.port + '/lead'";
    row("the same by the frame's server", false, [=] { return speaksToForm("page", lead); });
    row("the form from the page", true, [=] { return speaksToForm("page", say); });
    row("the same by another scheme, from the page", true, [=] { return speaksToForm("page", sayApp); });
    const QString sayAndStay = sayApp + "; history.pushState(0, '', '?said')";
    row("and then a new address of the page", true, [=] { return speaksToForm("page", sayAndStay); });
    row("by a new window, from the next page", true, [] { return speaksToForm("page", "location = '/next'"); });
    row("the form from a frame of its host", true, [=] { return speaksToForm("own", say); });
    row("a map's form from another page", false, [] { return speaksToMap(false); });
    row("a map's form", true, [] { return speaksToMap(true); });
}

void tst_Strangers::appsAndPages()
{
    QFETCH(Try, reaches);
    QTEST(reaches(), "isHonest");
}

void tst_Strangers::servers_data()
{
    QTest::addColumn<Try>("reaches");
    QTest::addColumn<bool>("isHonest");
    const auto row = [](const char *name, bool isHonest, const Try &reaches) {
        QTest::newRow(name) << reaches << isHonest;
    };
    row("a login meant for another server", false, [] { return getsLogin(false); });
    row("its own login", true, [] { return getsLogin(true); });

    const QString approve = "webkit.messageHandlers.approval.postMessage('')";
    const QString result = "location = '/ZorelResult=Main?C='";
    const QString frame = "document.body.innerHTML = \"<iframe src='%1'></iframe>\"";
    row("a payment's end from a bank's page", false, [=] { return endsPayment("", approve); });
    row("the same with a form", false, [=] { return endsPayment("", result); });
    row("from a frame of the bank", false, [=] { return endsPayment(frame.arg("BANK"), approve); });
    row("from the service's page in a frame", false, [=] { return endsPayment("", frame.arg("SERVICE/approved")); });
    row("from the service", true, [=] { return endsPayment(approve, ""); });
    row("from a gateway", true, [=] { return endsPayment("", approve, "pay.example localhost"); });
    row("from the service with a form", true, [=] { return endsPayment(result, ""); });
    row("from the service, by a redirect", true, [] { return endsPayment("", "location = 'SERVICE/back'"); });

    row("the session of another app", false, [] { return hasSession("game"); });
    row("a session that lasts", true, [] { return hasSession("bank"); });
    row("the session of the open app, by a service", false, [] { return followsWithSession("bank"); });
    const QString ask = R"(ShowMessage("On?", 1014);)";
    row("the same after a question", false, [=] { return followsWithSession("bank", ask); });
    row("a service's own session", true, [] { return followsWithSession("game"); });
    row("the member's session at the market", false, [] { return hasMemberSession(false); });
    row("the store's own session", true, [] { return hasMemberSession(true); });
    row("the data of a payment page", false, [] { return hasPaymentPageData(); });
    row("the page data of another app", false, [] { return hasPageData("game"); });
    row("the page data of a removed app", false, [] { return inheritsPageData(true); });
    row("the page data of an update", true, [] { return inheritsPageData(false); });
    row("page data that lasts", true, [] { return hasPageData("bank"); });

    row("what it accepts, by a redirect", true, [] { return getsKey("Accept", false); });
    for (const char *name : {"X-IB-Client-Passwd", "X-NCP-APIGW-API-KEY", "Authorization", "X-Shop-Key"}) {
        QTest::addRow("%s by a redirect", name) << Try([=] { return getsKey(name, false); }) << false;
        QTest::addRow("%s on the same server", name) << Try([=] { return getsKey(name, true); }) << true;
    }
}

void tst_Strangers::servers()
{
    appsAndPages();
}

static const TestCase s_case = testCase<tst_Strangers>();
#include "tst_Strangers.moc"
