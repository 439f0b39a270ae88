/*
 * Tests how a voice widget starts, ends and falls silent, and how a script names its sound. A
 * builder describes a form with one such widget, TestForm loads it, and the tests step the bench's
 * clock and count raised 1516 events, which tell that the sound reached its end.
 */
#include "../Narrator.h"
#include "engine/app/AppManager.h"
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"
#include "widgets/ebook/page/EBookVoice.h"

#include <QTest>

namespace {

sample::Form described(int version = 136)
{
    sample::Form form;
    form.versions["__CAttrib"] = version;
    auto &voice = form.add<sample::EBookVoice>("VOICE", {20, 100, 100, 100}).attrib;
    voice.wavData = sample::wav(1);
    voice.brushFill = true;
    voice.brushKey = form.gdi.add(sample::Brush{sample::argb(0, 0, 255)});
    voice.opacity = 50;
    return form;
}

} // namespace

class tst_EBookVoice : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void startsAnewEachTime();
    void oldFileIsDrawnAndSilent();
    void scriptNamesAFile();
};

void tst_EBookVoice::startsAnewEachTime()
{
    TestForm form(described());
    form.open();
    auto *voice = form.find<EBookVoice>("VOICE");
    int endsBeforeCompletion = 0;
    voice->setAtomExecuteAnimation([&] { endsBeforeCompletion = form.raisedCount(1516); });
    // The sound lasts 1 s and is started again at 0.7 s. At 1.4 s a first run left alone would
    // have ended, but the second is only 0.7 s old, so no event may have come.
    for (int i = 0; i < 2; ++i) {
        QVERIFY(!voice->actionAtomExecute(nullptr));
        form.bench.step(0.7);
    }
    QCOMPARE(form.raisedCount(1516), 0);
    // Now the second run is 1.2 s old and has ended. The callback read a count of 1, so the event
    // is raised before the completion is told.
    form.bench.step(0.5);
    QCOMPARE(endsBeforeCompletion, 1);

    voice->voice();
    // A stopped sound raises no end event: after 2 more seconds the count is still the 1 from the
    // run before.
    voice->stopAllSounds();
    form.bench.step(2);
    QCOMPARE(form.raisedCount(1516), 1);
}

void tst_EBookVoice::oldFileIsDrawnAndSilent()
{
    TestForm form(described(135));
    form.open();
    form.find<EBookVoice>("VOICE")->voice();
    form.bench.step(2);
    QCOMPARE(form.raisedCount(1516), 0);
    QCOMPARE(form.bench.pixel(23, 103), QColor(Qt::blue)); // beside the icon: the fill is opaque
    QVERIFY(form.bench.pixel(32, 150) != QColor(Qt::blue));
}

void tst_EBookVoice::scriptNamesAFile()
{
    TestForm form(described());
    form.appSetting->setAppId("bees");
    auto *voice = form.find<EBookVoice>("VOICE");
    // A number is answered with Done but is not taken as a path, so the flag stays off.
    QCOMPARE(voice->setProperty(203, {}, 5), ScriptResult::Done);
    QVERIFY(!voice->voiceSource().isChangedPathByScript);
    voice->setProperty(0, {}, QString("hum.wav"));
    QVERIFY(voice->voiceSource().isChangedPathByScript);
    QCOMPARE(voice->voiceSource().voiceFilePath, AppManager::getModelPath("hum.wav", "bees"));
    // A path that climbs out of the folder empties the stored path; the earlier hum.wav does not
    // stay.
    voice->setProperty(203, {}, QString("../../hum.wav"));
    QCOMPARE(voice->voiceSource().voiceFilePath, "");
}

static const TestCase s_case = testCase<tst_EBookVoice>();
#include "tst_EBookVoice.moc"
