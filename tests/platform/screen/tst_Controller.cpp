/*
 * Presents, dismisses and replaces screens, and compares what each of them is told. Every Page
 * writes its calls into one list of the test class, and taken() empties that list into a string,
 * so a comparison covers just what came since the last one. An animated change tells "will" at
 * once and "did" when the slide ends, after about 0.3; one without animation tells both within the
 * call. The later tests put text boxes, private screens, messages and alerts on top of such
 * changes.
 */
#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Toast.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QTest>

namespace {

// Writes down what it is told: +a shows, A has shown, -a hides, a! has hidden.
class Page : public plat::Controller, public plat::BackKeyTaker
{
public:
    // Keeps a reference to the list, which therefore has to outlive the page; the destructor still
    // writes to it.
    Page(QString name, QStringList &heard) : m_strName(std::move(name)), m_heard(heard) {}
    // Lets a test see at which point a page is freed, not only that it is.
    ~Page() override { m_heard << "~" + m_strName; }
    void viewLoaded() override
    {
        m_heard << "load " + m_strName;
        if (onLoad)
            onLoad(*this);
    }
    void willShow() override
    {
        m_heard << "+" + m_strName;
        // Empties the hook before it runs. It then works once only, even if it dismisses the page
        // and so sets off further calls.
        if (onWillShow)
            std::exchange(onWillShow, {})(*this);
    }
    void didShow() override
    {
        // The name in capitals means that the page has shown, so "b" becomes "B".
        m_heard << m_strName.toUpper();
        if (onDidShow)
            std::exchange(onDidShow, {})(*this);
    }
    void willHide() override { m_heard << "-" + m_strName; }
    void didHide() override { m_heard << m_strName + "!"; }
    void resized() override { m_heard << "size " + m_strName; }
    void backKeyPressed() override { m_heard << "back " + m_strName; }
    int orientations() const override { return ways; }
    bool isPrivate() const override { return isForPasswords; }

    // A mask of the ways in which the page may stand, handed out by orientations(). Tests set it
    // before the page is shown.
    int ways = Portrait;
    bool isForPasswords = false;
    std::function<void(Page &)> onLoad, onWillShow, onDidShow;

private:
    QString m_strName;
    QStringList &m_heard;
};

} // namespace

// Screens above each other: what each is told, in which order, and that none is touched or freed too early.
class tst_Controller : public QObject
{
    Q_OBJECT

private slots:
    // QTest runs this after each test function. The list belongs to the object that all tests
    // share, so leftovers would show up in the next one.
    void cleanup() { heard.clear(); }
    void tellsInOrder();
    void slidesInAndOut();
    void dismissesAllAbove();
    void dismissesItselfFromItsOwnButton();
    void dismissesItselfWhileItComes_data();
    void dismissesItselfWhileItComes();
    void nextChangeEndsTheRunningOne();
    void newRoot();
    void screenGoneFromBelow();
    void takesTheDevicesSize();
    void viewInsideAnotherScreen();
    void coveredScreenTakesNoKeys();
    void onlyAPrivateScreenOpensMoreOverItself();
    void noTextIsAskedOverAPrivateScreen();
    void messagesOfAppsOutliveTheirScreens();
    void anAlertIsAnsweredAsAScreenSlidesAway();

private:
    QStringList heard;
    std::shared_ptr<Page> page(const QString &name) { return std::make_shared<Page>(name, heard); }
    // Returns the calls so far and leaves the list empty, so calling it without using the result
    // just forgets them.
    QString taken() { return std::exchange(heard, {}).join(' '); }
};

void tst_Controller::tellsInOrder()
{
    plat::Bench bench;
    const auto a = page("a"), b = page("b");
    plat::Controller::setRoot(a);
    QCOMPARE(taken(), "load a +a A");
    a->present(b, true, [&] { heard << "done"; });
    QCOMPARE(taken(), "-a load b +b");
    // b counts as the top one as soon as it starts to come, not when it has arrived.
    QCOMPARE(plat::Controller::top(), b.get());
    bench.step(0.29);
    QCOMPARE(taken(), "");
    // Makes 0.31 in all. At 0.29 nothing had been told yet, so the slide ends between the two.
    bench.step(0.02);
    QCOMPARE(taken(), "a! B done");
    QCOMPARE(a->presented(), b.get());
    QCOMPARE(b->presenter(), a.get());
    b->dismiss(true, [&] { heard << "done"; });
    QCOMPARE(taken(), "-b +a");
    bench.step(0.31);
    QCOMPARE(taken(), "b! A done");
    QCOMPARE(plat::Controller::top(), a.get());
    a->present(b, false, [&] { heard << "done"; });
    // There is no "load b" this time: the test still holds b, and b has kept its view.
    QCOMPARE(taken(), "-a +b a! B done");
}

void tst_Controller::slidesInAndOut()
{
    plat::Bench bench;
    const auto a = page("a"), b = page("b");
    plat::Controller::setRoot(a);
    int taps = 0;
    // Asking for the view loads b before it is presented. The button fills the screen, so any
    // touch that gets through is counted.
    auto *button = b->view()->add<plat::Button>(QRectF(0, 0, 390, 844), "b");
    button->onTap = [&](plat::Button &) { ++taps; };
    b->view()->setBackground(Qt::blue);
    a->present(b, true);
    bench.step(0.01);
    QCOMPARE(bench.pixel(10, 10), QColor(Qt::white));
    bench.step(0.15);
    // After 0.16 the bottom of the screen is blue, while at 0.01 the top was still white: b comes
    // up from below.
    QCOMPARE(bench.pixel(10, 830), QColor(Qt::blue));
    // Pressed where the button is already to be seen, so only the running slide can keep the tap
    // from it.
    plat::Screen::press({200, 830});
    plat::Screen::release();
    QCOMPARE(taps, 0); // not while it moves
    bench.step(0.2);
    QCOMPARE(bench.pixel(10, 10), QColor(Qt::blue));
    bench.tap(button);
    QCOMPARE(taps, 1);
    b->dismiss(true);
    bench.step(0.29);
    // Near the end of the way out b has left the top, though it is still on the screen.
    QCOMPARE(bench.pixel(10, 10), QColor(Qt::white));
    // Pressed while b is still leaving.
    plat::pressBackKey();
    QVERIFY(!heard.contains("back a")); // a would close too
    bench.step(0.1);
    QCOMPARE(bench.screen().views().size(), 1u);
}

void tst_Controller::dismissesAllAbove()
{
    plat::Bench bench;
    const auto a = page("a");
    plat::Controller::setRoot(a);
    taken();
    a->present(page("b"), false);
    // a already presents b, so c goes above b and does not replace it. That is why b, and not a,
    // is told to hide.
    a->present(page("c"), false); // on top of b
    QCOMPARE(taken(), "-a load b +b a! B -b load c +c b! C");
    a->dismiss(false);
    // b goes too but hears nothing, as it was already hidden under c. Only the screen that showed
    // is told.
    QCOMPARE(taken(), "-c +a c! A");
    bench.step();
    // The stack held the last references to b and c, yet they are freed only in the next step, not
    // inside dismiss().
    QCOMPARE(taken(), "~b ~c");
    // With nothing above a there is no screen to tell, but the caller still gets its "done".
    a->dismiss(false, [&] { heard << "done"; });
    QCOMPARE(taken(), "done");
}

void tst_Controller::dismissesItselfFromItsOwnButton()
{
    plat::Bench bench;
    const auto a = page("a");
    plat::Controller::setRoot(a);
    for (const bool animated : {true, false}) {
        auto b = page("b");
        auto *button = b->view()->add<plat::Button>(QRectF(0, 0, 390, 844), "Close");
        // Captures a plain pointer. A shared one, kept in a button that the screen's own view
        // owns, would hold the screen forever.
        button->onTap = [this, animated, screen = b.get()](plat::Button &) {
            screen->dismiss(animated);
            screen->dismiss(animated); // a second time does no harm
            // Reads the screen after it was dismissed in its own handler. It must still be there,
            // and "~b" may come only later.
            heard << (screen->isLoaded() ? "alive" : "gone");
        };
        a->present(std::move(b), false);
        taken();
        bench.tap(button);
        bench.step(1);
        QCOMPARE(taken(), animated ? "-b +a b! A alive ~b" : "-b +a b! A alive ~b");
    }
}

void tst_Controller::dismissesItselfWhileItComes_data()
{
    QTest::addColumn<int>("when");
    QTest::addColumn<bool>("animated");
    for (const bool animated : {true, false}) {
        // The number picks the hook that dismisses: 0 while loading, 1 before showing, 2 after it.
        // Each is tried with and without animation.
        QTest::addRow("loading %d", animated) << 0 << animated;
        QTest::addRow("will show %d", animated) << 1 << animated;
        QTest::addRow("has shown %d", animated) << 2 << animated;
    }
}

void tst_Controller::dismissesItselfWhileItComes()
{
    QFETCH(int, when);
    QFETCH(bool, animated);
    plat::Bench bench;
    const auto a = page("a");
    plat::Controller::setRoot(a);
    auto b = page("b");
    const auto leave = [&](Page &page) { page.dismiss(animated); };
    (when == 0 ? b->onLoad : when == 1 ? b->onWillShow : b->onDidShow) = leave;
    int done = 0;
    a->present(std::move(b), animated, [&] { ++done; });
    // Long enough for a slide in and a slide out one after the other.
    bench.step(2);
    // The completion of present() is owed once, even though the screen left before or just as it
    // arrived.
    QCOMPARE(done, 1);
    QCOMPARE(plat::Controller::top(), a.get());
    QCOMPARE(bench.screen().views().size(), 1u);
    QVERIFY(!a->view()->isHidden());
    QCOMPARE(heard.last(), "~b");
    // Setting the root wrote "load a", "+a" and "A" at 0 to 2, so the search from 3 finds only a
    // second "A".
    QVERIFY(heard.indexOf("A", 3) > 0); // a knows that it shows again
}

void tst_Controller::nextChangeEndsTheRunningOne()
{
    plat::Bench bench;
    const auto a = page("a"), b = page("b"), c = page("c");
    plat::Controller::setRoot(a);
    a->present(b, true);
    taken();
    b->present(c, true);
    // The slide of b is finished on the spot, with "a! B", before b is told to hide for c. So no
    // screen is asked to hide before it has heard that it shows.
    QCOMPARE(taken(), "a! B -b load c +c");
    a->dismiss(true);
    QCOMPARE(taken(), "b! C -c +a");
    bench.step(1);
    // b was hidden when c had come, so it hears nothing more, and only the view of a is left.
    QCOMPARE(taken(), "c! A");
    QCOMPARE(bench.screen().views().size(), 1u);
}

void tst_Controller::newRoot()
{
    plat::Bench bench;
    auto a = page("a");
    plat::Controller::setRoot(a);
    a->present(page("b"), false);
    // From here on the stack alone holds a and b, so their end shows in the list.
    a.reset();
    plat::show({.title = "Stays"});
    taken();
    plat::Controller::setRoot(page("c"));
    bench.step(1);
    // Only b was showing, so a is not told to hide. Both are freed after c has shown.
    QCOMPARE(taken(), "-b b! load c +c C ~b ~a");
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::Controller::top(), plat::Controller::root());
}

void tst_Controller::screenGoneFromBelow()
{
    plat::Bench bench;
    const auto a = page("a"), gone = page("gone"), b = page("b");
    plat::Controller::setRoot(a);
    a->present(gone, false);
    gone->dismiss(false);
    // "gone" has left the stack, though the test still holds it. What it presents lands on a, the
    // screen that was below it.
    gone->present(b, false); // a late answer
    QCOMPARE(b->presenter(), a.get());
}

void tst_Controller::takesTheDevicesSize()
{
    plat::Bench bench;
    const auto turn = [](bool landscape) {
        plat::Device::current().landscape = landscape;
        plat::Device::changed();
    };
    const auto a = page("a"), b = page("b");
    b->ways = plat::Controller::Portrait | plat::Controller::Landscape;
    plat::Controller::setRoot(a);
    taken();
    turn(true);
    // a stands upright only, so turning the device neither resizes nor tells it.
    QCOMPARE(taken(), "");
    QCOMPARE(a->view()->frame().size(), QSizeF(390, 844));
    a->present(b, false);
    taken();
    // b allows both ways and takes the turned size as it comes, while a below keeps its own.
    QCOMPARE(b->view()->frame().size(), QSizeF(844, 390));
    turn(false);
    // Only the screen on show hears of the new size; the covered a does not.
    QCOMPARE(taken(), "size b");
    b->dismiss(false);
    const auto wide = page("wide");
    wide->ways = plat::Controller::Landscape;
    a->present(wide, true);
    QVERIFY(plat::Device::current().landscape); // the device turns for a screen that has only one way
    QVERIFY(a->view()->isHidden());             // at once: it does not fit any more
    // Comes while the slide in is still running. The device turns back at once for a, and the wide
    // view is hidden without waiting for a slide.
    wide->dismiss(true);
    QVERIFY(!plat::Device::current().landscape);
    QVERIFY(wide->view()->isHidden());
    plat::pressBackKey();
    QVERIFY(!heard.contains("back a")); // a would close too
    bench.step(0.3);
    QVERIFY(!wide->view()->parentView());
}

void tst_Controller::viewInsideAnotherScreen()
{
    plat::Bench bench;
    const auto a = page("a"), b = page("b");
    auto inner = page("inner");
    plat::Controller::setRoot(a);
    a->view()->insert(inner->view());
    QCOMPARE(inner->view()->controller(), inner.get());
    inner->present(b, false);
    // inner is not on the stack itself; only its view sits inside that of a. What it presents goes
    // above the screen around it.
    QCOMPARE(b->presenter(), a.get());
    b->dismiss(false);
    inner->view()->remove();
    // The controller is freed before a step has run since its view was taken out, and that step
    // has to cope with it.
    inner.reset(); // in the same event
    bench.step();
    QVERIFY(a->view()->views().empty());
    const auto other = page("other");
    // This page is never shown, so its view with a child is freed without having been on a screen.
    // Locals go in reverse order, so the bench still stands then.
    other->view()->add<plat::View>(QRectF(0, 0, 10, 10));
}

void tst_Controller::coveredScreenTakesNoKeys()
{
    plat::Bench bench;
    const auto a = page("a"), b = page("b");
    plat::Controller::setRoot(a);
    auto *box = a->view()->add<plat::View>()->add<plat::TextBox>(QRectF(0, 100, 200, 40));
    auto *next = a->view()->add<plat::TextBox>(QRectF(0, 200, 200, 40));
    // When the box loses the focus because b covers it, this hook tries to pass it on to a box
    // that is covered as well. Nothing may have the focus afterwards.
    box->onEnd = [next] { next->focus(); };
    QVERIFY(box->focus());
    a->present(b, true);
    QVERIFY(!box->focus()); // while the other one slides in
    bench.step(1);
    QVERIFY(!plat::TextBox::focused());
    QVERIFY(!box->focus());
    QVERIFY(b->view()->add<plat::TextBox>(QRectF(0, 100, 200, 40))->focus());
    b->dismiss(true);
    // As soon as b starts to leave, the boxes of a may take the focus again.
    QVERIFY(box->focus());
}

void tst_Controller::onlyAPrivateScreenOpensMoreOverItself()
{
    plat::Bench bench;
    const auto a = page("a"), login = page("login"), help = page("help"), trap = page("trap");
    login->isForPasswords = true;
    plat::Controller::setRoot(a);
    a->present(login, true);
    // a lies below the private screen, so its wish is dropped and login stays on top. login itself
    // may open help in the next lines.
    a->present(trap, true);
    QCOMPARE(plat::Controller::top(), login.get());
    login->present(help, true);
    QCOMPARE(plat::Controller::top(), help.get());
    // Closing from below is allowed even with a private screen in between, and once that has gone
    // a may present again.
    a->dismiss(true);
    a->present(trap, true);
    QCOMPARE(plat::Controller::top(), trap.get());
}

// Else an app would get the password that the user types.
void tst_Controller::noTextIsAskedOverAPrivateScreen()
{
    plat::Bench bench;
    const auto a = page("a"), login = page("login");
    login->isForPasswords = true;
    plat::Controller::setRoot(a);
    a->present(login, true);
    auto *password = login->view()->add<plat::TextBox>(QRectF(0, 100, 200, 40));
    QVERIFY(password->focus());
    plat::show({.title = "File name", .buttons = {"OK"}, .asksText = true});
    QVERIFY(!plat::shownAlert());
    // Refusing the alert must not cost the password box its focus.
    QCOMPARE(plat::TextBox::focused(), password);
    // An alert that asks for no text can take nothing that is typed, so this one is shown.
    plat::show({.title = "Done", .buttons = {"OK"}});
    QVERIFY(plat::shownAlert());
}

void tst_Controller::messagesOfAppsOutliveTheirScreens()
{
    plat::Bench bench;
    const auto app = page("app"), form = page("form"), login = page("login");
    login->isForPasswords = true;
    plat::Controller::setRoot(app);
    app->present(form, false);
    plat::toast("Saved", 100, plat::Spot::Middle, {}, {}, *app->view());
    // The toast is the last view on the screen, thus the one in front. A point 15 in from its
    // corner serves to tell whether it shows.
    const QPointF corner = bench.screen().views().back()->frame().topLeft() + QPointF(15, 15);
    // Steps first, so a slide or fade started just before is over. A lightness below 100 means the
    // dark box of the toast, as the pages are white.
    const auto isSeen = [&] {
        bench.step(1);
        return bench.pixel(int(corner.x()), int(corner.y())).lightness() < 100;
    };
    QVERIFY(isSeen());
    form->dismiss(true);
    QVERIFY(isSeen());
    app->present(page("next"), true);
    QVERIFY(isSeen());
    plat::show({.title = "Really?", .buttons = {"Yes"}});
    QVERIFY(!isSeen()); // it must not cover what the user is asked
    plat::answer(0);
    QVERIFY(isSeen());
    app->present(login, true);
    QVERIFY(!isSeen());
    login->present(page("help"), true);
    // help is not private itself, but login still lies on the stack below it, and so the message
    // stays away.
    QVERIFY(!isSeen());
}

void tst_Controller::anAlertIsAnsweredAsAScreenSlidesAway()
{
    plat::Bench bench;
    const auto a = page("a"), b = page("b");
    plat::Controller::setRoot(a);
    a->present(b, false);
    b->dismiss(true);
    plat::show({.title = "Saved", .buttons = {"OK"}});
    // The slide out has about 0.02 left, so the next step of 0.1 carries the press across its end.
    // The release must still count as a tap on the button.
    bench.step(0.28);
    const plat::View *button = buttonIn(&bench.screen(), "OK");
    plat::Screen::press(button->map(button->bounds().center(), nullptr));
    bench.step(0.1);
    plat::Screen::release();
    bench.step(0.1);
    QVERIFY(!plat::shownAlert());
}

static const TestCase s_case = testCase<tst_Controller>();
#include "tst_Controller.moc"
