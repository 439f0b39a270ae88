#include "engine/app/AppInstaller.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/MarketAppInfo.h"
#include "engine/data/DataSourceInfo.h"
#include "foundation/FileLib.h"
#include "foundation/SqliteLib.h"
#include "samples/Package.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QDir>
#include <QFile>
#include <QTest>

// Packages become installed apps, and nothing else.
class tst_AppManager : public QObject
{
    Q_OBJECT

private slots:
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    void cleanup() { m_pBench.reset(); }
    void installs();
    void keepsTheUsersRows();
    void refuses_data();
    void refuses();
    void interrupted();
    void paths_data();
    void paths();
    void escapedNames();
    void market();
    void combinedPackage();
    void dataSources();
    void queryLabel();

private:
    static QString documents() { return FileLib::getDocumentsDirectory(); }
    QString write(const QString &name, const QByteArray &bytes) const
    {
        const QString path = documents() + '/' + name;
        FileLib::makeFile(path, bytes);
        return path;
    }
    static sample::Package notes();
    static QString rows();

    std::unique_ptr<plat::Bench> m_pBench;
};

// An app with a database in which the user writes.
sample::Package tst_AppManager::notes()
{
    sample::Package package;
    package.id = "notes";
    package.name = "O'Neil's notes";
    package.common = {.database = "notes.db", .moduleKey = "K"};
    const QString path = documents() + "/empty.db";
    SqliteLib db;
    if (!db.open(path) || !db.execute("CREATE TABLE IF NOT EXISTS note (text TEXT)"))
        qFatal("The database cannot be made");
    db.close();
    QFile file(path);
    if (file.open(QIODevice::ReadOnly))
        package.files["notes.db"] = file.readAll();
    return package;
}

QString tst_AppManager::rows()
{
    SqliteLib db;
    return db.open(AppManager::getLocalDbPath("notes.db", "notes"))
               ? db.openScalar("SELECT group_concat(text) FROM note")
               : "no database";
}

void tst_AppManager::installs()
{
    AppManager apps;
    QVERIFY(apps.install(write("notes.apk", notes().file())));
    const auto list = apps.getInstalledAppList();
    QCOMPARE(list.size(), size_t(1));
    QCOMPARE(list.front()->appName(), "O'Neil's notes");
    QVERIFY(apps.getInstalledBookList().empty());

    const auto app = apps.getInstalledApp("notes");
    QVERIFY(app);
    const DataSourceInfo *source = app->getDataSourceInfoWithDBIndex(0);
    QVERIFY(source && source->isLocalDb());
    QCOMPARE(source->getDbFullPath(), AppManager::getLocalDbPath("notes.db", "notes"));
    QCOMPARE(app->getDataSourceInfo("K"), source);
    QVERIFY(!app->getDataSourceInfoWithDBIndex(1));

    QVERIFY(apps.removeApp("notes"));
    QVERIFY(!apps.removeApp("notes"));
    QVERIFY(!apps.getInstalledApp("notes"));
    QVERIFY(apps.getInstalledAppList().empty());
}

void tst_AppManager::keepsTheUsersRows()
{
    AppManager apps;
    const QString package = write("notes.apk", notes().file());
    QVERIFY(apps.install(package));
    {
        SqliteLib db;
        QVERIFY(db.open(AppManager::getLocalDbPath("notes.db", "notes")));
        QVERIFY(db.execute("INSERT INTO note VALUES ('mine')"));
    }
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "mine");
    apps.removeInstalledApps();
    QVERIFY(apps.getInstalledAppList().empty());
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "mine");

    // A version without the database comes between.
    sample::Package without = notes();
    without.files = {{"Main.QPM", "x"}};
    QVERIFY(apps.install(write("without.apk", without.file())));
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "mine");

    // Who removes the app by hand removes the rows too, also those of an update that was cut off.
    QVERIFY(AppInstaller::saveLocalDatabases("notes"));
    QVERIFY(apps.removeApp("notes"));
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "");
}

void tst_AppManager::refuses_data()
{
    QTest::addColumn<QByteArray>("bytes");
    const auto withId = [](const QString &id) {
        sample::Package package;
        package.id = id;
        package.files["Main.QPM"] = "x";
        return package.file();
    };
    QTest::newRow("folder above") << withId("../evil");
    QTest::newRow("absolute") << withId("/evil");
    QTest::newRow("hidden") << withId(".install");
    QTest::newRow("other apps' folder") << withId("registry");
    QTest::newRow("no id") << withId("");
    QTest::newRow("no zip") << QByteArray("PK something else");
    QTest::newRow("cut") << notes().file().chopped(30);
    QTest::newRow("entry leads out") << sample::zip(
        {{"../../outside.txt", "x"}, {"res/raw/license_properties", "nonumber=1"}, {"/outside.txt", "x"}});
}

void tst_AppManager::refuses()
{
    QFETCH(QByteArray, bytes);
    const QString package = write("bad.apk", bytes);
    QVERIFY(!AppManager().install(package));
    QVERIFY(
        QDir(AppManager::getAppsPath()).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot).isEmpty());
    QVERIFY(!FileLib::exists(documents() + "/outside.txt"));
    QVERIFY(!FileLib::exists(documents() + "/../outside.txt"));
}

void tst_AppManager::interrupted()
{
    AppManager apps;
    QVERIFY(apps.install(write("notes.apk", notes().file())));
    // The program ended while the old app stood aside and the new one was not yet in its place.
    const QDir folder(AppManager::getAppsPath());
    QVERIFY(folder.mkpath(".old") && QDir().rename(folder.filePath("notes"), folder.filePath(".old/notes")));
    QVERIFY(folder.mkpath(".install/res"));
    QVERIFY(QFile::remove(documents() + "/notes.apk"));
    QCOMPARE(apps.getInstalledAppList().size(), 1);
    QVERIFY(apps.getInstalledApp("notes"));
    QCOMPARE(rows(), "");
}

void tst_AppManager::paths_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("path"); // below Documents
    const QString models = "/apps/notes/assets/model_archive";
    QTest::newRow("plain") << "a/b.png" << models + "/a/b.png";
    QTest::newRow("prefix") << "@PATH:/a.png" << models + "/a.png";
    QTest::newRow("absolute text") << "/a.png" << models + "/a.png";
    QTest::newRow("download") << "@download:\\a\\b.png"
                              << "/download/a/b.png";
    QTest::newRow("with a slash") << "@DOWNLOAD:/a/b.png"
                                  << "/download/a/b.png";
    QTest::newRow("inside by a detour") << "a/../b.png" << models + "/b.png";
    QTest::newRow("leads out") << "..\\..\\x"
                               << "";
    QTest::newRow("out of a special folder") << "@GALLERY:/../apps/x"
                                             << "";
    QTest::newRow("card") << "/sdcard/zorelengine/notes/x"
                          << "/apps/zorelengine/notes/x";
    QTest::newRow("out of the card") << "/sdcard/zorelengine/../../x"
                                     << "";
    QTest::newRow("from the card to another app") << "/sdcard/zorelengine/../registry/bank/registry.txt"
                                                  << "";
}

void tst_AppManager::paths()
{
    QFETCH(QString, text);
    QFETCH(QString, path);
    QVERIFY(AppManager().install(write("notes.apk", notes().file())));
    QCOMPARE(AppManager::getConvertPath("notes", text), path.isEmpty() ? "" : documents() + path);
}

void tst_AppManager::escapedNames()
{
    sample::Package package = notes();
    package.files["주문.QPM"] = "x";
    QVERIFY(AppManager().install(write("notes.apk", package.file())));
    const QString path = AppManager::getModelPath("주문.QPM", "notes");
    QVERIFY(QFile::exists(path));
    QCOMPARE(AppManager::getAbsolutePath("notes", "@PATH:/주문.QPM"), path);

    BookmarkManager history;
    history.OpenModelHistory(path, 3); // forms are opened by path, and asked for by name
    QCOMPARE(history.GetRecentPageNumber("주문"), 3);
    QCOMPARE(AppManager::getModelPath("../../../apps.db", "notes"), "");
}

void tst_AppManager::market()
{
    AppManager apps;
    const QString package = write("notes.apk", notes().file());
    const MarketAppInfo unsafe{"x.ipa", "../other", "Other", "sample.other", "2.0", "20250101"};
    QVERIFY(!apps.install(package, &unsafe));
    const MarketAppInfo info{"x.ipa", "other", "Other", "sample.other", "2.0", "20250101"};
    QVERIFY(apps.install(package, &info));
    const auto list = apps.getInstalledAppList();
    QCOMPARE(list.size(), size_t(1));
    QCOMPARE(list.front()->appId(), "other");
    QCOMPARE(list.front()->version(), "2.0");
    QVERIFY(!AppManager::getLocalDbPath("notes.db", "other").isEmpty());
    QCOMPARE(apps.getInstalledApp("other")->appId(), "other");

    // Its folder is gone: the package is installed again, under the same number and with what the market told.
    FileLib::remove(AppManager::getAppsPath() + "/other");
    QCOMPARE(apps.getInstalledApp("other")->appId(), "other");
    QCOMPARE(apps.getInstalledAppList().size(), size_t(1));
    QCOMPARE(apps.getInstalledAppList().front()->version(), "2.0");

    const MarketAppInfo sameNumber{"x.ipa", "notes", "Told name", "sample.notes", "2.0", "20250101"};
    QVERIFY(apps.install(package, &sameNumber));
    QCOMPARE(apps.getInstalledAppList().back()->appName(), "Told name");
}

void tst_AppManager::combinedPackage()
{
    const QByteArray list = "a.apk$one$2.0\r\nb.apk$two\r\n/c.apk$out\r\n../d.apk$out\r\nalone\r\n";
    const auto apps = AppManager().getCombinedAppList(
        write("all.zip", sample::zip({{"applist.txt", list}, {"a.apk", "x"}, {"b.apk", "x"}})));
    const QString folder = AppManager::getAppsPath() + "/.combined/";
    QVERIFY(apps);
    QCOMPARE(*apps, QList<QStringList>({{folder + "a.apk", "one", "2.0"}, {folder + "b.apk", "two", "1.0"}}));
    QVERIFY(!AppManager().getCombinedAppList(write("notes.apk", "no zip")));
    QVERIFY(AppManager().getCombinedAppList(write("other.zip", sample::zip({{"a.apk", "x"}})))->isEmpty());
}

void tst_AppManager::dataSources()
{
    AppSetting setting;
    setting.loadDataSourceInfo("", "1$One$ONE$K1$6$dbo,2$Old$OLD$K2$6,,4$Four$FOUR$K4$6$dbo");
    const auto name = [&](int index) {
        const DataSourceInfo *source = setting.getDataSourceInfoWithDBIndex(index);
        return source ? source->dbName() : "none";
    };
    QCOMPARE(QStringList({name(0), name(1), name(2), name(3), name(4)}),
             QStringList({"none", "ONE", "none", "none", "FOUR"}));
}

void tst_AppManager::queryLabel()
{
    AppSetting setting;
    setting.setQueryInfo("A+B", "VAR", "click");
    QString title = "form", variable = "atomVar", event = "";
    setting.getQueryInfoModelTitle(title, variable, event);
    QCOMPARE(QStringList({title, variable, event}), QStringList({"A+B", "VAR", "click"}));
    title = "form";
    setting.getQueryInfoModelTitle(title, variable, event);
    QCOMPARE(title, "form"); // one request alone
}

static const TestCase s_case = testCase<tst_AppManager>();
#include "tst_AppManager.moc"
