#include "SpeechForm.h"
#include "samples/widgets/Scrolls.h"
#include "support/TestCase.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/speech/VerbalTTS.h"

#include <QTest>

// The widget that speaks, in a form and as the voice of a book.
class tst_VerbalTTS : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { SpeechForm::registerClasses(); }
    void source_data();
    void source();
    void inRow();
    void scriptReadsOn();
    void stopCostsTheNextEndEvent();
    void members();
    void closingSilences();
    void maskedSpeech();
    void maskedEndMayDestroyTheVoice();

private:
    static sample::Form speaker(const QString &input, int inputMethod = 0)
    {
        sample::Form form;
        auto &record = form.add<sample::VerbalTTS>("IT", {20, 20, 90, 90}).attrib;
        record.input = input;
        record.inputMethod = inputMethod;
        form.add<sample::Square>("SQUARE", {20, 200, 200, 60}).attrib.title = "title";
        form.add<sample::Input>("INPUT", {20, 300, 200, 60});
        form.script.text = R"(var told = ""; on open() { INPUT.value = "typed"; } on IT.1504(text) { told = text; })";
        return form;
    }
};

void tst_VerbalTTS::source_data()
{
    QTest::addColumn<QString>("input");
    QTest::addColumn<int>("method");
    QTest::addColumn<QString>("text");
    QTest::newRow("an input gives its value") << "INPUT" << 0 << "typed";
    QTest::newRow("a shape gives its title") << "SQUARE" << 0 << "title";
    QTest::newRow("the name of another kind of widget is the text") << "IT" << 0 << "IT";
    QTest::newRow("a file is read in its encoding") << "@PATH:\\note.txt" << 1 << "note";
    QTest::newRow("a missing file is silent") << "none.txt" << 1 << "";
    QTest::newRow("a file outside the app is missing") << "../secret.txt" << 1 << "";
    QTest::newRow("another method has no text") << "INPUT" << 2 << "";
}

void tst_VerbalTTS::source()
{
    QFETCH(QString, input);
    QFETCH(int, method);
    QFETCH(QString, text);
    SpeechForm form(speaker(input, method));
    form.tap();
    form.bench.step(2);
    QCOMPARE(spoken(), text.isEmpty() ? QStringList() : QStringList{"en " + text});
    QCOMPARE(form.value("told"), text);
    QCOMPARE(form.raisedCount(WidgetEvent::SpeakingEnded), text.isEmpty() ? 0 : 1);
}

void tst_VerbalTTS::inRow()
{
    registerScrollClasses();
    sample::Form words("Words");
    auto &list = words.add<sample::Scrollable>("LIST", {20, 20, 300, 60});
    list.bind(words.add<sample::Input>("WORD", {20, 20, 200, 60}));
    auto &speaker = words.add<sample::VerbalTTS>("IT", {230, 20, 60, 60});
    speaker.attrib.input = "WORD";
    list.bind(speaker);
    words.script.text = R"(on open() { "WORD"[0].value = "one"; "WORD"[1].value = "two"; })";
    SpeechForm form(std::move(words));
    form.bench.tap(form.find<Scrollable>("LIST")->findAtom("IT", 1)->getOwnView());
    form.bench.step(2);
    QCOMPARE(spoken(), QStringList{"en two"});
}

// The next text begins in the handler that hears of the end of the last one.
void tst_VerbalTTS::scriptReadsOn()
{
    sample::Form form = speaker("INPUT");
    form.script.text += R"( on IT.1505() { if (INPUT.value == "typed") { INPUT.value = "next"; IT.2022(); } })";
    SpeechForm reader(std::move(form));
    reader.tap();
    reader.bench.step(4);
    QCOMPARE(spoken(), (QStringList{"en typed", "en next"}));
    QCOMPARE(reader.value("told"), "next");
}

void tst_VerbalTTS::stopCostsTheNextEndEvent()
{
    SpeechForm form(speaker("hello"));
    const auto ends = [&](bool stops) {
        form.run(2022);
        form.bench.step(0.2);
        if (stops)
            form.run(2023);
        form.bench.step(2);
        return form.raisedCount(WidgetEvent::SpeakingEnded);
    };
    form.run(2023); // while it is silent: no stop
    QCOMPARE(ends(false), 1);
    QCOMPARE(ends(true), 1);
    QCOMPARE(ends(false), 1);
    QCOMPARE(ends(false), 2);
}

void tst_VerbalTTS::members()
{
    SpeechForm form(speaker("hello"));
    QCOMPARE(form.it().setProperty(203, {}, VariantX(1)), ScriptResult::Done);
    QCOMPARE(form.run(203), ScriptResult::NotServed);
    QCOMPARE(form.run(1), ScriptResult::NotServed);
    QCOMPARE(form.run(286), ScriptResult::Done);
    QCOMPARE(form.run(2024), ScriptResult::BadArguments);
    QCOMPARE(form.run(4, {QString("de-DE"), QString("남성")}), ScriptResult::Done);

    bool goesOn = false;
    form.it().setAtomExecuteAnimation([&] { goesOn = true; });
    form.it().actionAtomExecute(nullptr);
    form.bench.step(0.2);
    QVERIFY(!goesOn);
    form.bench.step(2);
    QVERIFY(goesOn);
    QCOMPARE(spoken(), QStringList{"de-DE hello"});

    goesOn = false;
    form.it().setAtomExecuteAnimation([&] { goesOn = true; });
    form.it().actionAtomExecute(nullptr);
    form.bench.step(0.2);
    form.run(2023);
    form.bench.step(2);
    QVERIFY(!goesOn); // of a stopped speech no end is told
}

void tst_VerbalTTS::closingSilences()
{
    SpeechForm form(speaker("hello"));
    form.run(2022);
    form.run(2022);
    form.bench.step(0.2);
    form.document->closeModel();
    form.run(2022);
    form.bench.step(5);
    QCOMPARE(spoken().size(), 1);
}

void tst_VerbalTTS::maskedSpeech()
{
    plat::Bench bench;
    int ends = 0;
    VerbalTTS voice, other;
    voice.configTextToSpeechWithMasking("kr");
    other.configTextToSpeechWithMasking("en");
    voice.startVoiceWithMasking("8 signs.", [&] { ++ends; }); // a second
    other.startVoiceWithMasking("stopped by itself", [&] { ends += 10; });
    bench.step(0.5);
    other.stopVoice();
    voice.pauseVoice();
    bench.step(5);
    voice.resumeVoice();
    bench.step(0.4);
    QCOMPARE(ends, 0);
    bench.step(0.2);
    QCOMPARE(ends, 1);
}

void tst_VerbalTTS::maskedEndMayDestroyTheVoice()
{
    plat::Bench bench;
    auto shared = std::make_shared<VerbalTTS>();
    auto single = std::make_unique<VerbalTTS>();
    shared->configTextToSpeechWithMasking("en");
    single->configTextToSpeechWithMasking("en");
    shared->startVoiceWithMasking("one", [&] { shared.reset(); });
    single->startVoiceWithMasking("two", [&] { single.reset(); });
    bench.step(2);
    QVERIFY(!shared && !single);
}

static const TestCase s_case = testCase<tst_VerbalTTS>();
#include "tst_VerbalTTS.moc"
