#include "engine/app/AppManager.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "foundation/io/FileLib.h"
#include "host/LoginDialogView.h"
#include "host/UserLoginManager.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Calls.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/Table.h"
#include "support/Bench.h"
#include "support/OpenApp.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"

#include <QDir>
#include <QJsonArray>
#include <QTest>

// A user logs in at an app server.
class tst_UserLoginManager : public QObject
{
    Q_OBJECT

private slots:
    void succeeds_data();
    void succeeds();
    void fails_data();
    void fails();
    void departments_data();
    void departments();
    void choosesDepartment();
    void waitsBelowAPrivateScreen();
    void requestAfterARest();
    void requestToARemovedDatabase();
};

namespace {

constexpr const char *sales = "10$Sales$SALES$K1$6$dbo";
constexpr const char *store = "20$Store$STORE$K2$6$dbo";

struct Login
{
    explicit Login(const QJsonArray &departments = {}, const QString &present = {}, bool isMultiDb = false)
    {
        plat::Controller::setRoot(std::make_shared<OpenApp>(app));
        const QString folder = AppManager::getAppsPath() + "/a/res/raw";
        QDir().mkpath(folder);
        FileLib::makeFile(folder + "/project_properties",
                          QByteArray("com.tarnwick.vkandroid.project.multidb=") + (isMultiDb ? "1" : "0"));
        app->loadApp("a");
        app->setServerUri(server.url());
        if (!present.isEmpty())
            app->setDataSourceInfo(1, app->makeDataSourceInfo(present, 1));
        const auto answer = [departments](const TestServer::Request &request) -> TestServer::Reply {
            if (request.value("password").isNull())
                return "7\n";
            const QJsonObject user{{"userId", "kim"}, {"docLevel", 5}};
            return TestServer::Reply(QJsonObject{{"RESULT_CODE", "1000"}, {"USER", user}, {"DEPARTMENTS", departments}})
                .with("Jsessionid", "S1");
        };
        server.on("/Login.do", answer);
        server.on("/ups/Login.do", answer);
        server.on("/GlobalInfoService.do", "rate=3\nplace=a=b");
        server.on("/ups/PortalGlobalInfoService.do", "rate=3\nplace=a=b");
    }
    ~Login() { plat::Controller::setRoot(nullptr); }
    bool run() { return manager.login("kim & co", "se+cret"); }
    QString database(int index) const
    {
        const DataSourceInfo *source = app->getDataSourceInfoWithDBIndex(index);
        return source ? source->dbName() : "";
    }

    plat::Bench bench;
    TestServer server;
    std::shared_ptr<AppSetting> app = std::make_shared<AppSetting>();
    UserLoginManager manager{app};
};

} // namespace

void tst_UserLoginManager::succeeds_data()
{
    QTest::addColumn<bool>("isJson");
    QTest::addColumn<QString>("path");
    QTest::newRow("JSON server") << true << "/Login.do";
    QTest::newRow("other server") << false << "/ups/Login.do";
}

void tst_UserLoginManager::succeeds()
{
    QFETCH(bool, isJson);
    QFETCH(QString, path);
    Login login({}, sales);
    login.app->setIsJSONServer(isJson);
    QVERIFY(login.run());
    const TestServer::Request request = login.server.requests(path).last();
    QCOMPARE(request.value("userid"), "kim & co");
    QCOMPARE(QByteArray::fromBase64(request.value("password").toLatin1()), "tb,dubs"); // each letter XOR 7
    QCOMPARE(request.value("depcode"), "10");
    QCOMPARE(login.app->getJsessionid(), "S1");
    QCOMPARE(login.app->loggedinUserData().userId, "kim");
    QCOMPARE(login.app->loggedinUserData().docLevel, "5");
    QCOMPARE(login.app->globalInfo()->lookupGlobalInfo("PLACE"), "a=b");
    QCOMPARE(login.database(1), "SALES");
}

void tst_UserLoginManager::fails_data()
{
    QTest::addColumn<QString>("key");
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("message");
    const QString usual = "로그인하지 못했습니다.";
    QTest::newRow("refused") << "7"
                             << R"({"RESULT_CODE": "2000", "RESULT_MSG": "Unknown user"})"
                             << "Unknown user";
    QTest::newRow("refused without a word") << "7"
                                            << R"({"RESULT_CODE": "0000"})" << usual;
    QTest::newRow("an error page in place of the answer") << "7"
                                                          << "<html>Down</html>" << usual;
    QTest::newRow("an error page in place of the key") << "<html>Down</html>"
                                                       << R"({"RESULT_CODE": "1000"})" << usual;
    QTest::newRow("a server that is down") << ""
                                           << ""
                                           << "서버에 연결할 수 없습니다.";
}

void tst_UserLoginManager::fails()
{
    QFETCH(QString, key);
    QFETCH(QString, reply);
    QFETCH(QString, message);
    Login login({}, sales);
    login.app->setJsessionid("before");
    login.server.on("/ups/Login.do", [=](const TestServer::Request &request) -> TestServer::Reply {
        if (key.isEmpty())
            return TestServer::Reply::failure(503);
        return request.value("password").isNull() ? key : reply;
    });
    QVERIFY(!login.run());
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, message);
    QCOMPARE(login.app->getJsessionid(), "before");
    QCOMPARE(login.server.requests().size(), key == "7" ? 2 : 1); // no key, no password
}

void tst_UserLoginManager::departments_data()
{
    QTest::addColumn<bool>("isMultiDb");
    QTest::addColumn<QString>("present");
    QTest::addColumn<QJsonArray>("departments");
    QTest::addColumn<QStringList>("databases"); // 1 and 2 afterwards
    QTest::newRow("none: nothing changes") << false << QString(sales) << QJsonArray{} << QStringList{"SALES", ""};
    QTest::newRow("the same code") << false << "20$$$$6$" << QJsonArray{sales, store} << QStringList{"STORE", ""};
    QTest::newRow("the only one") << false << QString(sales) << QJsonArray{store} << QStringList{"STORE", ""};
    QTest::newRow("the only one is damaged")
        << false << QString(sales) << QJsonArray{"20$Store"} << QStringList{"SALES", ""};
    QTest::newRow("all of them") << true << QString(sales) << QJsonArray{store, sales} << QStringList{"STORE", "SALES"};
}

void tst_UserLoginManager::departments()
{
    QFETCH(bool, isMultiDb);
    QFETCH(QString, present);
    QFETCH(QJsonArray, departments);
    QFETCH(QStringList, databases);
    Login login(departments, present, isMultiDb);
    QVERIFY(login.run());
    QCOMPARE(QStringList({login.database(1), login.database(2)}), databases);
}

void tst_UserLoginManager::choosesDepartment()
{
    Login login({sales, store}, "30$Office$OFFICE$K3$6$dbo");
    QVERIFY(login.run());
    bool isChosen = false;
    login.manager.whenDepartmentIsChosen([&] { isChosen = true; });
    login.bench.step(0.1);
    plat::pressBackKey();
    login.bench.step(0.5);
    QVERIFY(!isChosen);
    QCOMPARE(login.database(1), "OFFICE");

    plat::Table *table = viewIn<plat::Table>(&login.bench.screen());
    QVERIFY(table);
    login.bench.tap(table->cellAt(1));
    login.bench.step(0.5);
    QVERIFY(isChosen);
    QCOMPARE(login.database(1), "STORE");
}

// A password that is meant for the store, or for another service, must not go to the app's server.
void tst_UserLoginManager::waitsBelowAPrivateScreen()
{
    struct Store : plat::Controller
    {
        bool isPrivate() const override { return true; }
    };
    Login login;
    const auto store = std::make_shared<Store>();
    plat::Controller::root()->present(store, true);
    login.bench.step(1);
    login.manager.showLoginDialog([](const auto &) {});
    QVERIFY(!viewIn<LoginDialogView>(store->view()));
    QVERIFY(viewIn<LoginDialogView>(plat::Controller::root()->view()));
    QVERIFY(!plat::TextBox::focused());
}

// The request finds that the session has ended, and a new login changes the data source that the request uses.
void tst_UserLoginManager::requestAfterARest()
{
    Login login({sales}, sales);
    login.server.on("/ups/WebQueryService.do", "<Response><Result>1</Result></Response>");
    login.app->setJsessionid("S0");
    plat::Calls calls;
    calls.hear("needUserLogin", [&](const QVariantMap &) { login.run(); });
    DataSourceInfo &source = *login.app->getDataSourceInfoWithDBIndex(1);
    const auto session = [&] {
        DbHandler(login.app.get()).execute("UPDATE T SET A = 1", source, RequestInfo());
        return login.server.last().value("jsessionid");
    };
    QCOMPARE(session(), "S0");
    source.startTrans();
    login.bench.step(601);
    QCOMPARE(session(), "S1");
    QCOMPARE(login.app->getDataSourceInfoWithDBIndex(1)->getTransactionStatus(), int(TransactionX::Started));
}

// The new login no longer lists the database that the request is on its way to.
void tst_UserLoginManager::requestToARemovedDatabase()
{
    Login login({sales}, sales, true);
    login.server.on("/ups/WebQueryService.do", "<Response><Result>1</Result></Response>");
    login.app->setDataSourceInfo(2, login.app->makeDataSourceInfo(store, 2));
    plat::Calls calls;
    calls.hear("needUserLogin", [&](const QVariantMap &) { login.run(); });
    const auto write = [&] {
        DataSourceInfo &source = *login.app->getDataSourceInfoWithDBIndex(2);
        DbHandler(login.app.get()).execute("UPDATE T SET A = 1", source, RequestInfo());
    };
    write();
    login.bench.step(601);
    write();
    QVERIFY(login.server.last().body.contains("K2"));
    QVERIFY(!login.app->getDataSourceInfoWithDBIndex(2));
}

static const TestCase s_case = testCase<tst_UserLoginManager>();

#include "tst_UserLoginManager.moc"
