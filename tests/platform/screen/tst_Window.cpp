/*
 * Works on the real window: it reads back its pixels and sends mouse, wheel and key events through
 * Qt, so both the way to a View and the way to a widget inside a HostView are covered. Before each
 * test init() makes a new Bench, opens the window and sets it to 390 by 844, where one unit of the
 * screen is one pixel. Clock::step(0) brings changes to the window without letting time pass. The
 * window and the root screen outlive a single test, so what a test changes there has to be put
 * back.
 */
#include "platform/controls/TextBox.h"
#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Turn.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Window.h"
#include "platform/view/HostView.h"
#include "platform/view/ViewData.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QApplication>
#include <QDir>
#include <QLineEdit>
#include <QPushButton>
#include <QRandomGenerator>
#include <QScreen>
#include <QTest>
#include <QTimer>
#include <QWheelEvent>

using plat::Bench;
using plat::Calls;
using plat::Clock;
using plat::Device;
using plat::HostView;
using plat::Key;
using plat::Screen;
using plat::TextBox;
using plat::Turn;
using plat::View;
using plat::Window;

namespace {

// A small keypad: two buttons side by side.
class Keypad : public QWidget
{
public:
    // The buttons are members as well as children. They are destroyed before the QWidget base and
    // leave its list of children by then, so nothing is deleted twice.
    Keypad()
    {
        resize(200, 100);
        left.setGeometry(0, 0, 100, 100);
        right.setGeometry(100, 0, 100, 100);
    }
    QPushButton left{"left", this}, right{"right", this};
};

// Lies below the thing under test and counts the back keys that were not used up above it.
struct BackCounter : View, plat::BackKeyTaker
{
    void backKeyPressed() override { ++backs; }
    int backs = 0;
};

// Keeps all keys for itself, as a web page does while somebody types in it.
class Typed : public QWidget
{
public:
    Typed()
    {
        setFocusPolicy(Qt::StrongFocus);
        setAttribute(Qt::WA_InputMethodEnabled);
    }

protected:
    // Accepting the event keeps Qt from handing the key on to the parent widgets.
    void keyPressEvent(QKeyEvent *event) override { event->accept(); }
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override
    {
        return query == Qt::ImEnabled ? QVariant(true) : QWidget::inputMethodQuery(query);
    }
};

QImage pixels()
{
    return QApplication::primaryScreen()->grabWindow(Window::current()->winId()).toImage();
}

void turnWheel(QPoint at, int by)
{
    // Finds the widget that really lies there, which may be an editor and not the canvas. The
    // point must have a child widget below it, as the result is used unchecked.
    QWidget *canvas = Window::current()->childAt(at);
    QWheelEvent event(canvas->mapFrom(Window::current(), at), at, {}, {0, by}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(canvas, &event);
}

// Pixels that differ so much that somebody could see it.
int differences(const QImage &a, const QImage &b)
{
    int count = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) {
            const QRgb p = a.pixel(x, y), q = b.pixel(x, y);
            // Adds up the three colours: 8 off in each makes 24 and is not counted, 9 in each
            // makes 27 and is. Both images must have the same size.
            count += qAbs(qRed(p) - qRed(q)) + qAbs(qGreen(p) - qGreen(q)) + qAbs(qBlue(p) - qBlue(q)) > 24;
        }
    return count;
}

} // namespace

// The real window, and the widgets that lie below its canvas.
class tst_Window : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup() { m_pBench.reset(); }

    void partsThatChangedArePaintedAsTheWhole_data();
    void partsThatChangedArePaintedAsTheWhole();
    void aLateFirstFrameLeavesNothingBehind();
    void theScreenEndsWithTheLastPixel();
    void aClickReachesTheViewThatShowsThere();
    void escapeIsTheBackKey();
    void escapeEndsTypingInAPage();
    void alertTakesTheKeysFromAPage();
    void keysAnswerAnAlert_data();
    void keysAnswerAnAlert();
    void theLastSyllableComesOnce();
    void aTurnedWidgetIsTouchedWhereItShows();
    void aCancelledTouchClicksNothing();
    void anEditorLiesWhereItsViewShows();
    void anEditorMayEndItsOwnView();
    void aTurnedDeviceTurnsTheWindow();
    void closingEndsTheAppWithStatus0(); // the last one

private:
    std::unique_ptr<Bench> m_pBench;
};

void tst_Window::init()
{
    m_pBench = std::make_unique<Bench>();
    // One of the tests gives views on the screen a random perspective, which would otherwise stay
    // for the next one.
    Screen::root().setPerspective(0); // the root outlives the bench
    Screen::open();
    Window::current()->resize(390, 844);
    // Key events need an active window, so nothing may start before it is.
    QVERIFY(QTest::qWaitForWindowActive(Window::current()));
}

void tst_Window::partsThatChangedArePaintedAsTheWhole_data()
{
    QTest::addColumn<int>("seed");
    QTest::newRow("a shadow moves from one pixel to the next") << 3;
    QTest::newRow("all kinds of changes") << 7;
    QTest::newRow("a mask and a shadow in perspective") << 15;
    QTest::newRow("a picture reaches into the next pixel") << 158;
}

void tst_Window::partsThatChangedArePaintedAsTheWhole()
{
    QFETCH(int, seed);
    // A fixed seed gives the same changes in every run. Adding, dropping or moving a call that
    // draws a number changes what each seed does, and the rows would no longer hit the cases they
    // are named for.
    QRandomGenerator random(seed);
    const auto number = [&](double least, double most) { return least + random.bounded(most - least); };
    std::vector<View *> views;
    for (int i = 0; i < 16; ++i) {
        // Makes four groups of four: with i = 5 the rest is 1, so the parent is views[4]. Views 0,
        // 4, 8 and 12 lie on the screen itself.
        View *parent = i % 4 ? views[i - i % 4] : &m_pBench->screen();
        View *view = parent->add<View>(QRectF(number(0, 200), number(0, i % 4 ? 100 : 600), 120, 90));
        view->setBackground(QColor::fromHsv(i * 22, 200, 220));
        views.push_back(view);
    }
    for (int step = 0; step < 300; ++step) {
        View *view = views[random.bounded(int(views.size()))];
        switch (random.bounded(12)) {
        case 0:
            view->setFrame({number(0, 300), number(0, 300), number(20, 200), number(20, 200)});
            break;
        case 1:
            view->setPose({.scaleX = number(0.5, 1.5), .turnY = number(0, 1), .turnZ = number(0, 6)});
            break;
        case 2:
            // Goes beyond 1 on purpose of range: values above full opacity come up too.
            view->setAlpha(number(0, 1.5));
            break;
        case 3:
            view->setHidden(!view->isHidden());
            break;
        case 4:
            view->setClips(random.bounded(2));
            view->setCorner(random.bounded(2) * 20);
            break;
        case 5:
            view->setShadow(random.bounded(2) * 0.5, {4, 8}, 4);
            break;
        case 6:
            view->toFront();
            break;
        case 7:
            view->setDepth(random.bounded(3));
            break;
        case 8:
            view->parentView()->setPerspective(random.bounded(2) * 900);
            break;
        case 9:
            // Lasts 0.02 to 0.2 while a step takes less than 0.03, so most checks meet animations
            // halfway.
            view->animate("turn", {.key = Key::TurnZ, .from = 0, .to = 2, .duration = number(0.02, 0.2)});
            break;
        case 10:
            plat::animate({.duration = 0.1}, [&] { view->setFrame({number(0, 300), number(0, 300), 90, 90}); });
            break;
        case 11: {
            auto mask = std::make_unique<View>(QRectF(10, 10, 60, 60));
            mask->setBackground(Qt::white);
            // Passing null takes an earlier mask away again.
            view->setMask(random.bounded(2) ? std::move(mask) : nullptr);
            break;
        }
        }
        if (random.bounded(2))
            continue; // several changes meet in one frame
        Clock::step(number(0, 0.03));
        Screen::update(); // paints what has moved meanwhile; a further step would move it on
        const QImage inParts = pixels();
        // Throws away the pictures and shadows kept for each view, so that the next paint has to
        // make them anew.
        for (View *each : views)
            each->data().picture = each->data().shadow = {};
        Window::current()->repaintLater(m_pBench->screen().bounds());
        // Delivers the repaint without moving the clock, so both images show the same moment.
        QApplication::processEvents();
        const int wrong = differences(inParts, pixels());
        const int most = 5; // the edge of a turned picture may differ in single pixels
        if (wrong > most) {
            // Both images are kept for a look, since the number of pixels alone does not show what
            // went wrong.
            inParts.save(QDir::temp().filePath("tst_Window-parts.png"));
            pixels().save(QDir::temp().filePath("tst_Window-whole.png"));
        }
        QVERIFY2(wrong <= most, qPrintable(QString("%1 pixels after step %2").arg(wrong).arg(step)));
    }
}

void tst_Window::aLateFirstFrameLeavesNothingBehind()
{
    View *bar = m_pBench->screen().add<View>(QRectF(0, 0, 390, 100));
    bar->setBackground(Qt::black);
    {
        const Turn turn;
        bar->animate("slide", {.key = Key::Move, .from = QPointF(), .to = QPointF(0, 300), .duration = 0.2});
    }
    // The animation has begun but no time has passed, so the bar still stands at the top.
    QCOMPARE(pixels().pixelColor(100, 20), QColor(Qt::black));
    // Half of the animation goes by without a frame. The next one finds the bar further down and
    // must also clear the place where it stood, though none in between was painted.
    Clock::sleep(0.1); // as a save does
    Clock::step(0.001);
    QCOMPARE(pixels().pixelColor(100, 20), QColor(Qt::white));
}

void tst_Window::theScreenEndsWithTheLastPixel()
{
    struct Bar : View
    {
        using View::View;
        void paint(QPainter &painter) override { painter.fillRect(bounds(), Qt::black); }
    };
    // 388 / 390 and 840 / 844 differ slightly, so one scale cannot fit both sides exactly. The bar
    // at the end of the screen must still reach the last row, 839.
    Window::current()->resize(388, 840); // not quite the shape of the screen
    auto *bar = m_pBench->screen().add<Bar>(QRectF(0, 800, 390, 44));
    Clock::step(0);
    QCOMPARE(pixels().pixelColor(100, 839), QColor(Qt::black));
    // Moved just past the end of the screen, the bar must leave no trace in that last row.
    bar->setFrame({0, 844, 390, 44});
    Clock::step(0);
    bar->remove();
    Clock::step(0);
    QCOMPARE(pixels().pixelColor(100, 839), QColor(Qt::white));
}

void tst_Window::aClickReachesTheViewThatShowsThere()
{
    struct Pad : View
    {
        using View::View;
        QPointF at, by;
        int taps = 0;
        void touchEnded(const plat::Fingers &fingers) override
        {
            // Keeps the place in the view's own units, so the test sees how the window's pixels
            // were converted.
            at = fingers.first().in(this);
            taps = fingers.first().taps;
        }
        void wheelTurned(QPointF, QPointF way, bool zooms) override { by = zooms ? QPointF() : way; }
    };
    auto *pad = m_pBench->screen().add<Pad>(QRectF(100, 200, 100, 100));
    Clock::step(0);
    Window::current()->resize(195, 422); // half as large
    QTest::mouseClick(Window::current()->windowHandle(), Qt::LeftButton, {}, {60, 110});
    // At half size the pixel (60, 110) is (120, 220) on the screen, and the pad begins at (100,
    // 200).
    QCOMPARE(pad->at, QPointF(20, 20));
    // Keeps the click before from counting towards the double click, which has to come out as 2.
    Clock::step(1);
    QTest::mouseDClick(Window::current()->windowHandle(), Qt::LeftButton, {}, {60, 110});
    QCOMPARE(pad->taps, 2);

    turnWheel({60, 110}, 120);
    QCOMPARE(pad->by, QPointF(0, 60));
    pad->add<HostView>(new QLineEdit)->setFrame(pad->bounds()); // has nothing to scroll
    Clock::step(0);
    // The wheel now turns over the editor that covers the pad. As the editor has no use for it,
    // the turn must go on to the view below, this time with the other sign.
    turnWheel({60, 110}, -120);
    QCOMPARE(pad->by, QPointF(0, -60));
}

void tst_Window::escapeIsTheBackKey()
{
    const auto *below = m_pBench->screen().add<BackCounter>();
    auto *box = m_pBench->screen().add<TextBox>(QRectF(10, 10, 200, 40));
    QVERIFY(box->focus());
    // The first Escape is used up by ending the typing. Only the second, with no box in focus,
    // goes to the view as the back key.
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Escape);
    QVERIFY(!TextBox::focused());
    QCOMPARE(below->backs, 0);
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Escape);
    QCOMPARE(below->backs, 1);
}

void tst_Window::escapeEndsTypingInAPage()
{
    const auto *below = m_pBench->screen().add<BackCounter>();
    auto *page = new Typed;
    auto *host = m_pBench->screen().add<HostView>(page);
    host->setFrame({10, 10, 200, 100});
    host->takesKeys = true;
    Clock::step(0);
    page->setFocus();
    QVERIFY(page->hasFocus());
    // The page accepts every key it gets, so Escape has to be caught before it arrives there;
    // otherwise nobody could leave the page by key.
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Escape);
    QVERIFY(!page->hasFocus());
    QCOMPARE(below->backs, 0);
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Escape);
    QCOMPARE(below->backs, 1);
}

void tst_Window::alertTakesTheKeysFromAPage()
{
    auto *page = new Typed;
    auto *host = m_pBench->screen().add<HostView>(page);
    host->setFrame({10, 10, 200, 100});
    host->takesKeys = true;
    Clock::step(0);
    page->setFocus();
    int answer = -1;
    plat::show(
        {.buttons = {plat::Bundle::text("OK")}, .answered = [&](int button, const QString &) { answer = button; }});
    Clock::step(0.5);
    // The page had the focus and would swallow this key. The alert can be answered only if it took
    // the focus when it was shown.
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Return);
    Clock::step(0.5);
    QCOMPARE(answer, 0);
}

void tst_Window::keysAnswerAnAlert_data()
{
    QTest::addColumn<QStringList>("buttons");
    QTest::addColumn<bool>("asksText");
    QTest::addColumn<QList<int>>("answers"); // to return and to escape
    QTest::newRow("the only button") << QStringList{"OK"} << false << QList{0, 0};
    // Return must not choose between two buttons, hence -1, while Escape takes No, the second one.
    QTest::newRow("a question waits") << QStringList{"Yes", "No"} << false << QList{-1, 1};
    // With a text box Return takes the button that is not Cancel, wherever it stands; the row
    // below has them the other way round.
    QTest::newRow("out of its text box") << QStringList{"Cancel", "Save"} << true << QList{1, 0};
    QTest::newRow("out of its text box, Cancel last") << QStringList{"OK", "Cancel"} << true << QList{0, 1};
    QTest::newRow("no key chooses") << QStringList{"Red", "Green"} << false << QList{-1, -1};
}

void tst_Window::keysAnswerAnAlert()
{
    QFETCH(QStringList, buttons);
    QFETCH(bool, asksText);
    for (QString &title : buttons)
        title = plat::Bundle::text(title);
    const auto *below = m_pBench->screen().add<BackCounter>();
    QList<int> answers;
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape}) {
        // Stays -1 if the key answers nothing. Such an alert is still there in the next round,
        // below the new one.
        answers << -1;
        plat::show({.buttons = buttons, .asksText = asksText, .answered = [&](int button, const QString &) {
                        answers.last() = button;
                    }});
        Clock::step(0.5);
        QTest::keyClick(Window::current()->windowHandle(), key);
        Clock::step(0.5);
    }
    QTEST(answers, "answers");
    // Escape must not get past an alert, not even where it chooses no button.
    QCOMPARE(below->backs, 0);
}

void tst_Window::theLastSyllableComesOnce()
{
    const auto send = [](const QString &composed, const QString &letters) {
        QInputMethodEvent event(composed, {});
        event.setCommitString(letters);
        QApplication::sendEvent(QApplication::focusWidget(), &event);
    };
    auto *name = m_pBench->screen().add<TextBox>(QRectF(10, 10, 200, 40));
    auto *city = m_pBench->screen().add<TextBox>(QRectF(10, 60, 200, 40));
    QVERIFY(name->focus());
    // The second syllable is still being composed, only the first is final.
    send("지", "민");
    // Leaving the box makes the open syllable final there.
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Tab);
    QCOMPARE(TextBox::focused(), city);
    // The same syllable arrives once more, now in the box that has the focus. It must be dropped,
    // as the first box already has it.
    send({}, "지"); // the input method has heard of the end only now
    QCOMPARE(name->text(), "민지");
    QCOMPARE(city->text(), "");
    // Only the late repeat is to be dropped. Composed again in this box, the same syllable counts
    // each time.
    for (int i = 0; i < 2; ++i) { // typed anew
        send("지", {});
        send({}, "지");
    }
    QCOMPARE(city->text(), "지지");
}

void tst_Window::aTurnedWidgetIsTouchedWhereItShows()
{
    auto *keypad = new Keypad;
    auto *host = m_pBench->screen().add<HostView>(keypad);
    host->setPose({.turnZ = M_PI / 2}); // the left button is the upper one now
    // The keypad is 200 by 100, and after a quarter turn it fills these 100 by 200. Left then
    // shows at y = 100 to 200 and right at 200 to 300, so the clicks at 120 and 280 hit one each.
    host->setFrame({100, 100, 100, 200});
    QStringList clicked;
    connect(&keypad->left, &QPushButton::clicked, this, [&] { clicked << "left"; });
    connect(&keypad->right, &QPushButton::clicked, this, [&] { clicked << "right"; });
    Clock::step(0);
    QTest::mouseClick(Window::current()->windowHandle(), Qt::LeftButton, {}, {150, 120});
    QTest::mouseClick(Window::current()->windowHandle(), Qt::LeftButton, {}, {150, 280});
    QCOMPARE(clicked, QStringList({"left", "right"}));

    // Covers just the upper half. The next click there must not reach the widget below, and the
    // count stays at 2.
    View *cover = m_pBench->screen().add<View>(QRectF(100, 100, 100, 100));
    cover->setBackground(Qt::red);
    Clock::step(0);
    QTest::mouseClick(Window::current()->windowHandle(), Qt::LeftButton, {}, {150, 120});
    QCOMPARE(clicked.size(), 2);
    QCOMPARE(pixels().pixelColor(150, 150), QColor(Qt::red));
    QVERIFY(pixels().pixelColor(150, 250) != QColor(Qt::white)); // the other button still shows
}

void tst_Window::aCancelledTouchClicksNothing()
{
    auto *keypad = new Keypad;
    auto *host = m_pBench->screen().add<HostView>(keypad);
    int clicks = 0;
    connect(&keypad->left, &QPushButton::clicked, this, [&] { ++clicks; });
    // Goes in through Screen and not as a mouse click, because the touch has to be cancelled
    // halfway. The button must come up again without a click.
    Screen::press(host->map({50, 50}, nullptr));
    QVERIFY(keypad->left.isDown());
    Screen::cancel();
    QVERIFY(!keypad->left.isDown());
    QCOMPARE(clicks, 0);
}

void tst_Window::anEditorLiesWhereItsViewShows()
{
    View *page = m_pBench->screen().add<View>(QRectF(0, 100, 390, 400));
    page->setClips(true);
    auto *editor = new QLineEdit;
    auto *host = page->add<HostView>(editor);
    host->setFrame({20, 30, 200, 40});
    Clock::step(0);
    // The page begins at y = 100 and the editor 30 below, so it shows at 130 to 170 and this point
    // is inside.
    QTest::mouseClick(Window::current()->windowHandle(), Qt::LeftButton, {}, {60, 150});
    QCOMPARE(QApplication::focusWidget(), editor);
    for (const char letter : {'a', 'b', 'c'})
        QTest::keyClick(Window::current()->windowHandle(), letter);
    QCOMPARE(editor->text(), "abc");

    // Input methods open their lists there.
    page->setBounds({0, 10, 390, 400});
    Clock::step(0);
    // The widget itself has to move along, not just its picture: 100 + 30 - 10 = 120.
    QCOMPARE(editor->mapTo(Window::current(), QPoint()), QPoint(20, 120));
    QCOMPARE(editor->size(), QSize(200, 40));
    // The editor ends at 70 within the page, which now shows only what lies from 100 on and clips
    // the rest. A widget left visible there could still be clicked.
    page->setBounds({0, 100, 390, 400}); // scrolled away
    Clock::step(0);
    QVERIFY(!editor->isVisible());
}

void tst_Window::anEditorMayEndItsOwnView()
{
    const QPointer<QLineEdit> editor = new QLineEdit;
    const QPointer<View> host = m_pBench->screen().add<HostView>(editor);
    // Runs inside the editor's own key handler, so the editor may not be deleted before that has
    // returned.
    connect(editor, &QLineEdit::returnPressed, this, [&] {
        const Turn turn;
        host->remove();
    });
    Clock::step(0);
    editor->setFocus();
    QTest::keyClick(Window::current()->windowHandle(), Qt::Key_Return);
    QVERIFY(!host);
    // Qt carries out a deferred deletion only when an event loop gets to it, and none runs here,
    // so the test asks for it. Until then the widget has outlived its view.
    QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QVERIFY(!editor);
}

void tst_Window::aTurnedDeviceTurnsTheWindow()
{
    Window::current()->resize(195, 422);
    Device::current().landscape = true;
    Device::changed();
    // The window keeps its half size and only swaps its sides, while the screen has 844 by 390
    // units whatever size the window has.
    QCOMPARE(Window::current()->size(), QSize(422, 195));
    QCOMPARE(m_pBench->screen().bounds().size(), QSizeF(844, 390));
}

void tst_Window::closingEndsTheAppWithStatus0()
{
    Calls calls;
    int ends = 0;
    calls.hear("appEnds", [&](const QVariantMap &) { ++ends; });
    // Waits for exec() to run, as closing has to end a running event loop. The "appEnds" call must
    // then come exactly once.
    QTimer::singleShot(0, Window::current(), &QWidget::close);
    QCOMPARE(QApplication::exec(), 0);
    QCOMPARE(ends, 1);
}

static const TestCase s_case = testCase<tst_Window>();

#include "tst_Window.moc"
