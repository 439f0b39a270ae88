#include "Drive.h"
#include "Tracer.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/SqliteLib.h"
#include "platform/core/Program.h"
#include "platform/io/MapFile.h"
#include "samples/App.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"
#include "support/Loopback.h"
#include "support/MarketServer.h"

#include <QDirIterator>
#include <QRandomGenerator>

#include <filesystem>

// often-killed [TIMES [SEED]]: kills the program in the middle of its writes, while it downloads, installs, removes, saves
// and stores settings. It must start again each time, with whole apps and all that it had said to be done.
namespace {

// What the program is doing, told by the path that it changes. The first row that fits counts.
const struct Work
{
    const char *name;
    const char *mark;
    bool isInStore = false;
} s_works[] = {
    {"downloading an app", "/newapp.", true},
    {"installing a download", "/apps", true},
    {"saving or bringing back databases", "/dbbackup/"},
    {"unpacking", "/apps/.install"},
    {"setting the old app aside", "/apps/.old"},
    {"removing an app", "/apps/.removed"},
    {"listing an app", "/apps.db"},
    {"storing a script's settings", "egistry/"},
    {"saving a note with its lines", "/notes/assets/model_archive/notes.db"},
    {"saving the rows of a grid", "/notes/assets/model_archive/prices.db"},
    {"keeping other windows from installing", "/apps/.starting"},
    {"moving an app into its place", "/apps/"},
    {"storing the program's settings", ".library/"},
};
constexpr int WorkCount = std::size(s_works);
constexpr int PictureCount = 5;
constexpr int LineCount = 3;                     // of each note; there are as many prices
constexpr int PricesTop = 321, PriceHeight = 20; // on the screen

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QString temporary(const QString &name)
{
    return plat::Device::temporary() + '/' + name;
}

// The text of a note and of a setting: half of it is easily told from the whole.
QString textOf(int number)
{
    return QString("%1 ").arg(number).repeated(30) + "end";
}

QByteArray pictureOf(const QString &version)
{
    return version.toUtf8().repeated(70000); // more than one write
}

sample::Form noteForm(const QString &version)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Notes");
    form.fillScreen();
    form.dataSources = {"K", "P"};
    auto &number = form.add<sample::Input>("NO", {20, 70, 100, 50});
    form.data.tie(number, {"NOTE", "NO", Record::Int, 8, Record::LoadField | Record::Required});
    form.data.tie(form.add<sample::Input>("TEXT", {140, 70, 320, 50}), {"NOTE", "TEXT", Record::Char, 400});
    auto &lines = form.add<sample::Scrollable>("LINES", {20, 130, 440, 50});
    lines.attrib.allRows = lines.attrib.visibleRows = LineCount;
    form.data.tieRows(lines, {"LINE", "SERIAL", Record::Int, 4, Record::LoadField});
    form.data.relate(lines, number);
    auto &line = form.add<sample::Input>("LINE", {24, 132, 432, 46});
    form.data.tie(line, {"LINE", "TEXT", Record::Char, 400});
    lines.bind(line);

    auto &prices = form.add<sample::DBGridEx>("PRICES", {20, 300, 440, 200});
    form.data.dbIndex = prices.attrib.dbIndex = 1;
    prices.listSqlIndex = prices.searchSql = form.data.add("LIST", "SELECT CODE, PRICE FROM ITEM ORDER BY CODE");
    prices.updateSql = form.data.add("SET", "UPDATE ITEM SET PRICE = @PRICE_New WHERE CODE = @CODE");
    prices.attrib.gridFlags |= sample::DBGridExAttrib::SearchesAtStart;
    for (const char *name : {"CODE", "PRICE"}) {
        sample::BrowseAtom &column = prices.attrib.addColumn("ITEM", name, "int");
        column.width = column.gridWidth = 200;
        column.columnName = name;
    }

    const auto addAction = [&form](const QString &name, int column, int action) {
        sample::addButton(form, name, name, sample::gridCell(column, 520, 60), action);
    };
    addAction("NEW", 0, sample::ActionAttrib::New);
    addAction("SAVE", 1, sample::ActionAttrib::Save);
    addAction("MARK", 2, sample::ActionAttrib::Plain);
    form.add<sample::Square>("DONE", {20, 600, 200, 60});
    form.add<sample::Square>("VERSION", {240, 600, 200, 60}).attrib.title = version;
    form.script.text = R"(on MARK.click() {
        Registry("last", "note") = TEXT.value; CommonRegistry("note", TEXT.value) = 0; DONE.value = NO.value; })";
    return form;
}

// Each of its files tells its version.
sample::Package packageOf(const QString &id, const QString &version)
{
    sample::Package package;
    package.id = package.name = id;
    package.version = version;
    package.startForm = "Notes";
    package.common = {.database = "notes.db", .moduleKey = "K"};
    package.dataSources = {{.database = "prices.db", .moduleKey = "P"}};
    package.project["localqorcomm"] = "1";
    if (id == "book")
        package.project["folbry"] = "true";
    package.add("Notes", noteForm(version));
    package.files["notes.db"] =
        sample::makeDatabase("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, TEXT TEXT UNIQUE);"
                             "CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, TEXT TEXT, PRIMARY KEY (NO, SERIAL))");
    package.files["prices.db"] = sample::makeDatabase(
        "CREATE TABLE ITEM (CODE INTEGER PRIMARY KEY, PRICE INTEGER); INSERT INTO ITEM VALUES (1, 0), (2, 0), (3, 0)");
    for (int i = 0; i < PictureCount; ++i)
        package.files[QString("picture%1.png").arg(i)] = pictureOf(version);
    return package;
}

QString writePackage(const QString &id, const QString &version)
{
    const QString path = temporary("packages/" + id + ".apk");
    if (!QDir().mkpath(temporary("packages")) || !FileLib::makeFile(path, packageOf(id, version).file()))
        qFatal("The package cannot be written");
    return path;
}

void copyFolder(const QString &from, const QString &to)
{
    FileLib::remove(to);
    std::filesystem::copy(from.toStdString(), to.toStdString(), std::filesystem::copy_options::recursive);
}

// A phone on which the program is killed again and again.
class Phone
{
public:
    using Counts = std::array<int, WorkCount>; // of the changes to files

    Phone() : m_strFolder(temporary("phone"))
    {
        plat::Device::setFolders(m_strFolder + "/Documents", m_strFolder + "/Documents.library");
        if (!defaults().write({{"PageScreenAlign", 2}})) // a choice of the user
            qFatal("The settings cannot be written");
    }

    // Works on until the program is killed before that change of that work; -1: at the end.
    Tracer::End run(int work = -1, int change = 0)
    {
        return work >= 0 && s_works[work].isInStore ? visitStore(work, change) : workWithApps(work, change);
    }

    // The program starts with a new version of its app. The user writes notes and raises prices. A book is installed and
    // updated; then the user removes it, as the only one in its list.
    Tracer::End workWithApps(int work = -1, int change = 0)
    {
        m_strVersion = QString::number(m_strVersion.toInt() + 1);
        m_strPackage = writePackage("notes", m_strVersion);
        const QString install = "install " + writePackage("book", m_strVersion) + '\n';
        QString steps = "wait\n";
        for (int i = 0; i < 2; ++i)
            steps += note() + install;
        steps += "close\nwait\npress ◼︎ 책\npress 삭제\nanswer 1\nwait\n";
        return trace({m_strPackage}, steps, work, change);
    }

    // The user gets an app from the store, or a new version of it.
    Tracer::End visitStore(int work = -1, int change = 0)
    {
        m_strStoreVersion = QString::number(m_strStoreVersion.toInt() + 1);
        m_market.publish(packageOf("hello", m_strStoreVersion));
        QStringList steps{"wait", "press 스토어", "press Hello"};
        steps += m_nBoughtVersion > 0 ? QStringList{"press 업데이트"} : QStringList{"press 무료", "press 다운로드"};
        if (!std::exchange(m_bLoggedIn, true)) {
            steps += {"tap 220 356", "keys " + MarketServer::Member + "\\n", "tap 220 396"};
            steps += {"keys " + MarketServer::Password + "\\n", "tap 105 436", "press 확인", "press 다운로드"};
        }
        steps += {"answer 1", "answer 0"}; // yes, install it; the notice that this is done
        const Tracer::End end = trace({"--setting", "engine.market_address=" + m_market.url()},
                                      steps.join("\nwait\n") + '\n', work, change);
        if (end == Tracer::InputRead)
            m_nBoughtVersion = m_strStoreVersion.toInt();
        return end;
    }

    void removeBought()
    {
        if (AppManager().removeApp("hello"))
            m_nBoughtVersion = 0;
    }

    // Checking lets the program heal what the kill has left. Without that, the next kill meets it as it was.
    void check(bool heals)
    {
        if (!heals)
            copyFolder(m_strFolder, temporary("killed"));
        QDir().rename(temporary("packages"), temporary("away")); // the packages would hide an app that is lost
        const QString version = driveWith({}, {"wait", "press notes", "wait", "value VERSION"}).join(' ');
        if (version.toInt() < m_nHealedVersion)
            fail("The library does not run the app: " + version);
        const int bought = std::exchange(m_nBoughtVersion, boughtVersion());
        if (m_nBoughtVersion < bought)
            fail("The app from the store is lost");
        checkData();
        QDir().rename(temporary("away"), temporary("packages"));
        if (driveWith({m_strPackage}, {"wait", "alert", "value VERSION"}) != QStringList{"none", m_strVersion})
            fail("The update is not finished at the next start");
        checkData();
        if (heals)
            m_nHealedVersion = m_strVersion.toInt();
        else
            copyFolder(temporary("killed"), m_strFolder);
    }

    qsizetype noteCount() const { return m_done.size(); }

    Counts counts{}; // of the last run
    int faults = 0;

private:
    Tracer::End trace(const QStringList &words, const QString &steps, int work, int change)
    {
        FileLib::makeFile(temporary("steps"), steps.toUtf8());
        const Tracer tracer(QStringList{builtProgram("veltra-drive"), "--documents", FileLib::getDocumentsDirectory()} +
                                words,
                            temporary("steps"), temporary("output"), temporary("log"));
        counts = {};
        const bool isInStore = words.size() > 1;
        const Tracer::End end = tracer.run([&](const QString &path) {
            m_strMoment = "before a change of " + path;
            const auto fits = [&](const Work &row) {
                return row.isInStore == isInStore && path.startsWith(m_strFolder) && path.contains(row.mark);
            };
            const auto found = std::find_if(s_works, s_works + WorkCount, fits) - s_works;
            return found == WorkCount || counts[size_t(found)]++ != change || found != work;
        });
        if (end == Tracer::Failed)
            fail("The program ended by itself: " + contentOf(temporary("output")) +
                 contentOf(temporary("log")).right(2000));
        for (const QByteArray &line : contentOf(temporary("output")).split('\n')) {
            if (!line.isEmpty())
                m_done << line.toInt();
        }
        return end;
    }

    static plat::MapFile defaults() { return plat::MapFile(plat::Device::library() + "/defaults"); }

    // The steps that write a note. The last one prints the note's number: from then on the note must never be lost, and
    // the prices are that number.
    QString note()
    {
        const QString text = textOf(++m_nLastNote), number = QString::number(m_nLastNote);
        QStringList steps{"tap NEW", "wait", "type NO " + number, "type TEXT " + text};
        for (int i = 0; i < LineCount; ++i)
            steps += {QString("type LINE[%1] ").arg(i) + text, QString("tap 300 %1").arg(PricesTop + i * PriceHeight),
                      "keys " + QString(8, u'\b') + number};
        steps += {"tap MARK", "wait", "tap SAVE", "wait", "value DONE", ""};
        return steps.join('\n');
    }

    static int boughtVersion() // 0: it is not in the library, from which the store tells an update
    {
        for (const std::shared_ptr<AppSetting> &app : AppManager().getInstalledAppList()) {
            if (app->appId() == "hello")
                return app->version().toInt();
        }
        return 0;
    }

    void checkData()
    {
        for (const auto &list : {AppManager().getInstalledAppList(), AppManager().getInstalledBookList()}) {
            for (const std::shared_ptr<AppSetting> &app : list)
                checkApp(app->appId());
        }
        checkNotes();
        checkPrices();
        checkSetting(AppManager::getRegistryFilePath("notes"), "last.note");
        checkSetting(FileLib::getDocumentsDirectory() + "/commonRegistry/registry.txt", "note");
        if (defaults().read().value("PageScreenAlign") != 2)
            fail("The program's settings are lost");
    }

    void checkApp(const QString &appId)
    {
        const std::shared_ptr<AppSetting> app = AppManager().getInstalledApp(appId);
        bool isWhole = app && !AppManager::getLocalDbPath("notes.db", appId).isEmpty() &&
                       contentOf(AppManager::getModelPath("Notes.QPM", appId)) == noteForm(app->version()).file();
        for (int i = 0; isWhole && i < PictureCount; ++i) {
            const QString path = AppManager::getModelPath(QString("picture%1.png").arg(i), appId);
            isWhole = contentOf(path) == pictureOf(app->version());
        }
        if (!isWhole)
            fail("The library lists half an app: " + appId);
    }

    static void openDatabase(SqliteLib &db, const QString &name)
    {
        if (!db.open(AppManager::getLocalDbPath(name, "notes")) || db.openScalar("PRAGMA integrity_check") != "ok")
            qFatal("The database is damaged: %s", qPrintable(name));
    }

    void checkNotes()
    {
        SqliteLib db;
        openDatabase(db, "notes.db");
        QSet<int> lost = m_done;
        const std::shared_ptr<VxDataTable> rows = db.openDataTable(
            "SELECT N.NO, N.TEXT, (SELECT COUNT(*) FROM LINE WHERE NO = N.NO AND TEXT = N.TEXT) FROM NOTE N");
        for (int row = 0; row < rows->getRowCount(); ++row) {
            const int number = rows->getAtRowIndex(row, 0).toInt();
            lost.remove(number);
            if (rows->getAtRowIndex(row, 1) != textOf(number) || rows->getAtRowIndex(row, 2).toInt() != LineCount)
                fail(QString("Note %1 is half written").arg(number));
        }
        if (!lost.isEmpty())
            fail(QString("%1 notes are lost").arg(lost.size()));
        if (db.openScalar("SELECT COUNT(*) FROM LINE WHERE NO NOT IN (SELECT NO FROM NOTE)") != "0")
            fail("There are lines without their note");
    }

    void checkPrices()
    {
        SqliteLib db;
        openDatabase(db, "prices.db");
        const int least = db.openScalar("SELECT MIN(PRICE) FROM ITEM").toInt();
        if (least != db.openScalar("SELECT MAX(PRICE) FROM ITEM").toInt())
            fail("The grid is half saved");
        if (least < lastDone())
            fail("The prices are lost");
    }

    int lastDone() const { return m_done.isEmpty() ? 0 : *std::max_element(m_done.begin(), m_done.end()); }

    void checkSetting(const QString &path, const QString &key)
    {
        PropertyLib settings;
        settings.initWithFile(path);
        const QString text = settings.getString(key);
        const int number = text.section(' ', 0, 0).toInt();
        if (m_done.isEmpty() || number < lastDone() || text != textOf(number))
            fail(path + " holds \"" + text + '"');
    }

    void fail(const QString &text)
    {
        ++faults;
        std::printf("Version %s, killed %s: %s\n", qPrintable(m_strVersion), qPrintable(m_strMoment), qPrintable(text));
    }

    const QString m_strFolder;
    MarketServer m_market;
    QString m_strStoreVersion;
    int m_nBoughtVersion = 0; // no older one may be there
    bool m_bLoggedIn = false;
    QString m_strVersion;
    QString m_strPackage;
    QString m_strMoment;
    int m_nHealedVersion = 1; // no older one may run
    int m_nLastNote = 0;
    QSet<int> m_done;
};

} // namespace

int main(int count, char **words)
{
    keepToLoopback();
    const plat::Program program(count, words, false);
    const int times = count > 1 ? atoi(words[1]) : WorkCount;
    QRandomGenerator random(count > 2 ? quint32(atoi(words[2])) : 1);

    // The first runs install; the second ones are like all that follow, and count the moments that each work has.
    Phone phone;
    phone.workWithApps();
    phone.workWithApps();
    Phone::Counts moments = phone.counts;
    phone.visitStore();
    phone.visitStore();
    for (size_t work = 0; work < WorkCount; ++work)
        moments[work] += phone.counts[work];
    phone.check(true);

    Phone::Counts kills{};
    for (int round = 0; round < times && phone.faults == 0; ++round) {
        const size_t work = size_t(round % WorkCount);
        // A run can have fewer changes, after what the last kill has left, and then ends well. The next run is whole.
        int tries = 0;
        if (s_works[work].isInStore && random.bounded(2) == 0)
            phone.removeBought(); // else the visit is for an update
        while (phone.run(int(work), random.bounded(qMax(1, moments[work]))) != Tracer::Killed) {
            if (++tries == 3)
                qFatal("No kill lands while the program is %s", s_works[work].name);
        }
        ++kills[work];
        phone.check(random.bounded(2) == 0);
    }
    for (size_t work = 0; work < WorkCount; ++work)
        std::printf("%4d kills at the %3d moments of %s\n", kills[work], moments[work], s_works[work].name);
    std::printf("%d notes saved, %d faults\n", int(phone.noteCount()), phone.faults);
    return phone.faults != 0;
}
