/*
 * Checks how a widget's event passes through its stages, who else hears of it, and what survives
 * when a handler removes widgets, a list or the whole form. Tests raise events directly or send
 * touches to a TestForm, then compare counts of raised events or logged calls. The removal tests
 * count destroyed cards in the static Card::gone, which has to be zeroed first and is read only
 * after a step, since objects may outlive their removal until then.
 */
#include "TestWidgets.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/widget/MsgHandler.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

class Group : public Visual, public AnimationGroup
{
public:
    explicit Group(const QStringList &members) : m_members(members) {}
    const QStringList &groupAtomNameListForSerialize() const override { return m_members; }
    bool isToggleGroup() const override { return false; }
    void executeToggleButton(Action *, bool) override {}

private:
    QStringList m_members;
};

} // namespace

// How events of widgets reach the form, and what they may do to it.
class tst_CAtomEvents : public QObject
{
    Q_OBJECT

private slots:
    void order_data();
    void order();
    void namesOfHandlers();
    void eventInItsOwnHandler();
    void tapAndLongPress();
    void tapBesideTheGroup();
    void rowEvents();
    void removalInItsOwnEvent_data();
    void removalInItsOwnEvent();
    void removalWhileThePageIsWalked();
    void callsThatComeTooLate();
    void ripple();

private:
    static sample::Form logging(const QString &handlers)
    {
        sample::Form form("Test");
        form.script.text = "var log = \"\";\n" + handlers;
        return form;
    }
};

void tst_CAtomEvents::order_data()
{
    QTest::addColumn<bool>("isCancelled");
    QTest::addColumn<int>("answer");
    QTest::addColumn<QStringList>("steps");
    QTest::newRow("all") << false << 0 << QStringList{"before", "action", "after"};
    QTest::newRow("a step before it cancels the event") << true << 0 << QStringList{"before"};
    QTest::newRow("the handler refuses what follows") << false << -1 << QStringList{"before"};
}

void tst_CAtomEvents::order()
{
    QFETCH(bool, isCancelled);
    QFETCH(int, answer);
    QFETCH(QStringList, steps);

    class Steps : public Card
    {
    public:
        // Phase 0 comes before the handler, the other phase after the action. A -1 from phase 0
        // ends the event there, so neither the action nor the second call adds a step.
        int processEvent(int phase, int) override
        {
            steps << (phase == 0 ? "before" : "after");
            return phase == 0 && isCancelled ? -1 : 1;
        }
        int onCallMsgHandler(int, const CVarArrayX &) override { return answer; }
        QStringList steps;
        bool isCancelled = false;
        int answer = 0;
    };
    Steps card;
    card.isCancelled = isCancelled;
    card.answer = answer;
    // The lambda is the event's own action. With an answer of -1 the first phase has already run,
    // yet the action and the later phase are both skipped, which leaves steps at {"before"}.
    card.raiseEvent(53, {}, [&] { card.steps << "action"; });
    QCOMPARE(card.steps, steps);
}

void tst_CAtomEvents::namesOfHandlers()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    card->raiseEvent(53);
    card->raiseEvent(40); // an event of the form
    QCOMPARE(form.raisedCount(53), 1);
    QCOMPARE(form.raisedCount(40), 1);

    auto *other = form.add<Card>(CardDescription("OTHER")); // the counts begin anew
    const auto group = std::make_shared<Group>(QStringList{"CARD"});
    group->setScriptIndex(other->getScriptIndex());
    card->setAtominAnimationGroup(group.get());
    // One raise now counts twice, from 0 to 2: the group names CARD, so the event is raised for
    // the group as well as for the card.
    card->raiseEvent(53);
    QCOMPARE(form.raisedCount(53), 2);
    other->setAtominAnimationGroup(group.get()); // which doesn't name it
    // Goes from 2 to 3 only, since a group that doesn't list the widget's name adds nothing.
    other->raiseEvent(53);
    QCOMPARE(form.raisedCount(53), 3);
}

void tst_CAtomEvents::eventInItsOwnHandler()
{
    class Nested : public Card
    {
    public:
        // While 53 is being handled, raiseEvent(54) is dropped but raiseNestedEvent(98) gets
        // through, so handled ends as {53, 98}. The check on 53 keeps the nested call from raising
        // again.
        int onCallMsgHandler(int eventId, const CVarArrayX &) override
        {
            handled << eventId;
            if (eventId == 53) {
                raiseEvent(54);
                raiseNestedEvent(98);
            }
            return 0;
        }
        QList<int> handled;
    };
    Nested card;
    card.raiseEvent(53);
    QCOMPARE(card.handled, (QList<int>{53, 98}));
    QVERIFY(!card.isEventing());
    // A missing receiver counts as a handler that answers 0, which lets an event go on.
    QCOMPARE(MsgHandler::CALL_MSG_HANDLER(nullptr, 53), 0);
}

void tst_CAtomEvents::tapAndLongPress()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    form.bench.tap(card->getAtomView());
    QCOMPARE(form.raisedCount(53), 1);
    QCOMPARE(form.raisedCount(50), 0);
    form.bench.hold(card->getAtomView(), 1);
    QCOMPARE(form.raisedCount(53), 1); // the long press takes the finger over
    QCOMPARE(form.raisedCount(50), 1);
}

void tst_CAtomEvents::tapBesideTheGroup()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    const auto group = std::make_shared<Group>(QStringList{"CARD"});
    group->setDocument(form.document.get());
    group->setScriptIndex(card->getScriptIndex());
    card->setAtominAnimationGroup(group.get());
    // {30, 400} lies far below the card, whose default place ends at y 80. Being named by the
    // group must not make the card take a touch outside itself.
    form.document->hitTestEnded({plat::Finger{.at = {30, 400}}}); // the page asks all of its widgets
    QCOMPARE(form.raisedCount(53), 0);
    form.bench.tap(card->getAtomView());
    QVERIFY(form.raisedCount(53) > 0);
}

void tst_CAtomEvents::rowEvents()
{
    TestForm form;
    auto *rows = form.add<Rows>(RowsDescription("ROWS"));
    auto *card = form.add<Card>(CardDescription("CARD"));
    // From here the list is told of the card's events, as name, event number and -1, and of its
    // redraws.
    card->setAtomtoPatchOccur(rows);
    card->raiseEvent(53);
    QCOMPARE(rows->calls, QStringList{"CARD 53 -1"});
    card->refresh();
    QCOMPARE(rows->calls.last(), "redraw CARD");

    rows->calls.clear();
    rows->raiseEvent(53); // the list itself
    QVERIFY(rows->calls.isEmpty());

    card->getAttrib()->setProperVar("");
    card->raiseEvent(53);
    QVERIFY(rows->calls.isEmpty());
    // An action makes the difference, even an empty one: the same raise without it just left the
    // list uncalled.
    card->raiseEvent(53, {}, [] {}); // as buttons do
    QCOMPARE(rows->calls, QStringList{" 53 -1"});
}

void tst_CAtomEvents::removalInItsOwnEvent_data()
{
    QTest::addColumn<QString>("what");
    QTest::addColumn<int>("gone");
    QTest::newRow("itself") << "itself" << 1;
    QTest::newRow("its neighbour") << "neighbour" << 1;
    // Only cards are counted, so removing the list leaves the count at 0, while losing the form
    // takes both cards and gives 2.
    QTest::newRow("the list that holds it") << "list" << 0;
    QTest::newRow("its form") << "form" << 2;
    QTest::newRow("all of them") << "all" << 2;
}

void tst_CAtomEvents::removalInItsOwnEvent()
{
    QFETCH(QString, what);
    QFETCH(int, gone);
    TestForm form;
    auto *rows = form.add<Rows>(RowsDescription("ROWS"));
    auto *card = form.add<Card>(CardDescription("CARD"));
    auto *neighbour = form.add<Card>(CardDescription("NEIGHBOUR", {20, 100, 200, 60}));
    card->setReceiveAtom(neighbour);
    neighbour->setAtomtoPatchOccur(rows);
    AtomList *page = form.document->getFirstView()->getAtomList();

    Card::gone = 0;
    // The order matters for "all": page comes from the document, so the document goes last, after
    // the calls through page.
    card->onClick = [&] {
        if (what == "itself" || what == "all") {
            page->remove(card);
            QVERIFY(!form.document->getAtomByVaName("CARD"));
        }
        if (what == "neighbour" || what == "all") {
            page->remove(neighbour);
            QVERIFY(!form.document->getAtomByVaName("NEIGHBOUR"));
            // In the "all" case the card was removed a moment ago and is still asked here, so a
            // removal has to keep the object alive while its event runs.
            QVERIFY(!card->getReceiveAtom());
        }
        if (what == "list" || what == "all")
            page->remove(rows);
        if (what == "list")
            QVERIFY(!neighbour->getScrollAtom());
        if (what == "form" || what == "all")
            form.document.reset();
    };
    form.bench.tap(card->getAtomView());
    form.bench.step();
    QCOMPARE(Card::gone, gone);
    // The card stood at {20, 20} with a size of 200 by 60, so {30, 30} would have hit it. The tap
    // goes to the screen, which outlasts the document, and must find nothing left to call.
    form.bench.tap(&form.bench.screen(), {30, 30}); // where its view was
    form.bench.step(1);
}

void tst_CAtomEvents::removalWhileThePageIsWalked()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    auto *neighbour = form.add<Card>(CardDescription("NEIGHBOUR", {20, 100, 200, 60}));
    card->onClick = [&] {
        // The neighbour goes while the document is still asking its widgets, so that walk can't
        // rely on a list that stays the same.
        form.document->getFirstView()->getAtomList()->remove(neighbour);
        QVERIFY(!form.document->getAtomByVaName("NEIGHBOUR"));
        QCOMPARE(form.document->getOrderAtom()->getCount(), 1);
    };
    Card::gone = 0;
    const plat::Finger touch{.at = card->getAtomView()->map({50, 30}, nullptr)};
    QVERIFY(form.document->hitTestEnded({touch})); // the page asks one widget after the other
    form.bench.step();
    QCOMPARE(Card::gone, 1);
}

void tst_CAtomEvents::callsThatComeTooLate()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    QPointer<plat::View> view = card->getAtomView();
    card->courseStudyVisible(false); // starts an animation a little later
    plat::Screen::press(view->map({10, 10}, nullptr));
    form.document->getFirstView()->getAtomList()->remove(card);
    // The view must still exist right after the removal. The delayed animation, the redraw and the
    // unfinished press come due in the steps below, when the card has already left the page.
    view->redraw();
    form.bench.step(1); // the long press would begin
    plat::Screen::release();
    form.bench.step(1);
    QVERIFY(!view);
}

void tst_CAtomEvents::ripple()
{
    TestForm form;
    CardDescription written("CARD");
    written.attrib.effectStyle = 1;
    auto *card = form.add<Card>(written);
    const auto touch = plat::Finger{.at = card->getAtomView()->map({50, 30}, nullptr)};
    const size_t before = card->getAtomView()->views().size();
    card->clickEffect(touch, card->getAtomView());
    QCOMPARE(card->getAtomView()->views().size(), before + 1);
    QCOMPARE(card->getAtomView()->views().back()->state().position, QPointF(50, 30));
    // The first step outlasts the effect; the second gives the removal of its view a turn.
    form.bench.step(1.1);
    form.bench.step();
    QCOMPARE(card->getAtomView()->views().size(), before);
}

static const TestCase s_case = testCase<tst_CAtomEvents>();
#include "tst_CAtomEvents.moc"
