/*
 * Runs script expressions against a scratch phone and checks two things: the answer the script
 * gets and what is left on disk or in storage. Most tests come in pairs, where the data slot fills
 * rows and the slot of the same name builds a new ScriptBench for each row. Expected answers use
 * the notation of valueOf: "=" followed by the value, so "=" alone is an empty value, and ""
 * stands for no value at all. Folder checks go through filesBelow, which sees files but not empty
 * folders. Downloads end later, so those tests let the bench settle before they look.
 */
#include "ScriptBench.h"
#include "engine/roles/ScriptParts.h"
#include "engine/script/objects/FuncServer.h"
#include "platform/io/Defaults.h"
#include "platform/scroll/ScrollView.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"

#include <QDirIterator>
#include <QImage>
#include <QTest>

// Files and stored values of scripts.
class tst_FileBuiltIns : public QObject
{
    Q_OBJECT

private slots:
    void files_data();
    void files();
    void outside_data();
    void outside();
    void appStaysWhole_data();
    void appStaysWhole();
    void nothingIsLost();
    void csv();
    void storedValues_data();
    void storedValues();
    void storedWhere();
    void fullPreferences();
    void download_data();
    void download();
    void fileServer();
    void report();
};

void tst_FileBuiltIns::files_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QStringList>("after"); // all files below the app's folder
    // The expression is also the name of its row, so a failure shows at once which call went
    // wrong. It must therefore stay distinct among the rows.
    const auto row = [](const char *expression, const char *value, const QStringList &after) {
        QTest::newRow(expression) << expression << value << after;
    };
    // "%EA%B0%80%20b" is "가 b" with its UTF-8 bytes and the blank written as percent codes.
    // Scripts use the plain name, and the functions have to find the folder under the encoded one.
    const QStringList same{"%EA%B0%80%20b/c.txt", "a/x.txt", "y.txt"}; // the first as packages unpack it
    row(R"(FileIO(1010, "가 b\\c.txt"))", "=packed", same);
    row(R"(FileIO(1010, "@PATH:/a/x.txt"))", "=한글", same);
    row(R"(FileIO(1010, "none.txt"))", "", same);
    row(R"(FileIO(1011, "가 b/c.txt", "new"))", "=1", same);
    // Without a text the file is still created. Its folder is found under the encoded name, while
    // the new name "d 1.txt" stays as the script wrote it.
    row(R"(FileIO(1011, "가 b/d 1.txt"))", "=1", {"%EA%B0%80%20b/c.txt", "%EA%B0%80%20b/d 1.txt", "a/x.txt", "y.txt"});
    // Writing does not create the folder "none", so there is no value and no file. MoveToDirectory
    // below differs: it does create "n/m".
    row(R"(FileIO(1011, "none/z.txt", "z"))", "", same);
    // An unknown first number gives an empty value, not a failure.
    row(R"(FileIO(7, "y.txt"))", "=", same);
    row(R"(IsExistDirectory("가 b"))", "=1", same);
    row(R"(IsExistDirectory("b"))", "=0", same);
    // The list stays the same because filesBelow names files only, and "p/q" is an empty folder.
    row(R"(CreateDirectory("p/q"))", "=1", same);
    row(R"(DeleteDirectory("가 b"))", "=1", {"a/x.txt", "y.txt"});
    row(R"(DeleteDirectory("b"))", "=0", same);
    // A folder is refused here even though it exists; only the row with the file "a/x.txt" may
    // remove something.
    row(R"(deleteFile("a"))", "=0", same);
    row(R"(deleteFile("a/x.txt"))", "=1", {"%EA%B0%80%20b/c.txt", "y.txt"});
    row(R"(MoveToDirectory("y.txt", "n/m/y.txt"))", "=1", {"%EA%B0%80%20b/c.txt", "a/x.txt", "n/m/y.txt"});
    // An existing target folder is replaced, not merged: "a/x.txt" is gone afterwards and
    // "a/c.txt" has taken its place.
    row(R"(MoveToDirectory("가 b", "a"))", "=1", {"a/c.txt", "y.txt"});
    // The second argument is a bare name in the folder of the first, so "a/x.txt" becomes
    // "a/w.txt" and not "w.txt". The next row shows that a name already taken, here by a folder,
    // is refused.
    row(R"(RenameDirectory("a/x.txt", "w.txt"))", "=1", {"%EA%B0%80%20b/c.txt", "a/w.txt", "y.txt"});
    row(R"(RenameDirectory("y.txt", "a"))", "=0", same);
    row(R"(CopyDirectory("a", "b"))", "=1", {"%EA%B0%80%20b/c.txt", "a/x.txt", "b/x.txt", "y.txt"});
    row(R"(CopyDirectory("a"))", "", same);
    // The call itself has no value even when the address cannot be reached. The outcome of a
    // download is told by an event later, as download() checks.
    row(R"(openServerFile("http://127.0.0.1:1/a.txt"))", "", same);
}

// Returns paths relative to the folder, sorted because QDirIterator promises no order and the
// tests compare whole lists. Hidden files count too, so a temporary file left behind under a
// dotted name would fail the comparison.
static QStringList filesBelow(const QString &folder)
{
    QStringList names;
    QDirIterator all(folder, QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
    while (all.hasNext())
        names += QDir(folder).relativeFilePath(all.next());
    names.sort();
    return names;
}

void tst_FileBuiltIns::files()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    QFETCH(QStringList, after);
    const ScriptBench phone;
    phone.write(phone.model() + "/%EA%B0%80%20b/c.txt", "packed");
    // FF FE marks little-endian UTF-16, then 5C D5 is U+D55C and 00 AE is U+AE00, together "한글".
    // The length 6 has to be given, since the zero byte would otherwise end the array after four
    // bytes.
    phone.write(phone.model() + "/a/x.txt", QByteArray("\xFF\xFE\x5C\xD5\x00\xAE", 6)); // UTF-16
    phone.write(phone.model() + "/y.txt", "y");
    QCOMPARE(phone.valueOf(expression), value);
    // Compared after the expression has run, so a call with the right answer but a wrong effect on
    // the files still fails.
    QCOMPARE(filesBelow(phone.model()), after);
}

// The rows leave the app's folder in three ways: by steps up from a relative path, from
// "@DOWNLOAD:" with backslashes, and from the "/sdcard/zorelengine" path.
void tst_FileBuiltIns::outside_data()
{
    QTest::addColumn<QString>("expression");
    for (const char *expression :
         {R"(FileIO(1010, "../../../../secret.txt"))", R"(FileIO(1010, "@DOWNLOAD:\\..\\secret.txt"))",
          R"(FileIO(1011, "../../../../secret.txt", "x"))", R"(MoveToDirectory("../../../../secret.txt", "x"))",
          R"(CopyDirectory("/sdcard/zorelengine/../../secret.txt", "x"))",
          R"(DeleteDirectory("../../../../secret.txt"))", R"(RenameDirectory("../../../../secret.txt", "x"))",
          R"(deleteFile("../../../../secret.txt"))", R"(IsExistDirectory("../../../../secret.txt"))",
          R"(FileImport("../../../.."))"})
        QTest::newRow(expression) << expression;
}

void tst_FileBuiltIns::outside()
{
    QFETCH(QString, expression);
    const ScriptBench phone;
    const QString secret = plat::Device::documents() + "/secret.txt";
    phone.write(secret, "secret");
    const QString value = phone.valueOf(expression);
    // The functions refuse in different manners, some with no value and some with 0, so both count
    // as a refusal. Anything else would mean that the path was followed.
    QVERIFY2(value.isEmpty() || value == "=0", qPrintable(value));
    // The unchanged text rules out a write, a move, a rename and a removal. The next check rules
    // out that a copy named "x" arrived in the app's folder.
    QCOMPARE(phone.read(secret), "secret");
    QCOMPARE(filesBelow(phone.model()), QStringList());
}

// Each path names a folder the app itself lives in, or one that holds other apps. "x/.." for
// example resolves back to the folder of the forms, so comparing the text as written would not
// notice it.
void tst_FileBuiltIns::appStaysWhole_data()
{
    QTest::addColumn<QString>("path");
    QTest::newRow("an empty text") << "";
    QTest::newRow("the app's forms") << "x/..";
    QTest::newRow("another app") << "/sdcard/zorelengine/../shop";
    QTest::newRow("what is around its forms") << "/sdcard/zorelengine/../shop/assets";
    QTest::newRow("all apps") << "/sdcard/zorelengine/..";
}

void tst_FileBuiltIns::appStaysWhole()
{
    QFETCH(QString, path);
    const ScriptBench phone;
    // The refusal must not depend on how the documents folder is spelled, so here it ends with a
    // slash.
    plat::Device::setFolders(plat::Device::documents() + "/", plat::Device::library()); // as a shell completes it
    phone.write(phone.model() + "/a/x.txt", "x");
    // The path comes in as an argument, so one form serves all rows. Removing, moving away and
    // copying over the folder would each destroy it, the last because a copy replaces its target.
    const auto form = phone.form("function remove(p) { return DeleteDirectory(p); }"
                                 "function move(p) { return MoveToDirectory(p, \"@DOWNLOAD:/p\"); }"
                                 "function replace(p) { return CopyDirectory(\"a\", p); }");
    // call() returns the bare value, so a refusal is "0" here and not "=0" as with valueOf.
    for (const char *function : {"remove", "move", "replace"})
        QCOMPARE(form->call(function, {path}), "0");
    QCOMPARE(filesBelow(phone.model()), QStringList{"a/x.txt"});
}

// The order matters: the first four calls must leave both files alone, which is checked before the
// last call replaces "b" on purpose.
void tst_FileBuiltIns::nothingIsLost()
{
    const ScriptBench phone;
    phone.write(phone.model() + "/a/x.txt", "x");
    phone.write(phone.model() + "/b/y.txt", "y");
    // The target "a" exists and would be replaced, so the source has to be looked up before the
    // target is removed.
    QCOMPARE(phone.valueOf(R"(MoveToDirectory("none", "a"))"), "=0");
    // Moving a folder onto itself counts as done, but must not clear the target first, as that is
    // the source as well.
    QCOMPARE(phone.valueOf(R"(MoveToDirectory("a", "a"))"), "=1");
    // A copy into its own inside would keep finding what it has just written.
    QCOMPARE(phone.valueOf(R"(CopyDirectory("a", "a/inside"))"), "=0");
    // Here the target is the folder that holds the source. Clearing "a" to make room would delete
    // "x.txt" before it could be moved.
    QCOMPARE(phone.valueOf(R"(MoveToDirectory("a/x.txt", "a"))"), "=0");
    QCOMPARE(filesBelow(phone.model()), QStringList({"a/x.txt", "b/y.txt"}));
    QCOMPARE(phone.valueOf(R"(CopyDirectory("a", "b"))"), "=1");
    // "b/y.txt" has gone because the copy replaces the folder, while "a/x.txt" stays because it is
    // a copy.
    QCOMPARE(filesBelow(phone.model()), QStringList({"a/x.txt", "b/x.txt"}));
}

void tst_FileBuiltIns::csv()
{
    const ScriptBench phone;
    phone.write(phone.model() + "/data/%EA%B0%80.csv", "1,Kim\n2,\"Lee, Ann\"\n3,,Busan\n");
    // ExcelImport hands its table back through the second argument, so the script has to declare
    // the variable and return it itself.
    const auto form = phone.form("function rows() { var all; ExcelImport(\"data/가.csv\", all); return all; }"
                                 "function list() { return FileImport(\"data\"); }");
    VariantX value;
    QVERIFY(form->callFunction("rows", {}, value));
    // The quoted comma stays inside one field, two commas in a row give an empty field, and rows
    // may differ in length. The line break at the end adds no fourth row.
    QCOMPARE(value.toObArray(), QList<QStringList>({{"1", "Kim"}, {"2", "Lee, Ann"}, {"3", "", "Busan"}}));
    QVERIFY(form->callFunction("list", {}, value));
    // The names come back with their folder, a backslash between them and the percent codes
    // resolved, in the form a script can pass on to other functions.
    QCOMPARE(value.toArray(), QStringList("data\\가.csv"));
    FuncServer functions;
    functions.setDocument(form.get());
    // Called on the object itself because the test wants the result code, NoRecord, and not just
    // the value a script would see.
    QCOMPARE(functions.action(-1, 42, CVarArrayX::arguments({QString("none.csv"), 0}), value), ScriptResult::NoRecord);
}

void tst_FileBuiltIns::storedValues_data()
{
    QTest::addColumn<QString>("write");
    QTest::addColumn<QString>("read");
    QTest::addColumn<QString>("value");
    const auto row = [](const char *write, const char *read, const char *value) {
        QTest::newRow(write) << write << read << value;
    };
    // A backslash in the name is the same as a dot, so both spellings reach one entry.
    row(R"(Registry("window", "left\\x") = 5;)", R"(Registry("window", "left.x"))", "=5");
    // With an empty name nothing is kept, and reading gives an empty value.
    row(R"(Registry("window", "") = 5;)", R"(Registry("window", ""))", "=");
    // The stored line has the form name=value, so a value with its own "=" comes back whole only
    // if the line is split at the first one.
    row(R"(Registry("w", "k") = "a=b";)", R"(Registry(1, "w", "k"))", "=a=b");
    // CommonRegistry stores its second argument and ignores what is assigned. The next row has no
    // second argument and so leaves nothing to read.
    row(R"(CommonRegistry("key", "second") = "assigned";)", R"(CommonRegistry("key"))", "=second");
    row(R"(CommonRegistry("key") = "assigned";)", R"(CommonRegistry("key"))", "=");
    // Names are compared without regard to case or to blanks around them: "Name" and " name " are
    // one entry.
    row(R"(Global("Name") = "x";)", R"(Global(1010, " name "))", "=x");
    row(R"(Global(1011, "name", "y");)", R"(Global("name"))", "=y");
    row(R"(WebCookieIO("name") = "x";)", R"(WebCookieIO("name"))", "=x");
    // What WebCookieIO keeps can be read through Global as well, and assigning a blank leaves the
    // earlier "x" there.
    row(R"(WebCookieIO("name") = "x"; WebCookieIO("name") = " ";)", R"(Global("name"))", "=x");
    row(R"(WebCookieIO(1011, "name", "y");)", R"(WebCookieIO(1010, "name"))", "=y");
    // With three arguments the third is the value, so "y" is stored and the assigned "z" is not.
    row(R"(WebCookieIO("", "name", "y") = "z";)", R"(WebCookieIO("", "name"))", "=y");
    row(R"(SharePreferences("key") = 7;)", R"(SharePreferences(1010, "key"))", "=7");
    row(R"(SharePreferences(1011, "key", "v");)", R"(SharePreferences("key"))", "=v");
    // A script cannot plant a value under this name: what it assigned does not come back.
    row(R"(SharePreferences("platform.location") = 3;)", R"(SharePreferences("platform.location"))", "=");
}

void tst_FileBuiltIns::storedValues()
{
    QFETCH(QString, write);
    QFETCH(QString, read);
    QFETCH(QString, value);
    const ScriptBench phone;
    // The form is only a temporary and is released after this statement, so the value read next
    // must come from the store and not from the form that wrote it.
    phone.form("function test() { " + write + " }")->call("test");
    QCOMPARE(phone.valueOf(read), value);
}

void tst_FileBuiltIns::storedWhere()
{
    const ScriptBench phone;
    phone.form(R"(function f() { Registry("a", "b") = 1; CommonRegistry("c", "2") = 0; })")->call("f");
    // Registry keeps a file for each app, with both names joined by a dot. CommonRegistry has one
    // file outside the apps' folders, and its "c=2" again shows the argument winning over the
    // assigned 0.
    QCOMPARE(phone.read(AppManager::getAppsPath() + "/registry/shop/registry.txt"), "a.b=1\n");
    QCOMPARE(phone.read(plat::Device::documents() + "/commonRegistry/registry.txt"), "c=2\n");
    QCOMPARE(FuncServer().setProperty(-1, 16, {}, 1), ScriptResult::BadArguments); // no name to keep it under
}

// Else each app would take long to open, for good.
void tst_FileBuiltIns::fullPreferences()
{
    const ScriptBench phone;
    const auto form = phone.form("function keep(key, text) { SharePreferences(key) = text; }");
    // One such text fits and two, 1,200,000 characters together, do not. The second must be
    // dropped whole while the first stays readable.
    const QString text(600'000, 'x');
    form->call("keep", {QString("first"), text});
    form->call("keep", {QString("second"), text});
    QCOMPARE(plat::Defaults::value("first"), text);
    QVERIFY(!plat::Defaults::value("second").isValid());
    // A replacement of the same size has to fit. Adding the new text to the total without taking
    // off the old one would refuse it.
    form->call("keep", {QString("first"), text.toUpper()});
    QCOMPARE(plat::Defaults::value("first"), text.toUpper());
}

void tst_FileBuiltIns::download_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<QString>("told"); // by the event
    QTest::addColumn<QByteArray>("file");
    QTest::newRow("a file") << "/files/a.txt"
                            << "FILE a.txt" << QByteArray("new");
    // The path ends in "DownloadSimple.do", yet the file is called "a.txt": the filename parameter
    // gives the name.
    QTest::newRow("of a service") << "/DownloadSimple.do?id=1&filename=a.txt"
                                  << "FILE a.txt" << QByteArray("new");
    QTest::newRow("an address that ends like a folder") << "/files/a.txt/"
                                                        << "FILE a.txt" << QByteArray("new");
    // The server has no reply set for this address. An error page must neither overwrite the old
    // file nor raise the event.
    QTest::newRow("an error page") << "/none/a.txt"
                                   << "" << QByteArray("old");
    // The connection breaks off midway, so the old file may be replaced only once the new one is
    // complete.
    QTest::newRow("half a file") << "/cut/a.txt"
                                 << "" << QByteArray("old");
    // Only the last part of the name is used. Followed as written, "../a.txt" would land beside
    // the folder "in".
    QTest::newRow("a name that leads elsewhere") << "/DownloadSimple.do?filename=../a.txt"
                                                 << "FILE a.txt" << QByteArray("new");
}

void tst_FileBuiltIns::download()
{
    QFETCH(QString, address);
    QFETCH(QString, told);
    QFETCH(QByteArray, file);
    ScriptBench phone;
    TestServer server;
    server.on("/files/a.txt", "new");
    server.on("/files/a.txt/", "new");
    server.on("/DownloadSimple.do", "new");
    server.on("/cut/a.txt", TestServer::Reply::fault(TestServer::Reply::Cut));
    phone.write(phone.model() + "/in/a.txt", "old");
    const auto form = phone.form("var log = \"\"; on 96(kind, name) { log = kind & \" \" & name; }"
                                 "function get(address) { openServerFile(address, \"@PATH:/in\"); }"
                                 "function getLog() { return log; }");
    form->call("get", {server.url(address)});
    // Nothing is told during the call itself; the reply arrives while the bench settles. Reading
    // the log before that would always find it empty.
    QCOMPARE(form->call("getLog"), "");
    phone.bench.settle();
    QCOMPARE(form->call("getLog"), told);
    QCOMPARE(phone.read(phone.model() + "/in/a.txt"), file);
    // Catches leftovers too, such as a partial file after the broken reply, or a file stored
    // outside "in".
    QCOMPARE(filesBelow(phone.model()), QStringList{"in/a.txt"});
}

void tst_FileBuiltIns::fileServer()
{
    ScriptBench phone;
    TestServer server;
    server.on("/Download.do", "new");
    QStringList sent;
    // The hooks set below are shared by the whole program and refer to local variables of this
    // test, so the earlier set is copied here and put back at the end.
    const ScriptParts before = ScriptParts::instance();
    ScriptParts::instance().fileAddress = [](const QString &server, const QString &file) {
        return server + "/Download.do?fileInfo=" + file;
    };
    ScriptParts::instance().uploadFile = [&](const QString &, const QString &folder, const QString &name,
                                             const QString &file) {
        // The hook gets the full path of the file. Making it relative to the app's folder allows a
        // comparison with fixed text.
        sent = {folder, name, QDir(phone.model()).relativeFilePath(file)};
        return true;
    };
    const auto form = phone.form("var log = \"\"; on 96(kind, name) { log = kind & \" \" & name; }"
                                 "function get(s) { openServerFile(1009, s, \"docs\\\\a.pdf\", \"@PATH:/got/x.pdf\"); }"
                                 "function put(s) { return UploadFile(1009, s, \"docs/2024/a.pdf\", \"got/a.pdf\"); }"
                                 "function getLog() { return log; }");
    // The hook would return true, so the 0 shows that the file is looked for before the upload
    // starts. The same call gives 1 once the download has created "got/a.pdf".
    QCOMPARE(form->call("put", {server.url()}), "0"); // no such file
    form->call("get", {server.url()});
    phone.bench.settle();
    // The event names the file as asked for, with the backslash turned into a slash. On disk the
    // name is "a.pdf": from "@PATH:/got/x.pdf" only the folder is used.
    QCOMPARE(form->call("getLog"), "FILE docs/a.pdf");
    QCOMPARE(phone.read(phone.model() + "/got/a.pdf"), "new");
    QCOMPARE(form->call("put", {server.url()}), "1");
    // "docs/2024/a.pdf" is split at its last slash, and the folder part keeps that slash.
    QCOMPARE(sent, QStringList({"docs/2024/", "a.pdf", "got/a.pdf"}));
    ScriptParts::instance() = before;
}

// The whole page counts, not only what the screen shows of it.
void tst_FileBuiltIns::report()
{
    TestForm form;
    // Paths of the capture are resolved by app, so the id must match the folder that
    // ScriptBench::model() names.
    form.appSetting->setAppId("shop");
    QDir().mkpath(ScriptBench::model());
    // The window is 50 high and the page inside it 200, so a picture of the visible part alone
    // would have the wrong size.
    auto *scroll = form.bench.screen().add<plat::ScrollView>(QRectF(0, 0, 100, 50));
    scroll->setContent({100, 200});
    auto *page = scroll->add<plat::View>(QRectF(0, 0, 100, 200));
    page->setBackground(Qt::blue);
    form.document->setUIView(page, 0);
    FuncServer functions;
    functions.setDocument(form.document.get());
    VariantX value;
    const auto capture = [&](const QString &path) {
        return functions.action(-1, 11, CVarArrayX::arguments({path, 0, 0}), value);
    };
    QCOMPARE(capture(" "), ScriptResult::NoPath);
    // The folder "shots" does not exist yet, so the capture has to create it.
    QCOMPARE(capture("shots/form.jpg"), ScriptResult::Done);
    QVERIFY(value.toBool());
    const QImage picture(ScriptBench::model() + "/shots/form.jpg");
    QCOMPARE(picture.size(), QSize(100, 200));
    // The point at height 190 lies far below the visible 50, which shows that the hidden part was
    // really painted. JPEG loses some colour, hence more than 250 instead of exactly 255.
    QVERIFY(picture.pixelColor(50, 190).blue() > 250);
}

static const TestCase s_case = testCase<tst_FileBuiltIns>();
#include "tst_FileBuiltIns.moc"
