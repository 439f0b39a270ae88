#include "Drive.h"
#include "engine/app/AppManager.h"
#include "foundation/PropertyLib.h"
#include "foundation/SqliteLib.h"
#include "platform/Program.h"
#include "samples/menu/Gallery.h"

#include <QDirIterator>
#include <QElapsedTimer>
#include <QRandomGenerator>

#include <csignal>

// often-killed [TIMES]: kills the program at random moments while it installs, saves and writes settings. It must start
// again each time, with all that it had said to be done.
namespace {

QByteArray emptyDatabase()
{
    const QString path = plat::Device::temporary() + "/empty.db";
    SqliteLib db;
    if (!db.open(path) || !db.execute("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, TEXT TEXT)"))
        qFatal("The database cannot be made");
    db.close();
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

// The text of a note and of a setting: half of it is easily told from the whole.
QString textOf(int number)
{
    return QString("%1 ").arg(number).repeated(30) + "end";
}

sample::Package notes(const QByteArray &database, int version)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Notes");
    form.dataSources = {"K"};
    auto &number = form.add<sample::Input>("NO", {20, 20, 440, 60});
    form.data.tie(number, {"NOTE", "NO", Record::Int, 8, Record::LoadField | Record::Required});
    form.data.tie(form.add<sample::Input>("TEXT", {20, 100, 440, 60}), {"NOTE", "TEXT", Record::Char, 200});
    const auto button = [&](const QString &name, int top, int action) {
        auto &added = form.add<sample::Action>(name, {20, top, 440, 60});
        added.attrib.title = name;
        added.attrib.action = action;
    };
    button("NEW", 200, sample::ActionAttrib::New);
    button("SAVE", 280, sample::ActionAttrib::Save);
    button("MARK", 360, sample::ActionAttrib::Plain);
    form.add<sample::Square>("DONE", {20, 440, 440, 60});
    form.script.text = R"(on MARK.click() {
        Registry("last", "note") = TEXT.value; CommonRegistry("note", TEXT.value) = 0; DONE.value = NO.value; })";

    sample::Package package;
    package.id = "notes";
    package.name = "Notes";
    package.version = QString::number(version);
    package.startForm = "Notes";
    package.common = {.database = "notes.db", .moduleKey = "K"};
    package.project["localqorcomm"] = "1";
    package.add("Notes", form);
    package.files["notes.db"] = database;
    for (int i = 0; i < 100; ++i)
        package.files[QString("picture%1.png").arg(i)] = QByteArray(1000 + i, char('a' + version % 26));
    return package;
}

constexpr int StepCount = 300; // more than there is time for

class Killer
{
public:
    // Runs the program for that time and remembers what it said to be done.
    void run(const QByteArray &database, int round, int milliseconds)
    {
        const QString folder = plat::Device::temporary();
        const QString path = folder + "/notes.apk", other = folder + "/gallery.apk";
        m_package = notes(database, round);
        FileLib::makeFile(path, m_package.file());
        FileLib::makeFile(other, sample::gallery().file());
        QProcess program;

        program.start(VELTRA_DRIVE, {path, "--documents", FileLib::getDocumentsDirectory()});
        QStringList steps{"wait"};
        for (int i = 0; i < StepCount; ++i) {
            const int number = m_nNext + i;
            steps << "tap NEW"
                  << "wait" << QString("type NO %1").arg(number) << "type TEXT " + textOf(number) << "tap MARK"
                  << "wait"
                  << "tap SAVE"
                  << "wait"
                  << "value DONE";
            if (i % 5 == 4)
                steps << "install " + other;
        }
        program.write(steps.join('\n').toUtf8() + '\n');
        QElapsedTimer time;
        time.start();
        while (time.elapsed() < milliseconds && program.state() != QProcess::NotRunning)
            program.waitForReadyRead(qMax(1, int(milliseconds - time.elapsed())));
        if (program.processId() > 0) // 0 would be this program too
            kill(pid_t(program.processId()), SIGKILL);
        else
            fail("The program ended by itself: " + program.readAllStandardError().right(2000));
        program.waitForFinished();
        for (const QByteArray &line : program.readAllStandardOutput().split('\n')) {
            if (const int number = line.toInt())
                m_done << number;
            else if (!line.isEmpty())
                fail("It said " + line);
        }
        m_nNext += StepCount;
    }

    void check()
    {
        const QStringList output = drive(m_package, {"wait", "alert"});
        if (output != QStringList("none"))
            fail("It does not start: " + output.join('\n'));
        SqliteLib db;
        if (!db.open(AppManager::getLocalDbPath("notes.db", "notes")) ||
            db.openScalar("PRAGMA integrity_check") != "ok")
            fail("The database is damaged");
        for (const int number : std::as_const(m_done)) {
            if (db.openScalar("SELECT TEXT FROM NOTE WHERE NO = ?", {number}) != textOf(number))
                fail(QString("Note %1 is lost").arg(number));
        }
        const QString common = FileLib::getDocumentsDirectory() + "/commonRegistry/registry.txt";
        checkSetting(AppManager::getRegistryFilePath("notes"), "last.note");
        checkSetting(common, "note");
        QDirIterator files(FileLib::getDocumentsDirectory() + "/..", {"*.damaged"}, QDir::Files,
                           QDirIterator::Subdirectories);
        if (files.hasNext())
            fail("Damaged settings: " + files.next());
    }

    int faults() const { return m_nFaults; }
    qsizetype doneCount() const { return m_done.size(); }

private:
    void checkSetting(const QString &path, const QString &key)
    {
        PropertyLib settings;
        settings.initWithFile(path);
        const QString text = settings.getString(key);
        const int number = text.section(' ', 0, 0).toInt();
        if (!m_done.isEmpty() && (number < m_done.last() || text != textOf(number)))
            fail(path + " holds " + text);
    }
    void fail(const QString &text)
    {
        ++m_nFaults;
        qWarning().noquote() << text;
    }

    sample::Package m_package;
    QList<int> m_done;
    int m_nNext = 1;
    int m_nFaults = 0;
};

} // namespace

int main(int count, char **words)
{
    const plat::Program program(count, words, false);
    const plat::Bench bench;
    const int times = count > 1 ? atoi(words[1]) : 100;
    const QByteArray database = emptyDatabase();
    Killer killer;
    for (int round = 0; round < times; ++round) {
        killer.run(database, round, QRandomGenerator::global()->bounded(50, 4000));
        killer.check();
    }
    qInfo("%d times killed, %d things done, %d faults", times, int(killer.doneCount()), killer.faults());
    return killer.faults() != 0;
}
