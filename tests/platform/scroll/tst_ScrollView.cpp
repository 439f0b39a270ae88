/*
 * Drives a scroll view with made-up fingers, wheel turns and calls from code, and compares where
 * the content rests and what its owner was told. Time passes where a test steps the clock, so
 * speeds and resting times follow from the numbers in each test. Each test starts with a fresh
 * bench, view and listener. The listener logs the events in order and can answer through hooks,
 * while a pad under the fingers logs which touches get through to the content.
 */
#include "platform/controls/Slider.h"
#include "platform/core/Clock.h"
#include "platform/scroll/ScrollView.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Bench;
using plat::Clock;
using plat::Fingers;
using plat::Screen;
using plat::ScrollView;
using plat::View;

namespace {

// Notes what a scroll view tells.
class Listener : public plat::ScrollOwner
{
public:
    // Events in the order they came, compared as a whole list. Scrolling is left out of it and
    // only counted, as the number of frames would drown the rest.
    QStringList heard;
    int frames = 0; // calls of scrolled()
    // Handed out by zoomed(). It stays null unless a test sets it, so only the zoom tests name a
    // view to be scaled.
    View *page = nullptr;
    std::function<void(ScrollView &)> onScroll;
    // Gets the speed and may overwrite the target, which is passed by reference. Without a hook
    // the target stays as the scroll view proposed it.
    std::function<void(QPointF, QPointF &)> onChoice;

    void scrolled(ScrollView &view) override
    {
        ++frames;
        if (onScroll)
            onScroll(view);
    }
    void dragBegan(ScrollView &) override { heard << "began"; }
    void chooseTarget(ScrollView &, QPointF speed, QPointF &target) override
    {
        if (onChoice)
            onChoice(speed, target);
    }
    void dragEnded(ScrollView &, bool rollsOn) override { heard << (rollsOn ? "rolls" : "rests"); }
    void rollingEnded(ScrollView &) override { heard << "ended"; }
    View *zoomed(ScrollView &) override { return page; }
    void zoomChanged(ScrollView &) override { heard << "zoomed"; }
};

// Logs one letter for each touch event: "be" is a touch that ran to its end, "bc" one that was
// taken away again. Moves are swallowed without a letter.
class Pad : public View
{
public:
    using View::View;
    QString heard;
    void touchBegan(const Fingers &) override { heard += 'b'; }
    void touchMoved(const Fingers &) override {}
    void touchEnded(const Fingers &) override { heard += 'e'; }
    void touchCancelled(const Fingers &) override { heard += 'c'; }
};

} // namespace

// Content that is larger than its view: how fingers, wheel and code move it, and who hears of that.
class tst_ScrollView : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup() { m_pBench.reset(); }

    void aDragMovesTheContentAndRollsOn();
    void aRestingFingerLeavesNoRolling();
    void aTouchStopsTheRolling();
    void contentHearsOnlyOfFingersThatStay();
    void aPullPastTheEdgeSpringsBack_data();
    void aPullPastTheEdgeSpringsBack();
    void theInnermostThatCanMoveHasTheDrag_data();
    void theInnermostThatCanMoveHasTheDrag();
    void pagesRestWhole_data();
    void pagesRestWhole();
    void aTapLetsThePageComeToRest();
    void theOwnerChoosesTheRestingPlace();
    void codeScrollsInThreeTenthsOfASecond();
    void twoThatFollowEachOtherEndAfterOneRound();
    void theOffsetStaysInsideWhatIsLeft();
    void theInsetIsRoomAroundTheContent();
    void twoFingersZoom();
    void codeAndWheelZoom();
    void theWheelCountsAsADrag();
    void repeatingCallsMayWaitForTheFinger();
    void aSecondFingerOfADragIsNoTouch();
    void aSliderKeepsItsFinger();

private:
    // With the defaults, a way of 200 points is done in 0.2 s and let go in full motion, at 1000
    // points a second.
    void drag(QPointF from, QPointF by, double seconds = 0.2, double rest = 0);

    std::unique_ptr<Bench> m_pBench;
    Listener m_listener;
    ScrollView *m_pScroll = nullptr; // 300 x 400, with content of 300 x 2000
    Pad *m_pPad = nullptr;
};

void tst_ScrollView::init()
{
    m_pBench = std::make_unique<Bench>();
    // A fresh listener also drops the hooks of the test before, whose lambdas refer to local
    // variables that are gone by now.
    m_listener = {};
    m_pScroll = m_pBench->screen().add<ScrollView>(QRectF(0, 100, 300, 400));
    m_pScroll->setContent({300, 2000});
    m_pScroll->owner = &m_listener;
    // The pad covers the whole content, so it lies under the finger at whatever offset the view
    // has.
    m_pPad = m_pScroll->add<Pad>(QRectF(0, 0, 300, 2000));
}

// Goes the way in ten equal parts and lets the clock run before each, so that the moves have
// different times and a speed can be taken from them. The last part ends exactly at from + by.
void tst_ScrollView::drag(QPointF from, QPointF by, double seconds, double rest)
{
    Screen::press(from);
    for (int i = 1; i <= 10; ++i) {
        Clock::step(seconds / 10);
        Screen::move(from + by * i / 10);
    }
    // The finger is still down while this time passes, so the release comes without any recent
    // motion.
    if (rest > 0)
        Clock::step(rest);
    Screen::release();
}

void tst_ScrollView::aDragMovesTheContentAndRollsOn()
{
    // The 5 points sideways must have no effect: the content is as wide as the view. Upwards the
    // content may lag up to 15 points behind the 200 of the finger.
    drag({150, 400}, {5, -200});
    const double lifted = m_pScroll->offset().y();
    QVERIFY2(lifted > 185 && lifted <= 200, qPrintable(QString::number(lifted)));
    QCOMPARE(m_pScroll->offset().x(), 0.);
    QCOMPARE(m_listener.heard, QStringList({"began", "rolls"}));

    Clock::step(0.5); // at 1000 points a second it comes 500 points far, with 1/e of them left now
    QVERIFY(qAbs(m_pScroll->offset().y() - lifted - 500 * (1 - std::exp(-1))) < 15);
    // After 4.5 s in all, 500 / e^9 or less than 0.1 points are left to roll, so the end must have
    // been told.
    Clock::step(4);
    QVERIFY(qAbs(m_pScroll->offset().y() - lifted - 500) < 5);
    QCOMPARE(m_listener.heard, QStringList({"began", "rolls", "ended"}));
    // Once the rolling has ended, no more calls may come, even though the clock runs on.
    const int frames = m_listener.frames;
    Clock::step(1);
    QCOMPARE(m_listener.frames, frames);
}

void tst_ScrollView::aRestingFingerLeavesNoRolling()
{
    drag({150, 400}, {0, -200}, 0.2, 0.3);
    QCOMPARE(m_listener.heard, QStringList({"began", "rests"}));
    QVERIFY(!m_pScroll->isDragged());
}

void tst_ScrollView::aTouchStopsTheRolling()
{
    drag({150, 400}, {0, -200});
    Clock::step(0.2);
    // The press catches the content in mid-roll. The log gets a second "began" and then "rests",
    // but no "ended" for the roll that was cut short.
    Screen::press({150, 300});
    const QPointF held = m_pScroll->offset();
    Clock::step(0.3);
    Screen::release();
    Clock::step(1);
    QCOMPARE(m_pScroll->offset(), held);
    QCOMPARE(m_listener.heard, QStringList({"began", "rolls", "began", "rests"}));
    QCOMPARE(m_pPad->heard, ""); // the finger only stopped the rolling

    // Content that hardly moves any more takes the touch.
    drag({150, 400}, {0, -200});
    // After 2 s the speed is down to 1000 / e^4, about 18 points a second.
    Clock::step(2);
    // The place is given in the pad's own coordinates, so the offset is added to hit the middle of
    // the visible part.
    m_pBench->tap(m_pPad, {150, m_pScroll->offset().y() + 200});
    QCOMPARE(m_pPad->heard, "be");
    QCOMPARE(m_listener.heard.last(), "ended");
}

void tst_ScrollView::contentHearsOnlyOfFingersThatStay()
{
    // The finger is on its way before the view would hand it to the pad, so the pad hears neither
    // a beginning nor a cancel.
    drag({150, 400}, {0, -100}, 0.14);
    QCOMPARE(m_pPad->heard, "");
    // Lets the rolling end first, or the next press would only stop it and not reach the pad.
    Clock::step(5);
    Screen::press({150, 400});
    Clock::step(0.15);
    QCOMPARE(m_pPad->heard, "b");
    // The pad already has the touch, but a way of 100 points turns it into a drag, and the pad is
    // told that it lost the finger.
    Screen::move({150, 300});
    QCOMPARE(m_pPad->heard, "bc");
    Screen::release();

    m_pPad->heard.clear();
    // Now the pad hears of the press at once, with no step of the clock in between.
    m_pScroll->delaysTouches = false;
    Clock::step(5);
    Screen::press({150, 400});
    QCOMPARE(m_pPad->heard, "b");
    Screen::release();
}

void tst_ScrollView::aPullPastTheEdgeSpringsBack_data()
{
    QTest::addColumn<bool>("bounces");
    QTest::addColumn<double>("content");
    QTest::addColumn<bool>("isAlways");
    QTest::addColumn<bool>("gives");
    QTest::newRow("long content") << true << 2000. << false << true;
    QTest::newRow("switched off") << false << 2000. << false << false;
    // Content of 100 in a view of 400 has nowhere to go, and bouncing alone does not make it give.
    // That takes alwaysVertical as well, as in the next row.
    QTest::newRow("nothing to scroll") << true << 100. << false << false;
    QTest::newRow("short content that feels loose") << true << 100. << true << true;
}

void tst_ScrollView::aPullPastTheEdgeSpringsBack()
{
    QFETCH(bool, bounces);
    QFETCH(double, content);
    QFETCH(bool, isAlways);
    QFETCH(bool, gives);
    m_pScroll->bounces = bounces;
    m_pScroll->alwaysVertical = isAlways;
    m_pScroll->setContent({300, content});
    double highest = 0;
    // Keeps the smallest offset seen, which is negative while the content is pulled below its top.
    // A pull of 200 that followed the finger fully would come to -200, but it must end between -50
    // and -120.
    m_listener.onScroll = [&](ScrollView &view) { highest = qMin(highest, view.offset().y()); };
    drag({150, 200}, {0, 200});
    Clock::step(2);
    QCOMPARE(highest < -50, gives);
    QVERIFY(highest > -120); // the pull goes soft
    QCOMPARE(m_pScroll->offset(), QPointF());
}

void tst_ScrollView::theInnermostThatCanMoveHasTheDrag_data()
{
    QTest::addColumn<QPointF>("way");
    QTest::addColumn<QPointF>("offset"); // of the inner one before
    QTest::addColumn<bool>("isAlways");
    QTest::addColumn<bool>("isInner");
    QTest::newRow("along its axis") << QPointF(-100, 0) << QPointF() << false << true;
    QTest::newRow("across") << QPointF(0, -100) << QPointF() << false << false;
    // The strip is 300 wide with content of 600, so its offsets end at 300. A finger going left
    // asks for more than that, and the outer view has to take the drag.
    QTest::newRow("at its end") << QPointF(-100, 0) << QPointF(300, 0) << false << false;
    QTest::newRow("back from its end") << QPointF(100, 0) << QPointF(300, 0) << false << true;
    QTest::newRow("at the end of one that takes every drag") << QPointF(-100, 0) << QPointF(300, 0) << true << true;
}

void tst_ScrollView::theInnermostThatCanMoveHasTheDrag()
{
    QFETCH(QPointF, way);
    QFETCH(QPointF, offset);
    QFETCH(bool, isAlways);
    QFETCH(bool, isInner);
    // The outer view can move both ways, while the strip's content is just as high as the strip
    // and leaves it only the horizontal way.
    m_pScroll->setContent({2000, 2000});
    auto *strip = m_pScroll->add<ScrollView>(QRectF(0, 0, 300, 400));
    strip->setContent({600, 400});
    strip->setOffset(offset);
    strip->alwaysHorizontal = isAlways;
    const QPointF before = m_pScroll->offset();
    drag({150, 300}, way);
    // Compared right after the release, with no time passing: a strip pulled past its end would
    // otherwise have sprung back to where it was.
    QCOMPARE(strip->offset() != offset, isInner);
    QCOMPARE(m_pScroll->offset() != before, !isInner);
}

void tst_ScrollView::pagesRestWhole_data()
{
    QTest::addColumn<double>("way");
    QTest::addColumn<double>("seconds");
    QTest::addColumn<double>("page");
    // The view starts on page 1 at offset 300. Here 60 points in 0.1 s are 600 a second, and the
    // speed turns the page although the way is short.
    QTest::newRow("a quick push turns one") << -60. << 0.1 << 2.;
    QTest::newRow("so does one back") << 60. << 0.1 << 0.;
    QTest::newRow("a slow short way turns none") << -60. << 3. << 1.;
    // At 40 points a second the place decides: 300 + 200 = 500 is nearer to 600 than to 300. The
    // slow 60 points above end at 360 and go back to 300.
    QTest::newRow("a slow long way does") << -200. << 5. << 2.;
}

void tst_ScrollView::pagesRestWhole()
{
    QFETCH(double, way);
    QFETCH(double, seconds);
    QFETCH(double, page);
    m_pScroll->pages = true;
    m_pScroll->setContent({1500, 400});
    m_pScroll->setOffset({300, 0});
    drag({150, 300}, {way, 0}, seconds);
    Clock::step(1);
    QCOMPARE(m_pScroll->offset(), QPointF(300 * page, 0));
}

void tst_ScrollView::aTapLetsThePageComeToRest()
{
    m_pScroll->pages = true;
    m_pScroll->setContent({1500, 400});
    drag({250, 300}, {-200, 0});
    // Lets the page roll until it is within 8 points of its place at 300. A tap that late must
    // neither stop it short nor count as a new drag, so the log has no second "began".
    while (m_pScroll->offset().x() < 292)
        m_pBench->step();
    m_pBench->tap(m_pScroll);
    Clock::step(1);
    QCOMPARE(m_pScroll->offset(), QPointF(300, 0));
    QCOMPARE(m_listener.heard, QStringList({"began", "rolls", "ended"}));
}

void tst_ScrollView::theOwnerChoosesTheRestingPlace()
{
    // The proposed target is about 200 dragged plus 500 rolled. 700 / 250 = 2.8 is rounded to 3,
    // which makes 750. A failed check leaves only the lambda, and the target then stays unrounded.
    m_listener.onChoice = [](QPointF speed, QPointF &target) {
        QVERIFY(qAbs(speed.y() - 1000) < 50);
        target.setY(qRound(target.y() / 250) * 250);
    };
    drag({150, 400}, {0, -200});
    Clock::step(2);
    QCOMPARE(m_pScroll->offset(), QPointF(0, 750));
}

void tst_ScrollView::codeScrollsInThreeTenthsOfASecond()
{
    m_pScroll->setOffset({0, 300}, true);
    // Just past half of the time the content is near half of the way. The next step brings the sum
    // to 0.311 s, past the end, where the offset must be exact.
    Clock::step(0.151);
    QVERIFY(qAbs(m_pScroll->offset().y() - 150) < 20);
    Clock::step(0.16);
    QCOMPARE(m_pScroll->offset(), QPointF(0, 300));
    QVERIFY(m_listener.frames >= 17);
    m_listener.frames = 0;
    // Going to where the view already is tells nobody, neither at once nor animated.
    m_pScroll->setOffset({0, 300});
    m_pScroll->setOffset({0, 300}, true);
    Clock::step(1);
    QCOMPARE(m_listener.frames, 0);
    QVERIFY(m_listener.heard.isEmpty()); // only the moves of fingers are told
}

void tst_ScrollView::twoThatFollowEachOtherEndAfterOneRound()
{
    // No content size is set for this view, yet it takes the offsets handed to it from code.
    auto *head = m_pBench->screen().add<ScrollView>(QRectF(0, 0, 300, 100));
    head->owner = &m_listener;
    double slip = 0;
    m_listener.onScroll = [&](ScrollView &view) {
        ScrollView *other = &view == head ? m_pScroll : head;
        other->setOffset(view.offset() + QPointF(0, slip));
    };
    // The first view moves to 70 and tells its owner, who moves the head to 70, which is the
    // second call. The head's answer asks the first view for the 70 it already has, so the round
    // ends there.
    m_pScroll->setOffset({0, 70});
    QCOMPARE(head->offset().y(), 70.);
    QCOMPARE(m_listener.frames, 2);
    slip = 1; // even when they never agree
    // The head is now sent to 81 and answers with 82, but that answer comes while the first view
    // is still telling its move, and it brings no third call.
    m_pScroll->setOffset({0, 80});
    QCOMPARE(m_listener.frames, 4);

    slip = 0;
    drag({150, 400}, {0, -200}); // and a follower does not end the rolling
    Clock::step(4);
    // The drag starts near 80, so 200 points of drag and 500 of rolling end near 780. In each
    // frame the head sends the same offset back, which must not count as a new order.
    QVERIFY(m_pScroll->offset().y() > 700);
    QCOMPARE(head->offset(), m_pScroll->offset());
}

void tst_ScrollView::theOffsetStaysInsideWhatIsLeft()
{
    QList<QSizeF> sizes;
    // The hook gets the old size, while content() already returns the new one.
    m_pScroll->onContent = [&](QSizeF before) { sizes << before << m_pScroll->content(); };
    m_pScroll->setOffset({0, 1600});
    m_pScroll->setContent({300, 1000});
    // The old offset of 1600 would show nothing but emptiness. The furthest one is now 1000 - 400
    // = 600, and after the view grows to 900 it is 1000 - 900 = 100.
    QCOMPARE(m_pScroll->offset(), QPointF(0, 600));
    QCOMPARE(sizes, QList<QSizeF>({{300, 2000}, {300, 1000}}));
    m_pScroll->setFrame({0, 0, 300, 900});
    QCOMPARE(m_pScroll->offset(), QPointF(0, 100));
}

void tst_ScrollView::theInsetIsRoomAroundTheContent()
{
    m_pScroll->setInset({0, 0, 0, 260});
    // 200 points in 0.05 s are 4000 a second, enough to roll far past the end. The content
    // therefore rests at the last offset, 2000 + 260 - 400 = 1860.
    drag({150, 400}, {0, -200}, 0.05);
    Clock::step(5);
    QCOMPARE(m_pScroll->offset(), QPointF(0, 1860));
    m_pScroll->setInset({});
    QCOMPARE(m_pScroll->offset(), QPointF(0, 1600));
    m_pScroll->setContent({300, 200});
    m_pScroll->setInset({0, 100, 0, 0}); // small content in the middle
    QCOMPARE(m_pScroll->offset(), QPointF(0, -100));
}

void tst_ScrollView::twoFingersZoom()
{
    m_pScroll->setContent({300, 400});
    m_pPad->setFrame({0, 0, 300, 400});
    m_pScroll->maxZoom = 4;
    m_listener.page = m_pPad;
    Screen::press({140, 300}, 0);
    Screen::press({160, 300}, 1);
    // The fingers go from 20 points apart to 60, a factor of 3. The zoom may stay somewhat below
    // it, as the first part of the way can pass before the zooming begins.
    for (int i = 1; i <= 20; ++i) {
        Screen::move({140. - i, 300}, 0);
        Screen::move({160. + i, 300}, 1);
        Clock::step(1 / 60.);
    }
    const double zoom = m_pScroll->zoom();
    QVERIFY2(zoom > 2.5 && zoom <= 3, qPrintable(QString::number(zoom)));
    QCOMPARE(m_pPad->state().pose.scaleX, zoom);
    QCOMPARE(m_pScroll->content(), QSizeF(300, 400) * zoom);
    // The fingers start around (150, 300) on the screen. The view begins 100 lower than the
    // screen, so that is (150, 200) on the pad.
    const QPointF middle = m_pPad->map({150, 200}, nullptr); // what lay between the fingers stays there
    QVERIFY2(qAbs(middle.x() - 150) < 5 && qAbs(middle.y() - 300) < 5, qPrintable(QString::number(middle.x())));
    Screen::release(0);
    Screen::release(1);
    // The pad may have seen the fingers come, but fingers that zoom never end as a touch of the
    // content.
    QCOMPARE(m_pPad->heard.count('e'), 0);
    QVERIFY(m_listener.heard.contains("zoomed"));
    QCOMPARE(m_listener.heard.last(), "rests");
}

void tst_ScrollView::codeAndWheelZoom()
{
    m_listener.page = m_pPad;
    m_pScroll->minZoom = 0.5;
    m_pScroll->maxZoom = 2;
    // 5 is cut to the limit of 2, and the owner hears of one change.
    m_pScroll->setZoom(5);
    QCOMPARE(m_pScroll->zoom(), 2.);
    QCOMPARE(m_pPad->frame(), QRectF(0, 0, 600, 4000));
    QCOMPARE(m_listener.heard, QStringList("zoomed"));
    m_pScroll->setZoom(1);
    QCOMPARE(m_pPad->frame(), QRectF(0, 0, 300, 2000));
    // The turn is given to the pad, which does not handle it, and it finds its way to the scroll
    // view. With true as the last argument it zooms, where false in theWheelCountsAsADrag moves
    // the content.
    m_pPad->wheelTurned({150, 300}, {0, 60}, true);
    QCOMPARE(m_pScroll->zoom(), 1.1);
}

void tst_ScrollView::theWheelCountsAsADrag()
{
    auto *list = m_pScroll->add<ScrollView>(QRectF(0, 0, 300, 200));
    list->setContent({300, 300});
    // The list has 300 - 200 = 100 points to go: the first turn takes 60, the second the last 40.
    // The third follows closely and still belongs to the list, so the outer view stays.
    for (int i = 0; i < 3; ++i) {
        list->wheelTurned({150, 200}, {0, -60}, false);
        Clock::step(0.05);
    }
    QCOMPARE(list->offset(), QPointF(0, 100));
    QCOMPARE(m_pScroll->offset(), QPointF()); // one turn moves one view
    // After this pause the next turn looks for a view anew, finds the list at its end and moves
    // the outer one. The log holds only the outer view's events, as the list has no owner.
    Clock::step(0.2);
    list->wheelTurned({150, 200}, {0, -60}, false);
    QCOMPARE(m_pScroll->offset(), QPointF(0, 60));
    QCOMPARE(m_listener.heard, QStringList("began"));
    Clock::step(0.2);
    QCOMPARE(m_listener.heard, QStringList({"began", "rests"}));
}

void tst_ScrollView::repeatingCallsMayWaitForTheFinger()
{
    int ticks = 0;
    plat::Calls calls;
    // Called with false at the end, the repetition stands still while a finger drags. The full
    // second of the drag would otherwise bring about ten ticks.
    calls.every(
        0.1, [&] { ++ticks; }, {}, false);
    Screen::press({150, 400});
    Screen::move({150, 300});
    QVERIFY(m_pScroll->isDragged());
    Clock::step(1);
    QCOMPARE(ticks, 0);
    Screen::release();
    Clock::step(0.25);
    QVERIFY(ticks > 0);
}

void tst_ScrollView::aSecondFingerOfADragIsNoTouch()
{
    Screen::press({150, 400}, 0);
    Screen::move({150, 300}, 0);
    Screen::press({100, 400}, 1);
    // A resting finger reaches the pad after 0.15 s at the latest. A whole second without a letter
    // shows that this one was left out.
    Clock::step(1);
    Screen::release(1);
    Screen::release(0);
    QCOMPARE(m_pPad->heard, "");
}

void tst_ScrollView::aSliderKeepsItsFinger()
{
    // The content can move sideways, so the slider and the view both have a use for this finger.
    m_pScroll->setContent({2000, 400});
    auto *slider = m_pScroll->add<plat::Slider>(QRectF(20, 100, 260, 40));
    Screen::press({30, 220});
    // Gives the touch time to reach the slider. The 120 points that follow would be a drag of the
    // view had the slider not kept the finger.
    Clock::step(0.2);
    Screen::move({150, 220});
    Screen::release();
    QCOMPARE(m_pScroll->offset(), QPointF());
    QVERIFY(slider->value() > 0.3);
}

static const TestCase s_case = testCase<tst_ScrollView>();

#include "tst_ScrollView.moc"
