#include "FileForm.h"
#include "engine/data/RecordOperation.h"
#include "samples/widgets/Inputs.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/Tone.h"
#include "widgets/file/Audio.h"
#include "widgets/file/LumoAttach.h"
#include "widgets/input/InputClasses.h"

#include <QTest>

namespace {

using Record = sample::InputScndAttrib;

sample::Form report()
{
    sample::Form form("Report");
    form.dataSources = {"SHOP"};
    auto &number = form.add<sample::Input>("NO", {10, 400, 100, 42});
    form.data.tie(number, {"REPORT", "NO", Record::Int, 3, Record::LoadField});
    form.data.tie(form.add<sample::Audio>("VOICE", {10, 10, 60, 60}),
                  {"REPORT", "VOICE", Record::Image, 0, Record::Required});
    form.data.tie(form.add<sample::LumoAttach>("FILE", {10, 100, 60, 60}),
                  {"REPORT", "FILE", Record::Image, 0, Record::Required});
    return form;
}

// A report with a clip and an attachment, whose app has a server.
struct ReportForm : TestForm
{
    explicit ReportForm(AppServer::Protocol protocol, sample::Form design = report()) : TestForm(std::move(design))
    {
        server.serve(*appSetting, protocol);
        server.run("CREATE TABLE REPORT (NO INTEGER PRIMARY KEY, VOICE BLOB, FILE BLOB)");
        server.run("INSERT INTO REPORT (NO) VALUES (2)");
        writeTone(plat::Device::folder() + "/microphone.wav", 3);
        open();
        load(1);
    }
    void load(int number)
    {
        find<CAtom>("NO")->setContentString(QString::number(number), true);
        document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
        bench.step();
    }
    bool save() { return document->DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1; }
    void record()
    {
        voice().actionAtomExecute(nullptr);
        bench.step(1);
        voice().actionAtomExecute(nullptr);
        bench.step();
    }
    Audio &voice() const { return *find<Audio>("VOICE"); }
    LumoAttach &file() const { return *find<LumoAttach>("FILE"); }

    AppServer server;
};

} // namespace

class tst_SavedFiles : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerFileClasses();
    }
    void comeBack_data();
    void comeBack();
    void keyEnteredLast_data() { comeBack_data(); }
    void keyEnteredLast();
    void unreadFilesStay();
    void lateDownloadLeavesTheNextRecord_data() { comeBack_data(); }
    void lateDownloadLeavesTheNextRecord();
    void nextRecordHasItsOwnClip();
    void secondRecordWithoutKey();
};

void tst_SavedFiles::comeBack_data()
{
    QTest::addColumn<AppServer::Protocol>("protocol");
    QTest::newRow("XML server") << AppServer::Xml;
    QTest::newRow("JSON server") << AppServer::Json;
}

void tst_SavedFiles::comeBack()
{
    QFETCH(AppServer::Protocol, protocol);
    ReportForm form(protocol);
    QVERIFY(!form.document->review());
    plat::answer(0);
    form.record();
    const QByteArray clip = form.voice().recordFile().bytes;
    QVERIFY(!clip.isEmpty());
    form.file().setFileData("manual");
    QVERIFY(form.document->review());
    QVERIFY(form.save());

    for (const double seconds : {2.0, 0.0}) {
        form.bench.tap(form.voice().getAtomView());
        form.bench.step(seconds);
    }
    const bool playsIt = form.voice().recordFile().bytes == clip;
    QCOMPARE(playsIt, protocol == AppServer::Json); // with the others the button is ready for the next clip

    form.load(2);
    QVERIFY(form.voice().recordFile().bytes.isEmpty() && form.file().fileData().isEmpty());
    form.record(); // the action button serves this record too
    QVERIFY(!form.voice().recordFile().bytes.isEmpty());

    form.load(1);
    QCOMPARE(form.voice().recordFile().bytes, clip);
    QCOMPARE(form.file().fileData(), "manual");
    const qsizetype uploads = form.server.requests("/ups/Upload.do").size();
    QVERIFY(form.save()); // nobody has changed the files
    QCOMPARE(form.server.requests("/ups/Upload.do").size(), uploads);
    QVERIFY(protocol == AppServer::Xml || form.server.statements().last().contains("VOICE = VOICE , FILE = FILE"));
    form.load(4); // a new record takes nothing over
    QVERIFY(form.save());
    QCOMPARE(form.server.value("SELECT ifnull(VOICE, '') || ifnull(FILE, '') || NO FROM REPORT WHERE NO = 4"), "4");

    form.load(5);
    form.voice().actionAtomExecute(nullptr);
    form.bench.step(1);
    const int changes = form.raisedCount(WidgetEvent::ValueChanged);
    QVERIFY(form.save()); // while it records
    form.load(1);
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), changes + 1); // that of the key: this record has no new clip
    QCOMPARE(form.server.value("SELECT length(VOICE) > 0 FROM REPORT WHERE NO = 5"), "1");

    form.file().setFileData({});
    QVERIFY(form.save());
    QCOMPARE(form.server.value("SELECT hex(VOICE) || ifnull(hex(FILE), '') FROM REPORT WHERE NO = 1"),
             clip.toHex().toUpper());
}

void tst_SavedFiles::keyEnteredLast()
{
    QFETCH(AppServer::Protocol, protocol);
    ReportForm form(protocol);
    form.record();
    const QByteArray clip = form.voice().recordFile().bytes;
    form.file().setFileData("manual");
    auto *number = form.find<CAtom>("NO");
    number->setContentString("7", true);
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    QVERIFY(form.save());
    QCOMPARE(form.server.value("SELECT hex(VOICE) || hex(FILE) FROM REPORT WHERE NO = 7"),
             (clip + "manual").toHex().toUpper());

    number->setContentString("2", true); // somebody else's
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    QVERIFY(form.voice().recordFile().bytes.isEmpty() && form.file().fileData().isEmpty());
}

void tst_SavedFiles::unreadFilesStay()
{
    ReportForm form(AppServer::Json);
    form.server.run("INSERT INTO REPORT VALUES (3, 'no clip!', 'no file!')");
    form.load(3);
    QVERIFY(form.save());
    QCOMPARE(form.server.value("SELECT VOICE || FILE FROM REPORT WHERE NO = 3"), "no clip!no file!");
    form.record();
    form.file().setFileData("manual");
    QVERIFY(form.save());
    QCOMPARE(form.server.value("SELECT hex(FILE) FROM REPORT WHERE NO = 3"), QByteArray("manual").toHex().toUpper());
}

void tst_SavedFiles::lateDownloadLeavesTheNextRecord()
{
    QFETCH(AppServer::Protocol, protocol);
    ReportForm form(protocol);
    form.server.on("/file", "new");
    form.file().setProperty(203, {}, form.server.url("/file"));
    form.load(2);
    form.bench.settle();
    QCOMPARE(form.file().fileData(), "");
}

// The record names a file, and the next one begins with the same clip.
void tst_SavedFiles::nextRecordHasItsOwnClip()
{
    sample::Form memos("Memos");
    memos.dataSources = {"SHOP"};
    memos.data.tie(memos.add<sample::Input>("NO", {10, 400, 100, 42}),
                   {"MEMO", "NO", Record::Int, 3, Record::LoadField | Record::AutoLoad | Record::AutoIncrease});
    memos.data.tie(memos.add<sample::Audio>("IT", {10, 10, 60, 60}), {"MEMO", "VOICE", Record::Char, 40});
    AppServer server;
    server.run("CREATE TABLE MEMO (NO INTEGER PRIMARY KEY, VOICE TEXT)");
    FileForm<Audio> form(std::move(memos));
    server.serve(*form.appSetting, AppServer::Xml);
    form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
    FileLib::makeFile(form.folder() + "/first.wav", "clip");
    form.it().setContentString("@path://first.wav", false);
    for (int i = 0; i < 2; ++i)
        QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1);

    const QString names = server.value("SELECT group_concat(VOICE) FROM MEMO");
    QCOMPARE(names, "@path://first.wav,@path://240515010000.wav");
    QCOMPARE(contentsOf(form.folder() + "/240515010000.wav"), "clip");
}

// A second record without a key is left out of the save, unless the user has attached something to it.
void tst_SavedFiles::secondRecordWithoutKey()
{
    sample::Form design = report();
    design.data.tie(design.add<sample::Input>("PART", {10, 500, 100, 42}),
                    {"PART", "NO", Record::Int, 3, Record::LoadField});
    design.data.tie(design.add<sample::LumoAttach>("PLAN", {10, 200, 60, 60}), {"PART", "PLAN", Record::Image});
    ReportForm form(AppServer::Json, std::move(design));
    form.server.run("CREATE TABLE PART (NO INT NOT NULL, PLAN BLOB)");
    QVERIFY(form.save());
    form.find<LumoAttach>("PLAN")->setFileData("plan");
    QVERIFY(!form.save());
    form.find<CAtom>("PART")->setContentString("7", true);
    QVERIFY(form.save());
    QCOMPARE(form.server.value("SELECT NO || PLAN FROM PART"), "7plan");
}

static const TestCase s_case = testCase<tst_SavedFiles>();
#include "tst_SavedFiles.moc"
