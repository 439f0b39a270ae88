#include "Drive.h"
#include "Tracer.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/SqliteLib.h"
#include "platform/core/Program.h"
#include "platform/io/MapFile.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "support/Loopback.h"

#include <QDirIterator>
#include <QRandomGenerator>

#include <filesystem>

// often-killed [TIMES [SEED]]: kills the program in the middle of its writes, while it installs, removes, saves and
// stores settings. It must start again each time, with whole apps and all that it had said to be done.
namespace {

// What the program is doing, told by the path that it changes. The first row that fits counts.
const struct Work
{
    const char *name;
    const char *mark;
} s_works[] = {
    {"saving or bringing back databases", "/dbbackup/"},
    {"unpacking", "/apps/.install"},
    {"setting the old app aside", "/apps/.old"},
    {"removing an app", "/apps/.removed"},
    {"listing an app", "/apps.db"},
    {"storing a script's settings", "egistry/"},
    {"saving a row", "/notes/assets/model_archive/notes.db"},
    {"moving an app into its place", "/apps/"},
    {"storing the program's settings", ".library/"},
};
constexpr int WorkCount = std::size(s_works);
constexpr int PictureCount = 5;

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QString temporary(const QString &name)
{
    return plat::Device::temporary() + '/' + name;
}

QByteArray emptyDatabase()
{
    SqliteLib db;
    if (!db.open(temporary("empty.db")) ||
        !db.execute("CREATE TABLE IF NOT EXISTS NOTE (NO INTEGER PRIMARY KEY, TEXT TEXT UNIQUE)"))
        qFatal("The database cannot be made");
    db.close();
    return contentOf(temporary("empty.db"));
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
    form.dataSources = {"K"};
    auto &number = form.add<sample::Input>("NO", {20, 20, 440, 60});
    form.data.tie(number, {"NOTE", "NO", Record::Int, 8, Record::LoadField | Record::Required});
    form.data.tie(form.add<sample::Input>("TEXT", {20, 100, 440, 60}), {"NOTE", "TEXT", Record::Char, 400});
    form.add<sample::Action>("NEW", {20, 200, 440, 60}).attrib.action = sample::ActionAttrib::New;
    form.add<sample::Action>("SAVE", {20, 280, 440, 60}).attrib.action = sample::ActionAttrib::Save;
    form.add<sample::Action>("MARK", {20, 360, 440, 60}).attrib.action = sample::ActionAttrib::Plain;
    form.add<sample::Square>("DONE", {20, 440, 440, 60});
    form.add<sample::Square>("VERSION", {20, 520, 440, 60}).attrib.title = version;
    form.script.text = R"(on MARK.click() {
        Registry("last", "note") = TEXT.value; CommonRegistry("note", TEXT.value) = 0; DONE.value = NO.value; })";
    return form;
}

// Each of its files tells its version.
QString writePackage(const QString &id, const QString &version)
{
    sample::Package package;
    package.id = package.name = id;
    package.version = version;
    package.startForm = "Notes";
    package.common = {.database = "notes.db", .moduleKey = "K"};
    package.project["localqorcomm"] = "1";
    package.add("Notes", noteForm(version));
    package.files["notes.db"] = emptyDatabase();
    for (int i = 0; i < PictureCount; ++i)
        package.files[QString("picture%1.png").arg(i)] = pictureOf(version);
    const QString path = temporary("packages/" + id + ".apk");
    if (!QDir().mkpath(temporary("packages")) || !FileLib::makeFile(path, package.file()))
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

    // The program starts with a new version of its app, which drives the other app out. The user writes notes; the other
    // app is installed again, and updated. The program is killed before that change of that work; -1: at the end.
    Tracer::End run(int work = -1, int change = 0)
    {
        m_strVersion = QString::number(m_strVersion.toInt() + 1);
        m_strPackage = writePackage("notes", m_strVersion);
        const QString install = "install " + writePackage("other", m_strVersion) + '\n';
        QString steps = "wait\n";
        for (int i = 0; i < 2; ++i)
            steps += note() + install;
        FileLib::makeFile(temporary("steps"), steps.toUtf8());
        const Tracer tracer({builtProgram("veltra-drive"), m_strPackage, "--documents", FileLib::getDocumentsDirectory()},
                            temporary("steps"), temporary("output"), temporary("log"));
        counts = {};
        const Tracer::End end = tracer.run([&](const QString &path) {
            m_strMoment = "before a change of " + path;
            const auto fits = [&](const Work &row) { return path.startsWith(m_strFolder) && path.contains(row.mark); };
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

    // Checking lets the program heal what the kill has left. Without that, the next kill meets it as it was.
    void check(bool heals)
    {
        if (!heals)
            copyFolder(m_strFolder, temporary("killed"));
        QDir().rename(temporary("packages"), temporary("away")); // they would hide an app that is lost
        const QString version = driveWith({}, {"wait", "press notes", "wait", "value VERSION"}).join(' ');
        if (version.toInt() < m_nHealedVersion)
            fail("The library does not run the app: " + version);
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
    static plat::MapFile defaults() { return plat::MapFile(plat::Device::library() + "/defaults"); }

    // Its last step prints its number: from then on it must never be lost.
    QString note()
    {
        ++m_nLastNote;
        return QString("tap NEW\nwait\ntype NO %1\ntype TEXT %2\ntap MARK\nwait\ntap SAVE\nwait\nvalue DONE\n")
            .arg(m_nLastNote)
            .arg(textOf(m_nLastNote));
    }

    void checkData()
    {
        for (const std::shared_ptr<AppSetting> &app : AppManager().getInstalledAppList())
            checkApp(app->appId());
        checkRows();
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

    void checkRows()
    {
        SqliteLib db;
        if (!db.open(AppManager::getLocalDbPath("notes.db", "notes")) ||
            db.openScalar("PRAGMA integrity_check") != "ok")
            fail("The database is damaged");
        QSet<int> lost = m_done;
        const std::shared_ptr<VxDataTable> rows = db.openDataTable("SELECT NO, TEXT FROM NOTE");
        for (int row = 0; row < rows->getRowCount(); ++row) {
            const int number = rows->getAtRowIndex(row, 0).toInt();
            lost.remove(number);
            if (rows->getAtRowIndex(row, 1) != textOf(number))
                fail(QString("Note %1 is half written").arg(number));
        }
        if (!lost.isEmpty())
            fail(QString("%1 notes are lost").arg(lost.size()));
    }

    void checkSetting(const QString &path, const QString &key)
    {
        PropertyLib settings;
        settings.initWithFile(path);
        const QString text = settings.getString(key);
        const int number = text.section(' ', 0, 0).toInt();
        if (m_done.isEmpty() || number < *std::max_element(m_done.begin(), m_done.end()) || text != textOf(number))
            fail(path + " holds \"" + text + '"');
    }

    void fail(const QString &text)
    {
        ++faults;
        std::printf("Version %s, killed %s: %s\n", qPrintable(m_strVersion), qPrintable(m_strMoment), qPrintable(text));
    }

    const QString m_strFolder;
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

    // The first run installs; the second is like all that follow, and counts the moments that each work has.
    Phone phone;
    phone.run();
    phone.run();
    const Phone::Counts moments = phone.counts;
    phone.check(true);

    Phone::Counts kills{};
    for (int round = 0; round < times && phone.faults == 0; ++round) {
        const size_t work = size_t(round % WorkCount);
        // A run can be shorter, by what the last kill has left undone. It then ends well, and the next one is whole.
        int tries = 0;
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
