/*
 * Builds compiled scripts as bytes, loads them into a form and runs them. Some tests vary the
 * format version and flags of a sound script. Others take the tables of a compiled script and
 * break links or remove entries before the form gets them. A broken script may give an empty
 * result or not run at all, but loading and running it has to come to an end.
 */
#include "ScriptForm.h"
#include "engine/script/machine/FormExe.h"
#include "support/TestCase.h"

#include <QTest>

// The compiled script as files hold it.
class tst_ScriptServer : public QObject
{
    Q_OBJECT

private slots:
    void versions_data();
    void versions();
    void indexText_data();
    void indexText();
    void emptyPlaces();
    void blockInItself();
    void cutFile();
    void fewSymbols();
    void tooManySymbols();
};

namespace {

constexpr int Behind = 4711; // written behind the script, to see that it was read to its end

} // namespace

void tst_ScriptServer::versions_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("keepsText");
    QTest::addColumn<int>("componentVersion");
    // Here -1 means that no component versions are written; the rows below add those and the
    // script's text.
    for (int version = 0; version <= 11; ++version)
        QTest::addRow("script version %d", version) << version << false << -1;
    QTest::newRow("a flag in statements and symbols") << 10 << false << 100;
    QTest::newRow("with its text, 16-bit length") << 8 << true << -1;
    QTest::newRow("with its text, 32-bit length") << 9 << true << -1;
}

void tst_ScriptServer::versions()
{
    QFETCH(int, version);
    QFETCH(bool, keepsText);
    QFETCH(int, componentVersion);
    // Items name the statement that declares a variable from version 1 on only.
    QString text = "var a = 2; field NAME; on EDIT.click() { EDIT.value = a * 2.5; }"
                   "function test() { \"LIST\"[a].title = format(\"{0}!\", a); return a; }";
    if (version > 0)
        text += "function add(x, y) { var sum = x; while (y > 0) { var one = 1; sum = sum + one; y = y - 1; } return "
                "sum; }";
    const sample::Script script{text, version, false, keepsText};
    QMap<QString, int> components;
    if (componentVersion >= 0)
        components = {{"__ExeCore", componentVersion}, {"__Symbol", componentVersion}};
    sample::Archive bytes(components);
    script.write(bytes, script.tables({{"EDIT", 3}}));
    // If a version were read with the wrong length, this number would not be found in its place.
    bytes.int32(Behind);

    ScriptForm form(bytes.file(), Behind);
    QCOMPARE(form.call("test"), "2");
    // EDIT was given index 3 when the tables were made, so its member is kept under 3. "LIST" is
    // looked up by name when the script runs.
    QCOMPARE(form.members["LIST[2].279"].toStringX(), "2!");
    QVERIFY(form.handle("3_53"));
    QCOMPARE(form.members["3.203"].toStringX(), "5");
    if (version > 0)
        QCOMPARE(form.call("add", {40, 2}), "42");
}

void tst_ScriptServer::indexText_data()
{
    QTest::addColumn<int>("version");
    QTest::newRow("present in old scripts") << 2;
    QTest::newRow("missing in newer ones, whatever the flag says") << 3;
}

void tst_ScriptServer::indexText()
{
    QFETCH(int, version);
    sample::Archive bytes(QMap<QString, int>{});
    // Both versions have the same flag set, but only the older one is followed by a text. A reader
    // going by the flag alone would take the number behind it for text.
    bytes.int32(version).int32(0x4).int32(0);
    if (version <= 2)
        bytes.text("index");
    ScriptForm form(bytes.int32(Behind).file(), Behind);
    QCOMPARE(form.call("test"), "-"); // there is no compiled script
    QVERIFY(!form.handle("IM35"));
}

void tst_ScriptServer::emptyPlaces()
{
    const sample::Script script{"function test() { var a = 1; a = a + 1; a = a * 5; return a; }"};
    sample::ScriptTables tables = script.tables();
    // Unchanged, the chain of statements gives (1 + 1) * 5 = 10.
    QCOMPARE(ScriptForm(script, tables).call("test"), "10");
    tables.statements[2] = {}; // the addition: its predecessor leads nowhere
    QCOMPARE(ScriptForm(script, tables).call("test"), "");
    // Linked past the gap, only the assignment and the multiplication run: 1 * 5 = 5.
    tables.statements[1].next = 3;
    QCOMPARE(ScriptForm(script, tables).call("test"), "5");
}

void tst_ScriptServer::blockInItself()
{
    const sample::Script script{"function test() { if (0) { return 1; } else { return 2; } }"};
    sample::ScriptTables tables = script.tables();
    QCOMPARE(ScriptForm(script, tables).call("test"), "2");
    // The branch of the If is the place of its else block, the part that runs here because the
    // condition is 0.
    const int otherwise = tables.statements[1].branch;
    // The block now follows itself. The call has to be given up instead of going round for ever.
    tables.statements[otherwise].next = otherwise;
    QCOMPARE(ScriptForm(script, tables).call("test"), "-");
}

// What is left of a file runs as far as it goes.
void tst_ScriptServer::cutFile()
{
    const sample::Script script{"var a = 2; on 42() { if (a > 1) { a = \"LIST\"[a].value & form.9003(a, 1.5); } }"
                                "function test(x) { return format(\"{0}\", x); }"};
    sample::Archive bytes(QMap<QString, int>{});
    script.write(bytes, script.tables());
    const QByteArray whole = bytes.file();
    // Each length short of the whole file is tried, so the cut falls in every part of the script
    // once. Nothing is compared: loading, the event and the call just have to return.
    for (int size = 4; size < whole.size(); ++size) {
        ScriptForm form(whole.left(size));
        form.handle("IM42");
        form.call("test", {5});
    }
}

void tst_ScriptServer::fewSymbols()
{
    const sample::Script script{"function test() { return 1; }"};
    sample::ScriptTables tables = script.tables();
    // Three places remain, the last of them empty, which is too few for the script to start.
    tables.symbols = {tables.symbols[4], tables.symbols[5], {}};
    QVERIFY(!ScriptForm(script, tables).executeScript());
}

// Instructions could not address them all. They are empty, so that a small package can hold them.
void tst_ScriptServer::tooManySymbols()
{
    constexpr int count = 30'000'000;
    sample::Archive bytes(QMap<QString, int>{});
    bytes.int32(10).int32(0x1);                          // a script with tables
    bytes.int32(-1).int32(0).int32(0).int32(0).int32(0); // its form holds nothing else
    // The count comes first, then four bytes of 0xFF for each symbol, read as -1. That makes 120
    // million bytes, so the count matches what the file really holds.
    QVERIFY(!ScriptForm(bytes.int32(count).file() + QByteArray(4 * count, '\xFF')).executeScript());
}

static const TestCase s_case = testCase<tst_ScriptServer>();
#include "tst_ScriptServer.moc"
