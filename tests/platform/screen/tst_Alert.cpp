/*
 * Shows alerts and sheets through plat::show() on a Bench, which gives the test a screen and moves
 * time on by hand. An answer, whether tapped or given by plat::answer(), takes the alert off
 * shownAlert() at once, but its callback runs only in a later step. So the tests show, step until
 * the alert takes taps, answer, and step again before they compare. The callbacks write into
 * locals of the test, where -1 stands for no answer yet.
 */
#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QTest>

// Alerts and sheets: who hears of an answer, when, and what lies below meanwhile.
class tst_Alert : public QObject
{
    Q_OBJECT

private slots:
    void answersOnceItHasGone();
    void tapAnswersWithTheButton_data();
    void tapAnswersWithTheButton();
    void takesNoTapWhileItAppears();
    void alertsStack();
    void whatWaitsGoesWithItsForm();
    void nothingBelowIsTouched();
    void answerMayShowTheNextOne();
    void touchBesideASheetCancels();
    void popoverStandsBesideItsAnchor();
    void takesTheFocusAndAsksForText();
    void fitsTheScreen_data();
    void fitsTheScreen();
};

void tst_Alert::answersOnceItHasGone()
{
    plat::Bench bench;
    int answered = -1;
    plat::show({.title = "Save?", .buttons = {"Yes", "No"}, .answered = [&](int button, const QString &) {
                    answered = button;
                    QVERIFY(!plat::shownAlert());
                }});
    QCOMPARE(plat::shownAlert()->title, "Save?");
    // There are two buttons, so 7 names none of them and the alert stays. After that 1 is taken,
    // and the 0 that follows comes too late to replace it.
    plat::answer(7);
    QVERIFY(plat::shownAlert());
    plat::answer(1);
    plat::answer(0);
    QCOMPARE(answered, -1); // never from inside the call
    bench.step();
    QCOMPARE(answered, 1);
    // The callback has run by now, but the views need this time to fade before they leave the
    // screen.
    bench.step(0.5);
    QVERIFY(bench.screen().views().empty());
}

void tst_Alert::tapAnswersWithTheButton_data()
{
    QTest::addColumn<QStringList>("buttons");
    QTest::addColumn<bool>("sheet");
    const QString cancel = plat::Bundle::text("Cancel");
    QTest::newRow("side by side") << QStringList{"Yes", "No"} << false;
    QTest::newRow("below each other") << QStringList{"A title of some length", "Another one", cancel} << false;
    // Cancel comes first in the list although a sheet puts it last on the screen. A tap on it must
    // still answer 0, its place in the list that the caller gave.
    QTest::newRow("a sheet keeps the numbers when one stands apart") << QStringList{cancel, "File", "Camera"} << true;
}

void tst_Alert::tapAnswersWithTheButton()
{
    QFETCH(QStringList, buttons);
    QFETCH(bool, sheet);
    plat::Bench bench;
    for (int i = 0; i < buttons.size(); ++i) {
        int answered = -1;
        plat::show(
            {.title = "Where from?", .buttons = buttons, .sheet = sheet, .answered = [&](int button, const QString &) {
                 answered = button;
             }});
        // Without this step the tap would fall into the time in which an alert still ignores taps.
        bench.step(0.5);
        bench.tap(buttonIn(&bench.screen(), buttons[i]));
        bench.step(0.5);
        QCOMPARE(answered, i);
    }
}

void tst_Alert::takesNoTapWhileItAppears()
{
    plat::Bench bench;
    plat::show({.title = "Delete?", .buttons = {"Yes", "No"}});
    bench.step(0.1);
    bench.tap(buttonIn(&bench.screen(), "Yes"));
    // Brings the alert to 0.6, well past its appearance. That it still stands shows that the early
    // tap was dropped and not kept for later.
    bench.step(0.5);
    QVERIFY(plat::shownAlert());
}

void tst_Alert::alertsStack()
{
    plat::Bench bench;
    QString heard;
    // The title is captured by value because the callback runs after this call has returned, when
    // the reference may be dangling.
    const auto show = [&](const QString &title) {
        plat::show(
            {.title = title, .buttons = {"OK"}, .answered = [&heard, title](int, const QString &) { heard += title; }});
    };
    show("a");
    show("b");
    QCOMPARE(plat::shownAlert()->title, "b");
    plat::answer(0);
    // The alert below counts as shown again at once, before the callback of "b" has been heard.
    QCOMPARE(plat::shownAlert()->title, "a");
    bench.step(1);
    QCOMPARE(heard, "b");
    plat::answer(0);
    bench.step(1);
    QCOMPARE(heard, "ba");
}

void tst_Alert::whatWaitsGoesWithItsForm()
{
    plat::Bench bench;
    auto *form = bench.screen().add<plat::View>(bench.screen().bounds());
    plat::show({.title = "of the program", .buttons = {"OK"}});
    // One of these is on show and 99 wait when their anchor goes. The answer below must lead
    // straight to the alert without an anchor, so all 99 have to be gone.
    for (int i = 0; i < 100; ++i)
        plat::show({.title = "of the form", .buttons = {"OK"}, .anchor = form});
    form->remove();
    bench.step();
    QCOMPARE(plat::shownAlert()->title, "of the form"); // its last word can still be read
    plat::answer(0);
    QCOMPARE(plat::shownAlert()->title, "of the program");
}

void tst_Alert::nothingBelowIsTouched()
{
    plat::Bench bench;
    int taps = 0;
    // Fills the whole screen, so the point {20, 60} beside the alert would count a tap if the
    // alert let it through.
    auto *below = bench.screen().add<plat::Button>(QRectF(0, 0, 390, 844), "Below");
    below->onTap = [&](plat::Button &) { ++taps; };
    plat::show({.title = "Wait", .buttons = {"OK"}});
    bench.step(1);
    bench.tap(below, {20, 60});
    bench.step(1);
    QCOMPARE(taps, 0);
    QVERIFY(plat::shownAlert());
    plat::answer(0);
    bench.tap(below, {20, 60}); // while it fades
    QCOMPARE(taps, 1);
}

void tst_Alert::answerMayShowTheNextOne()
{
    plat::Bench bench;
    auto *opener = bench.screen().add<plat::Button>(QRectF(0, 0, 100, 40), "Open");
    // The button removes itself in its own handler, and the first alert's callback shows the
    // second. Neither may upset the call that is still running.
    opener->onTap = [&](plat::Button &button) {
        plat::show({.title = "first", .buttons = {"OK"}, .answered = [&](int, const QString &) {
                        plat::show({.title = "second", .buttons = {"OK"}});
                    }});
        button.remove();
    };
    bench.tap(opener);
    plat::answer(0);
    bench.step(1);
    QCOMPARE(plat::shownAlert()->title, "second");
}

void tst_Alert::touchBesideASheetCancels()
{
    plat::Bench bench;
    int answered = -1;
    const auto show = [&](const QStringList &buttons) {
        plat::show({.title = "Menu", .buttons = buttons, .sheet = true, .answered = [&](int button, const QString &) {
                        answered = button;
                    }});
        bench.step(1);
        // This point lies above the sheet. With Cancel at index 1 the touch answers 1; without a
        // Cancel there is nothing to choose, so the sheet stays.
        bench.tap(&bench.screen(), {200, 100});
        bench.step(1);
    };
    show({"File", plat::Bundle::text("Cancel")});
    QCOMPARE(answered, 1);
    answered = -1;
    show({"File", "Camera"});
    QCOMPARE(answered, -1);
    QVERIFY(plat::shownAlert());
}

void tst_Alert::popoverStandsBesideItsAnchor()
{
    plat::Device device;
    device.tablet = true;
    device.screen = {768, 1024};
    plat::Bench bench(device);
    auto *anchor = bench.screen().add<plat::View>(QRectF(600, 100, 50, 40));
    const QString cancel = plat::Bundle::text("Cancel");
    plat::show({.buttons = {cancel, "File"}, .sheet = true, .anchor = anchor});
    bench.step(1);
    const double top = buttonIn(&bench.screen(), "File")->map({0, 0}, nullptr).y();
    // The anchor reaches from y = 100 to 140, so the button has to begin within 20 below its lower
    // edge.
    QVERIFY2(top > 140 && top < 160, qPrintable(QString::number(top)));
    QVERIFY(buttonIn(&bench.screen(), cancel)->map({0, 0}, nullptr).y() > top); // the way out stands last
    anchor->remove();
    device.landscape = true;
    // The bench was given its device earlier, so the altered local has to be written over the
    // current one before changed() tells of it.
    plat::Device::current() = device;
    plat::Device::changed(); // is laid out anew without its anchor
    bench.step(1);
    QVERIFY(plat::shownAlert());
}

void tst_Alert::takesTheFocusAndAsksForText()
{
    plat::Bench bench;
    auto *below = bench.screen().add<plat::TextBox>(QRectF(0, 100, 200, 40));
    QVERIFY(below->focus());
    QString entered;
    plat::show({.title = "Name", .buttons = {"OK"}, .asksText = true, .answered = [&](int, const QString &text) {
                    entered = text;
                }});
    // The alert's own box has taken the focus from the one below, with no tap needed.
    QVERIFY(plat::TextBox::focused() && plat::TextBox::focused() != below);
    bench.step(1);
    const double bottom = buttonIn(&bench.screen(), "OK")->map({0, 44}, nullptr).y();
    // On a screen 844 high a keyboard of 260 begins at y = 584, and the button must end there or
    // higher.
    QVERIFY2(bottom <= 844 - 260, qPrintable(QString::number(bottom))); // above the keyboard
    bench.type("veltra");
    plat::answer(0);
    bench.step(1);
    QCOMPARE(entered, "veltra");
    // The focus does not go back to the box below once the alert has gone.
    QVERIFY(!plat::TextBox::focused());
    plat::show({.title = "Name", .buttons = {"OK"}, .asksText = true, .answered = [&](int, const QString &text) {
                    entered = text;
                }});
    // A text given with the answer counts in place of what stands in the box, which is empty here.
    plat::answer(0, "typed by a script");
    bench.step(1);
    QCOMPARE(entered, "typed by a script");
}

void tst_Alert::fitsTheScreen_data()
{
    QTest::addColumn<int>("sentences");
    QTest::addColumn<int>("buttons");
    QTest::newRow("much text") << 200 << 2;
    QTest::newRow("many buttons") << 1 << 40;
    QTest::newRow("both") << 200 << 40;
}

void tst_Alert::fitsTheScreen()
{
    QFETCH(int, sentences);
    QFETCH(int, buttons);
    plat::Bench bench;
    QStringList titles;
    for (int i = 0; i < buttons; ++i)
        titles << QString("Button %1").arg(i);
    plat::show({.title = "Much", .text = QString("Some more text. ").repeated(sentences), .buttons = titles});
    bench.step(1);
    const plat::Button *first = buttonIn(&bench.screen(), "Button 0");
    const QPointF top = first->map({0, 0}, nullptr), bottom = first->map({0, 43}, nullptr);
    // However much there is to show, the first button has to lie wholly between the upper 47 and
    // the inset at the bottom.
    QVERIFY(top.y() >= 47 && bottom.y() <= 844 - plat::Device::current().insets.bottom());
}

// The class is declared in a .cpp file, so the output of moc has to be included after it.
static const TestCase s_case = testCase<tst_Alert>();
#include "tst_Alert.moc"
