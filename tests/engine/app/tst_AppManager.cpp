/*
 * Builds packages in memory, writes them to the phone's documents folder, installs them and checks
 * what then lies on the disk and in the registry. Most tests start from the package that notes()
 * makes, an app with one SQLite table, and use rows() to see whether the user's entries outlived
 * an update, a removal or an interruption. Others feed in archives with unusual entries, ids or
 * settings and compare the folders before and after. The last ones check data sources, query
 * labels, reading times and the market's address without installing anything. Every test gets a
 * fresh bench, so apps and files do not carry over.
 */
#include "engine/app/AppInstaller.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/EnginePreferenceManager.h"
#include "engine/app/MarketAppInfo.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/io/UnzipAPK.h"
#include "samples/writer/Package.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QTest>
#include <QtEndian>

#include <thread>

// Packages become installed apps, and nothing else.
class tst_AppManager : public QObject
{
    Q_OBJECT

private slots:
    // QtTest calls init() before and cleanup() after each test and each row of its table, so that
    // rows cannot see each other's files. The bench has to exist before a test asks for the
    // documents folder or moves the clock.
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    void cleanup() { m_pBench.reset(); }
    void installs();
    void keepsTheUsersRows();
    void keepsTheUsersFiles_data();
    void keepsTheUsersFiles();
    void powerCut_data();
    void powerCut();
    void findsTheUsersDatabase_data();
    void findsTheUsersDatabase();
    void staysInItsFolder_data();
    void staysInItsFolder();
    void refuses_data();
    void refuses();
    void interrupted();
    void twoWindows();
    void paths_data();
    void paths();
    void escapedNames();
    void market();
    void products();
    void combinedPackage();
    void dataSources();
    void queryLabel();
    void readingHistory();
    void marketSetting();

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

namespace {

// Changes four bytes of what an archive's directory tells of an entry.
QByteArray patched(QByteArray zip, const QByteArray &entry, int place, quint32 value)
{
    // In a ZIP directory the name of an entry follows 46 bytes after the start of its record. If
    // the name is found at byte 500, the record starts at 454, and its unpacked size lies at 478.
    static constexpr int nameOffset = 46;
    // The directory stands at the end of an archive, so the last occurrence of the name is the one
    // in the directory. The name must occur there, and no later record may contain the same text.
    qToLittleEndian(value, zip.data() + zip.lastIndexOf(entry) - nameOffset + place);
    return zip;
}
// Offsets from the start of a directory record: the unpacked size, and the external attributes,
// whose upper half holds the Unix file mode.
constexpr int unpackedSize = 24, fileMode = 38;

// Gives the entries the app number "evil", on which filesOfOthers() relies to tell this app's own
// files from the rest.
QByteArray packageOf(QMap<QString, QByteArray> entries)
{
    entries["res/raw/license_properties"] = "number=evil";
    return sample::zip(entries);
}

// All that lies on the phone, but for the app "evil" and what lists it.
QMap<QString, QByteArray> filesOfOthers()
{
    QMap<QString, QByteArray> files;
    const QString phone = QFileInfo(FileLib::getDocumentsDirectory()).path();
    QDirIterator paths(phone, QDir::Files | QDir::Hidden | QDir::System, QDirIterator::Subdirectories);
    while (paths.hasNext()) {
        QFile file(paths.next());
        const QString name = file.fileName().mid(phone.size());
        // A link inside the app's own folder is counted among the files of others, so that a
        // package that manages to create one changes the list.
        const bool isOwn = name.startsWith("/Documents/apps/evil/") && !paths.fileInfo().isSymLink();
        // The registry and the library folder are left out because they change with every proper
        // installation.
        if (!isOwn && name != "/Documents/apps.db" && !name.startsWith("/Library/"))
            files[name] = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }
    return files;
}

} // namespace

// An app with a database in which the user writes.
sample::Package tst_AppManager::notes()
{
    sample::Package package;
    package.id = "notes";
    package.name = "O'Neil's notes";
    package.common = {.database = "notes.db", .moduleKey = "K"};
    const QString path = documents() + "/empty.db";
    SqliteLib db;
    // Several tests call this more than once, and the file of the first call is still there. IF
    // NOT EXISTS lets the later calls pass.
    if (!db.open(path) || !db.execute("CREATE TABLE IF NOT EXISTS note (text TEXT)"))
        qFatal("The database cannot be made");
    // Closed before the file is read, so that the package gets the finished database.
    db.close();
    QFile file(path);
    if (file.open(QIODevice::ReadOnly))
        package.files["notes.db"] = file.readAll();
    return package;
}

// Joins the user's notes to one text. A row that an update had copied twice would show as
// "mine,mine", and a database that cannot be opened gives a text of its own, so the two failures
// can be told apart.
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
    // The package's own database takes index 0 and can also be found by its module key, which
    // gives the very same object.
    const DataSourceInfo *source = app->getDataSourceInfoWithDBIndex(0);
    QVERIFY(source && source->isLocalDb());
    QCOMPARE(source->getDbFullPath(), AppManager::getLocalDbPath("notes.db", "notes"));
    QCOMPARE(app->getDataSourceInfo("K"), source);
    QVERIFY(!app->getDataSourceInfoWithDBIndex(1));

    // Stands for what web pages of the app have stored. It lies outside the app's folder, and
    // removing the app has to take it along.
    const QString pageData = plat::Device::library() + "/web-notes";
    QVERIFY(QDir().mkpath(pageData) && FileLib::makeFile(pageData + "/Cookies", "session"));
    QVERIFY(apps.removeApp("notes"));
    // The second removal finds no such app and has to say so.
    QVERIFY(!apps.removeApp("notes"));
    QVERIFY(!QDir(pageData).exists());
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
    // Removing all installed apps keeps the user's rows for a later installation, whereas
    // removeApp() further down gives them up.
    apps.removeInstalledApps();
    QVERIFY(apps.getInstalledAppList().empty());
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "mine");

    // A version without the database comes between.
    sample::Package without = notes();
    // The new package carries no database at all. The user's rows have to be kept aside through
    // this version until one with a database returns.
    without.files = {{"Main.QPM", "x"}};
    QVERIFY(apps.install(write("without.apk", without.file())));
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "mine");

    // A version whose settings cannot be read, so that it doesn't know of its database.
    QVERIFY(apps.install(write("broken.apk", sample::zip({{"res/raw/license_properties", "number=notes"},
                                                          {"res/raw/project_properties", "\xff\xfe\xfd"},
                                                          {"res/raw/notes.db", ""}}))));
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "mine");

    // Who removes the app by hand removes the rows too, also those of an update that was cut off.
    QVERIFY(AppInstaller::saveUserFiles("notes"));
    QVERIFY(apps.removeApp("notes"));
    QVERIFY(apps.install(package));
    QCOMPARE(rows(), "");
}

void tst_AppManager::keepsTheUsersFiles_data()
{
    QTest::addColumn<bool>("isRemoved");
    QTest::newRow("by an update") << false;
    QTest::newRow("when another carried package has removed the app") << true;
}

// Sorts the files of the app's folder into three kinds: what the old package brought and the new
// one lacks has to go, what the user made stays, and where both have a file of the same name the
// packaged one wins.
void tst_AppManager::keepsTheUsersFiles()
{
    QFETCH(bool, isRemoved);
    AppManager apps;
    sample::Package package = notes();
    package.files["옛 양식.QPM"] = "old form";
    package.files["안내.QEB"] = sample::zip({{"Pages/page1.QEBP", "old"}, {"Pages/page2.QEBP", "old"}});
    QVERIFY(apps.install(write("notes.apk", package.file())));
    const QString folder = AppManager::getModelRootPath("notes");
    // Packaged files with names beyond ASCII lie under their percent-encoded names. This is the
    // encoded name of the book, and its pages are unpacked into a folder beside it.
    const QString book = folder + "/%EC%95%88%EB%82%B4";
    QVERIFY(UnzipAPK::unzip(book + ".QEB", book)); // as each opening of the book does
    QVERIFY(QDir().mkpath(folder + "/음성"));
    QVERIFY(FileLib::makeFile(folder + "/음성/1.m4a", "voice"));
    QVERIFY(FileLib::makeFile(folder + "/list.csv", "exported"));
    // Made by the user under its plain name, while the package's file of this name will arrive
    // encoded. The two must be recognised as the same, so that only the encoded one is left.
    QVERIFY(FileLib::makeFile(folder + "/목록.csv", "exported"));

    package.files.remove("옛 양식.QPM");
    package.files.remove("안내.QEB");
    package.files["list.csv"] = package.files["목록.csv"] = "packaged";
    const QString newer = write("newer.apk", package.file());
    // The second round updates an app that already holds files kept by the first, which must
    // neither be lost nor taken for packaged ones.
    for (int i = 0; i < 2; ++i) { // also by the next one
        if (isRemoved)
            apps.removeInstalledApps();
        QVERIFY(apps.install(newer));
        QFile voice(folder + "/음성/1.m4a"), list(folder + "/list.csv");
        QVERIFY(voice.open(QIODevice::ReadOnly) && list.open(QIODevice::ReadOnly));
        QCOMPARE(voice.readAll(), "voice");
        QCOMPARE(list.readAll(), "packaged");
        // Lists files only, so the folder with the voice does not appear. The old form and the
        // book are gone, and the exported list exists once, under its encoded name.
        QCOMPARE(QDir(folder).entryList(QDir::Files), QStringList({"%EB%AA%A9%EB%A1%9D.csv", "list.csv", "notes.db"}));
        QVERIFY(!FileLib::exists(book)); // none of its pages may come into a newer edition
    }
    // Removing the one app by its id gives up the user's files too, so the voice does not return
    // with the next installation.
    QVERIFY(apps.removeApp("notes"));
    QVERIFY(apps.install(newer));
    QVERIFY(!FileLib::exists(folder + "/음성"));
}

void tst_AppManager::powerCut_data()
{
    QTest::addColumn<QString>("emptied");
    QTest::newRow("settings") << "project_properties";
    QTest::newRow("the app's number") << "license_properties";
}

// After an installation the power has failed, and not all of the package was on the disk. The user installs it again.
void tst_AppManager::powerCut()
{
    QFETCH(QString, emptied);
    const QString package = write("notes.apk", notes().file());
    // Uses a new manager for each installation, as a program that was started again would, so
    // nothing remembered in memory can help.
    QVERIFY(AppManager().install(package));
    {
        SqliteLib db;
        QVERIFY(db.open(AppManager::getLocalDbPath("notes.db", "notes")));
        QVERIFY(db.execute("INSERT INTO note VALUES ('mine')"));
    }
    // Overwrites one file inside the installed app. The update must find the user's database even
    // though the installed app can no longer tell its settings or its number.
    QVERIFY(FileLib::makeFile(AppManager::getAppsPath() + "/notes/res/raw/" + emptied, ""));
    QVERIFY(AppManager().install(package));
    QCOMPARE(rows(), "mine");
}

void tst_AppManager::findsTheUsersDatabase_data()
{
    QTest::addColumn<QString>("name");
    QTest::newRow("in a folder") << "data/notes.db";
    QTest::newRow("hidden") << ".notes.db";
    QTest::newRow("under its escaped name") << "주문 1.db";
}

// The database may lie in a subfolder, have a name that starts with a dot, or be stored under an
// encoded name. An update has to find it in each case and leave its content alone.
void tst_AppManager::findsTheUsersDatabase()
{
    QFETCH(QString, name);
    sample::Package package = notes();
    package.common.database = name;
    package.files[name] = "packaged";
    const QString path = write("notes.apk", package.file());
    QVERIFY(AppManager().install(path));
    QFile database(AppManager::getLocalDbPath(name, "notes"));
    // Only the bytes matter here, so a plain text takes the place of a real database.
    QVERIFY(FileLib::makeFile(database.fileName(), "mine"));
    QVERIFY(AppManager().install(path));
    QVERIFY(database.open(QIODevice::ReadOnly));
    QCOMPARE(database.readAll(), "mine");
}

void tst_AppManager::staysInItsFolder_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QMap<QString, QByteArray> waysOut;
    // Spells the way up in several manners: with slashes, backslashes, percent codes, a space, and
    // a detour through a folder. All end at the database of the app "notes".
    for (const char *up : {"../", "..\\", "a/../../", "%2e%2e/", "../../../", ".. /", "./../"})
        waysOut[up + QString("notes/assets/model_archive/notes.db")] = "x";
    QTest::newRow("entries that lead to another app") << packageOf(waysOut);
    QTest::newRow("the same among the forms") << packageOf({{"assets/model_archive.zip", sample::zip(waysOut)}});
    // The upper 16 bits carry the Unix mode: 0120000 marks a symbolic link and 0777 its
    // permissions. The content of such an entry is the path the link leads to.
    static constexpr quint32 link = 0120777u << 16;
    QTest::newRow("a link") << patched(packageOf({{"way", "../notes"}}), "way", fileMode, link);
    // The search text is "assetsPK" because the name "assets" also begins the next entry's name.
    // In the directory the short name is followed directly by the next record, which starts with
    // "PK".
    QTest::newRow("a file behind a link") << patched(
        packageOf({{"assets", "../notes/assets"}, {"assets/model_archive/notes.db", "x"}}), "assetsPK", fileMode, link);
    // 30000 times two characters and one more make 60001, which still fits the 16 bits that a ZIP
    // archive has for the length of a name.
    QTest::newRow("a name longer than any path") << packageOf({{QString("a/").repeated(30000) + 'b', "x"}});
    QTest::newRow("names that are none") << packageOf({{".", "x"}, {"./", ""}, {"a//b", "x"}, {"\n", "x"}});
    QTest::newRow("the database of another app as its own") << packageOf(
        {{"res/raw/project_properties",
          "com.tarnwick.vkandroid.project.commondb=1$A$../../../notes/assets/model_archive/notes.db$K$8$o"}});
    QTest::newRow("settings of noise") << packageOf(
        {{"res/raw/project_properties", "=\n==\ncom.tarnwick.vkandroid.project.depdb=$$$$-2147483648$,$$$$$$$,,\n"
                                        "com.tarnwick.vkandroid.project.serveruri=zz1\n"}});
}

// Whether a package is taken or refused: installing, updating and removing it changes nothing else.
void tst_AppManager::staysInItsFolder()
{
    QFETCH(QByteArray, bytes);
    AppManager apps;
    QVERIFY(apps.install(write("notes.apk", notes().file())));
    const QString package = write("evil.apk", bytes);
    const QMap<QString, QByteArray> before = filesOfOthers();
    // Either answer is accepted. The test only demands that a second installation gives the same
    // answer and that there is something to remove exactly when the package was taken.
    const bool isTaken = apps.install(package);
    QCOMPARE(apps.install(package), isTaken);
    // Compares names while the app may be installed. After its removal the contents are compared
    // too.
    QCOMPARE(filesOfOthers().keys(), before.keys());
    QCOMPARE(apps.removeApp("evil"), isTaken);
    QVERIFY(filesOfOthers() == before);
    QCOMPARE(QDir(AppManager::getAppsPath()).entryList(QDir::Dirs | QDir::NoDotAndDotDot), QStringList{"notes"});
    QCOMPARE(apps.getInstalledAppList().size(), 1);
}

// Each row has to be refused as a whole. The ids would lead out of the apps folder, collide with a
// folder that the apps folder uses for other purposes, or make no usable folder name.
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
    QTest::newRow("the folder that all apps share as their card") << withId("zorelengine");
    // Text decoding may drop the byte order mark at the start, and the id would then be that of
    // the installed app "notes".
    QTest::newRow("another app's id behind a mark that gets lost") << withId(QChar(0xFEFF) + QString("notes"));
    QTest::newRow("a control character") << withId("a\tb");
    QTest::newRow("an id too long for a folder") << withId(QString(300, 'a'));
    const QByteArray much(3 << 20, 'x');
    QTest::newRow("settings of megabytes") << packageOf({{"res/raw/project_properties", much}});
    // The directory claims 10 bytes for an entry that unpacks to 3 << 20, which is 3145728. The
    // claimed size alone therefore cannot decide whether an entry is small enough.
    QTest::newRow("an entry larger than it tells") << patched(packageOf({{"big", much}}), "big", unpackedSize, 10);
    // Two entries claim 3 GiB each, so the sum of 6 GiB no longer fits 32 bits. The u keeps 3 <<
    // 30 itself from overflowing a signed int.
    QTest::newRow("entries that tell of gigabytes") << patched(
        patched(packageOf({{"one", "x"}, {"two", "x"}}), "one", unpackedSize, 3u << 30), "two", unpackedSize, 3u << 30);
    QTest::newRow("no id") << withId("");
    QTest::newRow("no zip") << QByteArray("PK something else");
    // An archive ends with a record of at least 22 bytes that tells where the directory lies.
    // Cutting off 30 takes it away.
    QTest::newRow("cut") << notes().file().chopped(30);
    QTest::newRow("entry leads out") << sample::zip(
        {{"../../outside.txt", "x"}, {"res/raw/license_properties", "nonumber=1"}, {"/outside.txt", "x"}});
}

void tst_AppManager::refuses()
{
    QFETCH(QByteArray, bytes);
    const QString package = write("bad.apk", bytes);
    QVERIFY(!AppManager().install(package));
    // Hidden entries count as well, so that a refused package leaves no working folder such as
    // .install behind.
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
    // Rebuilds by hand what an interrupted update leaves: the old app under .old and a half-filled
    // .install.
    QVERIFY(folder.mkpath(".old") && QDir().rename(folder.filePath("notes"), folder.filePath(".old/notes")));
    QVERIFY(folder.mkpath(".install/res"));
    // With the package gone, the app can only come back from .old and not by being installed
    // again.
    QVERIFY(QFile::remove(documents() + "/notes.apk"));
    // The manager is only asked for its list here. Reading it must be enough to put the old app
    // back in its place.
    QCOMPARE(apps.getInstalledAppList().size(), 1);
    QVERIFY(apps.getInstalledApp("notes"));
    QCOMPARE(rows(), "");
}

// Both install at once.
void tst_AppManager::twoWindows()
{
    sample::Package other = notes();
    other.id = "other";
    const QString packages[] = {write("notes.apk", notes().file()), write("other.apk", other.file())};
    // Both threads add to it. The failures are counted and compared after join(), so that the
    // checks of QtTest run in the test's own thread.
    std::atomic<int> failed = 0;
    const auto install = [&failed](const QString &package) {
        // The first round installs and the other four update, so that both kinds of work meet
        // those of the other thread.
        for (int i = 0; i < 5; ++i)
            failed += !AppInstaller().install(package, QFileInfo(package).baseName(), false);
    };
    std::thread window(install, packages[0]);
    install(packages[1]);
    window.join();
    QCOMPARE(failed, 0);
}

// Backslashes count as separators, the prefix may be written in small or capital letters, and a
// leading slash still means the app's own folder. A detour is allowed as long as it ends inside
// the folder it started from: "a/../b.png" becomes "b.png".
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
    // The shared card is itself a folder below the apps, so one step up from it would already
    // reach other apps' data.
    QTest::newRow("from the card to another app") << "/sdcard/zorelengine/../registry/bank/registry.txt"
                                                  << "";
}

void tst_AppManager::paths()
{
    QFETCH(QString, text);
    QFETCH(QString, path);
    QVERIFY(AppManager().install(write("notes.apk", notes().file())));
    // A row without a path expects no path at all. Put behind the documents folder, it would
    // wrongly expect that folder.
    QCOMPARE(AppManager::getConvertPath("notes", text), path.isEmpty() ? "" : documents() + path);
}

// The name holds a dot, a space and letters beyond ASCII. Both ways of asking must give the same
// file, and the history must drop only the last extension: cut at the first dot, "1. 주문" would
// shrink to "1".
void tst_AppManager::escapedNames()
{
    sample::Package package = notes();
    package.files["1. 주문.QPM"] = "x";
    QVERIFY(AppManager().install(write("notes.apk", package.file())));
    const QString path = AppManager::getModelPath("1. 주문.QPM", "notes");
    QVERIFY(QFile::exists(path));
    QCOMPARE(AppManager::getAbsolutePath("notes", "@PATH:/1. 주문.QPM"), path);

    BookmarkManager history;
    history.OpenModelHistory(path, 3); // forms are opened by path, and asked for by name
    QCOMPARE(history.GetRecentPageNumber("1. 주문"), 3);
    QCOMPARE(AppManager::getModelPath("../../../apps.db", "notes"), "");
}

// What the market tells overrides the package: the app is installed as "other" in version 2.0,
// although the package calls itself "notes". An id that leads out of the apps folder is refused
// here as well.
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

    // The app's folder is gone: the package is installed again, under the same number and with what the market told.
    FileLib::remove(AppManager::getAppsPath() + "/other");
    QCOMPARE(apps.getInstalledApp("other")->appId(), "other");
    QCOMPARE(apps.getInstalledAppList().size(), size_t(1));
    QCOMPARE(apps.getInstalledAppList().front()->version(), "2.0");

    const MarketAppInfo sameNumber{"x.ipa", "notes", "Told name", "sample.notes", "2.0", "20250101"};
    // The same package now gives a second app under its own number, listed behind the first. Its
    // name comes from the market and not from the package.
    QVERIFY(apps.install(package, &sameNumber));
    QCOMPARE(apps.getInstalledAppList().back()->appName(), "Told name");
    QVERIFY(apps.install(package, &info)); // an update keeps its place
    QCOMPARE(apps.getInstalledAppList().front()->appId(), "other");
}

void tst_AppManager::products()
{
    { // An older registry knows none: the next package with that number may bring one.
        SqliteLib db;
        QVERIFY(db.open(AppManager::getRegistryDatabasePath()));
        // Creates the registry before any manager does, with a table that has no column for the
        // product. Opening it later must cope with that.
        QVERIFY(db.execute("CREATE TABLE app (id TEXT PRIMARY KEY, name TEXT, package TEXT, version TEXT, "
                           "createdate TEXT, isbook INTEGER, file TEXT)"));
        QVERIFY(db.execute("INSERT INTO app VALUES ('notes', 'Old', '', '1.0', '', 0, '')"));
    }
    QVERIFY(AppManager::isFreeFor("P1", "notes"));
    const MarketAppInfo info{.appId = "notes", .appNumber = "P1"};
    QVERIFY(AppManager().install(write("notes.apk", notes().file()), &info));
    QVERIFY(AppManager::isFreeFor("P1", "notes"));
    // An app number belongs to the product that was installed under it. Another product may not
    // take it over, while the same product may use a new number.
    QVERIFY(!AppManager::isFreeFor("P2", "notes"));
    QVERIFY(AppManager::isFreeFor("P1", "new"));
    AppManager().removeInstalledApps(); // and keeps the user's files
    QVERIFY(AppManager::isFreeFor("P1", "notes"));
    // The number stays taken after the removal, because the user's files kept under it belong to
    // the product P1.
    QVERIFY(!AppManager::isFreeFor("P2", "notes"));
}

void tst_AppManager::combinedPackage()
{
    // A line names the package, the title and the version, parted by $. Without a version "1.0" is
    // assumed. Lines whose file lies outside the archive's folder, or that have no title, are
    // passed over.
    const QByteArray list = "a.apk$one$2.0\r\nb.apk$two\r\n/c.apk$out\r\n../d.apk$out\r\nalone\r\n";
    const auto apps = AppManager().getCombinedAppList(
        write("all.zip", sample::zip({{"applist.txt", list}, {"a.apk", "x"}, {"b.apk", "x"}})));
    const QString folder = AppManager::getAppsPath() + "/.combined/";
    QVERIFY(apps);
    QCOMPARE(*apps, QList<QStringList>({{folder + "a.apk", "one", "2.0"}, {folder + "b.apk", "two", "1.0"}}));
    // An archive that cannot be read gives no list, while one without applist.txt gives an empty
    // list. Callers have to tell the two apart before they look into the result.
    QVERIFY(!AppManager().getCombinedAppList(write("notes.apk", "no zip")));
    QVERIFY(AppManager().getCombinedAppList(write("other.zip", sample::zip({{"a.apk", "x"}})))->isEmpty());
}

void tst_AppManager::dataSources()
{
    AppSetting setting;
    // The index is the number at the start of an entry and not its position, so the entry with 4
    // is found under 4 even though the third is blank. The entry with 2 has five fields instead of
    // six and is left out.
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
    // The three texts go in with the form's own values and are replaced only if a query has set
    // others.
    setting.getQueryInfoModelTitle(title, variable, event);
    QCOMPARE(QStringList({title, variable, event}), QStringList({"A+B", "VAR", "click"}));
    title = "form";
    // The first call has used up the stored label, so this one leaves the caller's title as it
    // was.
    setting.getQueryInfoModelTitle(title, variable, event);
    QCOMPARE(title, "form"); // one request alone
}

// The book is open from 0 to 20 seconds and page 4 from 10 to 15. The whole book, asked for with
// -1, therefore counts 20, and page 4 counts 5. The five seconds after closing change nothing.
void tst_AppManager::readingHistory()
{
    BookmarkManager history;
    history.OpenPageHistory("Guide", 2); // before the book was opened
    QVERIFY(!history.GetTimeSpan("Guide", -1));
    history.OpenModelHistory("books/Guide.QEB", 1);
    m_pBench->step(10);
    history.OpenPageHistory("Guide", 4);
    m_pBench->step(5);
    history.ClosePageHistory("Guide", 4);
    m_pBench->step(5);
    QCOMPARE(history.GetTimeSpan("Guide", -1), 20); // still open
    history.CloseModelHistory("Guide");
    m_pBench->step(5);
    QCOMPARE(history.GetTimeSpan("Guide", -1), 20);
    QCOMPARE(history.GetTimeSpan("Guide", 4), 5);
    QCOMPARE(history.GetRecentPageNumber("Guide"), 4);
}

void tst_AppManager::marketSetting()
{
    const QString path = documents() + "/preferences.db";
    const QString usual = EnginePreferenceManager::getDefaultMarketSettingInfo().address;
    QCOMPARE(EnginePreferenceManager::getMarketSettingInfo().address, usual);
    // Asking for the setting must not create the database, although opening an SQLite file that
    // doesn't exist usually does.
    QVERIFY(!FileLib::exists(path));
    SqliteLib db;
    QVERIFY(db.open(path) && db.execute("CREATE TABLE engine (marketurl TEXT, customerlicense TEXT)"));
    // A table without a row counts like a missing file: the usual address stays in force until a
    // row gives another.
    QCOMPARE(EnginePreferenceManager::getMarketSettingInfo().address, usual);
    QVERIFY(db.execute("INSERT INTO engine VALUES ('https://market.example', 'C1')"));
    QCOMPARE(EnginePreferenceManager::getMarketSettingInfo().address, "https://market.example");
}

// Adds the class to the test program during static initialisation. The .moc file below is needed
// because the class with Q_OBJECT stands in a .cpp file.
static const TestCase s_case = testCase<tst_AppManager>();
#include "tst_AppManager.moc"
