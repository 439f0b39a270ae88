/*
 * Plays animations on the widgets of a small scene, moves its clock by hand and compares how a
 * widget then looks with short texts such as "at 130 230, alpha 0.5". A scene is built from a list
 * of animations, and play, stop and pause address them by their place in it, the first one when no
 * number is given. What the scene's handlers wrote is read through events(), where "TF" is the
 * trace of one completed animation. Three widget classes near the top take the part of a group, a
 * picture and a text, and record what the animations ask of them. Scenes are local to the test
 * that makes them, so no state passes from one test to the next.
 */
#include "PlayingForm.h"
#include "Scene.h"
#include "engine/roles/AnimatedPicture.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/TextEffects.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/Visual.h"
#include "foundation/io/FileLib.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTest>

#include <numbers>

using sample::Animation;
using sample::Way;

// The life that animations on widgets share: waiting, runs, the end, and what may come in between.
class tst_LayerAnimation : public QObject
{
    Q_OBJECT

private slots:
    // QtTest finds the tests through these private slots and calls a slot named x_data before x to
    // fill its table of rows. A renamed test needs its _data slot renamed too, or its QFETCH finds
    // no data.
    void showsWhenItStarts();
    void hiddenMeanwhile();
    void runs_data();
    void runs();
    void orderAtTheEnd();
    void stop_data();
    void stop();
    void flightAfterStop();
    void comesBackInAnotherWay_data();
    void comesBackInAnotherWay();
    void leavesAfterItsDelay();
    void growsAfterAppearing_data();
    void growsAfterAppearing();
    void turnedAlongAPath();
    void changedWidgetIsMoved_data();
    void changedWidgetIsMoved();
    void pause();
    void waitingWithoutSpeed();
    void circleWithoutSpeed();
    void withoutTarget();
    void group();
    void groupOnAPath();
    void groupOnALine();
    void widgetGoes();
    void formGoes();
    void sound_data();
    void sound();
    void fadeStopsPicture();
    void textEffects();
    void textEffectEnds();
};

namespace {

constexpr auto in = Animation::Appear, out = Animation::Disappear;

// Makes an animation that nobody plays by hand: it is set off by the end of another one, the first
// in the list unless the caller sets previous. The target is OTHER by default, so that its look
// can be told apart from that of BOX.
Animation afterFirst(Animation animation, const QString &target = "OTHER")
{
    animation.trigger = Animation::After;
    animation.target = target;
    return animation;
}

// Names two widgets of the scene as its members. An animation that targets the group is expected
// to move BOX and OTHER, each from its own place.
class Group : public Visual, public AnimationGroup
{
public:
    const QStringList &groupAtomNameListForSerialize() const override { return members; }
    bool isToggleGroup() const override { return false; }
    void executeToggleButton(Action *, bool) override {}

    QStringList members{"BOX", "OTHER"};
};

// Counts how often the end of a fade tells the picture to stop.
class Gif : public Visual, public AnimatedPicture
{
public:
    void stopGifAfterFade() override { ++stops; }

    int stops = 0;
};

// Plays no effect by itself. It writes down each call and keeps the last run, so that a test can
// report the start and the end of the effect by hand, at the moment it chooses.
class Text : public Visual, public TextEffects
{
public:
    void playTypingAnimation(const Run &run) override { play("type", run); }
    void stopTypingAnimation() override { calls << "stop typing"; }
    void playWaveAnimation(const Run &run, int height, bool reverse) override
    {
        play(QStringLiteral("wave %1 %2").arg(height).arg(reverse), run);
    }
    void stopWaveAnimation() override { calls << "stop wave"; }

    QStringList calls;
    // Holds the callbacks animationWillStart and animationWillStop of the latest effect. A later
    // play replaces them, so a test has to use them before it starts another effect.
    Run last;

private:
    // Writes speed, delay and run count in this order: "type: 0.2 0 1" is a typing effect of speed
    // 0.2, without delay, played once.
    void play(const QString &effect, const Run &run)
    {
        calls << effect + QStringLiteral(": %1 %2 %3").arg(run.speed).arg(run.delayTime).arg(run.runCount);
        last = run;
    }
};

} // namespace

// The box has its centre at 150 230. The flight covers 40 and takes one second, so half a second
// after its start the centre is 20 short of its place, at 130, and alpha is 0.5.
void tst_LayerAnimation::showsWhenItStarts()
{
    Scene scene({with(sample::fly(in, Way::Left, 40, true), [](auto &a) {
        a.triggerType = 3;
        a.beginTime = 2;
    })});
    scene.play();
    QCOMPARE(scene.lookAfter(1.8), "hidden");
    scene.play(); // the wait begins anew
    QCOMPARE(scene.lookAfter(1.9), "hidden");
    // 1.9 and 0.6 seconds after the second play make 2.5: two of waiting and half of the flight.
    // Had the first wait gone on, the flight would have been over by now.
    QCOMPARE(scene.lookAfter(0.6), "at 130 230, alpha 0.5");
    QCOMPARE(scene.lookAfter(5), "plain");
    QCOMPARE(scene.bench.pixel(150, 230), QColor(Qt::red));
    QCOMPARE(scene.events(), "TF");
}

void tst_LayerAnimation::hiddenMeanwhile()
{
    Scene scene({sample::rotate(80)});
    scene.play();
    scene.bench.step(0.5);
    // Hides the widget in the middle of its turn, as a script could do through the property.
    scene.atom()->set_GdiProperty(MemberId::Hidden, {}, true);
    QCOMPARE(scene.look(), "hidden");
    QCOMPARE(scene.lookAfter(1), "turn 80"); // the end shows it again
}

void tst_LayerAnimation::runs_data()
{
    QTest::addColumn<int>("count");
    QTest::addColumn<bool>("reverse");
    QTest::addColumn<QString>("second"); // after 1.25 seconds
    QTest::addColumn<int>("seconds");    // until the end; 0: never
    QTest::newRow("three runs") << 3 << false << "turn 20" << 3;
    // After 1.25 seconds the way back has lasted a quarter of a second, so the angle has gone from
    // 80 down to 60. Forth and back take two seconds for each run, which makes six for three.
    QTest::newRow("three times forth and back") << 3 << true << "turn 60" << 6;
    QTest::newRow("without end") << 0 << false << "turn 20" << 0;
    QTest::newRow("a damaged count is one run") << -1 << true << "turn 60" << 2;
}

void tst_LayerAnimation::runs()
{
    QFETCH(int, count);
    QFETCH(bool, reverse);
    Animation turn = sample::rotate(80);
    turn.playCount = count;
    turn.reverse = reverse;
    Scene scene({turn});
    scene.play();
    QTEST(scene.lookAfter(1.25), "second");
    // Counting starts at 1 because 1.25 seconds have been played. Three runs end at 3, which the
    // clock passes with the second step, at 3.25, and the count is then 3.
    int seconds = 1;
    for (; scene.events().isEmpty() && seconds < 20; ++seconds)
        scene.bench.step(1);
    // An animation without end leaves the loop at 20, and the remainder turns this into the 0 of
    // the table.
    QTEST(seconds % 20, "seconds");
}

void tst_LayerAnimation::orderAtTheEnd()
{
    // The handlers find the target hidden already, and what follows not yet started.
    Animation next = afterFirst(sample::fade(out));
    // Without speed the second fade is done the moment it is set off, so its letters follow those
    // of the first within the same step.
    next.speed = 0;
    Scene scene({sample::fade(out), next},
                R"(if (BOX.hidden) { events = events & "b"; } if (OTHER.hidden) { events = events & "o"; })");
    scene.play();
    scene.bench.step(1);
    QCOMPARE(scene.events(), "TFbTFbo");
}

// The rows tell what a stop halfway leaves behind. Position, size and angle stay as they were
// reached, while fades and masks are taken back, so that a stopped widget does not remain half
// visible.
void tst_LayerAnimation::stop_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<QString>("look");
    QTest::newRow("a flight stays, its fade goes") << sample::fly(out, Way::Right, 40, true) << "at 170 230";
    QTest::newRow("a size stays") << sample::resize(200) << "scale 1.5 1.5";
    QTest::newRow("an angle stays") << sample::rotate(90) << "turn 45";
    QTest::newRow("a swing stays") << sample::metronome(0, 90, 4) << "turn 45";
    QTest::newRow("a fade goes") << sample::fade(out) << "plain";
    QTest::newRow("a mask opens") << sample::rectangle(out) << "plain";
    // The line differs from a flight: its position goes back when it is stopped, although size and
    // alpha stay.
    QTest::newRow("a line keeps only size and fade")
        << sample::straightPath({0, 0}, {9, 9}, {50, 100, 90}) << "scale 0.75 0.75, alpha 0.9";
    QTest::newRow("an unfinished path is left") << sample::customPath({{0, 0}, {9, 9}}, false, false) << "plain";
    // Without speed the path has reached its end before stop() is called, and then the widget
    // stays at 9 9.
    QTest::newRow("a finished path is not")
        << with(sample::customPath({{0, 0}, {9, 9}}, false, false), [](auto &a) { a.speed = 0; }) << "at 9 9";
}

void tst_LayerAnimation::stop()
{
    QFETCH(Animation, animation);
    Scene scene({animation});
    scene.play();
    scene.bench.step(0.5);
    // Taken before the stop, because the path without speed has already ended and reported. The
    // comparison below then proves for each row that stopping adds no end of its own.
    const QString events = scene.events();
    scene.animation().stop();
    // Looks only after five more seconds, so that a timer that survived the stop would show.
    QTEST(scene.lookAfter(5), "look");
    QCOMPARE(scene.events(), events);
    QVERIFY(!scene.view().mask());
}

// The stopped flight leaves the box halfway, at 50 230. The next one must still start at -50, just
// outside the left edge, and end at 150: its way is measured from the designed place and not from
// where the last one stopped.
void tst_LayerAnimation::flightAfterStop()
{
    Scene scene({sample::fly(in, Way::Left)});
    scene.play();
    scene.bench.step(0.5);
    scene.animation().stop();
    scene.play();
    QCOMPARE(scene.look(), "at -50 230");
    QCOMPARE(scene.lookAfter(1), "plain");
}

void tst_LayerAnimation::comesBackInAnotherWay_data()
{
    QTest::addColumn<Animation>("leaves");
    QTest::newRow("flown away") << sample::fly(out, Way::Right, 40, true);
    QTest::newRow("faded") << sample::fade(out);
    QTest::newRow("gone at once") << sample::fade(out, false);
    QTest::newRow("folded") << sample::spread(out, sample::Edge::Left);
    QTest::newRow("closed") << sample::rectangle(out);
}

// Pairs five ways to leave with five ways to return, since each way hides by its own means, such
// as alpha, place or mask. The way back has to undo what the other kind left, not only what it
// would have set itself.
void tst_LayerAnimation::comesBackInAnotherWay()
{
    QFETCH(Animation, leaves);
    for (const Animation &back : {sample::fly(in, Way::Left), sample::fade(in), sample::spread(in, sample::Edge::Top),
                                  sample::rectangle(in), with(sample::fade(in), [](auto &a) { a.speed = 0; })}) {
        Scene scene({leaves, back});
        scene.play(0);
        QCOMPARE(scene.lookAfter(1.5), "hidden");
        scene.play(1);
        QCOMPARE(scene.lookAfter(1.5), "plain");
        // A point 10 away from the left and upper edges of the box. It stays uncovered if a
        // remainder of a mask or a fold is still in force, even when the look already says
        // "plain".
        QCOMPARE(scene.bench.pixel(110, 210), QColor(Qt::red));
    }
}

// While the fade-out waits for two seconds, the fade-in is over after one. At 1.5 the widget is
// therefore plain, and at 3.5 the fade-out, which ran from 2 to 3, has hidden it.
void tst_LayerAnimation::leavesAfterItsDelay()
{
    Scene scene({with(sample::fade(out), [](auto &a) { a.beginTime = 2; }), sample::fade(in)});
    for (const int number : {0, 1}) // both are set off by the opening page
        scene.play(number);
    QCOMPARE(scene.lookAfter(1.5), "plain");
    QCOMPARE(scene.lookAfter(2), "hidden");
}

void tst_LayerAnimation::growsAfterAppearing_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<bool>("stops");
    QTest::newRow("spread") << sample::spread(in, sample::Edge::Left) << false;
    QTest::newRow("opened") << sample::rectangle(in) << false;
    QTest::newRow("stopped on the way") << sample::rectangle(in) << true;
}

// A mask left over from the appearance would still have the old width of 100. The box is widened
// to 200 and reaches from 100 to 300, so the point at 290 is red only if nothing cuts it off.
void tst_LayerAnimation::growsAfterAppearing()
{
    QFETCH(Animation, animation);
    QFETCH(bool, stops);
    Scene scene({animation});
    scene.play();
    scene.bench.step(stops ? 0.5 : 1.5);
    if (stops)
        scene.animation().stop();
    scene.atom()->set_AtomProperty(MemberId::Width, {}, 200);
    scene.bench.step();
    QCOMPARE(scene.bench.pixel(290, 230), QColor(Qt::red));
}

// The path leads straight down, a direction of 90 degrees, which adds to the designed turn of 45
// and gives 135. Playing it again must give 135 once more and not 225, so the designed angle has
// to be remembered apart from the shown one.
void tst_LayerAnimation::turnedAlongAPath()
{
    const Animation down = sample::customPath({{150, 230}, {150, 330}}, false, true);
    Scene scene({down, sample::flicker()});
    scene.view().setPose({.turnZ = std::numbers::pi / 4}); // as it was designed
    scene.play(0);
    scene.play(1);
    QCOMPARE(scene.lookAfter(3), "at 150 330, turn 135");
    // The flicker is stopped first, then the path twice. Neither the order nor the repeated stop
    // may bring back an older pose.
    for (const int number : {1, 0, 0})
        scene.animation(number).stop();
    QCOMPARE(scene.look(), "at 150 330, turn 135");
    scene.play(0);
    QCOMPARE(scene.lookAfter(3), "at 150 330, turn 135");
}

void tst_LayerAnimation::changedWidgetIsMoved_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<QString>("look");
    QTest::newRow("turned") << sample::rotate(30) << "turn 30";
    QTest::newRow("enlarged") << sample::resize(200) << "scale 2 2";
    QTest::newRow("enlarged at once") << with(sample::resize(200), [](auto &a) { a.speed = 0; }) << "scale 2 2";
}

// Place and size set by a script mean the widget as it lies without turn and scale. The left edge
// at 120 and the top at 250 give the centre 170 280 for a box of 100 by 60, whatever the animation
// has made of its look.
void tst_LayerAnimation::changedWidgetIsMoved()
{
    QFETCH(Animation, animation);
    QFETCH(QString, look);
    constexpr int place = 251, left = 1089, top = 1095;
    Scene scene({animation});
    scene.play();
    scene.bench.step(2);
    // Sets the edge twice, because an error made in converting between the shown and the plain
    // frame would add up with each change.
    for (const int x : {110, 120})
        scene.atom()->set_AtomProperty(place, CVarArrayX::arguments({left}), x);
    scene.atom()->set_AtomProperty(place, CVarArrayX::arguments({top}), 250);
    QCOMPARE(scene.look(), "at 170 280, " + look);
    QCOMPARE(scene.view().bounds().size(), QSizeF(100, 60));
    VariantX moved;
    scene.atom()->raw_MoveAtom(CVarArrayX::arguments({5, 5}), moved);
    QCOMPARE(scene.look(), "at 175 285, " + look);
    QCOMPARE(scene.view().bounds().size(), QSizeF(100, 60));
}

void tst_LayerAnimation::pause()
{
    Scene scene({sample::fly(in, Way::Left, 40, true), sample::rotate(90)});
    scene.play();
    scene.bench.step(0.5);
    scene.animation().pause();
    QCOMPARE(scene.lookAfter(5), "at 130 230, alpha 0.5");
    scene.animation().resume();
    scene.bench.step(0.49);
    QCOMPARE(scene.events(), "");
    QCOMPARE(scene.lookAfter(0.02), "plain");
    QCOMPARE(scene.events(), "TF");

    // A widget's own effect is paused and stopped, and nobody resumes it.
    scene.play(1);
    scene.bench.step(0.5);
    scene.animation(1).pause();
    scene.animation(1).stop();
    QCOMPARE(scene.lookAfter(1), "turn 45");
    scene.play(1);
    // A turn goes on from the angle it finds: the stopped one left 45, and a whole run adds 90.
    // This differs from a flight, which starts from the designed place.
    QCOMPARE(scene.lookAfter(1), "turn 135");
}

// Having no speed does not cancel the delay. A stop during the wait drops the animation
// altogether, and a second play replaces the wait of the first, so that "TF" appears once and not
// twice.
void tst_LayerAnimation::waitingWithoutSpeed()
{
    Scene scene({with(sample::fade(out), [](auto &a) {
        a.speed = 0;
        a.beginTime = 2;
    })});
    scene.play();
    scene.animation().stop();
    QCOMPARE(scene.lookAfter(3), "plain");
    scene.play();
    scene.play();
    QCOMPARE(scene.lookAfter(1.9), "plain");
    QCOMPARE(scene.lookAfter(0.2), "hidden");
    QCOMPARE(scene.events(), "TF");
}

// The two animations follow each other in a circle, and neither takes any time. Each may run once
// per play, or the calls would never return.
void tst_LayerAnimation::circleWithoutSpeed()
{
    Animation second = afterFirst(sample::flicker());
    second.speed = 0;
    Scene scene({with(second, [](auto &a) { a.previous = 1; }), second});
    scene.play();
    QCOMPARE(scene.events(), "TFTF");
}

// With a speed, an animation whose target does not exist reports nothing. Without speed the first
// of the two letters is still written.
void tst_LayerAnimation::withoutTarget()
{
    Animation lost = sample::fly(in, Way::Left);
    lost.target = "NOBODY";
    Scene scene({lost, with(lost, [](auto &a) { a.speed = 0; })});
    scene.play(0);
    scene.bench.step(2);
    QCOMPARE(scene.events(), "");
    scene.play(1);
    QCOMPARE(scene.events(), "T");
}

// BOX has to go from 150 to -50 and OTHER from 350 to -50. After half of the time they have
// covered 100 and 200, and so stand at 50 and 150.
void tst_LayerAnimation::group()
{
    Scene scene({sample::fly(out, Way::Left), sample::plainAnimation(in, 0)});
    const auto group = scene.standIn<Group>();
    scene.play();
    QCOMPARE(scene.lookAfter(0.5), "at 50 230"); // each has its own way to the edge
    QCOMPARE(scene.look("OTHER"), "at 150 330");
    QCOMPARE(scene.lookAfter(0.5), "hidden");
    QCOMPARE(scene.look("OTHER"), "hidden");
    QCOMPARE(scene.events(), "TF");

    scene.animation(1).attrib().pTargetAtom = group.get(); // this kind leaves the members alone
    scene.play(1);
    QCOMPARE(scene.lookAfter(0.5), "hidden");
    QCOMPARE(group->getAtomView()->shown().alpha, 0.5);
}

// The path is given for the centre of the group, which is 250 280 for this frame. The members take
// over the distance and not the points: 100 down after one second, 200 after two.
void tst_LayerAnimation::groupOnAPath()
{
    Scene scene({sample::customPath({{250, 280}, {250, 480}}, false, false)});
    const auto group = scene.standIn<Group>({100, 200, 300, 160});
    // The second run must show the same places as the first. Members that started from where the
    // last run left them would end 200 lower.
    for (int run = 0; run < 2; ++run) {
        scene.play();
        QCOMPARE(scene.lookAfter(1), "at 150 330");
        scene.bench.step(1);
        scene.animation().stop();
        QCOMPARE(scene.look(), "at 150 430");
        QCOMPARE(scene.look("OTHER"), "at 350 530");
    }
}

// A finished line gives the members back their places when it is stopped, unlike the finished path
// in the test before.
void tst_LayerAnimation::groupOnALine()
{
    Scene scene({sample::straightPath({250, 280}, {250, 480})});
    const auto group = scene.standIn<Group>({100, 200, 300, 160});
    for (int run = 0; run < 2; ++run) {
        scene.play();
        QCOMPARE(scene.lookAfter(2), "at 150 430");
        QCOMPARE(scene.look("OTHER"), "at 350 530");
    }
    scene.animation().stop();
    QCOMPARE(scene.look("OTHER"), "plain");
    scene.animation().attrib().nAnimationSpeed = 0; // without speed the group moves alone
    scene.play();
    QCOMPARE(scene.look("OTHER"), "plain");
    QCOMPARE(group->getAtomView()->frame().center(), QPointF(250, 480));
}

// One animation targets the group, and two target BOX, of which the last is still waiting when BOX
// is removed. The group has to finish with the member that is left.
void tst_LayerAnimation::widgetGoes()
{
    Scene scene({sample::fly(out, Way::Left, 40, true), sample::spread(out, sample::Edge::Top),
                 with(sample::straightPath({0, 0}, {9, 9}, {50}), [](auto &a) { a.beginTime = 1; })});
    const auto group = scene.standIn<Group>();
    for (int number = 0; number < 3; ++number)
        scene.play(number);
    scene.bench.step(0.5);
    scene.removeWidget("BOX");
    scene.bench.step(5);
    QCOMPARE(scene.look("OTHER"), "hidden");
    QCOMPARE(scene.events(), "TF"); // of the group alone
    // Nothing is compared here. The calls only have to return, though the target of two of the
    // animations no longer exists.
    for (int number = 0; number < 3; ++number) {
        scene.animation(number).pause();
        scene.animation(number).stop();
        scene.play(number);
    }
}

// Ends the form in three ways: all animations are stopped for good, the document is destroyed
// while one animation runs and another waits, and the document is destroyed from within a handler.
void tst_LayerAnimation::formGoes()
{
    const Animation atOnce = with(afterFirst(sample::fade(out)), [](auto &a) { a.speed = 0; });
    {
        Scene scene({sample::rotate(90), atOnce});
        scene.play();
        scene.bench.step(0.5);
        scene.document->animationManager()->exitWithStopAllAnimations();
        // After that exit even a new play must do nothing, with speed or without.
        scene.play(0);
        scene.play(1);
        QCOMPARE(scene.lookAfter(5), "turn 45");
        QCOMPARE(scene.events(), "");
    }
    {
        Scene scene({sample::fly(in, Way::Left, 40, true), with(atOnce, [](auto &a) { a.beginTime = 1; })});
        scene.play(0);
        scene.play(1);
        scene.bench.step(0.5);
        scene.document.reset();
        scene.bench.step(5);
    }
    // The handler of the end closes the form, and its screen lets go of it.
    Scene scene({sample::resize(200), atOnce}, "form.233();");
    // The document goes while the end of its own animation is still being reported. What comes
    // after the handler, such as setting off the next animation, may not use the form any more.
    scene.screen.onClose = [&] { scene.document.reset(); };
    scene.play();
    scene.bench.step(5);
    QCOMPARE(scene.screen.closed, 1);
}

// The sound lasts two seconds and the state is read at 0.5, 1.5, 2.5 and 3.5. A fade of one second
// that waits for its sound therefore has no "e" at 1.5 but has one at 2.5. An endless sound is not
// waited for.
void tst_LayerAnimation::sound_data()
{
    QTest::addColumn<Animation>("animation"); // with a sound of two seconds
    QTest::addColumn<int>("soundRuns");
    QTest::addColumn<int>("stopAt");
    QTest::addColumn<QString>("seconds"); // "s" while it sounds, "e" once it has ended
    const Animation path = sample::customPath({{0, 0}, {9, 9}}, false, false);
    QTest::newRow("a flight does not wait") << sample::fly(in, Way::Left) << 1 << -1 << "s se e e";
    QTest::newRow("a fade waits") << sample::fade(out) << 1 << -1 << "s s e e";
    QTest::newRow("but not for ever") << sample::fade(out) << 0 << -1 << "s se se se";
    QTest::newRow("stopped while it waits") << sample::fade(out) << 1 << 1 << "s s - -";
    // Only the path honours the sound's delay of one second: silent at 0.5, it sounds from 1 to 3,
    // while the path itself ends at 2.
    QTest::newRow("a path delays its sound") << path << 1 << -1 << "- s se e";
    QTest::newRow("stopped before its sound") << path << 1 << 0 << "- - - -";
}

void tst_LayerAnimation::sound()
{
    QFETCH(Animation, animation);
    QFETCH(int, soundRuns);
    QFETCH(int, stopAt);
    animation.soundIndex = 1;
    animation.soundPlayCount = soundRuns;
    animation.soundBeginTime = 1;
    Scene scene({animation});
    scene.document->setFileName("Scene.QPM");
    scene.appSetting->setAppId("Show");
    const QString folder = scene.document->getSoundResourceDirectory();
    QVERIFY(QDir().mkpath(folder) && FileLib::makeFile(folder + "/1_bell.wav", sample::wav(2)));
    scene.play();
    QStringList seconds;
    for (int second = 0; second < 4; ++second) {
        scene.bench.step(second == 0 ? 0.5 : 1);
        const QString state =
            QString(scene.animation().playingSound() ? "s" : "") + (scene.events() == "TF" ? "e" : "");
        seconds << (state.isEmpty() ? "-" : state);
        // Stops after the state was read, so the row shows the effect from the next second on.
        if (second == stopAt)
            scene.animation().stop();
    }
    QTEST(seconds.join(' '), "seconds");
}

// A picture is stopped when it has faded in, and not before the end of the fade. Fading out asks
// for no stop.
void tst_LayerAnimation::fadeStopsPicture()
{
    for (const auto majorType : {in, out}) {
        Scene scene({sample::fade(majorType)});
        const auto gif = scene.standIn<Gif>();
        scene.play();
        scene.bench.step(0.9);
        QCOMPARE(gif->stops, 0);
        scene.bench.step(0.2);
        QCOMPARE(gif->stops, majorType == in ? 1 : 0);
    }
}

void tst_LayerAnimation::textEffects()
{
    Animation wave = sample::textWave(12);
    wave.speed = 2000;
    wave.beginTime = 3;
    wave.playCount = 0;
    wave.reverse = true;
    Scene scene({sample::textTyping(), wave});
    scene.play(); // a button holds no such text
    scene.bench.step(5);
    QCOMPARE(scene.events(), "");

    const auto text = scene.standIn<Text>();
    // The second animation has to be pointed at the text by hand, since only the first one gets
    // the new widget as its target.
    scene.animation(1).attrib().pTargetAtom = text.get();
    scene.play();
    text->last.animationWillStart();
    // Playing an effect that already runs stops it first, which is why "stop typing" stands
    // between the two typing calls.
    scene.play();
    scene.play(1);
    scene.animation(1).stop();
    QCOMPARE(text->calls,
             QStringList({"type: 0.2 0 1", "stop typing", "type: 0.2 0 1", "wave 12 1: 0.4 3 0", "stop wave"}));
    // The widget reports the end of a wave that was stopped before. Such a late report must not
    // count as the end of the animation.
    text->last.animationWillStop(); // too late
    QCOMPARE(scene.events(), "");
}

// The animation doesn't time a text effect itself. It shows the widget when the widget reports the
// start, and hides it, writes the events and sets off the next animation when the widget reports
// the end.
void tst_LayerAnimation::textEffectEnds()
{
    Scene scene({with(sample::textTyping(), [](auto &a) { a.endHide = true; }), afterFirst(sample::rotate(90), "BOX")});
    const auto text = scene.standIn<Text>();
    text->getAtomView()->setHidden(true);
    scene.play();
    QVERIFY(text->getAtomView()->isHidden());
    text->last.animationWillStart();
    QVERIFY(!text->getAtomView()->isHidden());
    text->last.animationWillStop();
    QVERIFY(text->getAtomView()->isHidden());
    QCOMPARE(scene.events(), "TF");
    QCOMPARE(scene.lookAfter(0.5), "turn 45");
}

// Made during static initialisation, which makes the class known to the test program without a
// list elsewhere. The .moc file must be included below the class, because a class with Q_OBJECT in
// a .cpp file has no header for moc to work on.
static const TestCase s_case = testCase<tst_LayerAnimation>();
#include "tst_LayerAnimation.moc"
