#include "FileForm.h"
#include "platform/controls/Progress.h"
#include "platform/io/Bundle.h"
#include "samples/widgets/Scrolls.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"
#include "widgets/file/LumoAttach.h"
#include "widgets/file/LumoAttachDialogView.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"

#include <QTest>

namespace {

sample::Form attachment()
{
    sample::Form form;
    form.versions["__CLumoAttachAttrib"] = 101;
    form.add<sample::LumoAttach>("IT", {20, 20, 60, 60}).attrib.saveDirectory = "copies";
    return form;
}

// A tap on a row asks the screen to close the form, where a test does what it likes.
sample::Form attachmentInRows()
{
    sample::Form form = attachment();
    auto &lines = form.add<sample::Scrollable>("LINES", {10, 10, 200, 90});
    lines.attrib.allRows = 5;
    lines.bind(*form.page().widgets.front());
    form.script.text = "on LINES.click(row, name) { form.233(); }";
    return form;
}

// A form whose attachment begins with the file "old.bin".
struct AttachForm : FileForm<LumoAttach>
{
    AttachForm() : FileForm(attachment())
    {
        it().setFileName("old.bin");
        it().setFileData("old");
    }
    ScriptResult set(const QString &text) const { return it().setProperty(203, {}, text); }
    QString held() const { return it().fileName() + ' ' + it().fileData(); }
    LumoAttachDialogView *dialog() { return viewIn<LumoAttachDialogView>(screen.screen()->view()); }
};

} // namespace

class tst_LumoAttach : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerFileClasses();
        registerScrollClasses();
    }
    void valueFromText_data();
    void valueFromText();
    void storing();
    void failedLoadIsNotSaved();
    void menu();
    void download_data();
    void download();
    void downloadEndsEarly_data();
    void downloadEndsEarly();
    void downloadFindsItsRow();
    void handlerEndsTheRow_data();
    void handlerEndsTheRow();
};

void tst_LumoAttach::valueFromText_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("result");
    QTest::addColumn<QString>("held");
    QTest::newRow("a file that was unpacked under its escaped name") << "a b.txt" << 0 << "a b.txt new";
    QTest::newRow("a folder has no contents, and the name stays") << "copies" << 7 << "old.bin old";
    QTest::newRow("a file outside the app is missing") << "../secret.txt" << 0 << "old.bin old";
    QTest::newRow("a scheme in mixed case is no address") << "Http://127.0.0.1/a" << 0 << "old.bin old";
}

void tst_LumoAttach::valueFromText()
{
    QFETCH(QString, text);
    AttachForm form;
    FileLib::makeFile(form.folder() + "/a%20b.txt", "new");
    QTEST(int(form.set(text)), "result");
    QTEST(form.held(), "held");
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), form.held().endsWith("new") ? 1 : 0);
    QVERIFY(!form.dialog());
}

void tst_LumoAttach::storing()
{
    AttachForm form;
    form.it().setFileName("../\"up\".bin");
    form.it().setFileData("new");
    QCOMPARE(contentsOf(form.folder() + "/copies/up.bin"), "new");
    QCOMPARE(form.run(132), ScriptResult::BadArguments);
    QCOMPARE(form.run(132, {1134, QString("../secret.txt")}), ScriptResult::NoRecord);
    QCOMPARE(form.run(132, {1134, QString("kept.bin")}), ScriptResult::Done);

    VariantX object;
    form.it().getProperty(203, {}, object);
    form.run(217);
    QCOMPARE(form.run(132, {1134, QString("kept.bin")}), ScriptResult::NoRecord);
    QCOMPARE(contentsOf(form.folder() + "/kept.bin"), "new");
    form.it().setProperty(203, {}, object);
    QCOMPARE(form.held(), "../up.bin new");
}

// The form has no database, so each load fails.
void tst_LumoAttach::failedLoadIsNotSaved()
{
    AttachForm form;
    form.it().loadEnding();
    QVERIFY(form.it().keepsStored());
    form.it().setFileData("new");
    QVERIFY(!form.it().keepsStored());
    form.run(217); // a deleted file is written too
    QVERIFY(!form.it().keepsStored());
}

void tst_LumoAttach::menu()
{
    AttachForm form;
    form.it().setFileName("letter.HWP"); // no copy has this name yet
    form.tap();
    form.answer(0);
    QVERIFY(deviceCalls().contains("copies/letter.HWP"));
    QCOMPARE(contentsOf(form.folder() + "/copies/letter.HWP"), "old");

    form.it().setFileName("\"a\".txt");
    form.run(524);
    QCOMPARE(form.it().fileName(), "a.txt");

    form.it().setFileName("");
    form.it().setProperty(325, {}, true);
    form.tap();
    QCOMPARE(plat::shownAlert()->text, plat::Bundle::text("No Filename"));
    form.answer(0);

    form.it().setProperty(325, {}, false);
    form.tap();
    form.answer(1);
    QVERIFY(form.it().fileData().isEmpty());
    QCOMPARE(form.raisedCount(WidgetEvent::Click), 3);
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), 0);
}

void tst_LumoAttach::download_data()
{
    QTest::addColumn<TestServer::Reply>("reply");
    QTest::addColumn<bool>("isFile");
    QTest::newRow("a whole file") << TestServer::Reply("new") << true;
    QTest::newRow("an error page") << TestServer::Reply::failure(404) << false;
    QTest::newRow("half a file") << TestServer::Reply::fault(TestServer::Reply::Cut) << false;
}

void tst_LumoAttach::download()
{
    QFETCH(TestServer::Reply, reply);
    QFETCH(bool, isFile);
    TestServer server;
    server.on("/*", reply);
    AttachForm form;
    form.set(server.url("/a%2Fb c?d=%26&e=5%"));
    form.bench.settle();
    QCOMPARE(server.last().address, "/a%2Fb%20c?d=%26&e=5%25");
    QCOMPARE(form.held(), isFile ? " new" : "old.bin old");
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), int(isFile));
    QCOMPARE(form.raisedCount(WidgetEvent::ReceiveEnded), int(isFile));
    QCOMPARE(!form.dialog(), isFile);
}

void tst_LumoAttach::downloadEndsEarly_data()
{
    QTest::addColumn<bool>("closes");
    QTest::newRow("the user cancels") << false;
    QTest::newRow("the form closes") << true;
}

void tst_LumoAttach::downloadEndsEarly()
{
    QFETCH(bool, closes);
    TestServer server;
    server.on("/file", TestServer::Reply::stream("first"));
    AttachForm form;
    form.set(server.url("/file"));
    const auto *bar = dynamic_cast<plat::Progress *>(form.dialog()->dialogView()->views().at(2));
    QTRY_COMPARE_WITH_TIMEOUT((form.bench.step(), bar->value()), 0.01,
                              kPatience); // without a length each piece is one step
    if (closes)
        form.document->closeModel();
    else
        form.dialog()->backKeyPressed();
    QVERIFY(!form.dialog());
    QTRY_COMPARE_WITH_TIMEOUT(server.streams("/file"), 0, kPatience);
    QCOMPARE(form.raisedCount(WidgetEvent::ReceiveEnded), 0);
}

void tst_LumoAttach::downloadFindsItsRow()
{
    TestServer server;
    server.on("/file", "new");
    FileForm<LumoAttach> form(attachmentInRows());
    auto &list = *form.find<Scrollable>("LINES");
    const auto cell = [&list](int row) { return dynamic_cast<LumoAttach *>(list.findAtom("IT", row)); };
    cell(2)->setFileData("last");
    cell(1)->setProperty(203, {}, server.url("/file"));
    list.deleteRowWithIndex(0);
    form.bench.settle();
    QCOMPARE(cell(0)->fileData(), "new");
    QCOMPARE(cell(1)->fileData(), "last");
}

void tst_LumoAttach::handlerEndsTheRow_data()
{
    QTest::addColumn<bool>("closes");
    QTest::newRow("it deletes the row") << false;
    QTest::newRow("it closes the form") << true;
}

void tst_LumoAttach::handlerEndsTheRow()
{
    QFETCH(bool, closes);
    FileForm<LumoAttach> form(attachmentInRows());
    auto &list = *form.find<Scrollable>("LINES");
    for (int row = 0; row < 2; ++row)
        dynamic_cast<LumoAttach *>(list.findAtom("IT", row))->setFileData("old");
    bool isHeard = false;
    form.screen.onClose = [&] {
        isHeard = true;
        if (closes)
            form.document->closeModel();
        else
            list.deleteRowWithIndex(0);
    };
    form.bench.tap(list.findAtom("IT", 0)->getOwnView());
    form.bench.step(0.5);
    QVERIFY(isHeard);
    QVERIFY(!plat::shownAlert()); // a menu would be about another file
}

static const TestCase s_case = testCase<tst_LumoAttach>();
#include "tst_LumoAttach.moc"
