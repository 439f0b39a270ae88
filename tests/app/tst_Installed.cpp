/*
 * Installs the build into a temporary root and runs the result as its owner would, with an app and
 * a settings file added by hand. The tests share one installation and depend on their order:
 * initTestCase() creates it, runsAlone() puts files into it, and the last test installs over it
 * again.
 */
#include "Drive.h"
#include "platform/io/Bundle.h"
#include "samples/hello/Hello.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTest>

// The program that `cmake --install` makes, where there is neither source nor build.
class tst_Installed : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void runsAlone();
    void updateKeepsTheOwnersSettings();

private:
    static bool install();
    // DESTDIR goes in front of the prefix, so what is meant for /opt/bin lies in the temporary
    // folder under root/opt/bin.
    static QString file(const QString &name) { return plat::Device::temporary() + "/root/opt/" + name; }

    // A member rather than a local as in other tests, since the installed files must last from one
    // test to the next.
    plat::Bench m_bench;
};

bool tst_Installed::install()
{
    QProcess cmake;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("DESTDIR", plat::Device::temporary() + "/root");
    cmake.setProcessEnvironment(environment);
    cmake.start("cmake", {"--install", builtProgram(".."), "--prefix", "/opt"});
    // waitForFinished() is false after a minute and also when cmake cannot be started, so the exit
    // code is looked at only after a real end.
    const bool isDone = cmake.waitForFinished(60'000) && cmake.exitCode() == 0;
    if (!isDone)
        qWarning().noquote() << cmake.readAllStandardError();
    return isDone;
}

void tst_Installed::initTestCase()
{
    QVERIFY(install());
    // The list is compared as a whole, so a further file in bin fails the test as much as a
    // missing one.
    QCOMPARE(QDir(file("bin")).entryList(QDir::Files), QStringList({"veltra", "veltra-drive"}));
}

// An owner has the installed program carry an app.
void tst_Installed::runsAlone()
{
    QVERIFY(FileLib::makeFile(file("share/veltra/res/hello.apk"), sample::hello().file()));
    QVERIFY(FileLib::makeFile(file("etc/veltra.properties"), "app.AppFileName = hello.apk\n"));

    QStringList words{file("bin/veltra-drive"), "--documents", FileLib::getDocumentsDirectory()};
    // A trial run shows whether a private mount namespace may be made. If so, an empty tmpfs
    // covers the folder of sources and build for this one process: sh receives that folder as $0
    // and the program with its arguments as "$@".
    if (QProcess::execute("unshare", {"--map-root-user", "--mount", "true"}) == 0) { // else this system forbids it
        const QString source = QFileInfo(plat::Bundle::folder()).path();             // sources and build
        words =
            QStringList{"unshare", "--map-root-user", "--mount", "sh", "-c", R"(mount -t tmpfs none "$0" && exec "$@")",
                        source} +
            words;
    }
    QProcess program;
    program.setWorkingDirectory("/");
    // start() takes the list by reference and so sees it without its first word, whichever
    // argument is evaluated first.
    program.start(words.takeFirst(), words);
    program.write("wait\ntap GREET\nwait\nvalue TITLE\n");
    // The end of the input tells the program that no more steps follow.
    program.closeWriteChannel();
    QVERIFY(program.waitForFinished(60'000));
    QVERIFY2(program.exitCode() == 0, program.readAllStandardError());
    QCOMPARE(program.readAllStandardOutput(), "Hello, everybody\n");
}

void tst_Installed::updateKeepsTheOwnersSettings()
{
    // This stands for a file the owner has edited, and the second install must not replace it.
    QVERIFY(FileLib::makeFile(file("etc/veltra.properties"), "mine"));
    QVERIFY(install());
    QFile settings(file("etc/veltra.properties"));
    QVERIFY(settings.open(QIODevice::ReadOnly));
    QCOMPARE(settings.readAll(), "mine");
}

static const TestCase s_case = testCase<tst_Installed>();

#include "tst_Installed.moc"
