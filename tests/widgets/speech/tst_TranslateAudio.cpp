#include "engine/roles/ScriptParts.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/Tone.h"
#include "widgets/speech/SpeechClasses.h"
#include "widgets/speech/TranslateAudio.h"

#include <QTest>

// The level meter and its gate.
class tst_TranslateAudio : public QObject
{
    Q_OBJECT

private slots:
    void gate();
    void boundsOfAScript();
};

void tst_TranslateAudio::gate()
{
    VoiceGate gate;
    const auto passed = [&gate](double level, int readings) {
        int count = 0;
        while (readings-- > 0)
            count += gate.passes(level);
        return count;
    };
    QCOMPARE(passed(-30, 1) + passed(-10, 1), 0);
    QCOMPARE(passed(-20, 1) + passed(-31, 99), 100);
    QCOMPARE(passed(-30, 1), 1); // the count of quiet ones begins anew
    QCOMPARE(passed(-31, 200), 100);
    QCOMPARE(passed(-5, 1), 0);
}

void tst_TranslateAudio::boundsOfAScript()
{
    plat::Bench bench;
    registerSpeechClasses();
    writeTone(plat::Device::folder() + "/microphone.wav", 1);
    TranslateAudio &meter = TranslateAudio::sharedInstance();
    double level = 0;
    int blocks = 0;
    meter.processSampleData = [&](const QList<float> &) { ++blocks; };
    const auto measure = [&](double least, double most) {
        ScriptParts::instance().setLevelMeter(least, most, [&](double measured) { level = measured; });
        QVERIFY(meter.start());
        bench.step(0.5);
        meter.stop();
        bench.step(0.5);
    };
    measure(-45, -25);
    QCOMPARE(qRound(level), -20);
    QCOMPARE(blocks, 0);
    measure(-25, -3);
    QCOMPARE(blocks, 7);
}

static const TestCase s_case = testCase<tst_TranslateAudio>();
#include "tst_TranslateAudio.moc"
