#include "SpeechForm.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

// The widget that translates, against a server with fixed replies.
class tst_VerbalTranslate : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { SpeechForm::registerClasses(); }
    void request_data();
    void request();
    void reply_data();
    void reply();
    void speaksTheTranslation_data();
    void speaksTheTranslation();

private:
    // The voice has a text of its own, and takes part only where it is named.
    static sample::Form translator(const QString &input, int inputMethod = 0, const QString &speaker = {})
    {
        sample::Form form;
        auto &record = form.add<sample::VerbalTranslate>("IT", {20, 20, 90, 90}).attrib;
        record.input = input;
        record.inputMethod = inputMethod;
        record.output = "TARGET";
        record.outputMethod = speaker.isEmpty() ? 0 : 2;
        record.speaker = speaker;
        form.add<sample::Input>("EMPTY", {20, 200, 200, 60});
        form.add<sample::Input>("TARGET", {20, 300, 200, 60});
        auto &voice = form.add<sample::VerbalTTS>("VOICE", {20, 400, 90, 90}).attrib;
        voice.input = "own text";
        voice.language = "en-GB";
        form.script.text = R"(on open() { TARGET.value = "old"; })";
        return form;
    }
    void answerWith(const TestServer::Reply &reply)
    {
        m_server.forget();
        m_server.on("/translate_a/single", reply);
        plat::Bundle::setProperty("speech.translationServer", m_server.url());
    }

    TestServer m_server;
};

void tst_VerbalTranslate::request_data()
{
    QTest::addColumn<QString>("input");
    QTest::addColumn<int>("method");
    QTest::addColumn<QString>("sent");
    QTest::addColumn<int>("emptyEvents");
    QTest::newRow("the text is one value") << "a b&c=+%41가" << 0 << "a%20b%26c%3D%2B%2541%EA%B0%80" << 0;
    QTest::newRow("a file gives its text") << "note.txt" << 1 << "note" << 0;
    QTest::newRow("a missing file ends it") << "none.txt" << 1 << "" << 0;
    QTest::newRow("an empty input is told to the script") << "EMPTY" << 0 << "" << 1;
}

void tst_VerbalTranslate::request()
{
    QFETCH(QString, input);
    QFETCH(int, method);
    QFETCH(QString, sent);
    QFETCH(int, emptyEvents);
    SpeechForm form(translator(input, method));
    answerWith("[]");
    form.tap();
    QCOMPARE(form.raisedCount(WidgetEvent::TranslationStarted), emptyEvents);
    QCOMPARE(m_server.requests().size(), sent.isEmpty() ? 0 : 1);
    if (sent.isEmpty())
        return;
    QCOMPARE(m_server.last().method, "POST");
    QCOMPARE(m_server.last().address, "/translate_a/single?client=gtx&sl=ko&tl=en&dt=t&q=" + sent.toLatin1());
}

void tst_VerbalTranslate::reply_data()
{
    QTest::addColumn<int>("status");
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("value");
    QTest::newRow("sentences are joined") << 200 << R"([[["One. ","x"],["Two.","y"]],null])"
                                          << "One. Two.";
    QTest::newRow("a damaged one ends them") << 200 << R"([[["One."],7,["Two."]]])"
                                             << "One.";
    QTest::newRow("no JSON sets no value") << 200 << "<html>"
                                           << "old";
    QTest::newRow("a failure changes nothing") << 500 << R"([[["One."]]])"
                                               << "old";
}

void tst_VerbalTranslate::reply()
{
    QFETCH(int, status);
    QFETCH(QString, body);
    QFETCH(QString, value);
    SpeechForm form(translator("text"));
    answerWith(TestServer::Reply::failure(status, body.toUtf8()));
    bool goesOn = false;
    form.it().setAtomExecuteAnimation([&] { goesOn = true; });
    form.it().actionAtomExecute(nullptr);
    QCOMPARE(form.text("TARGET"), value);
    QCOMPARE(form.raisedCount(WidgetEvent::TranslationReceived), value == "old" ? 0 : 1);
    QVERIFY(goesOn);
}

void tst_VerbalTranslate::speaksTheTranslation_data()
{
    QTest::addColumn<QString>("language");
    QTest::addColumn<bool>("closes");
    QTest::addColumn<QStringList>("said");
    QTest::newRow("a voice of that language stays") << "en" << false << QStringList{"en-GB result"};
    QTest::newRow("another one follows the translation") << "ja" << false << QStringList{"ja result"};
    QTest::newRow("a closed form is silent") << "en" << true << QStringList();
}

void tst_VerbalTranslate::speaksTheTranslation()
{
    QFETCH(QString, language);
    QFETCH(bool, closes);
    QFETCH(QStringList, said);
    SpeechForm form(translator("text", 0, "VOICE"));
    answerWith(R"([[["result"]]])");
    QCOMPARE(form.run(2024, {QString("de")}), ScriptResult::BadArguments);
    form.run(2024, {QString("de"), language});
    form.run(2021);
    QCOMPARE(m_server.last().value("tl"), language);
    if (closes)
        form.document->closeModel();
    form.bench.step(2);
    QCOMPARE(spoken(), said);
}

static const TestCase s_case = testCase<tst_VerbalTranslate>();
#include "tst_VerbalTranslate.moc"
