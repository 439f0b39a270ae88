#include "SpeechForm.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "samples/writer/Animation.h"
#include "support/TestCase.h"
#include "support/Tone.h"

#include <QTest>

// The widget that listens, to the sentences of a device folder.
class tst_VerbalSTT : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { SpeechForm::registerClasses(); }
    void textsOfTheMicrophone();
    void withoutRecogniser();
    void endInTheMiddle_data();
    void endInTheMiddle();
    void soundFile();
    void command_data();
    void command();
    void listensAgainAfterACommand();
    void ring();

private:
    using Record = sample::VerbalSTTAttrib;
    static sample::Form listener(const std::function<void(Record &)> &change = [](Record &) {})
    {
        sample::Form form;
        Record &record = form.add<sample::VerbalSTT>("IT", {90, 90, 300, 150}).attrib;
        record.output = "TEXT";
        record.commands = {{"door", "open", "", "Flicker1"}, {"", "shut", "", "Flicker2"}, {"gone", "", "", "Fly9"}};
        change(record);
        form.add<sample::Input>("TEXT", {20, 300, 200, 60});
        form.versions["_Animation"] = 113;
        for (const int number : {0, 1}) {
            sample::Animation hiding = sample::flicker();
            hiding.number = number;
            hiding.endHide = true;
            hiding.target = number ? "SECOND" : "FIRST";
            form.add<sample::Square>(hiding.target, {20, 400, 200, 60});
            form.animations.push_back(hiding);
        }
        form.script.text = R"(var finals = ""; on IT.1501(text) { finals = finals & text & ";"; })";
        return form;
    }
    static void willHear(const QByteArray &lines) { feedDevice("heard.txt", lines); }
};

void tst_VerbalSTT::textsOfTheMicrophone()
{
    SpeechForm form(listener());
    willHear("1, Good\n2, Good Day");
    form.tap();
    form.bench.step(1.2);
    QCOMPARE(form.text("TEXT"), "good");
    QCOMPARE(form.value("finals"), "");
    form.bench.step(2);
    QCOMPARE(form.text("TEXT"), "good day");
    QCOMPARE(form.value("finals"), "Good Day;");
    for (const QByteArray said : {"Good Day", "Bye", "Good Day"}) { // it counts again after another one
        willHear("1, " + said);
        form.run(2020);
        form.bench.step(2);
    }
    QCOMPARE(form.value("finals"), "Good Day;Bye;Good Day;");
}

void tst_VerbalSTT::withoutRecogniser()
{
    SpeechForm form(listener());
    bool goesOn = false;
    form.it().setAtomExecuteAnimation([&] { goesOn = true; });
    form.it().actionAtomExecute(nullptr);
    QVERIFY(goesOn);
    const auto &shown = form.bench.screen().views();
    const auto before = shown.size();
    form.bench.step(0.5);
    QCOMPARE(shown.size(), before); // nobody has tapped
    form.tap();
    form.bench.step(0.5);
    const auto *message = dynamic_cast<plat::Label *>(form.bench.screen().views().back()->views().front());
    QVERIFY(message);
    QCOMPARE(message->text(), plat::Bundle::text("No speech recognition"));
}

void tst_VerbalSTT::endInTheMiddle_data()
{
    QTest::addColumn<double>("seconds");
    QTest::addColumn<bool>("closes");
    QTest::addColumn<QString>("finals");
    QTest::newRow("a stop makes the text so far final") << 1.2 << false << "Good;";
    QTest::newRow("a stop before the first word") << 0.5 << false << "";
    QTest::newRow("a closed form hears nothing more") << 1.2 << true << "";
}

void tst_VerbalSTT::endInTheMiddle()
{
    QFETCH(double, seconds);
    QFETCH(bool, closes);
    QFETCH(QString, finals);
    SpeechForm form(listener());
    willHear("1, Good\n2, Good Day");
    form.run(2020);
    form.bench.step(seconds);
    bool goesOn = false;
    form.it().setAtomExecuteAnimation([&] { goesOn = true; });
    if (closes)
        form.document->closeModel();
    else
        form.run(2004);
    form.bench.step(5);
    QCOMPARE(goesOn, !closes);
    QCOMPARE(form.value("finals"), finals);
}

void tst_VerbalSTT::soundFile()
{
    SpeechForm form(listener([](Record &record) {
        record.inputMethod = Record::SoundFile;
        record.input = "clip.wav";
    }));
    willHear("1, Good\n2, Good Day");
    form.run(2020); // the file is missing
    form.bench.step(3);
    writeTone(form.folder() + "/clip.wav", 1);
    form.run(2020);
    form.bench.step(3);
    QCOMPARE(form.value("finals"), "Good Day;");
}

void tst_VerbalSTT::command_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<QString>("said");
    QTest::addColumn<QString>("played");
    QTest::newRow("one word is enough") << 104 << "the door"
                                        << "FIRST";
    QTest::newRow("the last wins over a better one") << 104 << "shut the open door"
                                                     << "SECOND";
    QTest::newRow("letter case counts, an empty word does not") << 104 << "Door"
                                                                << "";
    QTest::newRow("an unknown animation plays nothing") << 104 << "door gone"
                                                        << "";
    QTest::newRow("older records have no commands") << 103 << "the door"
                                                    << "";
}

void tst_VerbalSTT::command()
{
    QFETCH(int, version);
    QFETCH(QString, said);
    QFETCH(QString, played);
    sample::Form file = listener([](Record &record) { record.outputMethod = Record::Command; });
    file.versions["__CEBookAttrib"] = version;
    SpeechForm form(std::move(file));
    willHear("1, " + said.toUtf8());
    form.run(2020);
    form.bench.step(6);
    QCOMPARE(form.text("TEXT"), "");
    for (const QString name : {"FIRST", "SECOND"})
        QCOMPARE(form.find<CAtom>(name)->getAttrib()->isHidden(), name == played);
}

void tst_VerbalSTT::listensAgainAfterACommand()
{
    SpeechForm form(listener([](Record &record) {
        record.outputMethod = Record::Command;
        record.repeats = true;
    }));
    willHear("1, one");
    form.run(2020);
    willHear("1, two");
    form.bench.step(4.5);
    QCOMPARE(form.value("finals"), "one;two;");
}

void tst_VerbalSTT::ring()
{
    SpeechForm form(listener());
    writeTone(plat::Device::folder() + "/microphone.wav", 1); // a level of -10.1
    willHear("9, Good");
    form.run(2020);
    form.run(2020);
    const plat::View &icon = *form.it().getAtomView()->views().back();
    const double side = icon.bounds().height();
    const QRectF square((icon.bounds().width() - side) / 2 + 3, 0, side, side);
    form.bench.step(0.5);
    QCOMPARE(icon.views().size(), 1);
    QCOMPARE(icon.views()[0]->frame(), square.adjusted(-22, -22, 23, 23));
    form.bench.step(1);
    QCOMPARE(icon.views()[0]->frame(), square.adjusted(25, 25, -25, -25));
    form.run(2004);
    form.bench.step(1);
    QVERIFY(icon.views().empty());
}

static const TestCase s_case = testCase<tst_VerbalSTT>();
#include "tst_VerbalSTT.moc"
