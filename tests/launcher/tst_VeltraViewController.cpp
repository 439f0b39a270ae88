#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/roles/PaymentScreen.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "launcher/AppFileManagementView.h"
#include "launcher/LauncherParts.h"
#include "launcher/UpdateManager.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/Button.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/screen/Keys.h"
#include "samples/writer/Package.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QDir>
#include <QFile>
#include <QTest>

// What reaches the launcher from outside, and the lists that it shows to other parts.
class tst_VeltraViewController : public QObject
{
    Q_OBJECT

private slots:
    void paymentAddresses_data();
    void paymentAddresses();
    void otherScreensHearNothing();
    void settingsLeadBackToTheirTab();
    void carriedPackage();
    void fileList_data();
    void fileList();
    void updateDate();
};

namespace {

struct PaymentPage : plat::Controller, PaymentScreen
{
    void reloadWebpageURL(const QString &address) override { page = address; }
    void didRecievedZorelResult(const QString &text) override { result = text; }
    QString page, result;
};

} // namespace

void tst_VeltraViewController::paymentAddresses_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<QString>("page");
    QTest::addColumn<QString>("result");
    const QString back = "app://x/InipayMobile/mx_rreturn.jsp?url=";
    QTest::newRow("gateway") << back + "https://mobile.inicis.com/next?a=1"
                             << "https://mobile.inicis.com/next?a=1"
                             << "";
    QTest::newRow("a page with an address of its own") << back + "https://inicis.com/?returnurl=a"
                                                       << "https://inicis.com/?returnurl=a"
                                                       << "";
    QTest::newRow("escaped") << back + "https%3A%2F%2Finicis.com%2Fnext"
                             << "https://inicis.com/next"
                             << "";
    QTest::newRow("foreign host") << back + "https://evil.example/"
                                  << ""
                                  << "";
    QTest::newRow("host that ends alike") << back + "https://evilinicis.com/"
                                          << ""
                                          << "";
    QTest::newRow("host as a user's name") << back + "https://inicis.com@evil.example/"
                                           << ""
                                           << "";
    QTest::newRow("backslash") << back + "https://evil.example\\.inicis.com/"
                               << ""
                               << "";
    QTest::newRow("not encrypted") << back + "http://inicis.com/"
                                   << ""
                                   << "";
    QTest::newRow("no page") << back << ""
                             << "";
    QTest::newRow("result form") << "app://ZorelResult=Paid%3FC=A,B"
                                 << ""
                                 << "Paid?C=A,B";
    QTest::newRow("bank") << "app://ZorelResult=?bankpaycode=1%20"
                          << ""
                          << "bankpaycode=1%20";
    QTest::newRow("something else") << "app://hello"
                                    << ""
                                    << "";
}

void tst_VeltraViewController::paymentAddresses()
{
    QFETCH(QString, address);
    QFETCH(QString, page);
    QFETCH(QString, result);
    plat::Bench bench;
    const auto home = std::make_shared<VeltraViewController>();
    plat::Controller::setRoot(home);
    const auto payment = std::make_shared<PaymentPage>();
    home->present(payment, false);
    QCOMPARE(home->applicationOpenURL(address), !page.isEmpty());
    QCOMPARE(payment->page, page);
    QCOMPARE(payment->result, result);
    plat::Controller::setRoot(nullptr);
}

void tst_VeltraViewController::otherScreensHearNothing()
{
    plat::Bench bench;
    const auto home = std::make_shared<VeltraViewController>();
    plat::Controller::setRoot(home);
    QVERIFY(!home->applicationOpenURL("app://x/InipayMobile/mx_rreturn.jsp?url=https://inicis.com/"));
    QVERIFY(!home->applicationNotification("text"));
    plat::Controller::setRoot(nullptr);
}

void tst_VeltraViewController::settingsLeadBackToTheirTab()
{
    plat::Bench bench;
    LauncherParts::instance().makeBookSettings = [] { return std::make_shared<plat::Controller>(); };
    const auto home = std::make_shared<VeltraViewController>();
    plat::Controller::setRoot(home);
    auto *tab = static_cast<plat::Button *>(home->view()->tagged(home->TabBar)->tagged(home->Settings));
    bench.tap(tab);
    bench.tap(home->view(), home->mainArea().topLeft() + QPointF(100, 66)); // the one row of the list
    bench.step(1);
    QVERIFY(home->presented());
    home->dismiss(true);
    bench.step(1);
    QVERIFY(tab->isSelected());
    LauncherParts::instance() = {};
    plat::Controller::setRoot(nullptr);
}

// The package among the program's own files; tst_Program gives it one on the command line.
void tst_VeltraViewController::carriedPackage()
{
    plat::Bench bench;
    const QDir bundle(plat::Device::temporary());
    QVERIFY(bundle.mkpath("res"));
    plat::Bundle::setFolder(bundle.path());
    const auto versionAfterStart = [&](const QString &version) {
        const sample::Package package{.id = "shop", .version = version, .files = {{"Main.QPM", "x"}}};
        FileLib::makeFile(bundle.filePath("res/shop.apk"), package.file());
        plat::Controller::setRoot(std::make_shared<VeltraViewController>("", "shop.release.apk"));
        plat::Controller::setRoot(nullptr);
        const auto app = AppManager().getInstalledApp(plat::Defaults::value("Installed_AppID").toString());
        return app ? app->version() : "none";
    };
    const auto restore = qScopeGuard([] { plat::Bundle::setFolder({}); });
    QCOMPARE(versionAfterStart("1"), "1");
    QCOMPARE(versionAfterStart("1.0.1 of another size"), "1.0.1 of another size");

    // Where there is this file, its size alone tells of a new package.
    QVERIFY(FileLib::makeFile(bundle.filePath("res/ios_temp.apk"), "x"));
    QCOMPARE(versionAfterStart("2"), "2");
    QCOMPARE(versionAfterStart("2.0.1 of another size"), "2");
}

void tst_VeltraViewController::fileList_data()
{
    QTest::addColumn<QString>("filter");
    QTest::addColumn<QStringList>("files");
    QTest::newRow("all") << "" << QStringList{"a.csv", "b/c.CSV", "b/주문.txt"};
    QTest::newRow("by extension") << "CSV, png" << QStringList{"a.csv", "b/c.CSV"};
    QTest::newRow("none of that kind") << "pdf" << QStringList{};
}

void tst_VeltraViewController::fileList()
{
    QFETCH(QString, filter);
    QFETCH(QStringList, files);
    plat::Bench bench;
    const QDir folder(FileLib::getDocumentsDirectory() + "/files");
    QVERIFY(folder.mkpath("b") && folder.mkpath("devmode"));
    for (const char *name : {"a.csv", "b/c.CSV", "b/%EC%A3%BC%EB%AC%B8.txt", "devmode/x.csv", ".DS_Store"})
        QVERIFY(FileLib::makeFile(folder.filePath(name), "x"));
    QVERIFY(FileLib::makeFile(FileLib::getDocumentsDirectory() + "/secret.csv", "x"));
    QVERIFY(QFile::link("../secret.csv", folder.filePath("link.csv")));

    auto *list = bench.screen().add<AppFileManagementView>(QRectF(0, 0, 390, 800));
    QStringList picked;
    list->selectFilePath = [&](const QString &path) {
        picked << path;
        return picked.size() > 1; // the first time the list stays
    };
    list->setToolbarTitle("Files");
    list->setFileFilter(filter);
    list->makeFileList(folder.path());
    bench.step();
    QStringList shown = textsIn(list);
    shown.sort();
    QCOMPARE(shown, QStringList{"Files"} + files);
    if (files.isEmpty())
        return;
    const QPointF first(100, 60);
    bench.tap(list, first);
    bench.step(0.5);
    QCOMPARE(bench.screen().views().size(), 1u);
    bench.tap(list, first);
    bench.step(0.5);
    QCOMPARE(picked, QStringList({folder.filePath("a.csv"), folder.filePath("a.csv")}));
    QVERIFY(bench.screen().views().empty());

    bench.screen().add<AppFileManagementView>(QRectF(0, 0, 390, 800));
    plat::pressBackKey(); // else it would close the form behind the list
    bench.step(0.5);
    QVERIFY(bench.screen().views().empty());
}

void tst_VeltraViewController::updateDate()
{
    plat::Bench bench;
    QVERIFY(UpdateManager::updateAppUpdateCheckDate("O'Neil"));
    QVERIFY(UpdateManager::updateAppUpdateCheckDate("O'Neil"));
    SqliteLib db;
    QVERIFY(db.open(AppManager::getRegistryDatabasePath()));
    QCOMPARE(db.openRow("SELECT id, updatecheckdate, COUNT(*) FROM appupdatecheck"),
             QStringList({"O'Neil", "20240515", "1"}));
}

static const TestCase s_case = testCase<tst_VeltraViewController>();

#include "tst_VeltraViewController.moc"
