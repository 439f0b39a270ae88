/*
 * Tests speech recognition, the translator's settings, the level display and the motion sensors as
 * scripts use them. Spoken words come from heard.txt, which gives each text a time, and the
 * bench's clock decides how much of it has been heard. The results are read from the form's
 * widgets and from TranslateStreamService, a single object whose values last from call to call.
 * Sensors are replaced by functions in ScriptParts that write a log, and the test itself plays the
 * readings.
 */
#include "ScriptBench.h"
#include "engine/roles/LevelTile.h"
#include "engine/roles/ScriptParts.h"
#include "engine/script/builtins/ScriptSpeech.h"
#include "engine/script/builtins/TranslateStreamService.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/SystemLib.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"

#include <QTest>

// Speech and sensors as scripts use them.
class tst_SpeechBuiltIns : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void recognition();
    void listeningGoesOnAfterAPause();
    void withoutNetwork();
    void languages();
    void level_data();
    void level();
    void sensors();
    // The underscore is needed because Qt defines signals as a macro.
    void signals_();
};

namespace {

// The widgets of a form for speech, by the names that the functions look for.
sample::Form speechForm()
{
    sample::Form design("Speech");
    for (const char *name : {"송신_이전", "버튼_Execute", "버튼_Execute_Off"})
        design.add<sample::Input>(name, {0, 0, 100, 20});
    // The tests start listening with message 42 and stop it with 43.
    design.script.text = "on 42() { SpeechRecordingStart(); } on 43() { SpeechRecordingStop(); }";
    return design;
}

// The widget must exist, as the result of the search is used without a check.
bool isHidden(const TestForm &form, const QString &name)
{
    return form.document->getAtomByVaName(name)->getAttrib()->isHidden();
}

} // namespace

void tst_SpeechBuiltIns::recognition()
{
    TestForm form(speechForm());
    // Each line holds a time in seconds and the text heard by then. The steps below end at 1.5,
    // 2.5 and 12.5 seconds, so the third line falls after the stop and must not show up.
    ScriptBench::write(plat::Device::folder() + "/heard.txt", "1, 안녕\n2, 안녕하세요\n9, later\n");
    // With state 0 the start would end in an alert, as withoutNetwork() shows.
    SystemLib::setNetworkState(2);
    const CAtom *text = form.document->getAtomByVaName(QStringLiteral("송신_이전"));
    form.document->onCallMsgHandler(42, {});
    form.bench.step(1.5);
    QCOMPARE(text->getContentString(false), "안녕");
    form.bench.step(1);
    // The longer text replaces the earlier one and is not added to it.
    QCOMPARE(text->getContentString(false), "안녕하세요");
    QCOMPARE(TranslateStreamService::sharedInstance().STT_Text, "안녕하세요");
    form.document->onCallMsgHandler(43, {});
    form.bench.step(10);
    QCOMPARE(text->getContentString(false), "안녕하세요");
    // Stopping clears the text in the service but leaves the one in the widget.
    QCOMPARE(TranslateStreamService::sharedInstance().STT_Text, "");
}

void tst_SpeechBuiltIns::listeningGoesOnAfterAPause()
{
    TestForm form(speechForm());
    // Nothing is said between seconds 1 and 30. At 29 the old text still stands, and at 31 the new
    // one must have arrived without another start.
    ScriptBench::write(plat::Device::folder() + "/heard.txt", "1, first\n30, later\n");
    SystemLib::setNetworkState(2);
    form.document->onCallMsgHandler(42, {});
    form.bench.step(29);
    QCOMPARE(TranslateStreamService::sharedInstance().STT_Text, "first");
    form.bench.step(2);
    QCOMPARE(TranslateStreamService::sharedInstance().STT_Text, "later");
    form.document->onCallMsgHandler(43, {});
}

void tst_SpeechBuiltIns::withoutNetwork()
{
    TestForm form(speechForm());
    SystemLib::setNetworkState(0);
    form.document->onCallMsgHandler(42, {});
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, "네트워크를 확인하세요");
    // The two buttons are a pair: after a start that failed the first is hidden and the other one
    // shows.
    QVERIFY(isHidden(form, QStringLiteral("버튼_Execute")));
    QVERIFY(!isHidden(form, QStringLiteral("버튼_Execute_Off")));
}

void tst_SpeechBuiltIns::languages()
{
    const ScriptBench phone;
    TranslateStreamService &service = TranslateStreamService::sharedInstance();
    // Two arguments are too few. The call gives no value, and the full call follows.
    QCOMPARE(phone.valueOf(R"(TranslatorConfig("ja", "en"))"), "");
    phone.valueOf(R"(TranslatorConfig("ja", "en", 3, 40, 700, "여", 90, 80, 1))");
    QCOMPARE(service.SourceLang + service.TargetLang + service.Gender, "jaen여");
    QCOMPARE(service.MinDecibel, 3);
    // "1" and "x" are not taken over as languages: the source becomes "en" and the target "ja".
    // The zero and the empty text leave the earlier values in place, so the gender and the 3 are
    // still there.
    phone.valueOf(R"(TranslatorConfig("1", "x", 0, 0, 0, "", 0, 0, 0))");
    QCOMPARE(service.SourceLang + service.TargetLang + service.Gender, "enja여");
    QCOMPARE(service.MinDecibel, 3);
    // Without a language the answer fits the source language, which is "en" by now. An unknown one
    // gives Korean.
    QCOMPARE(service.getLocaleForSpeech({}), "en-US");
    QCOMPARE(service.getLocaleForSpeech("xx"), "ko-KR");
}

namespace {

// Is found by name as a widget and painted through LevelTile. It owns its view and only lends out
// the pointer, so a test can read the colour afterwards.
class Tile : public CAtom, public LevelTile
{
public:
    plat::View *SubView() const override { return view.get(); }
    std::unique_ptr<plat::View> view = std::make_unique<plat::View>();
};

} // namespace

void tst_SpeechBuiltIns::level_data()
{
    QTest::addColumn<double>("level");
    QTest::addColumn<QColor>("top");
    QTest::addColumn<QColor>("bottom");
    // Quiet levels colour the bottom tile and loud ones the top tile, while the other stays
    // transparent. The first two rows lie on either side of a limit: -40 still has the darker
    // blue, -39.9 the lighter one.
    QTest::newRow("quiet") << -40. << QColor(Qt::transparent) << QColor(82, 126, 158);
    QTest::newRow("a little louder") << -39.9 << QColor(Qt::transparent) << QColor(135, 206, 235);
    QTest::newRow("loud") << -10. << QColor(255, 30, 30) << QColor(Qt::transparent);
    QTest::newRow("very loud") << 0. << QColor(178, 34, 34) << QColor(Qt::transparent);
}

void tst_SpeechBuiltIns::level()
{
    QFETCH(double, level);
    QFETCH(QColor, top);
    QFETCH(QColor, bottom);
    TestForm form;
    // The document's map is given a plain pointer. The caller has to keep the returned tile for as
    // long as the document may look for it.
    const auto add = [&form](const char *name) {
        auto tile = std::make_shared<Tile>();
        const auto attrib = std::make_shared<Attrib>();
        attrib->setProperVar(name);
        tile->setAttrib(attrib);
        tile->setDocument(form.document.get());
        form.document->putAtomToMap(tile.get());
        return tile;
    };
    const auto topTile = add("decibel_top");
    ScriptSpeech::sendDecibel(form.document.get(), level);
    QCOMPARE(topTile->view->state().background, QColor(Qt::transparent)); // the tiles work only as a pair
    const auto bottomTile = add("decibel_bottom");
    // The same level is sent again, because the first call came before the pair was complete and
    // painted nothing.
    ScriptSpeech::sendDecibel(form.document.get(), level);
    QCOMPARE(topTile->view->state().background, top);
    QCOMPARE(bottomTile->view->state().background, bottom);
}

void tst_SpeechBuiltIns::sensors()
{
    const ScriptParts before = ScriptParts::instance();
    ScriptParts &parts = ScriptParts::instance();
    QStringList log;
    ScriptParts::Turns turns;
    parts.startGyroscope = [&](const ScriptParts::Turns &wanted) {
        // Keeps the callbacks that the engine hands over, so that the test can report a turn
        // whenever it likes.
        turns = wanted;
        log += QString("gyroscope %1").arg(wanted.absZ);
    };
    parts.stopGyroscope = [&] { log += "no gyroscope"; };
    parts.startPedometer = [&](CScriptDoc &) { log += "pedometer"; };
    parts.stopPedometer = [&] { log += "no pedometer"; };
    const ScriptBench phone;
    auto form = phone.form("var log = \"\"; on 45(x, y, z) { log = log & z; } function getLog() { return log; }"
                           "function turn() { InitSensorManager(1, 500, 10, 20, 30); }"
                           "function walk() { InitSensorManager(1, 500, 10); }"
                           "function other() { InitSensorManager(1, 500, 10, 20); }"
                           "function off() { InitSensorManager(0); }");
    form->call("off");
    // Three arguments mean the pedometer and five the gyroscope. Four fit neither, so nothing
    // starts, just as switching off stops nothing that is not running.
    form->call("other");
    QCOMPARE(log, QStringList());
    form->call("turn");
    // The reading arrives in the script as message 45, whose handler logs the third value.
    turns.turned(CVarArrayX::arguments({1, 2, 3}));
    QCOMPARE(form->call("getLog"), "3");
    // The pedometer starts beside the gyroscope and does not replace it. The first off stops both,
    // and the second adds nothing to the log.
    form->call("walk");
    form->call("off");
    form->call("off");
    QCOMPARE(log, QStringList({"gyroscope 30", "pedometer", "no gyroscope", "no pedometer"}));
    form->call("turn");
    // Destroying the form has to stop the gyroscope. The callback in turns outlives the form, and
    // calling it now must neither reach the dead form nor log anything.
    form.reset();
    turns.turned(CVarArrayX::arguments({1, 2, 3}));
    QCOMPARE(log.last(), "no gyroscope"); // nobody listens any more
    // The functions above refer to local variables, so they must be gone before the test returns.
    ScriptParts::instance() = before;
}

void tst_SpeechBuiltIns::signals_()
{
    const ScriptBench phone;
    phone.valueOf("ExecuteVibration()");
    phone.valueOf("ExecuteRingtone()");
    QCOMPARE(phone.calls(), QStringList({"signal 4095", "signal 1103"}));
}

static const TestCase s_case = testCase<tst_SpeechBuiltIns>();
#include "tst_SpeechBuiltIns.moc"
