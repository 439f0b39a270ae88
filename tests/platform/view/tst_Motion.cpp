/*
 * Checks what a view shows and what its callbacks hear while animations run, stepping the clock by
 * hand so that the moment looked at is known. init() gives each test a new Bench with one red view
 * of 100 by 100 points at (10, 50), and cleanup() drops it. shown() is the state as animated at
 * that moment, whereas frame() and the setters concern the view's own state. Animations carry a
 * name by which they are stopped or replaced, and blocks made with plat::animate() turn plain
 * setter calls into animations.
 */
#include "platform/core/Clock.h"
#include "platform/view/View.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Animation;
using plat::Bench;
using plat::Clock;
using plat::Curve;
using plat::Keep;
using plat::Key;
using plat::Pose;
using plat::State;
using plat::View;

// Everything that moves: animations of views, blocks of changes, pauses and masks.
class tst_Motion : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup() { m_pBench.reset(); }

    void frameOfATurnedView();
    void animationsOfDifferentKeysAddUp();
    void eachRunStartsWhereTheLastWasKept();
    void aStoppedOrReplacedAnimationTellsNobody();
    void aPathTurnsTheView();
    void runsForthAndBack();
    void aPauseHoldsAllInside();
    void aBlockOvertakenByAnother();
    void aBlockTellsItsEndOnce();
    void aBlockOfADestroyedViewTellsNobody();
    void withoutAnimationChangesShowAtOnce();
    void aViewMayGoInItsOwnCallBack();

private:
    static bool isNear(double a, double b) { return std::abs(a - b) < 0.01; }

    std::unique_ptr<Bench> m_pBench;
    View *m_pView = nullptr;
};

void tst_Motion::init()
{
    m_pBench = std::make_unique<Bench>();
    m_pView = m_pBench->screen().add<View>(QRectF(10, 50, 100, 100));
    m_pView->setBackground(Qt::red);
}

void tst_Motion::frameOfATurnedView()
{
    State state;
    state.bounds = {0, 0, 100, 40};
    state.position = {200, 100};
    QCOMPARE(state.frame(), QRectF(150, 80, 100, 40));
    state.pose.turnZ = M_PI / 2;
    const QRectF turned = state.frame();
    QCOMPARE(qRound(turned.width()), 40);
    QCOMPARE(qRound(turned.height()), 100);
    QCOMPARE(turned.center(), QPointF(200, 100));
}

void tst_Motion::animationsOfDifferentKeysAddUp()
{
    int starts = 0, ends = 0;
    m_pView->animate("fly", {.key = Key::Move,
                             .from = QPointF(-110, 0),
                             .to = QPointF(0, 0),
                             .duration = 2,
                             .delay = 1,
                             .curve = Curve::EaseInOut,
                             .keep = Keep::End,
                             .onStart = [&] { ++starts; },
                             .onEnd = [&] { ++ends; }});
    m_pView->animate("fade", {.key = Key::Alpha, .from = 0, .to = 1, .duration = 2, .delay = 1, .keep = Keep::End});
    Clock::step(0.5);
    QCOMPARE(starts, 0);
    QCOMPARE(m_pView->shown().alpha, 1); // nothing shows during the delay
    // Two seconds are now gone: one of delay and half of the run. Move is halfway from -110 to 0,
    // at -55, so the view covers x from -45 to 55: point 30 shows half-transparent red, point 80
    // is white again.
    Clock::step(1.5);
    QCOMPARE(starts, 1);
    QVERIFY(isNear(m_pView->shown().pose.x, -55));
    QVERIFY(isNear(m_pView->shown().alpha, 0.5));
    QVERIFY(qAbs(m_pBench->pixel(30, 100).green() - 128) < 3);
    QCOMPARE(m_pBench->pixel(80, 100), QColor(Qt::white));
    // 0.5 + 1.5 + 0.999 is 2.999 of the 3 seconds that delay and duration make, so onEnd is still
    // due.
    Clock::step(0.999);
    QCOMPARE(ends, 0);
    Clock::step(0.001);
    QCOMPARE(ends, 1);
    QCOMPARE(m_pView->frame(), QRectF(10, 50, 100, 100));
}

void tst_Motion::eachRunStartsWhereTheLastWasKept()
{
    const auto turnAndGrow = [this] {
        const Pose pose = m_pView->shown().pose;
        m_pView->animate("turn", {.key = Key::TurnZ,
                                  .from = pose.turnZ,
                                  .to = pose.turnZ + M_PI / 2,
                                  .duration = 1,
                                  .keep = Keep::StartAndEnd});
        m_pView->animate("grow", {.key = Key::Scale,
                                  .from = pose.scaleX,
                                  .to = pose.scaleX * 1.5,
                                  .duration = 1,
                                  .keep = Keep::StartAndEnd});
    };
    turnAndGrow();
    Clock::step(1.5);
    // Starts from the kept end of the first run, a quarter turn at scale 1.5. Half of the second
    // run then gives M_PI / 2 + M_PI / 4 and 1.5 + 0.375.
    turnAndGrow();
    Clock::step(0.5);
    QVERIFY(isNear(m_pView->shown().pose.turnZ, M_PI * 0.75));
    QVERIFY(isNear(m_pView->shown().pose.scaleX, 1.875));

    // Stopped where it stands.
    m_pView->setPose(m_pView->shown().pose);
    // The pose was copied from shown() while the animations still held it. Stopping first would
    // lose the kept values, and the copy would be of the view's own pose.
    m_pView->stop("turn");
    m_pView->stop("grow");
    Clock::step(5);
    QVERIFY(isNear(m_pView->shown().pose.turnZ, M_PI * 0.75));
    QCOMPARE(m_pView->frame().center(), QPointF(60, 100));
}

void tst_Motion::aStoppedOrReplacedAnimationTellsNobody()
{
    int ends = 0;
    const Animation once{.duration = 1, .onEnd = [&] { ++ends; }};
    m_pView->animate("a", once);
    Clock::step(0.5);
    // The same name replaces the run under way at 0.5, whose onEnd is then never called; this one
    // ends at 1.5 and makes the single count.
    m_pView->animate("a", once);
    Clock::step(3);
    QCOMPARE(ends, 1);
    m_pView->animate("a", once);
    m_pView->stop("a");
    Clock::step(3);
    QCOMPARE(ends, 1);
}

void tst_Motion::aPathTurnsTheView()
{
    Animation along{.key = Key::Position, .turnsAlongPath = true, .duration = 4, .keep = Keep::End};
    along.path.moveTo(100, 100);
    along.path.lineTo(200, 100);
    along.path.lineTo(200, 300);
    m_pView->animate("path", along);
    m_pView->animate("grow", {.key = Key::Scale, .from = 1, .to = 1.5, .duration = 1, .keep = Keep::End});
    // Each of the two lines gets half of the 4 seconds, whatever its length. After 1 second the
    // view is midway on the first, at x = 150; by length alone it would be 75 of 300 points along,
    // at 175.
    Clock::step(1);
    QVERIFY(isNear(m_pView->shown().position.x(), 150));
    QVERIFY(isNear(m_pView->shown().pose.turnZ, 0));
    Clock::step(2);
    QVERIFY(isNear(m_pView->shown().position.y(), 200));
    QVERIFY(isNear(m_pView->shown().pose.turnZ, M_PI / 2));
    QVERIFY(isNear(m_pView->shown().frame().width(), 150));
}

void tst_Motion::runsForthAndBack()
{
    int ends = 0;
    // One run goes forth and back in 2 * 0.5 = 1 second, so three take 3. At 2.25 the third is
    // halfway forth, which is 0.5.
    Animation swing{.key = Key::TurnZ, .from = 0, .to = 1, .duration = 0.5, .count = 3, .reverses = true};
    swing.onEnd = [&] { ++ends; };
    m_pView->animate("swing", swing);
    Clock::step(2.25);
    QVERIFY(isNear(m_pView->shown().pose.turnZ, 0.5));
    Clock::step(0.74);
    QCOMPARE(ends, 0);
    Clock::step(0.01);
    QCOMPARE(ends, 1);

    // A count of 0 repeats without end, so onEnd stays silent.
    swing.count = 0;
    m_pView->animate("swing", swing);
    Clock::step(1000.25);
    QCOMPARE(ends, 1);
    QVERIFY(isNear(m_pView->shown().pose.turnZ, 0.5));
}

void tst_Motion::aPauseHoldsAllInside()
{
    View *label = m_pView->add<View>(QRectF(0, 0, 0, 20));
    QList<bool> done;
    plat::animate(
        {1, 1, Curve::Linear},
        [&] {
            label->setFrame({0, 0, 80, 20});
        },
        [&](bool whole) { done << whole; });
    Clock::step(1.5);
    QVERIFY(isNear(label->shown().frame().width(), 40));
    m_pView->pause();
    Clock::step(10);
    QVERIFY(isNear(label->shown().frame().width(), 40));
    QVERIFY(done.isEmpty());
    m_pView->resume();
    // The 10 seconds of pause do not count. After its delay of 1 the block has run 0.5 of its 1
    // second, and this step makes it 0.75, so 80 * 0.75 = 60.
    Clock::step(0.25);
    QVERIFY(isNear(label->shown().frame().width(), 60));
    Clock::step(0.25);
    QCOMPARE(done, QList<bool>{true});
}

void tst_Motion::aBlockOvertakenByAnother()
{
    QList<bool> done;
    const auto moveTo = [this](double x) { return [this, x] { m_pView->setFrame({x, 50, 100, 100}); }; };
    plat::animate({1, 0, Curve::Linear}, moveTo(110), [&](bool whole) { done << whole; });
    Clock::step(0.5);
    plat::animate({1, 0, Curve::Linear}, moveTo(10));
    QVERIFY(isNear(m_pView->shown().frame().x(), 60)); // goes on from what is shown
    // The second block runs from 60 to 10, so half of it gives 35. The first reports false, as its
    // change was taken over before it was whole.
    Clock::step(0.5);
    QVERIFY(isNear(m_pView->shown().frame().x(), 35));
    QCOMPARE(done, QList<bool>{false});
    m_pView->setFrame({200, 50, 100, 100}); // outside a block it shows at once
    QCOMPARE(m_pView->shown().frame().x(), 200);
}

void tst_Motion::aBlockTellsItsEndOnce()
{
    QList<bool> done;
    // A block that changes nothing still lasts its 0.3 seconds and then reports true.
    plat::animate(
        {0.3}, [] {}, [&](bool whole) { done << whole; });
    plat::animate(
        {0.3},
        [this] {
            m_pView->setAlpha(0.5);
            m_pView->setAlpha(0); // takes over nothing: it is the same block
        },
        [&](bool whole) { done << whole; });
    Clock::step(0.29);
    QVERIFY(done.isEmpty());
    Clock::step(0.01);
    QCOMPARE(done, QList<bool>({true, true}));
}

void tst_Motion::aBlockOfADestroyedViewTellsNobody()
{
    bool isDone = false;
    plat::animate(
        {1}, [this] { m_pView->setAlpha(0); }, [&](bool) { isDone = true; });
    m_pView->remove();
    Clock::step(2);
    QVERIFY(!isDone);
}

void tst_Motion::withoutAnimationChangesShowAtOnce()
{
    plat::animate({1}, [this] { plat::withoutAnimation([this] { m_pView->setAlpha(0.25); }); });
    QCOMPARE(m_pView->shown().alpha, 0.25);
}

void tst_Motion::aViewMayGoInItsOwnCallBack()
{
    const QPointer<View> view = m_pView;
    int others = 0;
    m_pView->animate("first", {.duration = 1, .onEnd = [&] {
                                   view->remove();
                                   QVERIFY(view); // until the event is over
                               }});
    // Due in the same step as the first, yet silent, because the view is already removed when its
    // turn comes.
    m_pView->animate("second", {.duration = 1, .onEnd = [&] { ++others; }});
    Clock::step(1);
    QVERIFY(!view);
    QCOMPARE(others, 0);
}

static const TestCase s_case = testCase<tst_Motion>();

#include "tst_Motion.moc"
