/*
 * Plays animations on one box and compares its look, a short text such as "at 150 250, alpha 0.5",
 * with the expected one. A data method builds the animations from sample records, and the test of
 * the same name puts them in a Scene, starts them and moves the clock by hand. lookAfter() steps
 * the clock before it describes the box, so the looks of one run build on each other and their
 * order counts. "plain" is the untouched box, with its centre at 150 230. Later tests play several
 * animations or move the widget in between, to see what one leaves for the next.
 */
#include "Scene.h"
#include "engine/animation/AnimationKinds.h"
#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"

#include <QTest>

using namespace sample;

// Where each kind of animation has its widget, and how it looks there, from the start to the end.
class tst_AnimationKinds : public QObject
{
    Q_OBJECT

private slots:
    void course_data();
    void course();
    void flightBegins_data();
    void flightBegins();
    void masks_data();
    void masks();
    void withoutSpeed_data();
    void withoutSpeed();
    void secondRun_data();
    void secondRun();
    void pathWithBeginTime_data();
    void pathWithBeginTime();
    void shake_data();
    void shake();
    void uprise();
    void movedAfterwards_data();
    void movedAfterwards();
    void placedWhileAway();
    void emphasisThenMove();
    void oneTurningPathAfterAnother();
    void afterALine_data();
    void afterALine();
    void emphasisAfterALine();
    void edgeAfterALine();
    void oneLineAfterAnother();
};

namespace {

constexpr auto in = Animation::Appear, out = Animation::Disappear;

// Changes a copy, so the caller's record stays as it was. The time is that of one leg: going out
// and back, or along a drawn path, takes twice as long, so such rows pass 500 to fill the one
// second that course() expects. With 0 the end is reached at once.
Animation lasting(int milliseconds, Animation animation)
{
    animation.speed = milliseconds;
    return animation;
}

// With a speed this adds a second leg back to the start. Without one the two legs cancel out, as
// withoutSpeed() shows for a size and a line.
Animation reversed(Animation animation)
{
    animation.reverse = true;
    return animation;
}

// Builds an emphasis outside the scene's own list and starts it directly, so the events read "F"
// where scene.play() gives "TF". The tests keep the returned pointer while the animation runs.
std::shared_ptr<AnimationBase> playEmphasis(const Scene &scene, AnimationKind kind, int amount, int runs)
{
    EBookEmphasisInfo info;
    info.m_nEmphasisSubType = amount;
    info.m_nEmphasisSpeed = 1000;
    info.m_nEmphasisRepeat = runs;
    const auto animation = makeEmphasisAnimation(int(kind));
    // Target and values have to be set before start(), which moves the box at once: uprise() looks
    // at the position before any time has passed.
    animation->attrib().pTargetAtom = scene.atom();
    animation->attrib().updateEBookEmphasis(info);
    animation->start();
    return animation;
}

} // namespace

void tst_AnimationKinds::course_data()
{
    QTest::addColumn<Animation>("animation"); // lasts one second
    QTest::addColumn<QStringList>("looks");   // at the start, in the middle, after the end
    const auto row = [](const char *name, const Animation &animation, const QStringList &looks) {
        QTest::newRow(name) << animation << looks;
    };
    // The distance is added to the resting place: 230 + 40 = 270 at the start, and after half the
    // time 230 + 20 = 250.
    row("fly in", fly(in, Way::Below, 40), {"at 150 270", "at 150 250", "plain"});
    row("fly out", fly(out, Way::Below, 40), {"plain", "at 150 250", "hidden"});
    row("fly in, fading", fly(in, Way::Left, 40, true), {"at 110 230, alpha 0", "at 130 230, alpha 0.5", "plain"});
    row("a flight that fades out ends hidden", fly(Animation::Emphasis, Way::Right, 40, true),
        {"plain", "at 170 230, alpha 0.5", "hidden"});
    // With distance 0 the box stays in place and just the fade shows. It ends fully opaque, yet
    // the box has to be hidden then.
    row("the fade does not undo hiding at the end",
        with(fly(in, Way::Left, 0, true), [](auto &a) { a.endHide = true; }), {"alpha 0", "alpha 0.5", "hidden"});
    row("wider", resize(200, Axis::Width), {"plain", "scale 1.5 1", "scale 2 1"});
    row("lower", resize(50, Axis::Height), {"plain", "scale 1 0.75", "scale 1 0.5"});
    row("shrinks to nothing", resize(0), {"plain", "scale 0.5 0.5", "scale 0 0"});
    // Half a second out and half a second back, so the middle look is the turning point with the
    // full size.
    row("larger and back", lasting(500, reversed(resize(200))), {"plain", "scale 2 2", "plain"});
    row("turns backward", rotate(-45), {"plain", "turn -22.5", "turn -45"});
    row("flicker", flicker(), {"alpha 0", "alpha 0.5", "plain"});
    // The angle of a full turn stays in the look, though 360 looks like 0 on the screen.
    row("a flip takes half its time", lasting(2000, flip()), {"plain", "turnY 180", "turnY 360"});
    row("flip about the level axis", lasting(2000, flip(false)), {"plain", "turnX 180", "turnX 360"});
    row("fade in", fade(in), {"alpha 0", "alpha 0.5", "plain"});
    row("fade out", fade(out), {"plain", "alpha 0.5", "hidden"});
    // "alpha 0" and "hidden" are different states: the box is transparent from the start, but it
    // is hidden only when the animation ends.
    row("no fade: clear at once, hidden later", fade(out, false), {"alpha 0", "alpha 0", "hidden"});
    row("diamond fades in, even to disappear", plainAnimation(out, 0), {"alpha 0", "alpha 0.5", "hidden"});
    row("text rotate keeps nothing", lasting(500, reversed(plainAnimation(in, 7))), {"alpha 0", "plain", "plain"});
    // The box spans 100 to 200 across and 200 to 260 down. Its centre lies 50 right of and 30
    // below the top left corner; a quarter turn makes that 30 left and 50 below, so it is at 70
    // 250.
    row("swing about the top left corner", lasting(500, metronome(0, 90, 0)), {"plain", "at 70 250, turn 90", "plain"});
    // About the bottom middle, 150 260, the centre goes from 30 above to 30 to the right: 180 260.
    row("swing about the bottom", lasting(500, metronome(0, 90, 7)), {"plain", "at 180 260, turn 90", "plain"});
    // Backward from 30 by 60 ends at 30 - 60 = -30. A start below 0 ignores the flag, so the next
    // row goes up to -30 + 60 = 30.
    row("swing backward", lasting(500, metronome(30, 60, 4, true)), {"turn 30", "turn -30", "turn 30"});
    row("never backward from below 0", lasting(500, metronome(-30, 60, 9, true)), {"turn -30", "turn 30", "turn -30"});
    row("line", straightPath({10, 20}, {110, -80}), {"at 10 20", "at 60 -30", "at 110 -80"});
    row("line into the distance", straightPath({10, 20}, {10, 20}, {.endSize = 50}),
        {"at 10 20", "at 10 20, scale 0.75 0.75", "at 10 20, scale 0.5 0.5"});
    // The movement ends after one second, when the fade has done half of its two: 0.5 instead of
    // 1. An end size of 0 leaves the size as it is.
    row("the fade on a line takes twice as long", straightPath({150, 230}, {150, 230}, {0, 0, 100}),
        {"alpha 0", "alpha 0.25", "alpha 0.5"});

    // A drawn path takes twice its speed even without a way back, hence the 500.
    const auto path = [](const QList<QPoint> &points, bool isSmooth, bool turns = false,
                         const sample::PathLook &look = {}) {
        return lasting(500, customPath(points, isSmooth, turns, look));
    };
    const QList<QPoint> arch{{0, 0}, {0, 80}, {80, 80}, {80, 0}};
    // The path is 3 * 80 = 240 long. Half of it is 120: 80 down and 40 across, which gives 40 80.
    row("corners", path(arch, false), {"at 0 0", "at 40 80", "at 80 0"});
    // The four points are taken as a cubic Bezier curve. In the middle x is (3 * 80 + 80) / 8 = 40
    // and y is (3 * 80 + 3 * 80) / 8 = 60.
    row("a curve", path(arch, true), {"at 0 0", "at 40 60", "at 80 0"});
    // The curve needs four points, so these are joined by straight lines: half of 160 is the
    // corner at 0 80.
    row("three points make no curve", path(arch.first(3), true), {"at 0 0", "at 0 80", "at 80 80"});
    // The angle follows the leg the box is on, with y growing downward: down is 90, to the right
    // is 0 and not shown, up is -90.
    row("turning along", path(arch, false, true), {"at 0 0, turn 90", "at 40 80", "at 80 0, turn -90"});
    row("one point", path({{7, 8}}, true, true), {"at 7 8", "at 7 8", "at 7 8"});
    row("no point", path({}, true, true), {"plain", "plain", "plain"});
    // Opacity goes from 1 to 0.2, so 0.6 is half way. The single point is the resting place, which
    // keeps the position out of the looks.
    row("size and fade last as long as the path", path({{150, 230}}, false, false, {200, 100, 20}),
        {"plain", "scale 1.5 1.5, alpha 0.6", "scale 2 2, alpha 0.2"});
}

void tst_AnimationKinds::course()
{
    QFETCH(Animation, animation);
    Scene scene({animation});
    scene.play();
    QStringList looks{scene.lookAfter(0), scene.lookAfter(0.5)};
    // Stops at 0.999 seconds, where the end must not have been reported yet. The 0.002 after it
    // cross the one second mark.
    scene.bench.step(0.499);
    QCOMPARE(scene.events(), "");
    looks << scene.lookAfter(0.002);
    QTEST(looks, "looks");
    QCOMPARE(scene.events(), "TF");
}

void tst_AnimationKinds::flightBegins_data()
{
    QTest::addColumn<int>("way");
    // The offsets put the box just past an edge: by -200 its right side is at 0, by 380 its left
    // side is at 480, by -260 its bottom is at 0 and by 553 its top is at 753.
    QTest::addColumn<QPointF>("outside");           // from its place
    QTest::newRow("below") << 0 << QPointF(0, 553); // the status bar leaves 753 points to the page
    QTest::newRow("left") << 1 << QPointF(-200, 0);
    QTest::newRow("right") << 2 << QPointF(380, 0);
    QTest::newRow("above") << 3 << QPointF(0, -260);
    QTest::newRow("lower left") << 4 << QPointF(-200, 553);
    QTest::newRow("lower right") << 5 << QPointF(380, 553);
    QTest::newRow("upper left") << 6 << QPointF(-200, -260);
    QTest::newRow("upper right") << 7 << QPointF(380, -260);
    QTest::newRow("an unknown way is none") << 8 << QPointF();
}

void tst_AnimationKinds::flightBegins()
{
    QFETCH(int, way);
    QFETCH(QPointF, outside);
    // The same way twice, first from fully outside and then from half that distance. No time
    // passes after either start, so the frame is the first one of the flight.
    Scene scene({fly(in, Way(way)), fly(in, Way(way), HalfWayOut)});
    scene.play(0);
    QCOMPARE(scene.view().shown().frame(), QRectF(Scene::boxRect).translated(outside));
    scene.play(1);
    QCOMPARE(scene.view().shown().frame(), QRectF(Scene::boxRect).translated(outside / 2));
}

void tst_AnimationKinds::masks_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<QString>(
        "seen"); // left, top, right, bottom and the centre: at the start, in the middle, at the end
    // The middle look is taken at 0.6 seconds. From the left the box is then shown from 100 to
    // 160, which includes L at 108 and T, C and B at 150 but not R at 192.
    QTest::newRow("spread from the left") << spread(in, Edge::Left) << "-, LTBC, LTRBC";
    QTest::newRow("spread from the top") << spread(in, Edge::Top) << "-, LTRC, LTRBC";
    QTest::newRow("spread from the right") << spread(in, Edge::Right) << "-, TRBC, LTRBC";
    QTest::newRow("spread from the bottom") << spread(in, Edge::Bottom) << "-, LRBC, LTRBC";
    // Folding hides from the named edge on: after 0.6 seconds 100 to 160 is gone and R alone is
    // left.
    QTest::newRow("fold from the left") << spread(out, Edge::Left) << "LTRBC, R, -";
    QTest::newRow("fold from the bottom") << spread(out, Edge::Bottom) << "LTRBC, T, -";
    QTest::newRow("an unknown edge wipes nothing") << spread(in, Edge(4)) << "LTRBC, LTRBC, LTRBC";
    // At 0.6 the opening is 60 by 36 about the centre, too small to reach the four outer places.
    // When closing, 40 by 24 are left, again with C alone.
    QTest::newRow("rectangle opens") << rectangle(in) << "-, C, LTRBC";
    QTest::newRow("rectangle closes") << rectangle(out) << "LTRBC, C, -";
    // Open after 0.6 seconds and closed after 1.2, so that the looks at 0.6 and 1.3 catch both
    // ends.
    QTest::newRow("opens and closes again") << lasting(600, reversed(rectangle(in))) << "-, LTRBC, -";
}

void tst_AnimationKinds::masks()
{
    QFETCH(Animation, animation);
    Scene scene({animation});
    scene.play();
    QStringList seen;
    // These are steps, giving looks at 0, 0.6 and 1.3 seconds. At exactly 0.5 the border of a wipe
    // would run through the centre, and C would depend on rounding.
    for (const double seconds : {0.0, 0.6, 0.7}) {
        plat::Clock::step(seconds);
        QString places;
        // The first entry fixes the type of the list; the braces after it are converted to that
        // tuple.
        for (const auto &[letter, x, y] :
             {std::tuple('L', 108, 230), {'T', 150, 205}, {'R', 192, 230}, {'B', 150, 255}, {'C', 150, 230}}) {
            // The box is red. A mask changes no position or opacity, so the drawn pixels are read
            // instead of the look.
            if (const QColor colour = scene.bench.pixel(x, y); colour.red() > 200 && colour.green() < 100)
                places += letter;
        }
        seen << (places.isEmpty() ? "-" : places);
    }
    QTEST(seen.join(", "), "seen");
    QCOMPARE(scene.events(), "TF");
}

void tst_AnimationKinds::withoutSpeed_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<QString>("look");
    QTest::newRow("fly out") << fly(out, Way::Left) << "hidden";
    QTest::newRow("fly in") << fly(in, Way::Left, 40, true) << "plain";
    QTest::newRow("fold") << spread(out, Edge::Left) << "hidden";
    QTest::newRow("typing needs no text") << with(textTyping(), [](auto &a) { a.endHide = true; }) << "hidden";
    QTest::newRow("size") << resize(150, Axis::Height) << "scale 1 1.5";
    // Without speed some end values are not applied: size 0, a negative angle and opacity 0 leave
    // the box as it was. With a speed, course_data() expects size 0 and -45 to be reached.
    QTest::newRow("not to size 0") << resize(0) << "plain";
    QTest::newRow("forth and back is nothing") << reversed(resize(150)) << "plain";
    QTest::newRow("turn") << rotate(90) << "turn 90";
    QTest::newRow("no turn backward") << rotate(-45) << "plain";
    QTest::newRow("line") << straightPath({0, 0}, {30, 40}, {50, 100, 20}) << "at 30 40, scale 0.5 0.5, alpha 0.2";
    QTest::newRow("line and back") << reversed(straightPath({0, 0}, {30, 40})) << "plain";
    QTest::newRow("not to opacity 0") << straightPath({0, 0}, {30, 40}, {0, 100, 0}) << "at 30 40";
    // The angle is that of the last leg, from 9 9 straight down to 9 50.
    QTest::newRow("path") << customPath({{0, 0}, {9, 9}, {9, 50}}, false, true, {200}) << "at 9 50, scale 2 2, turn 90";
    QTest::newRow("one point has no direction") << customPath({{9, 50}}, false, true) << "at 9 50";
    QTest::newRow("no point") << customPath({}, false, true) << "plain";
}

void tst_AnimationKinds::withoutSpeed()
{
    QFETCH(Animation, animation);
    Scene scene({lasting(0, animation)});
    scene.play();
    QTEST(scene.look(), "look");
    QCOMPARE(scene.events(), "TF");
}

void tst_AnimationKinds::secondRun_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<double>("first"); // seconds until the second start
    QTest::addColumn<QString>("look");
    // The finished first run leaves 1.5, and the second multiplies it: 1.5 * 1.5 = 2.25. A run
    // broken off half way leaves nothing to multiply.
    QTest::newRow("sizes multiply") << resize(150) << 2.0 << "scale 2.25 2.25";
    QTest::newRow("an unfinished size begins anew") << resize(150) << 0.5 << "scale 1.5 1.5";
    QTest::newRow("angles add up") << rotate(90) << 2.0 << "turn 180";
    // Unlike a size, the angle reached so far is kept: 45 after half a second, then 45 + 90 = 135.
    QTest::newRow("a turn goes on from where it is") << rotate(90) << 0.5 << "turn 135";
    // The swing returns to angle 0. A pivot taken from the half turned box would leave it beside
    // its place.
    QTest::newRow("the pivot does not wander") << metronome(0, 90, 8) << 0.5 << "plain";
}

void tst_AnimationKinds::secondRun()
{
    QFETCH(Animation, animation);
    QFETCH(double, first);
    Scene scene({animation});
    scene.play();
    scene.bench.step(first);
    scene.play();
    QTEST(scene.lookAfter(3), "look");
}

void tst_AnimationKinds::pathWithBeginTime_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<QStringList>("looks"); // after 1, 3 and 5 seconds
    // End size 50, opacity from 0 to 100. In both rows the fade ignores the begin time: it takes
    // two seconds from the start and is at 0.5 after one.
    const sample::PathLook look{50, 0, 100};
    // The movement runs from 2 to 3 seconds, but the size starts after 4 and ends at 5.
    QTest::newRow("on a line the size waits twice")
        << straightPath({0, 0}, {8, 8}, look) << QStringList{"alpha 0.5", "at 8 8", "at 8 8, scale 0.5 0.5"};
    // Path and size both run from 2 to 4 seconds, so at 3 both are half way.
    QTest::newRow("on a drawn path once")
        << customPath({{0, 0}, {8, 8}}, false, false, look)
        << QStringList{"alpha 0.5", "at 4 4, scale 0.75 0.75", "at 8 8, scale 0.5 0.5"};
}

void tst_AnimationKinds::pathWithBeginTime()
{
    QFETCH(Animation, animation);
    animation.beginTime = 2;
    Scene scene({animation});
    scene.play();
    // The steps add up to 1, 3 and 5 seconds. The braces guarantee that the calls run from left to
    // right.
    QTEST(QStringList({scene.lookAfter(1), scene.lookAfter(2), scene.lookAfter(2)}), "looks");
    QCOMPARE(scene.events(), "TF");
}

void tst_AnimationKinds::shake_data()
{
    QTest::addColumn<int>("strength");
    QTest::addColumn<QStringList>("corners");
    QTest::newRow("weak") << 25 << QStringList{"at 149 229", "at 151 231", "at 151 229", "at 149 231"};
    // A strength that is not known moves the box by 2 points, where 25 moves it by 1.
    QTest::newRow("unknown") << 100 << QStringList{"at 148 228", "at 152 232", "at 152 228", "at 148 232"};
}

void tst_AnimationKinds::shake()
{
    QFETCH(int, strength);
    Scene scene({});
    const auto animation = playEmphasis(scene, AnimationKind::Shake, strength, 2);
    // A pass lasts 0.2 seconds with 0.05 for each corner. The first step of 0.025 puts the four
    // looks in the middle of their corners, away from the changes.
    QTEST(QStringList({scene.lookAfter(0.025), scene.lookAfter(0.05), scene.lookAfter(0.05), scene.lookAfter(0.05)}),
          "corners");
    // 0.175 + 0.22 = 0.395 seconds, just before the second pass ends at 0.4.
    scene.bench.step(0.22);
    QCOMPARE(scene.events(), "");
    QCOMPARE(scene.lookAfter(0.01), "plain"); // two passes of a fifth of its time each
    QCOMPARE(scene.events(), "F");
}

void tst_AnimationKinds::uprise()
{
    Scene scene({});
    const auto animation = playEmphasis(scene, AnimationKind::Uprise, 0, 1);
    // The rise starts straight below the resting place, two and a half heights of the main view
    // down.
    QCOMPARE(scene.view().shown().position, QPointF(150, 2.5 * scene.atom()->getMainView()->frame().height()));
    QCOMPARE(scene.lookAfter(1), "plain");
    QCOMPARE(scene.events(), "F");
}

void tst_AnimationKinds::movedAfterwards_data()
{
    QTest::addColumn<Animation>("animation");
    QTest::addColumn<QString>("moved");
    QTest::addColumn<QString>("stopped");
    const QList<QPoint> points{{0, 0}, {50, 60}, {50, 90}};
    const auto row = [](const char *name, const Animation &animation, const char *moved, const char *stopped) {
        QTest::newRow(name) << animation << moved << stopped;
    };
    // During the hold the script's move changes just the place beneath. Stopping reveals it: 150 +
    // 10 and 230 + 20.
    row("line", straightPath({0, 0}, {50, 60}), "at 50 60", "at 160 250"); // the line holds the widget until stopped
    // A drawn path leaves the box really at its end, so the move counts at once: 50 + 10 and 90 +
    // 20. Stopping changes nothing more.
    row("path", customPath(points, false, false), "at 60 110", "at 60 110");
    row("path and back", reversed(customPath(points, false, false)), "at 10 20", "at 10 20");
    row("turning along", customPath(points, false, true), "at 60 110, turn 90", "at 60 110, turn 90");
}

void tst_AnimationKinds::movedAfterwards()
{
    QFETCH(Animation, animation);
    Scene scene({animation}, "BOX.306(10, 20);"); // at the end of the animation
    scene.play();
    QTEST(scene.lookAfter(5), "moved");
    scene.animation().stop();
    QTEST(scene.look(), "stopped");
}

void tst_AnimationKinds::placedWhileAway()
{
    for (const bool isBookPage : {false, true}) {
        Scene scene({fly(out, Way::Below), fade(in)});
        if (isBookPage)
            scene.document->emphasisManager()->setAniList({}); // only the widgets' own effects
        scene.play(0);
        scene.bench.step(2);
        // 100 is where the left edge already is. The box must stay hidden, and the later fade must
        // show it there, not where the flight ended.
        scene.atom()->set_AtomProperty(MemberId::Place, CVarArrayX::arguments({1089}), 100); // its left edge
        QCOMPARE(scene.look(), "hidden");
        scene.play(1);
        QCOMPARE(scene.lookAfter(2), "plain");
    }
}

void tst_AnimationKinds::emphasisThenMove()
{
    Scene scene({});
    VariantX none;
    // Waits until the emphasis is over, then moves the box by 10 and 20. The second result, 170
    // 270, shows that the new emphasis ended at the moved place.
    const auto lookAfterMove = [&] {
        scene.bench.step(3);
        scene.atom()->raw_MoveAtom(CVarArrayX::arguments({10, 20}), none);
        return scene.look();
    };
    const auto shake = playEmphasis(scene, AnimationKind::Shake, 25, 1);
    QCOMPARE(lookAfterMove(), "at 160 250");
    const auto uprise = playEmphasis(scene, AnimationKind::Uprise, 0, 1);
    QCOMPARE(lookAfterMove(), "at 170 270");
}

void tst_AnimationKinds::oneTurningPathAfterAnother()
{
    const Animation down = customPath({{0, 0}, {0, 50}}, false, true);
    const Animation right = customPath({{0, 0}, {50, 0}}, false, true);
    // Paths with and without time, three going down and one to the right. The first is played
    // again between the others, so each has to replace the angle that another left.
    Scene scene({down, customPath({{0, 50}, {0, 90}}, false, true), lasting(0, right), lasting(0, down)});
    for (const int number : {0, 1, 0, 2, 0, 3, 0}) {
        scene.play(number);
        scene.bench.step(3);
        // The part after "turn " is the angle, or empty when there is none. Angles of paths do not
        // add up as those of rotate() do: two downward paths give 90, not 180.
        QCOMPARE(scene.look().section("turn ", 1), number == 2 ? "" : "90");
    }
    QCOMPARE(scene.look(), "at 0 50, turn 90");
}

void tst_AnimationKinds::afterALine_data()
{
    QTest::addColumn<Animation>("next");
    const QList<QPoint> points{{0, 0}, {0, 9}};
    QTest::newRow("line") << straightPath({0, 0}, {0, 9});
    QTest::newRow("line without speed") << lasting(0, straightPath({0, 0}, {0, 9}));
    QTest::newRow("path") << customPath(points, false, false);
    QTest::newRow("path without speed") << lasting(0, customPath(points, false, false));
}

void tst_AnimationKinds::afterALine()
{
    QFETCH(Animation, next);
    // The first line still holds the box at 50 60 when the next animation starts. That one has to
    // take it over, with or without speed.
    Scene scene({straightPath({0, 0}, {50, 60}), next});
    scene.play(0);
    QCOMPARE(scene.lookAfter(3), "at 50 60");
    scene.play(1);
    QCOMPARE(scene.lookAfter(3), "at 0 9");
}

void tst_AnimationKinds::emphasisAfterALine()
{
    Scene scene({straightPath({0, 0}, {50, 60})});
    scene.play();
    scene.bench.step(3);
    const auto shake = playEmphasis(scene, AnimationKind::Shake, 25, 1);
    scene.bench.step(0.025);
    shake->start(); // a new start takes the widget no further away
    // One point from 50 60. Had the restart taken the shaken place as its base, this would be 48
    // 58.
    QCOMPARE(scene.lookAfter(0.025), "at 49 59");
    scene.bench.step(1);
    const auto uprise = playEmphasis(scene, AnimationKind::Uprise, 0, 1);
    // The rise takes its column from where the line holds the box, not from the 150 of its own
    // place.
    QCOMPARE(scene.view().shown().position.x(), 50);
    QCOMPARE(scene.lookAfter(1), "at 50 60");
}

void tst_AnimationKinds::edgeAfterALine()
{
    constexpr int place = 251, left = 1089;
    Scene scene({straightPath({0, 0}, {50, 60})});
    scene.play();
    scene.bench.step(3);
    scene.atom()->set_AtomProperty(place, CVarArrayX::arguments({left}), 300); // stops the animations of a plain form
    // The left edge at 300 puts the centre at 300 + 50. The height is 230 again, because the
    // line's hold is gone.
    QCOMPARE(scene.look(), "at 350 230");
}

void tst_AnimationKinds::oneLineAfterAnother()
{
    Scene scene({straightPath({0, 0}, {50, 60}), straightPath({50, 60}, {70, 80})});
    const auto playBoth = [&] {
        for (const int number : {0, 1}) {
            scene.play(number);
            scene.bench.step(3);
        }
    };
    // Both lines now hold the box, the second on top of the first.
    playBoth();
    scene.animation(0).stop();
    QCOMPARE(scene.look(), "at 70 80"); // where the second has led it
    scene.animation(1).stop();
    playBoth();
    // Stopped in the opposite order, the box still returns to its place once neither line holds
    // it.
    for (const int number : {1, 0})
        scene.animation(number).stop();
    QCOMPARE(scene.look(), "plain");
}

static const TestCase s_case = testCase<tst_AnimationKinds>();
#include "tst_AnimationKinds.moc"
