/*
 * Checks spoken texts and the hearing of speech by the bench's clock. Speaking is followed through
 * m_heard, which the callbacks made by words() fill, so the tests that speak clear it first.
 * Hearing has two sources: heard.txt in the device folder gives texts at set times, and with
 * platform.speechService set the sound goes to a server, here a TestServer, whose transcript comes
 * back.
 */
#include "platform/io/Bundle.h"
#include "platform/services/Speech.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "support/Tone.h"

#include <QFile>
#include <QJsonDocument>
#include <QTest>

using plat::Speech;

// Texts that are spoken in turn, and a recorded listener.
class tst_Speech : public QObject
{
    Q_OBJECT

private slots:
    void textsWaitForEachOther();
    void pauseAndStop();
    void hearing();
    void hearingByServer_data();
    void hearingByServer();

private:
    // A text that was spoken to its end notes "ends", one that was broken off "stops". The
    // callbacks point to this test object and write to its list.
    Speech::Words words(const QString &text, double rate = 0.5)
    {
        return {.text = text,
                .rate = rate,
                .onStart = [this, text] { m_heard << text + " starts"; },
                .onEnd = [this, text](bool finished) { m_heard << text + (finished ? " ends" : " stops"); }};
    }
    QStringList m_heard;
};

void tst_Speech::textsWaitForEachOther()
{
    plat::Bench bench;
    m_heard.clear();
    auto &speech = plat::service<Speech>();
    // Ten letters take 1 s at rate 0.5. Twice the rate makes 20 letters a second, so the four of
    // "fast" take 0.2 s.
    speech.speak(words("ten letter")); // 1 s
    speech.speak(words("fast", 1));    // 0.2 s
    QVERIFY(m_heard.isEmpty() && speech.isSpeaking());
    bench.step(0.95);
    QCOMPARE(m_heard, QStringList({"ten letter starts"}));
    bench.step(0.1);
    // At 1.05 s the first text has ended and the second has begun; that one is over at 1.2 s.
    QCOMPARE(m_heard.mid(1), QStringList({"ten letter ends", "fast starts"}));
    bench.step(0.2);
    QCOMPARE(m_heard.last(), "fast ends");
    QVERIFY(!speech.isSpeaking());
}

void tst_Speech::pauseAndStop()
{
    plat::Bench bench;
    m_heard.clear();
    auto &speech = plat::service<Speech>();
    speech.speak(words("ten letter"));
    speech.speak(words("forgotten"));
    bench.step(0.5);
    speech.pause();
    bench.step(10);
    QVERIFY(speech.isSpeaking());
    QCOMPARE(m_heard.size(), 1);
    speech.resume();
    // 0.5 + 0.4 s have been spoken, as the 10 s of the pause do not count, so the text of 1 s is
    // not over yet.
    bench.step(0.4);
    QCOMPARE(m_heard.size(), 1);
    // Ends the present text within the call and drops the waiting one, which gets neither of its
    // callbacks.
    speech.stop();
    QCOMPARE(m_heard.last(), "ten letter stops");
    speech.speak(words("next"));
    bench.step(5);
    QCOMPARE(m_heard.mid(2), QStringList({"next starts", "next ends"}));
}

void tst_Speech::hearing()
{
    plat::Bench bench;
    QStringList heard;
    const auto note = [&](const QString &text, bool last) { heard << text + (last ? "." : ""); };
    auto &speech = plat::service<Speech>();
    QVERIFY(!speech.hear("ko", {}, note));
    QFile file(plat::Device::folder() + "/heard.txt");
    QVERIFY(file.open(QFile::WriteOnly));
    // Seconds, then the text. The first comma alone divides them, so the second text keeps its
    // own.
    file.write("0.5, 안녕\n1, 안녕, 세상\n");
    file.close();
    QVERIFY(!speech.hear("ko", "/no such clip.wav", note));
    QVERIFY(speech.hear("ko", {}, note));
    bench.step(2);
    // The last text comes twice, the second time marked as final.
    QCOMPARE(heard, QStringList({"안녕", "안녕, 세상", "안녕, 세상."}));
    QVERIFY(speech.hear("ko", {}, note));
    bench.step(0.6);
    speech.stopHearing();
    bench.step(2);
    // Three from the first round and the one at 0.5 s. After stopHearing() not even a final text
    // comes.
    QCOMPARE(heard.size(), 4);
}

void tst_Speech::hearingByServer_data()
{
    QTest::addColumn<bool>("isFile");
    QTest::addColumn<double>("finishAt"); // 0: never
    QTest::addColumn<double>("seconds");  // that the server gets of a tone of one second
    QTest::addColumn<bool>("fails");
    // The tone of 1 s goes out with about half a second of the silence that follows it.
    QTest::newRow("silence ends a sentence") << false << 0.0 << 1.5 << false;
    QTest::newRow("what was said before the finish is sent") << false << 0.6 << 0.6 << false;
    QTest::newRow("a file is sent whole, at the server's rate") << true << 0.0 << 1.0 << false;
    QTest::newRow("after a failure nothing was said") << true << 0.0 << 1.0 << true;
}

void tst_Speech::hearingByServer()
{
    QFETCH(bool, isFile);
    QFETCH(double, finishAt);
    QFETCH(double, seconds);
    QFETCH(bool, fails);
    plat::Bench bench;
    TestServer server;
    // The first alternative of each result is taken and these are joined: "one" and " two" make
    // "one two", and "won" is left out.
    server.on("/v1/speech:recognize", R"({"results": [{"alternatives": [{"transcript": "one"}, {"transcript": "won"}]},
                                                      {"alternatives": [{"transcript": " two"}]}]})");
    if (fails)
        server.on("/v1/speech:recognize", TestServer::Reply::failure(500));
    plat::Bundle::setProperty("platform.speechService", server.url("/v1/speech:recognize?key=K"));
    const QString sound = plat::Device::folder() + (isFile ? "/clip.wav" : "/microphone.wav");
    writeTone(sound, 1);
    QStringList heard;
    const auto speech = Speech::make();
    QVERIFY(speech->hear("en-US", isFile ? sound : "",
                         [&](const QString &text, bool last) { heard << text + (last ? "." : ""); }));
    bench.step(finishAt > 0 ? finishAt : 5);
    if (finishAt > 0)
        speech->finishHearing();
    bench.settle();
    // The text comes first as not final and then again as final. After the error 500 both are
    // empty, so whoever listens still learns that it is over.
    QCOMPARE(heard, fails ? QStringList({"", "."}) : QStringList({"one two", "one two."}));
    QCOMPARE(server.requests().size(), 1);
    const QJsonDocument sent = QJsonDocument::fromJson(server.last().body);
    QCOMPARE(sent["config"]["languageCode"], "en-US");
    const QByteArray samples = QByteArray::fromBase64(sent["audio"]["content"].toString().toLatin1());
    // 32000 bytes are one second: 16000 samples of two bytes. The 1.5 s of the first row are thus
    // about 48000 bytes.
    QVERIFY2(qAbs(samples.size() / 32000.0 - seconds) < 0.1, qPrintable(QString::number(samples.size())));
    // Index 1 is the upper byte of the first sample, whose value therefore lies from 3072 to 3327.
    QCOMPARE(quint8(samples[1]), 0x0c); // the tone's height, low byte first
}

static const TestCase s_case = testCase<tst_Speech>();

#include "tst_Speech.moc"
