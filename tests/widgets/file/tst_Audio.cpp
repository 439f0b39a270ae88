#include "FileForm.h"
#include "foundation/io/GZipArchive.h"
#include "platform/controls/Button.h"
#include "platform/controls/VideoView.h"
#include "platform/io/Net.h"
#include "platform/services/Permission.h"
#include "samples/widgets/Scrolls.h"
#include "support/TestCase.h"
#include "support/Tone.h"
#include "support/ViewsIn.h"
#include "widgets/file/Audio.h"
#include "widgets/file/AudioPlayerView.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/RowLayout.h"

#include <QTest>
#include <QtEndian>

namespace {

using Record = sample::InputScndAttrib;
constexpr int Play = 231, Stop = 184, Pause = 195, PlayAgain = 345;

sample::Form recorder(int type, int quality = 0)
{
    sample::Form form;
    auto &record = form.add<sample::Audio>("IT", {20, 20, 60, 60}).attrib;
    record.type = type;
    record.recordQuality = quality;
    return form;
}

sample::Form recorderInRows(int type)
{
    sample::Form form = recorder(type);
    auto &lines = form.add<sample::Scrollable>("LINES", {10, 10, 200, 90});
    lines.attrib.allRows = 40;
    lines.bind(*form.page().widgets.front());
    return form;
}

struct AudioForm : FileForm<Audio>
{
    explicit AudioForm(int type = Record::Image, int quality = 0) : FileForm(recorder(type, quality))
    {
        writeTone(microphone(), 3);
    }
    static QString microphone() { return plat::Device::folder() + "/microphone.wav"; }
    void record(double seconds)
    {
        it().actionAtomExecute(nullptr);
        bench.step(seconds);
        it().actionAtomExecute(nullptr);
        bench.step();
    }
    QByteArray clip() const { return GZipArchive::gzipInflateWithData(it().recordFile().bytes); }
    AudioPlayerView *panel() { return viewIn<AudioPlayerView>(screen.screen()->view()); }
};

} // namespace

class tst_Audio : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerFileClasses();
        registerScrollClasses();
    }
    void quality_data();
    void quality();
    void characterField();
    void otherFilesAreNoClips();
    void playAndDelete();
    void storedBytes();
    void failedLoadIsNotSaved();
    void withoutMicrophone();
    void asksBeforeItRecords();
    void closingEndsTheRecording();
    void rowLeavesDuringTheRecording();
    void rowLeavesBeforeTheAnswer();
    void anotherClipBeforeTheAnswer();
    void rowWithAClipIsSaved();
};

void tst_Audio::quality_data()
{
    QTest::addColumn<int>("quality");
    QTest::addColumn<int>("rate");
    QTest::newRow("a known one") << 2 << 44100;
    QTest::newRow("above the known ones") << 4 << 8000;
    QTest::newRow("below them") << -1 << 8000;
}

void tst_Audio::quality()
{
    QFETCH(int, quality);
    QFETCH(int, rate);
    AudioForm form(Record::Image, quality);
    form.record(1);
    QVERIFY(qAbs(form.clip().size() - 2 * rate) < rate / 2);
    QCOMPARE(qFromLittleEndian<int>(form.clip().constData() + 24), rate);
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), 1);
}

void tst_Audio::characterField()
{
    AudioForm form(Record::Char);
    form.record(1);
    QCOMPARE(form.it().getContentString(false), "@path://240515010000.wav");
    const QByteArray clip = contentsOf(form.folder() + "/240515010000.wav");
    QVERIFY(clip.startsWith("RIFF"));
    form.it().clearContent(true, false);
    QCOMPARE(form.it().getContentString(false), "");

    form.it().setContentString("@path://240515010000.wav", false);
    form.it().loadEnding();
    QCOMPARE(form.clip(), clip);
    form.it().setContentString("@path://../secret.txt", false);
    form.it().loadEnding();
    QVERIFY(form.clip().isEmpty());
}

// Another user of the app's server may have written the name of a form, which "Delete Recording" would remove.
void tst_Audio::otherFilesAreNoClips()
{
    AudioForm form(Record::Char);
    QVERIFY(FileLib::makeFile(form.folder() + "/MAIN.QPM", "a form"));
    form.it().setContentString("@path://MAIN.QPM", false);
    form.it().loadEnding();
    form.tap();
    QVERIFY(!form.panel());
}

void tst_Audio::playAndDelete()
{
    AudioForm form;
    form.run(Play);
    QVERIFY(!form.panel());
    form.record(2);
    form.run(Play);
    form.bench.settle();
    form.bench.step(1);
    form.run(Pause);
    form.bench.step(3);
    QVERIFY(qAbs(form.panel()->player().position() - 1) < 0.3);
    form.run(PlayAgain);
    QVERIFY(form.panel()->player().isPlaying() && form.panel()->player().position() < 0.1);
    form.run(Stop);
    QVERIFY(!form.panel());

    form.tap();
    for (int button : {0, 1}) {
        QVERIFY(!form.clip().isEmpty());
        auto *bin = dynamic_cast<plat::Button *>(form.panel()->player().parentView()->views().front());
        bin->onTap(*bin);
        form.answer(button);
    }
    QVERIFY(form.clip().isEmpty() && !form.panel());
    form.record(1);
    QVERIFY(!form.clip().isEmpty());
}

void tst_Audio::storedBytes()
{
    AudioForm form;
    auto *namesake = form.add<Audio>("IT");
    const QByteArray tone = contentsOf(form.microphone());
    VariantX answer;
    Audio &first = &form.it() == namesake ? *form.add<Audio>("IT") : form.it();
    first.setFileData(GZipArchive::gzipDeflateWithData(tone));
    namesake->setFileData(GZipArchive::gzipDeflateWithData("another"));
    QCOMPARE(GZipArchive::gzipInflateWithData(first.getFileData()), tone);
    first.action(Play, {}, answer);
    QVERIFY(!form.panel()); // scripts play what was recorded or loaded here
    form.bench.tap(first.getAtomView());
    QVERIFY(form.panel());

    first.setFileData("not packed");
    QVERIFY(first.getFileData().isEmpty());
    QCOMPARE(first.recordFile().bytes, "not packed");
    first.clearContent(true, false);
    QVERIFY(first.recordFile().bytes.isEmpty());
}

// The form has no database, so each load fails.
void tst_Audio::failedLoadIsNotSaved()
{
    AudioForm form;
    form.it().loadEnding();
    QVERIFY(form.it().keepsStored());
    form.record(1);
    QVERIFY(!form.it().keepsStored());
}

void tst_Audio::withoutMicrophone()
{
    AudioForm form(Record::Char);
    QVERIFY(QFile::remove(form.microphone()));
    form.record(1);
    QCOMPARE(form.it().getContentString(false), "");
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), 0);
}

// The stored clip stays until the user agrees.
void tst_Audio::asksBeforeItRecords()
{
    const plat::Net::AppScope app("shop");
    plat::Permission::nameApp("Corner Shop");
    AudioForm form;
    form.it().setFileData(GZipArchive::gzipDeflateWithData("stored"));
    form.it().actionAtomExecute(nullptr);
    form.answer(0);
    form.record(1); // the user is not asked again
    QCOMPARE(form.clip(), "stored");

    plat::Permission::nameApp("Corner Shop"); // the app starts again
    form.it().actionAtomExecute(nullptr);
    form.answer(1);
    form.it().finishInput();
    QVERIFY(form.clip().size() > 4000);
}

void tst_Audio::closingEndsTheRecording()
{
    AudioForm form(Record::Char);
    form.tap();
    form.bench.step(0.5);
    form.document->closeModel();
    form.bench.step(2);
    const qsizetype size = contentsOf(form.folder() + "/240515010000.wav").size();
    QVERIFY(size > 4000 && size < 16000);
    QCOMPARE(form.raisedCount(WidgetEvent::ValueChanged), 0);
}

void tst_Audio::rowLeavesDuringTheRecording()
{
    sample::Form described = recorderInRows(Record::Image);
    described.script.text = R"(var heard = ""; on LINES.98(row, name) { heard = heard & row & name; })";
    TestForm form(std::move(described));
    form.open();
    form.bench.step();
    writeTone(AudioForm::microphone(), 3);
    auto &list = *form.find<Scrollable>("LINES");
    const auto voice = [&list] { return dynamic_cast<Audio *>(list.findAtom("IT", 1)); };
    form.bench.tap(voice()->getOwnView());
    form.bench.step(1);
    list.layout()->showRow(30);
    form.bench.step(1);
    QVERIFY(!voice()->recordFile().bytes.isEmpty());
    QCOMPARE(form.value("heard"), "1IT");

    list.layout()->showRow(0);
    form.bench.step(1);
    form.bench.tap(dynamic_cast<Audio *>(list.findAtom("IT", 2))->getOwnView());
    form.bench.step(1);
    list.clearContent(false, false); // as before the rows of another record
    form.bench.step(1);
    QCOMPARE(form.value("heard"), "1IT");
}

// Else the microphone would stay on until the form has gone.
void tst_Audio::rowLeavesBeforeTheAnswer()
{
    const plat::Net::AppScope app("shop");
    plat::Permission::nameApp("Corner Shop");
    FileForm<Audio> form(recorderInRows(Record::Char));
    writeTone(AudioForm::microphone(), 3);
    auto &list = *form.find<Scrollable>("LINES");
    form.bench.tap(dynamic_cast<Audio *>(list.findAtom("IT", 1))->getOwnView());
    list.layout()->showRow(30);
    form.answer(1);
    QVERIFY(QDir(form.folder()).isEmpty());
}

// A timer has loaded another record. Its clip would be lost at once.
void tst_Audio::anotherClipBeforeTheAnswer()
{
    const plat::Net::AppScope app("shop");
    plat::Permission::nameApp("Corner Shop");
    AudioForm form(Record::Char);
    writeTone(form.folder() + "/old.wav", 1);
    const QByteArray clip = contentsOf(form.folder() + "/old.wav");
    form.tap();
    form.it().setContentString("@path://old.wav", false);
    form.it().loadEnding();
    form.answer(1);
    form.bench.step(1);
    QCOMPARE(contentsOf(form.folder() + "/old.wav"), clip);
}

// The row holds only the name of the clip.
void tst_Audio::rowWithAClipIsSaved()
{
    FileForm<Audio> form(recorderInRows(Record::Char));
    writeTone(AudioForm::microphone(), 3);
    auto &list = *form.find<Scrollable>("LINES");
    form.bench.tap(dynamic_cast<Audio *>(list.findAtom("IT", 1))->getOwnView());
    form.bench.step(1);
    QCOMPARE(list.getData(1, "IT", false), "@path://240515010000.wav");
    QCOMPARE(list.getSaveFlag(1), "I");
}

static const TestCase s_case = testCase<tst_Audio>();
#include "tst_Audio.moc"
