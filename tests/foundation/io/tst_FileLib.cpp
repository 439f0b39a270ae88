/*
 * Checks file operations, the log and the joining of paths, in a temporary folder that init()
 * makes anew for each test and sets as the folder of the device. path() turns a name into a full
 * path there, and contents() reads a file without FileLib, so that results are checked
 * independently. The table at the end needs no files, as it compares only texts.
 */
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "platform/core/Device.h"
#include "platform/io/Defaults.h"
#include "support/TestCase.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <QTest>

#include <csignal>

#include <sys/resource.h>

// Files, and the log that is one.
class tst_FileLib : public QObject
{
    Q_OBJECT

private slots:
    void init();
    // Without this, later test classes would inherit a folder that is deleted with this object.
    void cleanup() { plat::Device::setFolders({}, {}); }
    void logNeedsItsFile();
    void moving();
    void removing();
    void fullDisk();
    void hostilePaths_data();
    void hostilePaths();

private:
    QString path(const QString &name) const { return FileLib::getDocumentsDirectory() + '/' + name; }
    QByteArray contents(const QString &name) const;

    std::unique_ptr<QTemporaryDir> m_pFolder;
};

void tst_FileLib::init()
{
    // The new folder is made before the old one is deleted, so no test finds files of another.
    m_pFolder = std::make_unique<QTemporaryDir>();
    plat::Device::setFolders(m_pFolder->path(), m_pFolder->path());
}

QByteArray tst_FileLib::contents(const QString &name) const
{
    QFile file(path(name));
    // A missing file gives a text of its own, so that it is not taken for an empty one.
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("no file");
}

void tst_FileLib::logNeedsItsFile()
{
    VxLog::info("x");
    // Logging does not create the file. It has to be made first, and this is what switches the log
    // on.
    QVERIFY(!FileLib::exists(path("log.txt")));
    QVERIFY(FileLib::makeFile(path("log.txt"), "old\n"));
    VxLog::error(QStringLiteral("한글"));
    // Percent signs must reach the file as they are, not be taken as places for arguments.
    VxLog::debug("%1 %s");
    QCOMPARE(contents("log.txt"), QStringLiteral("old\n[ERROR] 한글\n[DEBUG] %1 %s\n").toUtf8());
}

void tst_FileLib::moving()
{
    QVERIFY(FileLib::makeFile(path("a"), "a"));
    QVERIFY(FileLib::makeFile(path("b"), "b"));
    // An existing target is not replaced, and the file stays at its source, from where it is moved
    // below.
    QVERIFY(!FileLib::moveItemAtPath(path("a"), path("b")));
    QCOMPARE(contents("b"), "b");
    QVERIFY(!FileLib::moveItemAtPath(path("missing"), path("c")));
    QVERIFY(!FileLib::moveItemAtPath(path("a"), ""));

    QVERIFY(QDir().mkpath(path("folder/inside")));
    QVERIFY(FileLib::moveItemAtPath(path("a"), path("folder/inside/a")));
    // A folder moves with all that it holds, files in inner folders included.
    QVERIFY(FileLib::moveItemAtPath(path("folder"), path("moved")));
    QCOMPARE(contents("moved/inside/a"), "a");
    QVERIFY(!FileLib::exists(path("folder")));
}

void tst_FileLib::removing()
{
    QVERIFY(QDir().mkpath(path("folder")));
    QVERIFY(FileLib::makeFile(path("folder/a"), "a"));
    QVERIFY(QFile::link(path("folder"), path("link")));
    QVERIFY(FileLib::remove(path("link")));
    QCOMPARE(contents("folder/a"), "a"); // only the link is gone
    // A folder goes together with its contents, while a second removal reports that nothing was
    // there.
    QVERIFY(FileLib::remove(path("folder")));
    QVERIFY(!FileLib::exists(path("folder")));
    QVERIFY(!FileLib::remove(path("folder")));
    QVERIFY(!FileLib::remove(""));
    // makeFile creates no missing folders on the way.
    QVERIFY(!FileLib::makeFile(path("no/folder")));
}

// As on a full disk no file takes a byte.
void tst_FileLib::fullDisk()
{
    QVERIFY(FileLib::makeFile(path("registry.txt"), "old"));
    plat::Defaults::set("key", "old");
    rlimit usual;
    QCOMPARE(getrlimit(RLIMIT_FSIZE, &usual), 0);
    // Only the soft limit falls to 0. The hard limit stays, because a process without special
    // rights could not raise it again.
    const rlimit full{0, usual.rlim_max};
    std::signal(SIGXFSZ, SIG_IGN); // the write fails instead
    QCOMPARE(setrlimit(RLIMIT_FSIZE, &full), 0);
    const bool isMade = FileLib::makeFile(path("registry.txt"), "new");
    plat::Defaults::set("key", "new");
    // The limit is restored before the checks: a failing check leaves the function at once, and
    // the process could then write no more files. That is why the result waits in isMade.
    setrlimit(RLIMIT_FSIZE, &usual);
    QVERIFY(!isMade);
    // A write that fails must leave the old contents whole, so the file may not be emptied before
    // the new bytes are stored.
    QCOMPARE(contents("registry.txt"), "old");
    QCOMPARE(plat::Defaults::value("key"), "old");
}

void tst_FileLib::hostilePaths_data()
{
    QTest::addColumn<QString>("folder");
    QTest::addColumn<QString>("text");
    // What inside() makes of folder and text. It is empty where the text leads out of the folder
    // or no folder is given.
    QTest::addColumn<QString>("path");
    // Judges the text alone, without the folder: it is a single name that leads neither up nor
    // down.
    QTest::addColumn<bool>("isPlain");
    QTest::newRow("a name") << "/d/app"
                            << "a.txt"
                            << "/d/app/a.txt" << true;
    QTest::newRow("points within a name") << "/d/app"
                                          << "..a..b"
                                          << "/d/app/..a..b" << true;
    // Doubled slashes and the one at the end vanish from the result.
    QTest::newRow("nothing is the folder") << "/d//app/"
                                           << ""
                                           << "/d/app" << false;
    QTest::newRow("a point is the folder") << "/d/app"
                                           << "."
                                           << "/d/app" << false;
    // The leading slash is not taken as the root, so the path is still joined to the folder.
    QTest::newRow("a root path begins in the folder") << "/d/app"
                                                      << "/etc/passwd"
                                                      << "/d/app/etc/passwd" << false;
    // Going up is allowed as long as the way stays within the folder: a/.. cancels out and b
    // remains.
    QTest::newRow("down and up again") << "/d/app"
                                       << "a/../b/"
                                       << "/d/app/b" << false;
    QTest::newRow("up") << "/d/app"
                        << ".."
                        << "" << false;
    QTest::newRow("further up than down") << "/d/app"
                                          << "a/../../b"
                                          << "" << false;
    // The target /d/app2/a begins with the letters of /d/app. Comparing without the slash after
    // the folder would let it pass.
    QTest::newRow("a neighbour that begins alike") << "/d/app"
                                                   << "../app2/a"
                                                   << "" << false;
    // The backslash stays an ordinary character in the path, but the text does not count as a
    // plain name.
    QTest::newRow("a backslash leads nowhere") << "/d/app"
                                               << "..\\a"
                                               << "/d/app/..\\a" << false;
    QTest::newRow("a zero ends no path") << "/d/app" << QString("..") + QChar::Null << "" << false;
    // Joining to an empty folder would give /etc, so the answer is empty although the name itself
    // is plain.
    QTest::newRow("no folder is not the root") << ""
                                               << "etc"
                                               << "" << true;
}

void tst_FileLib::hostilePaths()
{
    QFETCH(QString, folder);
    QFETCH(QString, text);
    QTEST(FileLib::inside(folder, text), "path");
    QTEST(FileLib::isPlainName(text), "isPlain");
}

static const TestCase s_case = testCase<tst_FileLib>();

#include "tst_FileLib.moc"
