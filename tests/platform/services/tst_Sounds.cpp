/*
 * Checks the playing, recording and hearing of sounds, with the bench's clock deciding how far
 * each has come. ramp() writes WAV files whose samples rise from 0 towards 1. A microphone.wav in
 * the device folder serves as the microphone; without it record() and listen() fail, so the tests
 * write that file first and then step the clock to let samples come.
 */
#include "platform/io/Net.h"
#include "platform/media/SoundFile.h"
#include "platform/screen/Alert.h"
#include "platform/services/Permission.h"
#include "platform/services/Sounds.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>

using plat::Sound;
using plat::Sounds;

// Sounds that play silently by the clock, and the recorded microphone.
class tst_Sounds : public QObject
{
    Q_OBJECT

private slots:
    void files();
    void endComesByTheClock();
    void repeatedRuns();
    void handlerMayRemoveItsSound();
    void recording();
    void listening();
    void listensToNobodyWithoutAYes();

private:
    static QByteArray read(const QString &path)
    {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    // A ramp, so that each moment has its own value.
    static QByteArray ramp(const QString &path, double seconds, int rate = 8000)
    {
        QList<float> samples;
        // For 2 s at 8000 a second, sample 8000 of 16000 is 0.5: a sample tells its time as a part
        // of the whole length.
        for (int i = 0; i < seconds * rate; ++i)
            samples << float(i / (seconds * rate));
        plat::SoundWriter::open(path, rate)->write(samples);
        return read(path);
    }
};

void tst_Sounds::files()
{
    plat::Bench bench;
    auto &sounds = plat::service<Sounds>();
    QVERIFY(!sounds.open({}));
    QVERIFY(!sounds.open("no sound at all, but long enough for a header of some kind"));
    const QByteArray wav = ramp(plat::Device::temporary() + "/a.wav", 2);
    QCOMPARE(sounds.open(wav)->length(), 2.0);
    QVERIFY(!sounds.open(wav.first(44))); // just the header
    // 8000 bytes are 4000 samples of two bytes, which is half a second. The length follows the
    // data that is there, not the 2 s that were written.
    QCOMPARE(sounds.open(wav.first(44 + 8000))->length(), 0.5);
    const auto mp3 = sounds.open(read(TEST_DATA "/tone.mp3"));
    QVERIFY(mp3);
    // MP3 holds whole frames with some padding, so the length is only nearly that of the tone.
    QVERIFY(qAbs(mp3->length() - 1.5) < 0.1);
}

void tst_Sounds::endComesByTheClock()
{
    plat::Bench bench;
    const auto sound = plat::service<Sounds>().open(ramp(plat::Device::temporary() + "/a.wav", 2));
    int ends = 0;
    sound->onEnd = [&] { ++ends; };
    // The argument is a delay in seconds: after 1.5 s the sound is 0.5 s in. It counts as playing
    // during the delay too.
    sound->play(1);
    QVERIFY(sound->isPlaying());
    bench.step(1.5);
    QCOMPARE(sound->position(), 0.5);
    sound->pause();
    bench.step(5);
    QCOMPARE(sound->position(), 0.5);
    sound->play();
    // 1.9 + 0.05 is short of the 2 s, and 0.1 more passes them. After the end the position is back
    // at 0.
    sound->seek(1.9);
    bench.step(0.05);
    QCOMPARE(ends, 0);
    bench.step(0.1);
    QCOMPARE(ends, 1);
    QVERIFY(!sound->isPlaying());
    QCOMPARE(sound->position(), 0.0);

    sound->play();
    bench.step(1);
    // A sound that is stopped does not call onEnd, so ends stays at 1.
    sound->stop();
    bench.step(5);
    QCOMPARE(ends, 1);
}

void tst_Sounds::repeatedRuns()
{
    plat::Bench bench;
    const auto sound = plat::service<Sounds>().open(ramp(plat::Device::temporary() + "/a.wav", 2));
    int ends = 0;
    sound->onEnd = [&] { ++ends; };
    sound->runs = 3;
    sound->play();
    // Three runs of 2 s are over at 6 s, with a single onEnd after the last of them.
    bench.step(5.5);
    QVERIFY(ends == 0 && sound->isPlaying());
    bench.step(1);
    QCOMPARE(ends, 1);
    // Zero runs means without end: 1001 s are 500 runs of 2 s and 1 s of the next.
    sound->runs = 0;
    sound->play();
    bench.step(1001);
    QVERIFY(ends == 1 && sound->isPlaying());
    QCOMPARE(sound->position(), 1.0);
}

void tst_Sounds::handlerMayRemoveItsSound()
{
    plat::Bench bench;
    auto sound = plat::service<Sounds>().open(ramp(plat::Device::temporary() + "/a.wav", 1));
    QString said;
    // The word is stored in the handler, and the handler belongs to the sound that it deletes.
    // Reading it after the reset works only if the handler is kept alive until its call is over.
    sound->onEnd = [&, word = QString("end")] {
        sound.reset();
        said = word;
    };
    sound->play();
    bench.step(2);
    QCOMPARE(said, "end");
}

void tst_Sounds::recording()
{
    plat::Bench bench;
    auto &sounds = plat::service<Sounds>();
    const QString clip = plat::Device::documents() + "/clip.wav";
    QVERIFY(!sounds.record(clip, 8000));
    QVERIFY(!QFile::exists(clip)); // no microphone, no file
    // Twice the rate of the clip, so recording has to convert the samples.
    ramp(plat::Device::folder() + "/microphone.wav", 2, 16000);
    QVERIFY(!sounds.record("/no such folder/clip.wav", 8000));
    QVERIFY(sounds.record(clip, 8000));
    bench.step(1);
    sounds.stopRecording();
    bench.step(1);

    const auto file = plat::SoundFile::open(read(clip));
    QCOMPARE(file->rate(), 8000);
    QCOMPARE(file->length(), 1.0);
    float sample = 0;
    file->seek(0.5);
    file->read(&sample, 1);
    // Half a second into a ramp of 2 s is 0.25. Samples taken over without converting the rate
    // would give 0.125 here.
    QVERIFY(qAbs(sample - 0.25) < 0.001);
}

void tst_Sounds::listening()
{
    plat::Bench bench;
    auto &sounds = plat::service<Sounds>();
    QVERIFY(!sounds.listen([](const QList<float> &) {}));
    ramp(plat::Device::folder() + "/microphone.wav", 2);
    QList<qsizetype> blocks;
    QVERIFY(sounds.listen([&](const QList<float> &samples) {
        blocks << samples.size();
        // Stops the listening from inside its own call; the 5 s that follow must bring no fourth
        // block.
        if (blocks.size() == 3)
            plat::service<Sounds>().stopListening();
    }));
    bench.step(0.1);
    QCOMPARE(blocks, QList<qsizetype>{1024});
    bench.step(5);
    QCOMPARE(blocks.size(), 3);
}

void tst_Sounds::listensToNobodyWithoutAYes()
{
    plat::Bench bench;
    const plat::Net::AppScope app("shop");
    plat::Permission::nameApp("Corner Shop");
    ramp(plat::Device::folder() + "/microphone.wav", 20);
    int blocks = 0;
    for (int i = 0; i < 2; ++i)
        QVERIFY(plat::service<Sounds>().listen([&](const QList<float> &) { ++blocks; }));
    bench.step(1);
    QCOMPARE(blocks, 0);
    QVERIFY(plat::shownAlert()->title.contains("Corner Shop"));
    // Until the question is answered, listen() succeeds but no block comes. Button 1 is the yes.
    plat::answer(1);
    bench.step(1);
    QVERIFY(blocks > 0);
    QVERIFY(!plat::shownAlert()); // one question for both
}

static const TestCase s_case = testCase<tst_Sounds>();

#include "tst_Sounds.moc"
