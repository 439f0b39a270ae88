#include "PlayingForm.h"
#include "foundation/io/FileLib.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "support/TestCase.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QTest>

// Animations that play a recording or speak, and the queue of the one voice.
class tst_SoundAnimation : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void recording();
    void recordingThatDoesNotEnd();
    void voiceThatReadsAloud();
    void speechFromTheFile();
    void texts_data();
    void texts();
    void settings_data();
    void settings();
    void runs();
    void stopping_data();
    void stopping();
    void attachedText();
    void queue();
    void secondRequestTurnsSpeechOff();
    void destructionTakesOnlyItsOwnText();
    void voiceStoppedByAWidget();
};

namespace {

using Globals = QMap<int, QString>;

AnimationBase &saying(PlayingForm &form, const QString &text)
{
    AnimationBase &animation = form.animate(AnimationKind::SoundTTS);
    CardDescription card;
    card.attrib.title = text;
    animation.attrib().pTargetAtom = form.add<Card>(card);
    return animation;
}

const QString longText(30, 'x'); // more than three seconds

} // namespace

void tst_SoundAnimation::initTestCase()
{
    registerInputClasses();
    registerShapeClasses();
}

void tst_SoundAnimation::recording()
{
    PlayingForm form;
    form.a().voice.wavData = sample::wav(1);
    AnimationBase &sound = form.animate(AnimationKind::Sound);
    sound.attrib().nPlayCount = 3; // a recording plays once
    PlayingForm::follow(form.animate(), sound);
    sound.start();
    form.bench.step(0.6);
    sound.start(); // from its beginning
    form.bench.step(0.6);
    sound.pause();
    form.bench.step(5);
    QCOMPARE(form.log(), "");
    sound.resume();
    form.bench.step(0.5);
    QCOMPARE(form.log(), "1 2");

    form.a().voice.voiceFilePath = FileLib::getDocumentsDirectory() + "/other.wav";
    form.a().voice.isChangedPathByScript = true;
    QVERIFY(FileLib::makeFile(form.a().voice.voiceFilePath, sample::wav(0.2)));
    sound.start();
    form.bench.step(0.3);
    QCOMPARE(form.log(), "1 2 1 2");
}

void tst_SoundAnimation::recordingThatDoesNotEnd()
{
    PlayingForm form;
    AnimationBase &sound = form.animate(AnimationKind::Sound);
    form.a().voice.wavData = "no sound";
    sound.start();
    form.bench.step(2);
    form.a().voice.wavData = sample::wav(1);
    sound.start();
    sound.stop();
    form.bench.step(2);
    sound.attrib().pTargetAtom = nullptr;
    sound.start();
    form.bench.step(2);
    QCOMPARE(form.log(), "");
}

void tst_SoundAnimation::voiceThatReadsAloud()
{
    PlayingForm form;
    form.a().voice = {.bIsAudioMemory = true, .selectAtomName = "B"};
    AnimationBase &sound = form.animate(AnimationKind::Sound);
    sound.attrib().nPlayCount = 2;
    sound.start();
    form.bench.step(5);
    QCOMPARE(form.speech->spoken, QStringList({"B", "B"}));
    QCOMPARE(form.log(), "");
    sound.start();
    sound.stop();
    form.bench.step(5);
    QCOMPARE(form.speech->spoken.size(), 2);
}

void tst_SoundAnimation::speechFromTheFile()
{
    sample::Form described = PlayingForm::described();
    described.versions["_Animation"] = 99;
    described.animations.push_back([](sample::Archive &archive) {
        archive.int32(100).int32(1001).int32(6).text("B").int32(0).int32(100).text("A").int32(0); // a tap on A reads B
        archive.int32(1000).int32(0).int32(1).boolean(false).boolean(false).int32(-1).int32(4);
    });
    PlayingForm form(std::move(described));
    form.open();
    form.bench.tap(form.a().getAtomView());
    form.bench.step(1);
    QCOMPARE(form.speech->spoken, QStringList{"B"});
    QCOMPARE(form.speech->last.pitch, 1.2);
    QCOMPARE(form.raisedCount(1519), 1);
    QCOMPARE(form.log(), "SoundTTS7");
}

void tst_SoundAnimation::texts_data()
{
    QTest::addColumn<QString>("target");
    QTest::addColumn<QString>("text");
    QTest::newRow("an input has its content") << "NAME"
                                              << "Ann";
    QTest::newRow("a shape has its text") << "SIGN"
                                          << "Stop";
    QTest::newRow("others have their title") << "B"
                                             << "B";
    QTest::newRow("no widget") << "GONE"
                               << "";
}

void tst_SoundAnimation::texts()
{
    QFETCH(QString, target);
    QFETCH(QString, text);
    sample::Form described = PlayingForm::described();
    described.add<sample::Input>("NAME").attrib.title = "Name";
    described.add<sample::Square>("SIGN").attrib.title = "Stop";
    PlayingForm form(std::move(described));
    form.open();
    form.find<CAtom>("NAME")->setContentString("Ann", false);
    AnimationBase &speech = form.animate(AnimationKind::SoundTTS);
    speech.attrib().pTargetAtom = form.find<CAtom>(target);
    speech.start();
    form.bench.step(1);
    QCOMPARE(form.speech->spoken, QStringList{text});
}

void tst_SoundAnimation::settings_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("speed");
    QTest::addColumn<int>("pitch");
    QTest::addColumn<Globals>("globals");
    QTest::addColumn<QString>("settings");
    const Globals voice{{-9001, "Engine*ja-JP*Name"}};
    QTest::newRow("the animation's own speed") << "a" << 0 << 0 << Globals() << "en-US 0.55 1";
    QTest::newRow("the speed of the speech wins") << "a" << 5000 << 10 << Globals() << "en-US 0.15 1.5";
    QTest::newRow("an unknown speed, a pitch too high") << "a" << 700 << 11 << Globals() << "en-US 0.45 1";
    QTest::newRow("global values win") << "a" << 5000 << 3 << Globals{{-9000, "-2.5"}, {-9003, "매우빠름"}}
                                       << "en-US 0.65 0.875";
    QTest::newRow("an empty one does not")
        << "a" << 3000 << -10 << Globals{{-9000, ""}, {-9003, ""}} << "en-US 0.2 0.5";
    QTest::newRow("an unknown word") << "a" << 5000 << 0 << Globals{{-9003, "slow"}} << "en-US 0.45 1";
    QTest::newRow("a voice of one part") << "a" << 0 << 0 << Globals{{-9001, "ja-JP"}} << "en-US 0.55 1";
    QTest::newRow("the language before the voice")
        << "a" << 0 << 0 << Globals{{-9001, "E*ja-JP"}, {-9002, "de-DE*x"}} << "de-DE 0.55 1";
    QTest::newRow("Hangul as the tenth letter") << "123456789한" << 0 << 0 << voice << "ko-KR 0.55 1";
    QTest::newRow("Hangul as the eleventh") << "1234567890한" << 0 << 0 << voice << "ja-JP 0.55 1";
}

void tst_SoundAnimation::settings()
{
    QFETCH(QString, text);
    QFETCH(int, speed);
    QFETCH(int, pitch);
    QFETCH(Globals, globals);
    PlayingForm form;
    AnimationBase &speech = saying(form, text);
    speech.attrib().nAnimationSpeed = 1000;
    speech.attrib().nTTSSpeed = speed;
    speech.attrib().nPitch = pitch;
    for (const auto [key, value] : globals.asKeyValueRange()) {
        speech.attrib().globalVarDic[key] = QStringLiteral("#G%1#").arg(-key);
        form.appSetting->globalInfo()->addGlobalInfo(QStringLiteral("G%1").arg(-key), value);
    }
    speech.start();
    form.bench.step(0.3);
    const plat::Speech::Words &words = form.speech->last;
    QTEST(QStringLiteral("%1 %2 %3").arg(words.language).arg(words.rate).arg(words.pitch), "settings");
}

void tst_SoundAnimation::runs()
{
    PlayingForm form;
    AnimationBase &speech = form.animate(AnimationKind::SoundTTS);
    speech.attrib().nPlayCount = 2;
    speech.attrib().nBeginTime = 1;
    speech.attrib().sTTSText = "Attached"; // its second request does not silence the first
    PlayingForm::follow(form.animate(), speech);
    speech.start();
    form.bench.step(1.15);
    QCOMPARE(form.speech->spoken.size(), 0);
    form.bench.step(1.3); // has spoken from 1.2 to 1.31, and waits as long again
    QCOMPARE(form.speech->spoken.size(), 1);
    QCOMPARE(form.log(), "");
    form.bench.step(0.3);
    QCOMPARE(form.log(), "1 2");

    form.a().getAttrib<LabelAttrib>()->setTitle("Changed");
    speech.start();
    form.bench.step(9);
    QCOMPARE(form.speech->spoken, QStringList(4, "A"));
    QCOMPARE(form.log(), "1 2 1 2");
}

void tst_SoundAnimation::stopping_data()
{
    QTest::addColumn<int>("runs");
    QTest::addColumn<double>("seconds");
    QTest::addColumn<int>("spoken");
    QTest::newRow("before it speaks") << 1 << 0.1 << 0;
    QTest::newRow("while it speaks") << 1 << 1. << 1;
    QTest::newRow("without end, in its third run") << 0 << 8. << 3;
}

void tst_SoundAnimation::stopping()
{
    QFETCH(int, runs);
    QFETCH(double, seconds);
    PlayingForm form;
    AnimationBase &speech = saying(form, longText);
    speech.attrib().nPlayCount = runs;
    speech.start();
    form.bench.step(seconds);
    speech.stop();
    QVERIFY(!form.speech->isSpeaking());
    form.bench.step(10);
    QTEST(int(form.speech->spoken.size()), "spoken");
    QCOMPARE(form.log(), "");
}

void tst_SoundAnimation::attachedText()
{
    PlayingForm form;
    Plain &animation = form.animate();
    animation.attrib().sTTSText = "Hello";
    animation.attrib().nTTSPlayCount = 2;
    animation.start();
    form.bench.step(5);
    QCOMPARE(form.speech->spoken, QStringList(2, "Hello"));
    QCOMPARE(form.log(), "1"); // the end of the speech raises nothing

    animation.attrib().nTTSPlayCount = 0;
    animation.start();
    form.bench.step(0.5);
    animation.start();
    form.bench.step(0.5);
    form.manager().exitWithStopAllAnimations();
    form.bench.step(5);
    QCOMPARE(form.speech->spoken.size(), 4);
}

void tst_SoundAnimation::queue()
{
    PlayingForm form;
    AnimationBase &first = saying(form, longText), &lost = saying(form, "lost"), &second = saying(form, "second"),
                  &third = saying(form, "third"), &stopped = saying(form, "stopped");
    first.start();
    form.bench.step(0.25);
    lost.start();
    for (AnimationBase *animation : {&second, &third, &second, &stopped}) {
        form.bench.step(0.4);
        animation->start();
    }
    form.bench.step(0.4);
    stopped.stop();
    form.bench.step(10);
    QCOMPARE(form.speech->spoken, QStringList({longText, "third", "second"}));
    QCOMPARE(form.log(), "1 4 3");
}

void tst_SoundAnimation::secondRequestTurnsSpeechOff()
{
    PlayingForm form;
    AnimationBase &first = saying(form, longText), &waiting = saying(form, "waiting");
    for (AnimationBase *animation : {&first, &waiting, &first}) {
        animation->start();
        form.bench.step(0.5);
    }
    QVERIFY(!form.speech->isSpeaking());
    form.bench.step(10);
    QCOMPARE(form.speech->spoken, QStringList{longText});
    QCOMPARE(form.log(), "");
    first.start(); // switched on again
    form.bench.step(10);
    QCOMPARE(form.log(), "1");
}

void tst_SoundAnimation::destructionTakesOnlyItsOwnText()
{
    PlayingForm form;
    for (const QString &text : {longText, QString("kept"), QString("gone")}) {
        saying(form, text).start();
        form.bench.step(0.5);
    }
    form.manager().setAniList({form.manager().aniList()[1]});
    form.bench.step(1);
    QCOMPARE(form.speech->spoken, QStringList({longText, "kept"}));
    QCOMPARE(form.log(), "2");
}

void tst_SoundAnimation::voiceStoppedByAWidget()
{
    PlayingForm form;
    AnimationBase &speech = form.animate(AnimationKind::SoundTTS);
    form.speech->speak({.text = longText});
    speech.start();
    form.bench.step(1);
    form.speech->stop(); // forgets the animation's text too, and tells it nothing
    speech.start();
    form.bench.step(1);
    QCOMPARE(form.log(), "1");
}

static const TestCase s_case = testCase<tst_SoundAnimation>();
#include "tst_SoundAnimation.moc"
