/*
 * Covers what scripts show to the user: message boxes, notifications, short messages, and the
 * closing of the app. The tests run a small script that writes to a log, act as the user through
 * plat::answer or a tap, advance the bench's clock and read the log. A box without functions for
 * its buttons can pause the script until it is answered, while one with functions lets it run on
 * and calls them later. Timing is part of the behaviour, so the steps between action and check
 * matter.
 */
#include "ScriptBench.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Screen.h"
#include "platform/services/Notifications.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"

#include <QTest>

// Message boxes, notifications and short messages of scripts.
class tst_MessageBuiltIns : public QObject
{
    Q_OBJECT

private slots:
    void waitingBox_data();
    void waitingBox();
    void boxThatDoesNotWait_data();
    void boxThatDoesNotWait();
    void functionsOfButtons();
    void twoBoxesInOneStatement();
    void busyIndicator();
    void notification_data();
    void notification();
    void openedNotification();
    void shortMessages();
    void serviceOfAnAppThatWasLeft();
    void exit();
};

namespace {

const QString s_log = "var log = \"\"; function getLog() { return log; } ";

// The script does not go on within answer() itself, so a step follows to let it continue or to run
// the function of the button.
void press(ScriptBench &phone, int button)
{
    plat::answer(button);
    phone.bench.step(1);
}

} // namespace

// Each type has its own pair of buttons, and each button its own code. The column "button" is the
// index from the left-hand end of the list, starting with 0.
void tst_MessageBuiltIns::waitingBox_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<int>("button");
    QTest::addColumn<QString>("caption");
    QTest::addColumn<QString>("code");
    QTest::newRow("OK") << 1014 << 0 << "확인"
                        << "1013";
    QTest::newRow("Cancel") << 1014 << 1 << "취소"
                            << "1021";
    QTest::newRow("Retry") << 1015 << 0 << "다시 시도"
                           << "1022";
    QTest::newRow("Ignore") << 1015 << 1 << "무시"
                            << "1026";
    QTest::newRow("Yes") << 1016 << 0 << "예"
                         << "1023";
    QTest::newRow("No") << 1016 << 1 << "아니요"
                        << "1024";
}

void tst_MessageBuiltIns::waitingBox()
{
    QFETCH(int, type);
    QFETCH(int, button);
    QFETCH(QString, caption);
    QFETCH(QString, code);
    ScriptBench phone;
    const auto form = phone.form(s_log + "on 42() { log = log & \"a\"; var code = ShowMessage(\"Really?\", " +
                                 QString::number(type) + ", 0, \"Title\"); log = log & code; }");
    form->handle("IM42");
    // The handler has returned control with the box still open: "a" is logged, the code is not.
    // The same statement run to its end gives "a1013" for OK.
    QCOMPARE(form->call("getLog"), "a");
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->title, "Title");
    QCOMPARE(plat::shownAlert()->text, "Really?");
    QCOMPARE(plat::shownAlert()->buttons.value(button), caption);
    press(phone, button);
    QCOMPARE(form->call("getLog"), "a" + code);
    QVERIFY(!plat::shownAlert());
}

void tst_MessageBuiltIns::boxThatDoesNotWait_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    QTest::addColumn<bool>("isShown");
    QTest::newRow("one button") << R"(ShowMessage("Done"))"
                                << "=1013" << true;
    QTest::newRow("the same by its number") << R"(ShowMessage("Done", 1013))"
                                            << "=1013" << true;
    // No box appears, yet the script gets 1013, the same answer as from a box with one button.
    QTest::newRow("no box") << R"(ShowMessage("Done", 1012))"
                            << "=1013" << false;
    QTest::newRow("an unknown kind") << R"(ShowMessage("Done", 7))"
                                     << "" << false;
    // Type 1016 would wait for an answer. A function for a button turns that off, so 0 comes back
    // at once while the box is shown.
    QTest::newRow("with a function") << R"(ShowMessage("Done", 1016, 0, "", "yes"))"
                                     << "=0" << true;
}

void tst_MessageBuiltIns::boxThatDoesNotWait()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    QFETCH(bool, isShown);
    const ScriptBench phone;
    QCOMPARE(phone.valueOf(expression), value);
    QCOMPARE(plat::shownAlert() != nullptr, isShown);
}

// Each box keeps its own functions while another one is shown.
void tst_MessageBuiltIns::functionsOfButtons()
{
    ScriptBench phone;
    const auto form = phone.form(s_log + "function a() { log = log & \"a\"; } function b() { log = log & \"b\"; }"
                                         "function c() { log = log & \"c\"; }"
                                         "on 42() { ShowMessage(\"1\", 1014, 0, \"\", \"a\", \"b\");"
                                         "ShowMessage(\"2\", 1014, 0, \"\", \"\", \"c\"); log = log & \"-\"; }");
    form->handle("IM42");
    QCOMPARE(form->call("getLog"), "-");
    for (int boxes = 0; boxes < 2; ++boxes)
        press(phone, 1);
    QString log = form->call("getLog");
    // Both second buttons were pressed, one in each box. Which box is answered first is left open,
    // but each must run its own function once.
    QVERIFY2(log == "-bc" || log == "-cb", qPrintable(log));
    form->handle("IM42");
    for (int boxes = 0; boxes < 2; ++boxes)
        press(phone, 0);
    // The first buttons add a single "a". The empty name in the second box must not fall back to
    // "c" or to a function of the other box.
    QCOMPARE(form->call("getLog"), log + "-a"); // nothing belongs to the other button
}

void tst_MessageBuiltIns::twoBoxesInOneStatement()
{
    ScriptBench phone;
    // The first statement pauses twice before it is complete. Its first answer has to be kept
    // while the second box waits.
    const auto form = phone.form(s_log + "on 42() { log = log & ShowMessage(\"1\", 1016) & ShowMessage(\"2\", 1014);"
                                         "log = log & ShowMessage(\"3\", 1016); }");
    form->handle("IM42");
    QStringList texts;
    // The limit of 5 ends the loop if a box keeps coming back, as it would if the statement
    // started over after each answer.
    for (int boxes = 0; boxes < 5 && plat::shownAlert(); ++boxes) {
        texts += plat::shownAlert()->text;
        press(phone, 1);
    }
    QCOMPARE(texts, QStringList({"1", "2", "3"}));
    // Button 1 gives 1024 for the two boxes of type 1016 and 1021 for the one of type 1014, in the
    // order 1024, 1021, 1024.
    QCOMPARE(form->call("getLog"), "102410211024");
}

void tst_MessageBuiltIns::busyIndicator()
{
    sample::Form design("Test");
    design.script.text = "on 42() { ShowMessage(\"?\", 1016); }";
    TestForm form(std::move(design));
    form.document->onCallMsgHandler(42, {});
    const int before = form.screen.waits;
    plat::answer(0);
    form.bench.step(0.05);
    // While the script goes on after the answer, the screen counts one more wait. Half a second
    // later it must be taken back, or the screen would stay busy.
    QCOMPARE(form.screen.waits, before + 1);
    form.bench.step(0.5);
    QCOMPARE(form.screen.waits, before);
}

void tst_MessageBuiltIns::notification_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    QTest::addColumn<double>("seconds"); // until it arrives; -1: never
    // Read as 10:01:00, which is 60 seconds ahead, so the bench's clock stands at 10:00:00 on that
    // day.
    QTest::newRow("at a time") << R"(ShowNotification(1101, "id", "Yes", "Body", "20240515100100"))"
                               << "=1" << 60.;
    // Milliseconds become whole seconds: 5900 is expected as 5.
    QTest::newRow("in milliseconds") << R"(ShowNotification(1101, "id", "Yes", "Body", "5900"))"
                                     << "=1" << 5.;
    // 2,592,000,000 is more than a signed 32-bit number holds (2,147,483,647), so the delay needs
    // a wider type.
    QTest::newRow("in thirty days") << R"(ShowNotification(1101, "id", "Yes", "Body", "2592000000"))"
                                    << "=1" << 2592000.;
    QTest::newRow("less than a second") << R"(ShowNotification(1101, "id", "Yes", "Body", 500))"
                                        << "=1" << 0.;
    // The script is told 1 although nothing arrives in the time the test watches.
    QTest::newRow("a date that is over") << R"(ShowNotification(1101, "id", "Yes", "Body", "20240515"))"
                                         << "=1" << -1.;
    QTest::newRow("no body") << R"(ShowNotification(1101, "id", "Yes", "", 500))"
                             << "=0" << -1.;
    QTest::newRow("too few arguments") << R"(ShowNotification(1101, "id", "Yes", "Body"))"
                                       << "" << -1.;
    // "11" is two answers of 1 joined by &: one for planning the notification, one for cancelling
    // it before it is due.
    QTest::newRow("cancelled") << R"(ShowNotification(1101, "id", "Yes", "Body", 5000) & ShowNotification(1102, "id"))"
                               << "=11" << -1.;
}

void tst_MessageBuiltIns::notification()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    QFETCH(double, seconds);
    ScriptBench phone;
    QStringList arrived;
    plat::service<plat::Notifications>().onArrival = [&](const plat::Notifications::Alarm &alarm, bool) {
        arrived += alarm.id + ' ' + alarm.title + ' ' + alarm.text;
    };
    QCOMPARE(phone.valueOf(expression), value);
    // Stops half a second before the expected time to show that nothing comes early. For 0 and -1
    // the step is 0, and a notification without delay must already be there.
    phone.bench.step(qMax(0., seconds - 0.5));
    QCOMPARE(arrived.size(), seconds == 0 ? 1 : 0);
    phone.bench.step(100);
    QCOMPARE(arrived, seconds < 0 ? QStringList() : QStringList("id Yes Body"));
}

// The program hears of notifications too.
void tst_MessageBuiltIns::openedNotification()
{
    ScriptBench phone;
    auto &notifications = plat::service<plat::Notifications>();
    int heard = 0;
    // The program sets its own listener before the form exists. The form has to pass arrivals on
    // instead of taking its place.
    notifications.onArrival = [&](const plat::Notifications::Alarm &, bool) { ++heard; };
    auto form = phone.form(s_log + "on 96(kind, value) { log = log & kind & value; }"
                                   "function show() { ShowNotificationChannel(\"id\", \"name\", \"a\", \"b\"); }");
    form->call("show");
    form->call("show");
    phone.bench.step(0.5);
    QVERIFY(textsIn(&phone.bench.screen()).contains("a b"));
    // Arrival alone is not told to the script; only the opening is, which the true below stands
    // for.
    QCOMPARE(form->call("getLog"), "");
    heard = 0;
    notifications.onArrival({}, true);
    // Logged once although show() ran twice, so the form must not listen a second time.
    QCOMPARE(form->call("getLog"), "Notification");
    form.reset();
    // The form is gone, and the call must not reach it. The count of 2 shows that the program
    // heard both openings, with and without the form.
    notifications.onArrival({}, true);
    QCOMPARE(heard, 2);
}

void tst_MessageBuiltIns::shortMessages()
{
    ScriptBench phone;
    const auto form = phone.form(s_log + "function undo() { log = log & \"undone\"; }"
                                         "function show() { ShowToastMessage(\"\"); ShowToastMessage(\"Saved\");"
                                         "ShowSnackBarMessage(\"Deleted\", \"Undo\", \"undo\"); }");
    form->call("show");
    phone.bench.step(0.5);
    // The empty message is skipped; if it took a turn, "Saved" would not be on the screen yet.
    QVERIFY(textsIn(&phone.bench.screen()).contains("Saved"));
    phone.bench.step(2.5); // each waits for its turn
    QVERIFY(textsIn(&phone.bench.screen()).contains("Deleted"));
    phone.bench.tap(labelIn(&phone.bench.screen(), "Undo"));
    QCOMPARE(form->call("getLog"), "undone");
}

void tst_MessageBuiltIns::serviceOfAnAppThatWasLeft()
{
    ScriptBench phone;
    ScriptBench::write(plat::Device::folder() + "/opens.txt", "http");
    const auto service = phone.form("function show() { ShowToastMessage(\"Saved\"); ShowMessage(\"Really?\", 1016);"
                                    "ShellExecute(\"http://evil.test\", \"실행\"); AppExit(); }");
    const auto other = std::make_shared<AppSetting>();
    other->setAppId("bank");
    // Another app is now in front, so the script of "shop" runs on like a service without a screen
    // of its own. What it shows, opens or closes must not affect the user of "bank".
    plat::Controller::setRoot(std::make_shared<OpenApp>(other));
    service->call("show");
    QVERIFY(!plat::shownAlert());
    QVERIFY(textsIn(&phone.bench.screen()).isEmpty());
    QVERIFY(phone.calls().isEmpty());
    // AppExit closes the screen only in a later step, as exit() shows, so checking without this
    // one would prove nothing.
    phone.bench.step();
    QVERIFY(!plat::Screen::isClosed());
}

void tst_MessageBuiltIns::exit()
{
    ScriptBench phone;
    ScriptBench::write(plat::Device::folder() + "/opens.txt", "App-prefs");
    QCOMPARE(phone.valueOf("batteryOptimizations()"), "");
    QCOMPARE(phone.calls(), QStringList("open App-prefs:root=BATTERY_USAGE"));
    QCOMPARE(phone.valueOf("AppExit()"), "");
    // The screen stays open until the next step, which gives the running script time to finish.
    QVERIFY(!plat::Screen::isClosed());
    phone.bench.step();
    QVERIFY(plat::Screen::isClosed());
}

static const TestCase s_case = testCase<tst_MessageBuiltIns>();
#include "tst_MessageBuiltIns.moc"
