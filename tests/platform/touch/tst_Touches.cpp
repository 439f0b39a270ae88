/*
 * Checks how the events of a finger are shared out between views and gestures. init() builds a
 * form of 390 x 844 with a Pad in it that reaches from 100 to 200 both ways. The tests add
 * gestures to either, move fingers with Screen, pull() or the bench's tap(), and compare what the
 * gestures report through onChange with the letters in Pad::heard. A c in place of the e shows
 * that the touch was taken from the view. Waiting times are tested by stepping the clock.
 */
#include "platform/core/Clock.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/Pan.h"
#include "platform/touch/Swipe.h"
#include "platform/touch/Tap.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Bench;
using plat::Clock;
using plat::Finger;
using plat::Fingers;
using plat::Gesture;
using plat::LongPress;
using plat::Pan;
using plat::Screen;
using plat::Swipe;
using plat::Tap;
using plat::View;

namespace {

// Notes the touches that it hears of.
class Pad : public View
{
public:
    explicit Pad(const QRectF &frame) : View(frame) {}
    QString heard; // b, m, e, c
    // Runs after the e is written, so that a test can change the views in the midst of the event.
    std::function<void()> onEnd;
    void touchBegan(const Fingers &) override { heard += 'b'; }
    void touchMoved(const Fingers &) override { heard += 'm'; }
    void touchEnded(const Fingers &) override
    {
        heard += 'e';
        if (onEnd)
            onEnd();
    }
    void touchCancelled(const Fingers &) override { heard += 'c'; }
};

} // namespace

// Who hears of a finger: the views, and the gestures that may take it from them.
class tst_Touches : public QObject
{
    Q_OBJECT

private slots:
    // QTest calls init() before and cleanup() after each test and each data row, so every one
    // starts with a new bench, form and pad.
    void init();
    void cleanup() { m_pBench.reset(); }

    void aFingerStaysWithItsView();
    void touchesFallThroughViewsThatTakeNone_data();
    void touchesFallThroughViewsThatTakeNone();
    void aDialogMayCloseItselfFromItsOwnButton();
    void anAlertCancelsAllFingers();
    void aDoubleTapStaysOnItsScreen();

    void aTapTakesTheTouchFromItsView();
    void tapsOnAButtonDontCountAbove();
    void twoTapsOnOneViewBothFire();
    void aSingleTapWaitsForADoubleTap();
    void aTapNeedNotWaitForOneThatHasGone();
    void aLongPressEndsTheTap();
    void theInnermostDragHasTheFinger();
    void gesturesMayAgreeToGoOnTogether();
    void aDragTellsItsWayAndSpeed();
    void swipes_data();
    void swipes();
    void aSwipeGoesBeforeTheDragAroundIt_data();
    void aSwipeGoesBeforeTheDragAroundIt();
    void aGestureMayHoldBackTheTouch();
    void aGestureMayGoInItsOwnCallBack();
    void anAlertFromAGestureLeavesTheOthersInOrder();

private:
    void pull(QPointF from, QPointF by, double seconds = 0.2, bool isLifted = true);

    std::unique_ptr<Bench> m_pBench;
    // Both lie in the bench's screen and are of no use once cleanup() has dropped it; init() sets
    // them anew.
    View *m_pForm = nullptr;
    Pad *m_pPad = nullptr;
};

void tst_Touches::init()
{
    m_pBench = std::make_unique<Bench>();
    m_pForm = m_pBench->screen().add<View>(QRectF(0, 0, 390, 844));
    m_pPad = m_pForm->add<Pad>(QRectF(100, 100, 100, 100));
}

// Goes the way in ten equal parts and steps the clock before each move, so that the drag has a
// speed: {100, 0} in 0.2 s is 10 to the right every 0.02 s. With isLifted false the finger stays
// down, and the caller goes on with it and releases it.
void tst_Touches::pull(QPointF from, QPointF by, double seconds, bool isLifted)
{
    Screen::press(from);
    for (int i = 1; i <= 10; ++i) {
        Clock::step(seconds / 10);
        Screen::move(from + by * i / 10);
    }
    if (isLifted)
        Screen::release();
}

void tst_Touches::aFingerStaysWithItsView()
{
    Pad *other = m_pForm->add<Pad>(QRectF(200, 100, 100, 100));
    // Goes from x 150 to 250, over the edge at 200 into the other pad. That one hears nothing,
    // since the finger came down elsewhere.
    pull({150, 150}, {100, 0});
    QCOMPARE(m_pPad->heard, "b" + QString(10, 'm') + "e");
    QCOMPARE(other->heard, "");
}

void tst_Touches::touchesFallThroughViewsThatTakeNone_data()
{
    QTest::addColumn<int>("way");
    QTest::newRow("switched off") << 0;
    QTest::newRow("hidden") << 1;
    QTest::newRow("transparent") << 2;
}

void tst_Touches::touchesFallThroughViewsThatTakeNone()
{
    QFETCH(int, way);
    // Lies over the whole form, with a pad of its own in the same place as m_pPad. Each way has to
    // switch off the cover together with what is in it, or the inner pad would catch the touch.
    View *cover = m_pForm->add<View>(QRectF(0, 0, 390, 844));
    cover->add<Pad>(QRectF(100, 100, 100, 100));
    if (way == 0)
        cover->takesTouches = false;
    else if (way == 1)
        cover->setHidden(true);
    else
        cover->setAlpha(0);
    m_pBench->tap(m_pPad);
    QCOMPARE(m_pPad->heard, "be");
}

void tst_Touches::aDialogMayCloseItselfFromItsOwnButton()
{
    const QPointer<View> dialog = m_pForm;
    // remove() takes the dialog from its parent at once but leaves it alive until the event is
    // over, because the pad that is calling lies inside it. The QPointer turns null when the
    // dialog is deleted.
    m_pPad->onEnd = [&] {
        dialog->remove();
        QVERIFY(dialog);
        QVERIFY(!dialog->parentView());
    };
    m_pBench->tap(m_pPad);
    QVERIFY(!dialog);
}

void tst_Touches::anAlertCancelsAllFingers()
{
    Screen::press({150, 150}, 0);
    Screen::press({160, 160}, 1);
    // Both touches are cancelled here, one c for each finger, and the two releases that follow are
    // not heard any more.
    Screen::cancel();
    Screen::release(0);
    Screen::release(1);
    QCOMPARE(m_pPad->heard, "bbcc");
}

void tst_Touches::aDoubleTapStaysOnItsScreen()
{
    Pad *dialog = nullptr;
    // The dialog comes up right under the finger, so the second half of a double tap would press
    // it by mistake.
    m_pPad->onEnd = [&] {
        dialog = m_pBench->screen().add<Pad>(QRectF(100, 100, 100, 100));
        dialog->onEnd = [&] { dialog->remove(); };
    };
    m_pBench->tap(m_pPad);
    m_pBench->tap(m_pPad); // on what nobody has seen yet
    QCOMPARE(dialog->heard, "");
    m_pBench->step(0.3);
    m_pBench->tap(dialog);
    // Directly after the dialog has closed, the pad does not hear a tap either; 0.3 s later it
    // does.
    m_pBench->tap(m_pPad);
    QCOMPARE(m_pPad->heard, "be");
    m_pBench->step(0.3);
    m_pBench->tap(m_pPad);
    QCOMPARE(m_pPad->heard, "bebe");
}

void tst_Touches::aTapTakesTheTouchFromItsView()
{
    int taps = 0;
    Tap *tap = m_pPad->addGesture<Tap>();
    tap->onChange = [&](Gesture &gesture) {
        ++taps;
        QCOMPARE(gesture.at(m_pPad), QPointF(50, 50));
    };
    m_pBench->tap(m_pPad);
    QCOMPARE(taps, 1);
    // The pad has already heard its b when the tap is recognised at the lift, so it gets a c in
    // place of the e.
    QCOMPARE(m_pPad->heard, "bc");

    tap->cancelsTouches = false;
    m_pBench->tap(m_pPad);
    QCOMPARE(taps, 2);
    QCOMPARE(m_pPad->heard, "bcbe");

    pull({150, 150}, {30, 0}); // a finger that strays is no tap
    QCOMPARE(taps, 2);
}

void tst_Touches::tapsOnAButtonDontCountAbove()
{
    int taps = 0, drags = 0;
    m_pForm->addGesture<Tap>()->onChange = [&](Gesture &) { ++taps; };
    m_pForm->addGesture<Pan>()->onChange = [&](Gesture &gesture) { drags += gesture.phase == Gesture::Began; };
    // Keeps taps from the gestures of the views around it, but not drags: the form's Pan still
    // begins. The tap at 10, 10 lies beside the pad and therefore counts.
    m_pPad->keepsTaps = true;
    m_pBench->tap(m_pPad);
    QCOMPARE(taps, 0);
    QCOMPARE(m_pPad->heard, "be");
    pull({150, 150}, {50, 0});
    QCOMPARE(drags, 1);
    m_pBench->tap(m_pForm, {10, 10});
    QCOMPARE(taps, 1);
}

void tst_Touches::twoTapsOnOneViewBothFire()
{
    int first = 0, second = 0;
    m_pPad->addGesture<Tap>()->onChange = [&](Gesture &) { ++first; };
    m_pPad->addGesture<Tap>()->onChange = [&](Gesture &) { ++second; };
    // Neither tap shuts out the other, though both follow the same finger.
    m_pBench->tap(m_pPad);
    QCOMPARE(first, 1);
    QCOMPARE(second, 1);
}

void tst_Touches::aSingleTapWaitsForADoubleTap()
{
    QString taps;
    Tap *single = m_pPad->addGesture<Tap>();
    single->onChange = [&](Gesture &) { taps += '1'; };
    Tap *twice = m_pPad->addGesture<Tap>();
    twice->taps = 2;
    twice->onChange = [&](Gesture &) { taps += '2'; };
    // The single tap is held back until a second one can no longer come, 0.3 s after the first. In
    // the next round the taps are 0.1 s apart, so '2' is noted and the held '1' is dropped.
    single->after = twice;

    m_pBench->tap(m_pPad);
    Clock::step(0.29);
    QCOMPARE(taps, "");
    Clock::step(0.01);
    QCOMPARE(taps, "1");

    m_pBench->tap(m_pPad);
    Clock::step(0.1);
    m_pBench->tap(m_pPad);
    Clock::step(1);
    QCOMPARE(taps, "12");
    m_pBench->tap(m_pPad);
    Clock::step(1);
    QCOMPARE(taps, "121");
}

void tst_Touches::aTapNeedNotWaitForOneThatHasGone()
{
    int taps = 0;
    View *label = m_pForm->add<View>(QRectF(0, 0, 50, 50));
    Tap *tap = m_pPad->addGesture<Tap>();
    tap->onChange = [&](Gesture &) { ++taps; };
    // The gesture to wait for goes away with its label. The tap must then fire at once and not
    // wait for an answer that never comes.
    tap->after = label->addGesture<Tap>();
    label->remove();
    m_pBench->tap(m_pPad);
    QCOMPARE(taps, 1);
}

void tst_Touches::aLongPressEndsTheTap()
{
    int taps = 0;
    QList<int> phases;
    m_pForm->addGesture<Tap>()->onChange = [&](Gesture &) { ++taps; };
    m_pPad->addGesture<LongPress>()->onChange = [&](Gesture &gesture) { phases << gesture.phase; };
    // 0.4 s is short of the 0.5 s at which the long press begins, and a finger that moves by 5
    // still makes a tap.
    pull({150, 150}, {5, 0}, 0.4);
    QCOMPARE(taps, 1); // too short
    QVERIFY(phases.isEmpty());

    Screen::press({150, 150});
    Clock::step(0.5);
    // Once it has begun, the long press keeps the finger even 40 away and reports Changed. The pad
    // has had its c by then and hears no m.
    Screen::move({190, 150});
    Screen::release();
    QCOMPARE(taps, 1);
    QCOMPARE(phases, QList<int>({Gesture::Began, Gesture::Changed, Gesture::Ended}));
    QCOMPARE(m_pPad->heard.right(2), "bc");
}

void tst_Touches::theInnermostDragHasTheFinger()
{
    class Across : public Pan
    {
        // Decides by the way gone so far: {50, 5} is more across than down and is taken, while {5,
        // 50} is refused and goes to the form's Pan.
        bool wants(QPointF moved) override { return qAbs(moved.x()) > qAbs(moved.y()); }
    };
    int inner = 0, outer = 0;
    m_pForm->addGesture<Pan>()->onChange = [&](Gesture &gesture) { outer += gesture.phase == Gesture::Ended; };
    m_pPad->addGesture<Across>()->onChange = [&](Gesture &gesture) { inner += gesture.phase == Gesture::Ended; };
    pull({150, 150}, {50, 5});
    QCOMPARE(inner, 1);
    QCOMPARE(outer, 0);
    pull({150, 150}, {5, 50}); // a way that the inner one leaves to others
    QCOMPARE(inner, 1);
    QCOMPARE(outer, 1);
    // Either drag takes the touch from the pad, be the gesture its own or the form's.
    QCOMPARE(m_pPad->heard.count('c'), 2);
}

void tst_Touches::gesturesMayAgreeToGoOnTogether()
{
    int inner = 0, outer = 0;
    Pan *book = m_pForm->addGesture<Pan>();
    book->onChange = [&](Gesture &gesture) { outer += gesture.phase == Gesture::Began; };
    Pan *page = m_pPad->addGesture<Pan>();
    page->onChange = [&](Gesture &gesture) { inner += gesture.phase == Gesture::Began; };
    // One of the two agreeing is enough, as book has no mayJoin of its own. Without this the inner
    // drag alone would have the finger.
    page->mayJoin = [&](const Gesture &other) { return &other == book; };
    pull({150, 150}, {50, 0});
    QCOMPARE(inner, 1);
    QCOMPARE(outer, 1);
}

void tst_Touches::aDragTellsItsWayAndSpeed()
{
    m_pForm->setPose({.scaleX = 2, .scaleY = 2});
    m_pForm->setFrame({0, 0, 390, 844});
    Pan *pan = m_pForm->addGesture<Pan>();
    pull({100, 100}, {50, 100}, 0.5, false);
    // With nullptr the way is measured on the screen, with a view in that view's own units: at
    // scale 2, 50 on the screen are 25 in the form. The speed is 100 downwards in 0.5 s, so 200 a
    // second.
    QCOMPARE(pan->moved(nullptr), QPointF(50, 100));
    QCOMPARE(pan->moved(m_pForm), QPointF(25, 50));
    QCOMPARE(qRound(pan->speed(nullptr).y()), 200);
    // Makes the present place the new start. The finger is at y 200, so the move to 220 is 20 on
    // the screen and 10 in the form.
    pan->setMoved({}, m_pForm);
    Screen::move({150, 220});
    QCOMPARE(pan->moved(m_pForm), QPointF(0, 10));
    Clock::step(0.5);
    QCOMPARE(pan->speed(nullptr), QPointF()); // the finger rests
    Screen::release();
}

void tst_Touches::swipes_data()
{
    QTest::addColumn<QPointF>("way");
    QTest::addColumn<double>("seconds");
    QTest::addColumn<bool>("counts");
    QTest::newRow("to the left") << QPointF(-100, 10) << 0.2 << true;
    QTest::newRow("the other way") << QPointF(100, 10) << 0.2 << false;
    QTest::newRow("upwards") << QPointF(0, -100) << 0.2 << true;
    // 100 in 2 s is 50 a second, where the strokes that count make about 500. The next row goes as
    // far down as to the left and so has no clear way.
    QTest::newRow("slow") << QPointF(-100, 0) << 2. << false;
    QTest::newRow("aslant") << QPointF(-100, 100) << 0.2 << false;
}

void tst_Touches::swipes()
{
    QFETCH(QPointF, way);
    QFETCH(double, seconds);
    QFETCH(bool, counts);
    int count = 0;
    Swipe *swipe = m_pForm->addGesture<Swipe>();
    // The ways are flags, so one gesture can take several; a stroke in either of these two fires
    // once.
    swipe->way = Swipe::Left | Swipe::Up;
    swipe->onChange = [&](Gesture &) { ++count; };
    pull({200, 400}, way, seconds);
    QCOMPARE(count, int(counts));
}

void tst_Touches::aSwipeGoesBeforeTheDragAroundIt_data()
{
    QTest::addColumn<QPointF>("way");
    QTest::addColumn<double>("seconds");
    QTest::addColumn<QString>("heard");
    QTest::newRow("a stroke") << QPointF(-100, 10) << 0.2 << "swipe";
    QTest::newRow("the other way") << QPointF(100, 10) << 0.2 << "drag";
    QTest::newRow("too slow for a stroke") << QPointF(-100, 0) << 2. << "drag";
}

void tst_Touches::aSwipeGoesBeforeTheDragAroundIt()
{
    QFETCH(QPointF, way);
    QFETCH(double, seconds);
    QString heard;
    // The drag is noted at its end alone, so heard holds one word for the gesture that won. If the
    // stroke goes the other way or is too slow, the swipe gives up and the Pan around it still
    // gets the finger.
    m_pForm->addGesture<Pan>()->onChange = [&](Gesture &gesture) {
        heard += gesture.phase == Gesture::Ended ? "drag" : "";
    };
    Swipe *swipe = m_pPad->addGesture<Swipe>();
    swipe->way = Swipe::Left;
    swipe->onChange = [&](Gesture &) { heard += "swipe"; };
    pull({150, 150}, way, seconds);
    QTEST(heard, "heard");
}

void tst_Touches::aGestureMayHoldBackTheTouch()
{
    class Scroll : public Pan
    {
        // Seconds for which the views below wait for their touch. A drag of 0.1 s is taken by the
        // Pan before they are over, so the pad hears nothing. A tap still reaches it with b and e,
        // and a finger that rests brings its b after 0.15 s.
        double holdsBack() const override { return 0.15; }
    };
    m_pForm->addGesture<Scroll>();
    pull({150, 150}, {0, 50}, 0.1);
    QCOMPARE(m_pPad->heard, ""); // a quick drag never reaches it
    m_pBench->tap(m_pPad);
    QCOMPARE(m_pPad->heard, "be");
    Screen::press({150, 150});
    Clock::step(0.15);
    QCOMPARE(m_pPad->heard, "beb");
}

void tst_Touches::aGestureMayGoInItsOwnCallBack()
{
    int later = 0;
    Tap *tap = m_pPad->addGesture<Tap>();
    Tap *next = m_pPad->addGesture<Tap>();
    tap->onChange = [&](Gesture &gesture) {
        // This gesture has followed the same finger and would fire too; once removed it must not,
        // not even for the event that is under way. The running gesture removes itself as well,
        // but has to stay readable to the end of its call.
        m_pPad->removeGesture(next);
        m_pPad->removeGesture(&gesture);
        QCOMPARE(gesture.phase, Gesture::Ended); // until the event is over
    };
    next->onChange = [&](Gesture &) { ++later; };
    m_pBench->tap(m_pPad);
    m_pBench->tap(m_pPad);
    QCOMPARE(later, 0);
}

void tst_Touches::anAlertFromAGestureLeavesTheOthersInOrder()
{
    int taps = 0;
    m_pForm->addGesture<Tap>()->onChange = [&](Gesture &) { ++taps; };
    Pan *pan = m_pPad->addGesture<Pan>();
    // With Ended the cancel falls into the release. With Changed it falls into the moves, and
    // pull() then goes on moving and releasing a finger that has been cancelled. In both rounds
    // the form's Tap must neither count the drag nor be left waiting for a finger that is gone.
    for (const Gesture::Phase phase : {Gesture::Ended, Gesture::Changed}) {
        taps = 0;
        pan->onChange = [phase](Gesture &gesture) {
            if (gesture.phase == phase)
                Screen::cancel(); // as an alert does
        };
        pull({150, 150}, {0, 50});
        QCOMPARE(taps, 0); // the drag does not count as a tap
        m_pBench->tap(m_pPad, {5, 5});
        QCOMPARE(taps, 1); // and the next tap is not lost
    }
}

static const TestCase s_case = testCase<tst_Touches>();

#include "tst_Touches.moc"
