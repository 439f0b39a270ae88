/*
 * Lets the app hear, translate and speak without microphone, internet or loudspeaker. What is
 * heard comes from a file in the device folder, translations come from the local server, and
 * speech is found as "speak" lines among the recorded device calls. Each test first sets the
 * server's reply, then runs visit(), then checks the printed values and the calls.
 */
#include "Drive.h"
#include "samples/inspection/InspectionApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

// A technician has a sentence interpreted, listens to the checklist and gives a voice command.
class tst_InspectionSpeech : public QObject
{
    Q_OBJECT

private slots:
    void interpreter();
    void typedTexts();
    void checklist();

private:
    QStringList visit(const QString &form, const QByteArray &heard, const QStringList &steps) const
    {
        // The file has to be in place before the run begins, because the app listens while the
        // steps are played.
        feedDevice("heard.txt", heard);
        return drive(sample::inspection().package,
                     QStringList{"wait", "press Inspection", "wait", "press " + form, "wait"} + steps,
                     {"--device", plat::Device::folder(), "--setting", "speech.translationServer=" + m_server.url()});
    }

    // Requests pile up here from test to test, so a test that reads request 0 has to be the first
    // to send one or call forget() before.
    TestServer m_server;
};

void tst_InspectionSpeech::interpreter()
{
    const plat::Bench bench;
    // The translation lies three arrays deep, the form in which the app expects this service to
    // answer.
    m_server.on("/translate_a/single", R"([[["펌프가 샙니다"]]])");
    const QStringList printed =
        visit("Interpreter", "1, The pump\n3, The pump leaks",
              {"tap LISTEN", "advance 5000", "value SAID", "value MEANT", "advance 2500", "value SAID", "tap TRANSLATE",
               "tap TRANSLATE", "advance 300", "close", "advance 9000"});
    QCOMPARE(printed, QStringList({"the pump leaks", "펌프가 샙니다", "the pump"})); // at last the widget listens again
    QCOMPARE(m_server.requests().value(0).value("q"), "the pump leaks");
    QCOMPARE(deviceCalls().count("speak ko-KR 펌프가 샙니다"), 2); // the third waited when the form closed
}

// Typed texts count while the keyboard is still up.
void tst_InspectionSpeech::typedTexts()
{
    const plat::Bench bench;
    // The first run meets a failing server and must say 번역할 수 없습니다, "Cannot translate".
    m_server.on("/translate_a/single", TestServer::Reply::failure(503, ""));
    const QStringList told =
        visit("Interpreter", "", {"tap SAID", "keys A leak", "tap TRANSLATE", "advance 300", "texts"});
    QVERIFY2(told.contains("번역할 수 없습니다."), qPrintable(told.join('\n')));
    // Without this, request 0 below would still be the one that was answered with 503.
    m_server.forget();
    m_server.on("/translate_a/single", R"([[["누수"]]])");
    visit("Interpreter", "",
          {"tap SAID", "keys A leak", "tap TRANSLATE", "wait", "advance 2000", "tap MEANT", "advance 500", "keys !",
           "tap SPEAK", "advance 2000"});
    QCOMPARE(m_server.requests().value(0).value("q"), "A leak");
    QVERIFY2(deviceCalls().contains("speak ko-KR 누수!"), qPrintable(deviceCalls()));
}

void tst_InspectionSpeech::checklist()
{
    const plat::Bench bench;
    const QStringList printed =
        visit("Checklist", "1, test the fan",
              {"tap READ", "tap COMMAND", "advance 1800", "value STATE", "advance 2000", "value STATE"});
    QCOMPARE(printed, QStringList({"Heard: test the fan", "The fan has turned"}));
    QVERIFY2(deviceCalls().contains("speak en-US Switch the machine off."), qPrintable(deviceCalls()));
}

static const TestCase s_case = testCase<tst_InspectionSpeech>();
#include "tst_InspectionSpeech.moc"
