/*
 * Runs the built programs veltra and veltra-drive as child processes and judges them by what a
 * user or a shell would notice: printed answers, exit codes, error output, screenshots and the
 * files that remain. A test writes a package with write(), starts a program on it, directly or
 * through drive() and driveWith(), and feeds it commands that are carried out in their order. Test
 * and program meet on the disk, in the Documents and device folders of the bench, so the tests can
 * plant or inspect files between two starts. That bench is new for each test function and each
 * data row, while several starts within one function share what the earlier ones left.
 */
#include "Drive.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "samples/gallery/Gallery.h"
#include "samples/members/Members.h"
#include "samples/moon/Moon.h"
#include "samples/widgets/Decorations.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Layout.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QDir>
#include <QElapsedTimer>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QTest>

#include <csignal>

// The whole program, from its start to its end, in the hands of a user.
class tst_Program : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test calls this before each data row too, so a row finds no app that an earlier row
    // installed.
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    void cleanup() { m_pBench.reset(); }
    void help_data();
    void help();
    void wrongWords_data();
    void wrongWords();
    void givenForm();
    void withoutDisplay();
    void withoutDocuments();
    void picturesStayInTheApp();
    void windowHasTheDesktopsZone();
    void carriedApp();
    void launchPicture();
    void startByNotification_data();
    void startByNotification();
    void library();
    void book();
    void menu();
    void networkChanges();
    void longPress();
    void pageFromASetting();
    void login();
    void newPackage();
    void twoWindows();
    void foreignFolder();
    void killedDuringUpdate_data();
    void killedDuringUpdate();
    void damagedPackage_data();
    void damagedPackage();

private:
    static QString write(const sample::Package &package);
    static sample::Package packageOf(const sample::Form &form);
    static sample::Package notes(const QString &version);
    static QString rows();

    std::unique_ptr<plat::Bench> m_pBench; // its Documents are those of the program
};

// The name is made of id and version, so notes("1") becomes notes1.apk and notes("2") lies beside
// it. Writing the same id and version again goes to the same path.
QString tst_Program::write(const sample::Package &package)
{
    const QString path = plat::Device::temporary() + '/' + package.id + package.version + ".apk";
    FileLib::makeFile(path, package.file());
    return path;
}

// For tests that need one form and nothing else. With a single form there is no start form to
// name.
sample::Package tst_Program::packageOf(const sample::Form &form)
{
    sample::Package package;
    package.id = "app";
    package.add("Form", form);
    return package;
}

// An app with a database in which the user writes, and enough files to take its time.
sample::Package tst_Program::notes(const QString &version)
{
    // The database file stays in the temporary folder, so a second call in the same test finds it
    // again. IF NOT EXISTS lets that call pass, and as no row is ever written here, each version
    // carries an empty table.
    const QString path = plat::Device::temporary() + "/empty.db";
    SqliteLib db;
    // QVERIFY returns without a value and cannot stand in a function that returns a package, hence
    // qFatal.
    if (!db.open(path) || !db.execute("CREATE TABLE IF NOT EXISTS note (text TEXT)"))
        qFatal("The database cannot be made");
    // Closed before the bytes are read below, so that the file on the disk is complete.
    db.close();
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("The database cannot be read");

    sample::Form form("Notes");
    // The version is part of the title, so "value TITLE" tells which version is running: "Notes 1"
    // or "Notes 2".
    form.add<sample::Square>("TITLE").attrib.title = "Notes " + version;
    sample::Package package;
    package.id = "notes";
    package.name = "Notes";
    package.version = version;
    package.common = {.database = "notes.db", .moduleKey = "K"};
    package.add("Notes", form);
    package.files["notes.db"] = file.readAll();
    // The sizes run from 1000 to 1299 bytes. killedDuringUpdate waits for picture150.png, so the
    // names and the count belong to that test as well.
    for (int i = 0; i < 300; ++i)
        package.files[QString("picture%1.png").arg(i)] = QByteArray(1000 + i, 'x');
    return package;
}

// Reads what the user wrote straight from the installed app's database, past the program. The
// tests insert a single row, so one scalar is enough; "none" means that the database could not be
// opened.
QString tst_Program::rows()
{
    SqliteLib db;
    return db.open(AppManager::getLocalDbPath("notes.db", "notes")) ? db.openScalar("SELECT text FROM note") : "none";
}

void tst_Program::help_data()
{
    QTest::addColumn<QString>("program");
    for (const char *program : {"veltra", "veltra-drive"})
        QTest::newRow(program) << program;
}

// Help comes without a display too, and leaves no trace on the disk.
void tst_Program::help()
{
    QFETCH(QString, program);
    const QString home = plat::Device::temporary() + "/home";
    QVERIFY(QDir().mkpath(home));
    // The environment starts out empty rather than as a copy of the test's own, so no display
    // variable reaches the program. HOME and TMPDIR name the same empty folder, and a file left in
    // either place shows up in the last check.
    QProcessEnvironment environment;
    environment.insert("HOME", home);
    environment.insert("TMPDIR", home);
    for (const QString word : {"--help", "--version"}) {
        QProcess run;
        run.setProcessEnvironment(environment);
        run.start(builtProgram(program), {word});
        QVERIFY(run.waitForFinished(60'000));
        QCOMPARE(run.exitCode(), 0);
        const QString said = QString::fromUtf8(run.readAllStandardOutput());
        // The usage line bears the name of the program that was called, but the version line
        // begins with "veltra " for both.
        QVERIFY2(said.startsWith(word == "--help" ? "Usage: " + program + " [PACKAGE]" : "veltra "), qPrintable(said));
        // A warning about the missing display or home would end up here, so even a harmless one
        // fails the test.
        QCOMPARE(run.readAllStandardError(), QByteArray());
    }
    QVERIFY(QDir(home).isEmpty());
}

void tst_Program::wrongWords_data()
{
    QTest::addColumn<QStringList>("words");
    QTest::addColumn<QString>("fault");
    // A data function runs before init(), when there is no bench and no folder to write into. The
    // word is therefore a placeholder, which the test exchanges for the path of a real package.
    const QString package = "PACKAGE";
    QTest::newRow("option") << QStringList{"--from", "X"} << "There is no such option: --from";
    QTest::newRow("last option") << QStringList{"-x"} << "There is no such option: -x";
    QTest::newRow("no value") << QStringList{package, "--form"} << "A value is missing: --form";
    QTest::newRow("package") << QStringList{"missing.apk"} << "There is no such package: missing.apk";
    // The misspelt names here and in the setting row are meant: each fault must repeat the user's
    // own word, so that he can see his slip.
    QTest::newRow("form") << QStringList{package, "--form", "Nots"} << "There is no form Nots in ";
    QTest::newRow("form without a package") << QStringList{"--form", "Notes"} << "none is given: Notes";
    QTest::newRow("setting") << QStringList{"--setting", "chat.databse=x"} << "There is no such setting: chat.databse";
    QTest::newRow("setting without a value") << QStringList{"--setting", "chat.relay"} << "NAME=VALUE: chat.relay";
}

void tst_Program::wrongWords()
{
    QFETCH(QStringList, words);
    QFETCH(QString, fault);
    words.replaceInStrings("PACKAGE", write(notes("1")));
    QProcess program;
    program.start(builtProgram("veltra-drive"), words);
    // The commands come over standard input. Closing it keeps a program that wrongly accepts the
    // words from waiting for commands until the time runs out.
    program.closeWriteChannel();
    QVERIFY(program.waitForFinished(60'000));
    QCOMPARE(program.exitCode(), 1);
    const QString said = QString::fromUtf8(program.readAllStandardError());
    QVERIFY2(said.contains(fault), qPrintable(said));
}

// The form from the command line goes before the package's own start form. The second start,
// without --form, must show "Notes 1" again, so the choice holds for one start only. The Korean
// name also has to come through the command line unharmed.
void tst_Program::givenForm()
{
    sample::Package package = notes("1");
    package.startForm = "Notes";
    sample::Form form("가게");
    form.add<sample::Square>("TITLE").attrib.title = "Shop";
    package.add("가게", form);
    const QString path = write(package);
    QCOMPARE(driveWith({path, "--form", "가게"}, {"wait", "value TITLE"}), QStringList("Shop"));
    QCOMPARE(driveWith({path}, {"wait", "value TITLE"}), QStringList("Notes 1"));
}

void tst_Program::withoutDisplay()
{
    QProcess program;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    // QT_QPA_PLATFORM goes too: with a value such as offscreen, Qt would start without any display
    // and the test would prove nothing.
    for (const char *name : {"DISPLAY", "WAYLAND_DISPLAY", "QT_QPA_PLATFORM"})
        environment.remove(name);
    environment.insert("XDG_SESSION_TYPE", "tty");
    program.setProcessEnvironment(environment);
    program.start(builtProgram("veltra"), {"--documents", FileLib::getDocumentsDirectory()});
    QVERIFY(program.waitForFinished(60'000));
    // Qt aborts by itself when no platform plugin can start. A normal exit shows that the program
    // noticed the lack first and ended in order; the exit code means something only then.
    QCOMPARE(program.exitStatus(), QProcess::NormalExit);
    QCOMPARE(program.exitCode(), 1);
    QVERIFY(program.readAllStandardError().contains("there is no display"));
}

void tst_Program::withoutDocuments()
{
    const QString file = write(notes("1")); // no folder can lie in it
    QProcess program;
    // The folder would have to lie beneath a regular file, so making it fails whatever rights the
    // user running the test has.
    program.start(builtProgram("veltra-drive"), {"--documents", file + "/Documents"});
    program.closeWriteChannel();
    QVERIFY(program.waitForFinished(60'000));
    QCOMPARE(program.exitCode(), 1);
    QVERIFY(program.readAllStandardError().contains("cannot be made"));
}

// A package may show its own pictures but none from elsewhere on the disk. All the readable
// pictures hold the same red bytes, so a red spot on the screenshot means that the path above it
// was followed.
void tst_Program::picturesStayInTheApp()
{
    const QString outside = FileLib::getDocumentsDirectory() + "/secret.png";
    QImage red(8, 8, QImage::Format_RGB32);
    red.fill(Qt::red);
    QVERIFY(red.save(outside));
    QFile file(outside);
    QVERIFY(file.open(QIODevice::ReadOnly));
    const QByteArray bytes = file.readAll();

    // In order: a file of the package, an absolute path out of it, a relative path that climbs out
    // of it, and a file of the package named with a backslash though it is stored with a slash.
    // The expected row true, false, false, true follows this order.
    const QStringList paths{"own.png", outside, "../../../../secret.png", "사진\\내 로고.png"};
    sample::Form form("Pictures");
    for (int i = 0; i < paths.size(); ++i) {
        // Each path is tried in two ways, through a picture registered under a key and through the
        // path of an image control, because either could let a file in.
        const int key = form.gdi.add(sample::Picture{{}, paths[i]});
        form.add<sample::Action>(QString("B%1").arg(i), {120 * i, 0, 120, 250}).attrib.imageKey = key;
        auto &picture = form.add<sample::DecorImage>(QString("D%1").arg(i), {120 * i, 250, 120, 250});
        picture.attrib.imageKey = key;
        picture.attrib.imagePath = paths[i];
    }
    sample::Package package{
        .id = "pictures", .name = "Pictures", .files = {{"own.png", bytes}, {"사진/내 로고.png", bytes}}};
    package.add("Pictures", form);
    const QString shot = plat::Device::temporary() + "/shot.png";
    drive(package, {"wait", "shot " + shot});
    const QImage screen(shot);
    // Buttons fill the upper row and images the row below, in four columns. The x values hit the
    // middle of each column: on a shot of 480 by 800 they are 60, 180, 300 and 420, and the two y
    // values are 133 and 333.
    for (const int y : {screen.height() / 6, screen.height() * 5 / 12}) {
        QList<bool> shown;
        for (int i = 0; i < paths.size(); ++i)
            shown << (screen.pixelColor(screen.width() * (2 * i + 1) / 8, y) == Qt::red);
        QCOMPARE(shown, QList<bool>({true, false, false, true}));
    }
}

// The device's clock stands at 12:00 UTC. Without a zone in device.ini the desktop's TZ counts,
// and Berlin is two hours ahead in May: 14. With zone=Asia/Seoul the setting wins over TZ, nine
// hours ahead: 21.
void tst_Program::windowHasTheDesktopsZone()
{
    sample::Form form("Clock");
    form.script.text =
        R"( on open() { ShowMessage("It is " & CurrentTime(1034, ":"), 1012); AppExit(); } )"; // to the log alone
    sample::Package package{.id = "clock", .name = "Clock"};
    package.add("Clock", form);
    for (const auto &[setting, said] : {std::pair{"", "It is 14"}, {"zone=Asia/Seoul", "It is 21"}}) {
        QVERIFY(FileLib::makeFile(plat::Device::folder() + "/device.ini",
                                  QByteArray("today=2024-05-15T12:00:00Z\n") + setting));
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        // This is the program with a window, not the driven one, so it takes no commands.
        // Offscreen lets it run without a display, and AppExit in the script ends it.
        environment.insert("QT_QPA_PLATFORM", "offscreen");
        environment.insert("TZ", "Europe/Berlin");
        QProcess program;
        program.setProcessEnvironment(environment);
        program.start(builtProgram("veltra"), {write(package), "--documents", FileLib::getDocumentsDirectory()});
        QVERIFY(program.waitForFinished(60'000));
        QVERIFY2(program.readAllStandardError().contains(said), said);
    }
}

void tst_Program::carriedApp()
{
    const QString package = write(notes("1"));
    // Nothing is asked or reported on the first start, hence "none" for the alert.
    QCOMPARE(driveWith({package}, {"wait", "alert", "value TITLE"}), QStringList({"none", "Notes 1"}));
    QCOMPARE(AppManager().getInstalledAppList().size(), 1);

    // The next start takes what is there.
    const QString mine = AppManager::getModelRootPath("notes") + "/mine.txt";
    QVERIFY(FileLib::makeFile(mine, "x"));
    // Unpacking the package again would replace the app's folder and take mine.txt with it, so the
    // file is the proof that nothing was installed. After "close" the library's heading comes
    // first among the texts; what follows it does not matter here, so only two answers are
    // compared.
    QCOMPARE(driveWith({package}, {"wait", "value TITLE", "close", "wait", "texts"}).mid(0, 2),
             QStringList({"Notes 1", "보관함"}));
    QVERIFY(FileLib::exists(mine));

    // The program ended when it had removed the app, before it could make a note of that.
    QVERIFY(AppManager().removeApp("notes"));
    // Calling removeApp from here takes the app away behind the program's back. A note that it is
    // installed must not be believed without looking.
    QCOMPARE(driveWith({package}, {"wait", "value TITLE"}), QStringList("Notes 1"));
}

void tst_Program::launchPicture()
{
    const QString path = plat::Device::temporary() + "/launch.png";
    // The shot comes before "wait", while the app is still starting. Once the form stands, the
    // launch picture is gone.
    QCOMPARE(driveWith({write(notes("1"))}, {"advance 150", "shot " + path, "wait", "value TITLE"}),
             QStringList("Notes 1"));
    const QImage screen(path);
    // The edge at half height is white and the very middle is not: something is drawn in the
    // centre of a white screen. An empty white screen would fail the second check.
    QCOMPARE(screen.pixelColor(5, screen.height() / 2), Qt::white);
    QVERIFY(screen.pixelColor(screen.rect().center()) != Qt::white);
}

void tst_Program::startByNotification_data()
{
    QTest::addColumn<QString>("body");
    QTest::addColumn<bool>("isTapped");
    QTest::addColumn<QString>("heard");
    // The handler joins its two arguments with a blank, which gives "PUSH order$secret". In the
    // other rows it must not run, and the title keeps its first value, "nothing".
    QTest::newRow("tapped") << R"({"parameter": "order$secret"})" << true << "PUSH order$secret";
    QTest::newRow("without $ it is not for the app") << R"({"parameter": "secret"})" << true << "nothing";
    QTest::newRow("no JSON") << "order$secret" << true << "nothing";
    QTest::newRow("only shown, before the app is there") << R"({"parameter": "order$secret"})" << false << "nothing";
}

void tst_Program::startByNotification()
{
    QFETCH(QString, body);
    QFETCH(bool, isTapped);
    sample::Form form("News");
    form.add<sample::Square>("TITLE").attrib.title = "nothing";
    form.script.text = R"(on 96(kind, text) { TITLE.title = kind & " " & text; })";
    // The body is itself a text with JSON in it, packed as a plain string into the outer JSON.
    // That is how the row without JSON can exist while push.json stays valid.
    const QJsonObject message{{"data", QJsonObject{{"body", body}}}, {"tapped", isTapped}};
    const QString device = plat::Device::temporary();
    // Written before the start, since the message has to be there when the program comes up;
    // --device points it to this folder.
    FileLib::makeFile(device + "/push.json", QJsonDocument(QJsonObject{{"messages", QJsonArray{message}}}).toJson());

    QProcess program;
    program.start(builtProgram("veltra-drive"),
                  {write(packageOf(form)), "--device", device, "--documents", FileLib::getDocumentsDirectory()});
    program.write("wait\nvalue TITLE\n");
    program.closeWriteChannel();
    QVERIFY(program.waitForFinished(120000));
    QTEST(QString::fromUtf8(program.readAllStandardOutput()).trimmed(), "heard");
    QVERIFY(!program.readAllStandardError().contains("secret")); // what a message says is never logged
}

// One session through the library: leave the carried app, install a second one, visit both, then
// delete the first. The "texts" inside Gallery and those at the end both land in one output, so
// the checks have to tell the places apart.
void tst_Program::library()
{
    const QString first = write(notes("1"));
    const QString second = write(sample::gallery());
    const QStringList output = driveWith({first}, {"wait",
                                                   "close",
                                                   "wait",
                                                   "install " + second,
                                                   "press ◼︎ 앱",
                                                   "press Gallery",
                                                   "wait",
                                                   "texts",
                                                   "press ✕",
                                                   "wait",
                                                   "press Notes",
                                                   "wait",
                                                   "value TITLE",
                                                   "close",
                                                   "wait",
                                                   "press 삭제",
                                                   "alert",
                                                   "answer 1",
                                                   "wait",
                                                   "texts"});
    QVERIFY2(output.contains("The circle alone"), qPrintable(output.join('\n')));
    QVERIFY(output.contains("Notes 1"));
    // An alert is printed as title, text and buttons. The buttons count from 0, so "answer 1"
    // above picks [예] and confirms the deletion.
    QVERIFY(output.contains("Notes | 이 앱과 앱의 데이터를 삭제하시겠습니까? | [아니요] [예]"));
    // Looks only at what follows the last heading of the library, as "Notes" may rightly stand
    // earlier. The list compares whole entries, so "Notes 1" would not count as "Notes". The
    // second half allows for a library that shows nothing beneath its heading.
    QVERIFY(!output.mid(output.lastIndexOf("보관함")).contains("Notes") || output.last() == "보관함");
    const auto apps = AppManager().getInstalledAppList();
    QCOMPARE(apps.size(), 1);
    QCOMPARE(apps.front()->appId(), "gallery");
    // Gone from the list is not enough: the app's folder must have left the disk as well.
    QVERIFY(!FileLib::exists(AppManager::getAppsPath() + "/notes"));

    // The carried app was removed: the next start brings it back.
    QCOMPARE(driveWith({first}, {"wait", "value TITLE"}), QStringList({"Notes 1"}));
}

// A book opens as the carried package, then from the library.
void tst_Program::book()
{
    const QStringList output = driveWith(
        {write(sample::moon())}, {"wait", "swipe 330 400 60 400", "wait", "press 2쪽", "press 4쪽", "wait", "tap MONTH",
                                  "wait", "value VERDICT", "close", "wait", "press The Moon", "wait", "close", "wait",
                                  "press The Moon", "wait", "texts"}); // the last close leads back to the books
    // value(0) gives an empty text for an empty output, where last() would fail an assertion. This
    // comparison therefore has to come first: it leaves the test before last() is reached.
    QCOMPARE(output.value(0), "Yes: 29 and a half.");
    // The first visit went on to page 4, yet the book opened from the library begins at page 1.
    QCOMPARE(output.last(), "1쪽");
}

void tst_Program::menu()
{
    const QStringList output =
        driveWith({write(sample::gallery())}, {"wait", "press Shapes", "wait", "texts", "press Square", "wait",
                                               "value SHAPE", "close", "wait", "texts"});
    const QStringList menu{"Gallery",          "✕",       "Shapes",   "Circle",         "Square",
                           "The circle alone", "Buttons", "Formulas", "Life of a form", "Motion"};
    // "Shapes" unfolds Circle and Square beneath it. After the form is closed the same list comes
    // back, so the branch is still unfolded and nothing was added twice.
    QCOMPARE(output, menu + QStringList{"Square"} + menu);
}

void tst_Program::networkChanges()
{
    sample::Form form("Network");
    form.add<sample::Square>("HEARD");
    form.script.text = R"( on 97(state) { HEARD.value = HEARD.value & "<" & state & ">"; } )";
    // Only a change is reported. The second "network none" adds no mark, and neither does the
    // state at the start, so two marks remain: <0> for none and <1> for mobile.
    QCOMPARE(drive(packageOf(form), {"wait", "network none", "network none", "network mobile", "value HEARD"}),
             QStringList{"<0><1>"});
}

void tst_Program::longPress()
{
    sample::Form form("Hold");
    // Lies below the button, which ends at 600, so that it covers no part of what is held.
    form.add<sample::Square>("HEARD", {0, 700, 100, 50});
    sample::addButton(form, "Hold me", "BUTTON", {0, 0, 480, 600}, sample::ActionAttrib::Plain);
    form.script.text = R"( on BUTTON.50() { HEARD.value = HEARD.value & "x"; } )";
    // The short press must not count: after a press and a hold there is one x. The point 100 200
    // lies within the button, so holding by place works like holding by caption and adds the
    // second.
    QCOMPARE(drive(packageOf(form), {"wait", "press Hold me", "wait", "hold Hold me", "wait", "value HEARD",
                                     "hold 100 200", "wait", "value HEARD"}),
             QStringList({"x", "xx"}));
}

// Three ways to the postal page: a page of one's own, the built-in page whose service cannot be
// reached, and a page of one's own that cannot be reached. Nothing is expected to listen on port 9
// of this machine, so the last two fail at once and without a network.
void tst_Program::pageFromASetting()
{
    TestServer server;
    server.on("/postal", TestServer::Reply("<title>Streets</title>"));
    sample::Form form("Address");
    auto &button = sample::addButton(form, "Find", "FIND", {20, 20, 200, 50}, 45).attrib; // 45: postal code
    button.typeTexts = QStringList{"", "", ""};
    // The value holds a second equals sign. The setting has to be split at the first one only, or
    // the page would not see "?a=b".
    QCOMPARE(driveWith({write(packageOf(form)), "--setting", "widget.postalPage=" + server.url("/postal?a=b")},
                       {"wait", "tap FIND", "wait", "page document.title", "page [location.search, 1 + 1]"}),
             QStringList({"Streets", R"(["?a=b",2])"}));
    // Here a page does open and tells of the fault itself, so the message is read from the
    // document. In the next case there is no page, and the same message must be among the
    // program's own texts.
    QCOMPARE(driveWith({write(packageOf(form)), "--setting", "widget.postalService=http://127.0.0.1:9/search.js"},
                       {"wait", "tap FIND", "wait", "page document.body.innerText.trim()"}),
             QStringList("우편번호 서비스에 연결할 수 없습니다."));
    QVERIFY(driveWith({write(packageOf(form)), "--setting", "widget.postalPage=http://127.0.0.1:9/"},
                      {"wait", "tap FIND", "wait", "texts"})
                .contains("우편번호 서비스에 연결할 수 없습니다."));
}

void tst_Program::login()
{
    TestServer server;
    server.on("/ups/Login.do", [](const TestServer::Request &request) -> TestServer::Reply {
        // A request that brings no password gets a bare text instead of a JSON object.
        if (request.value("password").isNull())
            return "3";
        const bool isRight = request.value("userid") == "kim" && request.value("password") == "cGZgcWZ3"; // secret
        if (!isRight)
            return QJsonObject{{"RESULT_CODE", "2000"}, {"RESULT_MSG", "Wrong password"}};
        return QJsonObject{{"RESULT_CODE", "1000"}, {"USER", QJsonObject{{"userId", "kim"}, {"userName", "Kim"}}}};
    });
    // The doubled backslashes send \t and \n as two characters each. A real line break would end
    // the command, as each line on standard input is one. The tab leads from the user's name to
    // the password, and the line break submits.
    const QStringList output = driveWith({write(sample::members(server.url()))},
                                         {"wait", "texts", "keys kim\\twrong\\n", "wait", "alert", "answer 0", "wait",
                                          "tap 195 305", "keys secret\\n", "wait", "alert", "value TITLE"});
    // Three texts of the login form, the alert after the wrong password and "none" after the right
    // one make five answers. The sixth is the value of TITLE, which only a form behind the login
    // can give.
    QCOMPARE(output.mid(0, 5), QStringList({"로그인", "취소", "확인", "알림 | Wrong password | [확인]", "none"}));
    QCOMPARE(output.size(), 6); // the form has opened
}

void tst_Program::newPackage()
{
    QCOMPARE(driveWith({write(notes("1"))}, {"wait", "value TITLE"}), QStringList({"Notes 1"}));
    {
        // The block ends the test's use of the database before the program opens it again.
        SqliteLib db;
        QVERIFY(db.open(AppManager::getLocalDbPath("notes.db", "notes")));
        QVERIFY(db.execute("INSERT INTO note VALUES ('mine')"));
    }
    const QString second = write(notes("2"));
    QCOMPARE(driveWith({second}, {"wait", "value TITLE"}), QStringList({"Notes 2"}));
    // Version 2 brings its own empty notes.db, which must not take the place of the one the user
    // wrote in.
    QCOMPARE(rows(), "mine");

    // Another app leaves this one as it is, with what it has saved.
    const QString saved = AppManager::getModelRootPath("notes") + "/saved.txt";
    QVERIFY(FileLib::makeFile(saved, "x"));
    // Starting another app in between must not make the program forget which package it installed
    // for notes. If it unpacked version 2 again, saved.txt would be lost.
    driveWith({write(sample::gallery())}, {"wait"});
    QCOMPARE(driveWith({second}, {"wait", "value TITLE"}), QStringList({"Notes 2"}));
    QVERIFY(FileLib::exists(saved));

    // Two packages of one app take turns.
    QCOMPARE(driveWith({write(notes("1"))}, {"wait", "value TITLE"}), QStringList({"Notes 1"}));
    QCOMPARE(driveWith({second}, {"wait", "value TITLE"}), QStringList({"Notes 2"}));
    QCOMPARE(rows(), "mine");
}

// One of them installs the new package, and the other one waits for it.
void tst_Program::twoWindows()
{
    driveWith({write(notes("1"))}, {"wait"});
    {
        SqliteLib db;
        QVERIFY(db.open(AppManager::getLocalDbPath("notes.db", "notes")));
        QVERIFY(db.execute("INSERT INTO note VALUES ('mine')"));
    }
    // The mark has no living owner, so neither window may wait for it for ever.
    FileLib::makeFile(AppManager::getAppsPath() + "/.starting", {}); // left by a window that was killed
    for (const QString version : {"2", "3", "4"}) {
        sample::Package large = notes(version); // so that both are at it at the same time
        for (int i = 0; i < 3000; ++i)
            large.files[QString("sound%1.wav").arg(i)] = version.toUtf8();
        const QString package = write(large);
        // Both windows are started in the first loop and awaited in the second. In a single loop
        // the second would start after the first had ended, and they would never meet.
        QProcess windows[2];
        for (QProcess &window : windows) {
            window.start(builtProgram("veltra-drive"), {package, "--documents", FileLib::getDocumentsDirectory()});
            window.write("wait\nvalue TITLE\n");
            window.closeWriteChannel();
            // No event loop runs here, so the commands are pushed out by waiting for them.
            QVERIFY(window.waitForBytesWritten());
        }
        for (QProcess &window : windows) {
            QVERIFY(window.waitForFinished(120'000));
            // Both must show the new version: the one that waited may not go on with the old app.
            // The comparison covers the whole output, so one line and nothing more.
            QCOMPARE(QString::fromUtf8(window.readAllStandardOutput()), "Notes " + version + '\n');
            QVERIFY(!window.readAllStandardError().contains("cannot be installed"));
        }
        QCOMPARE(rows(), "mine");
    }
}

// Whoever can write into the folder where the program is called brings no libraries into it.
void tst_Program::foreignFolder()
{
    const QString folder = plat::Device::temporary() + "/foreign";
    // The file bears the name of a library the program needs but is none. If the loader looked
    // into the working directory, the start would fail.
    QVERIFY(QDir().mkpath(folder) && FileLib::makeFile(folder + "/libQt6Core.so.6", "no library"));
    QProcess program;
    program.setWorkingDirectory(folder);
    program.start(builtProgram("veltra"), {"--version"});
    QVERIFY(program.waitForFinished(60'000));
    QVERIFY2(program.exitCode() == 0, program.readAllStandardError());
}

// The signs are paths below the Documents folder, in the order in which an update passes through
// them. A change to the names of these folders has to be made here too, or the kill comes at a
// moment that tests nothing special.
void tst_Program::killedDuringUpdate_data()
{
    QTest::addColumn<QString>("sign"); // appears when the moment has come
    QTest::newRow("while it unpacks") << "apps/.install";
    QTest::newRow("half-way") << "apps/.install/assets/model_archive/picture150.png";
    QTest::newRow("while databases are saved") << "dbbackup/notes";
    QTest::newRow("while the old app stands aside") << "apps/.old/notes";
}

void tst_Program::killedDuringUpdate()
{
    QFETCH(QString, sign);
    driveWith({write(notes("1"))}, {"wait"});
    {
        SqliteLib db;
        QVERIFY(db.open(AppManager::getLocalDbPath("notes.db", "notes")));
        QVERIFY(db.execute("INSERT INTO note VALUES ('mine')"));
    }

    const QString package = write(notes("2"));
    QProcess program;
    program.start(builtProgram("veltra-drive"), {package, "--documents", FileLib::getDocumentsDirectory()});
    QVERIFY(program.waitForStarted());
    // Standard input stays open after this, so the program waits for more commands and does not
    // end by itself before it is killed.
    program.write("wait\n");
    program.waitForBytesWritten();
    // Converted once, outside the loop, so that each round is a single system call. Some signs
    // exist only for a moment, and a pause between the rounds could miss them.
    const std::string path = (FileLib::getDocumentsDirectory() + '/' + sign).toStdString();
    QElapsedTimer waited;
    waited.start();
    // If the sign is not seen within five seconds, the program is killed all the same, and the
    // checks below still have to hold.
    while (access(path.c_str(), F_OK) != 0 && waited.elapsed() < 5000) {}
    // SIGKILL cannot be caught, so the program gets no chance to tidy up, as with a power cut or a
    // forced stop.
    kill(pid_t(program.processId()), SIGKILL);
    // The next start must not meet the dying process, which may still hold files open.
    program.waitForFinished();

    // Without the package the program still has an app that runs, old or new, with all that the user wrote.
    const QStringList output = driveWith({}, {"wait", "press Notes", "wait", "value TITLE"});
    QVERIFY2(output == QStringList("Notes 1") || output == QStringList("Notes 2"), qPrintable(output.join('\n')));
    QCOMPARE(rows(), "mine");
    // With the package at hand the broken update is made good: now only version 2 will do, and the
    // row must outlast this second attempt too.
    QCOMPARE(driveWith({package}, {"wait", "value TITLE"}), QStringList({"Notes 2"}));
    QCOMPARE(rows(), "mine");
}

void tst_Program::damagedPackage_data()
{
    QTest::addColumn<QByteArray>("package");
    QTest::addColumn<QString>("alert");
    QTest::addColumn<QString>("wayOut");
    // Beginnings of the expected alerts. The test compares with startsWith, so noForm leaves its
    // buttons open.
    const QString noForm = "폼을 찾을 수 없습니다.", noApp = "앱을 설치하지 못했습니다. | [확인]";
    // Fills the files directly instead of through add(), which takes a proper form. That way a
    // package can hold forms that are broken or missing.
    const auto with = [](const QMap<QString, QByteArray> &files) {
        sample::Package package;
        package.id = "bad";
        package.name = "Bad";
        package.files = files;
        return package.file();
    };
    // A sound form, taken from the gallery, to be used whole or cut in half.
    const QByteArray form = sample::gallery().files["Square.QPM"];
    QTest::newRow("no package") << QByteArray("x") << noApp << "answer 0";
    // An .apk is a zip archive, whose directory stands at its end. Without the last 40 bytes it
    // cannot be found, though the form inside is sound.
    QTest::newRow("cut") << with({{"Main.QPM", form}}).chopped(40) << noApp << "answer 0";
    QTest::newRow("no form") << with({{"x.txt", "x"}}) << noForm << "answer 0";
    QTest::newRow("a form that is none") << with({{"Main.QPM", "x"}}) << noForm << "answer 0";
    QTest::newRow("a form that is cut") << with({{"Main.QPM", form.left(form.size() / 2)}}) << noForm << "answer 0";
    // The gzip layer is valid, so unpacking succeeds and only the reading of the form meets
    // nonsense. It opens without an alert and is left with "close", while a menu of noise in the
    // last row is refused.
    QTest::newRow("a form of noise") << with({{"Main.QPM", sample::gzip(QByteArray(5000, '\x81'))}}) << "none"
                                     << "close";
    QTest::newRow("a menu that is none") << with({{"Main.QMU", "x"}}) << noForm << "answer 0";
    QTest::newRow("a menu of noise") << with({{"Main.QMU", sample::gzip(QByteArray(5000, '\x7f'))}}) << noForm
                                     << "answer 0";
}

// Whatever is in the package, the user gets back to the launcher.
void tst_Program::damagedPackage()
{
    QFETCH(QByteArray, package);
    QFETCH(QString, alert);
    QFETCH(QString, wayOut);
    const QString path = plat::Device::temporary() + "/bad.apk";
    QVERIFY(FileLib::makeFile(path, package));
    // The first answer is the alert. The row's wayOut then dismisses it or closes the form, and
    // the texts show where the user ends up.
    const QStringList output = driveWith({path}, {"wait", "alert", wayOut, "wait", "texts"});
    QVERIFY2(output.value(0).startsWith(alert), qPrintable(output.join('\n')));
    QVERIFY(output.contains("보관함"));
}

// Static, so that the s_case of each test file stays its own.
static const TestCase s_case = testCase<tst_Program>();

#include "tst_Program.moc"
