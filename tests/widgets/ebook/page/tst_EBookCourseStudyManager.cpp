/*
 * Drives a course whose steps are buttons: pressing one may play a voice, hide and show widgets,
 * and allow the next step. A test describes the steps, opens them as a Course in a given mode and
 * presses buttons by number. It then compares two strings: what the script heard, a digit for a
 * step done and "!" for the end of the course, and which of X, Y and Z are visible. Mode "1" keeps
 * the steps in turn, while "" and "0" take them in any order. The later tests cover popups, which
 * a step opens and a tap closes.
 */
#include "../Narrator.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/action/Action.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/EBookFigures.h"
#include "samples/widgets/EBookTexts.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// A button "S1", "S2" ... for each step, stored disabled; the voice "TALE"; "X", and the hidden "Y" and "Z".
sample::Form described(const QList<sample::CourseStep> &steps)
{
    sample::Form form;
    form.script.text = R"(var heard = "";)";
    for (int n = 1; n <= steps.size(); ++n) {
        auto &button = form.add<sample::Action>(QStringLiteral("S%1").arg(n), {20, 60 * n, 100, 50});
        sample::makeStep(button, steps[n - 1]);
        // Since each button is stored disabled, a press can only count if the course has enabled
        // the button.
        button.attrib.flags = sample::Attrib::Disabled;
        // arg() replaces each %1, so step 2 gets handlers on S2 that add "2" for one event and "!"
        // for the other.
        form.script.text +=
            QStringLiteral(R"(on S%1.1521() { heard = heard & "%1"; } on S%1.1520() { heard = heard & "!"; })").arg(n);
    }
    Narrator::describe(form, "TALE");
    Narrator::describe(form, "X");
    for (const char *name : {"Y", "Z"})
        Narrator::describe(form, name).flags = sample::Attrib::Hidden;
    return form;
}

const QList<sample::CourseStep> threeSteps{
    {.execute = "TALE", .next = "S2", .hide = "GONE, X", .show = " Y ", .starts = true},
    {.execute = "TALE", .next = "S3"},
    {.execute = "TALE", .show = "Z", .ends = true},
};

struct Course : TestForm
{
    Course(sample::Form form, const QString &mode) : TestForm(std::move(form))
    {
        // The mode has to be in place before the form opens and the course is set up from it.
        appSetting->globalInfo()->addGlobalInfo("이수모드", mode);
        open();
        document->courseStudySetting();
        bench.step();
    }
    void press(const QString &steps)
    {
        for (const QChar number : steps) {
            bench.tap(find<Action>(QStringLiteral("S") + number)->Button());
            // Gives the step time to run its course before the next button is tapped.
            bench.step(1.4);
        }
    }
    QString shown() const
    {
        QString names;
        for (const char *name : {"X", "Y", "Z"})
            names += find<CAtom>(name)->getAtomView()->isHidden() ? "" : name;
        return names;
    }
};

} // namespace

class tst_EBookCourseStudyManager : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Narrator::registerClasses(); }
    void steps_data();
    void steps();
    void stepWithoutVoice_data();
    void stepWithoutVoice();
    void silentStepInAnyOrder();
    void scriptDisablesAnArmedButton();
    void popupsCloseEachOther();
    void tapClosesPopup_data();
    void tapClosesPopup();
    void tapClosesSpokenPopup_data();
    void tapClosesSpokenPopup();
    void closedPopupShowsNoEffect();
    void conditionKeepsHidden();
};

void tst_EBookCourseStudyManager::steps_data()
{
    QTest::addColumn<QString>("mode");
    QTest::addColumn<QString>("pressed");
    QTest::addColumn<QString>("heard");
    QTest::addColumn<QString>("shown");
    // Step 1 is pressed last here, but its lists have no effect: X stays and Y remains hidden. No
    // "!" is heard either, although step 3 is marked as the end.
    QTest::newRow("free: any order, and only a last step shows") << ""
                                                                 << "231"
                                                                 << "231"
                                                                 << "XZ";
    QTest::newRow("a step waits for the one before") << "1"
                                                     << "23"
                                                     << ""
                                                     << "X";
    QTest::newRow("a step hides and shows") << "1"
                                            << "1"
                                            << "1"
                                            << "Y";
    // The second press of 1 is ignored because step 2 is due by then, so "112" is heard as "12".
    QTest::newRow("a step out of turn changes nothing") << "1"
                                                        << "112"
                                                        << "12"
                                                        << "Y";
    // After "123!" the press of 2 is ignored, since the course waits for step 1 again. What was
    // shown stays, so Z is still visible.
    QTest::newRow("after its end the course begins anew") << "1"
                                                          << "12321"
                                                          << "123!1"
                                                          << "YZ";
    // Step 1 still hides X in this mode, but does not show Y.
    QTest::newRow("another mode: only a last step shows") << "2"
                                                          << "123"
                                                          << "123!"
                                                          << "Z";
}

void tst_EBookCourseStudyManager::steps()
{
    QFETCH(QString, mode);
    QFETCH(QString, pressed);
    Course course(described(threeSteps), mode);
    course.press(pressed);
    QTEST(course.value("heard"), "heard");
    QTEST(course.shown(), "shown");
}

void tst_EBookCourseStudyManager::stepWithoutVoice_data()
{
    QTest::addColumn<QString>("execute");
    QTest::newRow("a book widget without a voice") << "MUTE";
    QTest::newRow("a voice that has nothing to say") << "WORDLESS";
    // S2 is the button of the next step: it exists, but it is not a book widget.
    QTest::newRow("a widget that knows no voices") << "S2";
    QTest::newRow("no widget") << "";
}

void tst_EBookCourseStudyManager::stepWithoutVoice()
{
    QFETCH(QString, execute);
    sample::Form form =
        described({{.execute = execute, .next = "S2", .show = "Y", .starts = true}, {.execute = "TALE", .ends = true}});
    Narrator::describe(form, "MUTE", {});
    Narrator::describe(form, "WORDLESS", {sample::VoiceInfo::speech()});
    Course course(std::move(form), "1");
    course.press("12");
    // With nothing to play, step 1 still counts as done: it is heard, shows Y and lets step 2
    // follow. Otherwise the course would be stuck at its first step.
    QCOMPARE(course.value("heard"), "12!");
    QCOMPARE(course.shown(), "XY");
}

void tst_EBookCourseStudyManager::silentStepInAnyOrder()
{
    sample::Form form = described({{.execute = "MUTE", .show = "Y"}, {.execute = "TALE"}});
    Narrator::describe(form, "MUTE", {});
    Course course(std::move(form), "0");
    course.press("12");
    // Unlike in mode "1", a step without a voice is not reported here, so the press of 1 leaves no
    // trace.
    QCOMPARE(course.value("heard"), "2");
    QCOMPARE(course.shown(), "X");
}

void tst_EBookCourseStudyManager::scriptDisablesAnArmedButton()
{
    Course course(described(threeSteps), "0");
    course.find<Action>("S1")->setProperty(253, {}, true);
    // S2 is stored disabled too, so this refresh must not bring that state back: it still answers,
    // while S1, disabled by property, stays silent.
    course.find<Action>("S2")->refresh();
    course.bench.step();
    course.press("12");
    QCOMPARE(course.value("heard"), "2");
}

void tst_EBookCourseStudyManager::popupsCloseEachOther()
{
    Course course(described({{.execute = "GONE", .show = "Y", .autoClose = true}, {.show = "Z", .autoClose = true}}),
                  "0");
    course.press("1");
    // A popup opens even in this mode, where a plain step that is not the last shows nothing, and
    // even though the widget to execute is missing.
    QCOMPARE(course.shown(), "XY");
    course.press("2");
    // Opening Z closes Y, while X stays because no step opened it.
    QCOMPARE(course.shown(), "XZ");
    QCOMPARE(course.value("heard"), "");
    course.bench.tap(course.find<CAtom>("Z")->getAtomView());
    QCOMPARE(course.shown(), "X");
}

void tst_EBookCourseStudyManager::tapClosesPopup_data()
{
    QTest::addColumn<QPointF>("at");
    QTest::newRow("on the text of a figure") << QPointF(50, 25);
    QTest::newRow("beside it") << QPointF(5, 5);
}

void tst_EBookCourseStudyManager::tapClosesPopup()
{
    QFETCH(QPointF, at);
    sample::Form form = described({{.show = "HELLO", .autoClose = true}});
    auto &figure = form.add<sample::EBookFigure>("HELLO", {200, 60, 100, 50});
    // The frame is 100 by 50, so these margins leave the text 20 to 80 across and 10 to 40 down:
    // (50, 25) falls on it and (5, 5) beside it. A tap has to close the popup in both places.
    figure.textMargins = {20, 10, 20, 10};
    figure.attrib.rtf = sample::rtf("Hello", 10);
    figure.attrib.flags = sample::Attrib::Hidden;
    Course course(std::move(form), "0");
    course.press("1");
    const plat::View *view = course.find<CAtom>("HELLO")->getAtomView();
    // Without this check the last one would also pass for a popup that never opened.
    QVERIFY(!view->isHidden());
    course.bench.tap(course.find<CAtom>("HELLO")->getAtomView(), at);
    QVERIFY(view->isHidden());
}

void tst_EBookCourseStudyManager::tapClosesSpokenPopup_data()
{
    QTest::addColumn<QString>("wordsToFollow");
    QTest::newRow("plain") << "";
    QTest::newRow("read along") << "Hello bees";
}

void tst_EBookCourseStudyManager::tapClosesSpokenPopup()
{
    QFETCH(QString, wordsToFollow);
    sample::Form form = described({{.show = "HELLO", .autoClose = true}});
    auto &text = form.add<sample::EBookText>("HELLO", {200, 60, 100, 50}).attrib;
    text.rtf = sample::rtf("Hello bees", 10);
    // The recording lasts 1 second and press() waits 1.4, so a voice begun with the press would be
    // over before the tap.
    text.voice = sample::VoiceInfo::recording(sample::wav(1));
    text.flags = sample::Attrib::Hidden;
    if (!wordsToFollow.isEmpty())
        text.timeWords(wordsToFollow, 0.5);
    Course course(std::move(form), "0");
    course.press("1");
    auto *popup = course.find<EBookTouch>("HELLO");
    QVERIFY(!popup->getAtomView()->isHidden());
    course.bench.tap(popup->getAtomView(), {20, 12});
    QVERIFY(popup->getAtomView()->isHidden());
    // The tap closes the popup and must not leave its voice playing.
    QVERIFY(!popup->soundManager().isPlaying());
}

void tst_EBookCourseStudyManager::closedPopupShowsNoEffect()
{
    sample::Form form = described({{.show = "FLASH, Z", .autoClose = true}});
    auto &flash = Narrator::describe(form, "FLASH");
    flash.flags = sample::Attrib::Hidden;
    flash.emphasis.type = 1;
    Course course(std::move(form), "0");
    // Needs the open document, so it follows the Course, and comes before the press so that the
    // effect is ready when FLASH is opened.
    course.document->emphasisManager()->initMakeAnimation(); // as on the page of a book
    course.press("1");
    QCOMPARE(course.shown(), "XZ");
    // Of the two popups in one list only the last stays open, and the effect of FLASH must not
    // make it visible again. It is asked for separately because shown() knows only X, Y and Z.
    QVERIFY(course.find<CAtom>("FLASH")->getAtomView()->isHidden());
}

void tst_EBookCourseStudyManager::conditionKeepsHidden()
{
    // There are no steps here, so what is visible depends on the stored flags and the conditions
    // alone.
    sample::Form form;
    for (const QString name : {"X", "Y", "Z"}) {
        auto &record = Narrator::describe(form, name);
        record.flags = name == "X" ? 0u : unsigned(sample::Attrib::Hidden);
        record.condition = name == "Z" ? "1 > 2" : "1 < 2";
        // Operands come first and the operator last; mid(2, 1) picks the operator out of the text,
        // "<" from "1 < 2".
        record.conditionTokens = {std::make_shared<sample::Token>("1", 52), std::make_shared<sample::Token>("2", 52),
                                  std::make_shared<sample::Token>(record.condition.mid(2, 1), 100)};
    }
    // Y is stored hidden and its condition holds, so it stays hidden. Z is stored hidden too, but
    // "1 > 2" fails and it is shown. X was never hidden, and a true condition does not change
    // that.
    QCOMPARE(Course(std::move(form), "0").shown(), "XZ");
}

static const TestCase s_case = testCase<tst_EBookCourseStudyManager>();
#include "tst_EBookCourseStudyManager.moc"
