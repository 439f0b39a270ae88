/*
 * Tests how voices start, stop and end, by the letters that Narrator collects while the bench
 * moves time forward in steps. A page has the widget "A" with the voices under test and "B" with a
 * recording, so that one can interrupt the other. Each test lets more time pass than the voice
 * needs, since a missing letter means something only after that.
 */
#include "../Narrator.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <QTest>

using sample::VoiceInfo;

namespace {

// Two widgets: "A" with these voices, and "B" with a recording.
struct Page : TestForm
{
    explicit Page(const QList<VoiceInfo> &voices) : TestForm(described(voices)) { open(); }
    static sample::Form described(const QList<VoiceInfo> &voices)
    {
        sample::Form form;
        Narrator::describe(form, "A", voices);
        Narrator::describe(form, "B");
        return form;
    }

    // Both are looked up before the constructor's body calls open(), so the widgets exist as soon
    // as TestForm has been built.
    Narrator *a = find<Narrator>("A");
    Narrator *b = find<Narrator>("B");
};

} // namespace

class tst_EBookSoundManager : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Narrator::registerClasses(); }
    void ends_data();
    void ends();
    void recordingTogglesAndPauses();
    void eachSpeechHasItsText();
    void fallsSilent_data();
    void fallsSilent();
};

void tst_EBookSoundManager::ends_data()
{
    QTest::addColumn<VoiceInfo>("voice");
    QTest::addColumn<int>("number");
    QTest::addColumn<QString>("heard");
    // The job is complete first and the recording reports its end after that. Speech gives the C
    // alone, and a voice that cannot be played gives neither.
    QTest::newRow("a recording") << Narrator::oneSecond() << 1 << "CR";
    QTest::newRow("speech only completes the job") << VoiceInfo::speech("Hello") << 1 << "C";
    QTest::newRow("an unknown speaker") << VoiceInfo::speech("Hello", 4) << 1 << "";
    QTest::newRow("bytes that are no sound") << VoiceInfo::recording("noise") << 1 << "";
    QTest::newRow("no such number") << Narrator::oneSecond() << 2 << "";
}

void tst_EBookSoundManager::ends()
{
    QFETCH(VoiceInfo, voice);
    QFETCH(int, number);
    Page page({voice});
    page.a->toggle(number);
    page.bench.step(4);
    QTEST(page.a->ends, "heard");
}

void tst_EBookSoundManager::recordingTogglesAndPauses()
{
    VoiceInfo voice = Narrator::oneSecond();
    voice.delay = 0.5;
    Page page({voice});
    page.a->toggle();
    // After a delay of 0.5 the recording has played for half a second. The second toggle stops it,
    // so no letter comes in the two seconds that follow.
    page.bench.step(1);
    page.a->toggle();
    page.bench.step(2);
    QCOMPARE(page.a->ends, "");

    page.a->toggle();
    // At 1.2 the recording has 0.3 seconds left after its delay of 0.5. The pause of two seconds
    // must not use them up; after resume() a step of 0.5 is enough for the end.
    page.bench.step(1.2);
    page.a->soundManager().pause();
    page.bench.step(2);
    QCOMPARE(page.a->ends, "");
    page.a->soundManager().resume();
    page.bench.step(0.5);
    QCOMPARE(page.a->ends, "CR");
}

void tst_EBookSoundManager::eachSpeechHasItsText()
{
    Page page({VoiceInfo::speech("안녕", VoiceInfo::KoreanToo), VoiceInfo::speech()});
    page.a->toggle(1);
    page.bench.step(0.1);
    // Cuts off the first speech after 0.1 seconds, so a single C is expected. The second voice has
    // no text of its own and speaks the one that toggle() passes.
    page.a->toggle(2);
    page.bench.step(4);
    QCOMPARE(page.a->ends, "C");
    const QString calls = deviceCalls();
    QVERIFY2(calls.contains("kr 안녕"), qPrintable(calls));
    QVERIFY2(calls.contains("en Its own text"), qPrintable(calls));
}

void tst_EBookSoundManager::fallsSilent_data()
{
    QTest::addColumn<VoiceInfo>("voice");
    VoiceInfo speech = VoiceInfo::speech("A rather long sentence");
    QTest::newRow("a recording") << Narrator::oneSecond();
    QTest::newRow("speech") << speech;
    // The row above already holds its own copy of the voice, so this change does not reach it.
    speech.wave = sample::wav(1);
    QTest::newRow("speech that also carries a recording") << speech;
}

void tst_EBookSoundManager::fallsSilent()
{
    QFETCH(VoiceInfo, voice);
    Page page({voice});
    page.a->toggle();
    page.bench.step(0.2);
    // B must silence A; the check of A at the end of the test covers this interruption as well as
    // stopAllSounds().
    page.b->toggle(); // one widget at a time
    page.bench.step(4);
    QCOMPARE(page.b->ends, "CR");

    page.a->toggle();
    page.bench.step(0.2);
    page.a->stopAllSounds();
    page.bench.step(4);
    QCOMPARE(page.a->ends, "");
}

static const TestCase s_case = testCase<tst_EBookSoundManager>();
#include "tst_EBookSoundManager.moc"
