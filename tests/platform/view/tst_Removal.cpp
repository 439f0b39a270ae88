/*
 * Tries out removal from inside callbacks: a control is used with touches and keys, and one of its
 * handlers removes the control, removes the form or shows an alert while the control is still
 * calling it. kControls holds the makers, useInEveryWay() plays the input, and Handlers hears the
 * calls and does the deed. For each control fromEachHandler() first runs without a deed to learn
 * which calls arrive, then runs again for each call and each deed with a fresh Handlers and Bench.
 * A call heard after the removal ends up in late and fails the test.
 */
#include "platform/controls/Button.h"
#include "platform/controls/Picker.h"
#include "platform/controls/Slider.h"
#include "platform/controls/Switch.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/screen/Alert.h"
#include "platform/scroll/Carousel.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"
#include "platform/scroll/Tiles.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/Pan.h"
#include "platform/touch/Swipe.h"
#include "platform/touch/Tap.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Bench;
using plat::Screen;
using plat::ScrollView;
using plat::View;

namespace {

const QRectF kPlace(20, 100, 300, 300);

// Stands for every handler of a control, and for its owner. The first call of each kind is counted, and one of
// them does the deed.
class Handlers : public plat::TableOwner, public plat::TilesOwner, public plat::CarouselOwner
{
public:
    QStringList heard;
    QString fatal;
    std::function<void()> deed;
    bool isGone = false; // the control is removed: a widget's handlers would have ended with the widget
    QStringList late;

    // isGone is looked at before repeats are dropped, so that a second call of a known kind also
    // counts as late. The call is entered in heard before the deed runs; calls that the deed
    // itself brings about then cannot start it again.
    void hear(const QString &call)
    {
        if (isGone)
            late << call;
        if (heard.contains(call))
            return;
        heard << call;
        if (call == fatal)
            deed();
    }
    auto named(const QString &call)
    {
        // Takes any arguments, so it fits each handler's signature. The true lets handlers that
        // ask for permission go on, and a handler without a result drops it.
        return [this, call](auto &&...) { return hear(call), true; };
    }

    void scrolled(ScrollView &) override { hear("scrolled"); }
    void dragBegan(ScrollView &) override { hear("dragBegan"); }
    void chooseTarget(ScrollView &, QPointF, QPointF &) override { hear("chooseTarget"); }
    void dragEnded(ScrollView &, bool) override { hear("dragEnded"); }
    void rollingEnded(ScrollView &) override { hear("rollingEnded"); }

    int rowCount(plat::Table &) override { return 50; }
    double rowHeight(plat::Table &, int) override { return 44; }
    plat::Cell *cell(plat::Table &, int row) override { return cellFor(row); }
    void rowTapped(plat::Table &, int) override { hear("rowTapped"); }

    int itemCount(plat::Tiles &) override { return 100; }
    QSizeF itemSize(plat::Tiles &, int) override { return {150, 44}; }
    plat::Cell *itemCell(plat::Tiles &, int item) override { return cellFor(item); }

    int pageCount() override { return 5; }
    View *page(int) override { return new View(QRectF(0, 0, 200, 200)); }
    bool mayTap(int) override { return hear("mayTap"), true; }
    void tapped(int) override { hear("tapped"); }
    void dragBegan() override { hear("dragBegan"); }
    void dragEnded(bool) override { hear("dragEnded"); }
    void rollingEnded() override { hear("rollingEnded"); }

private:
    plat::Cell *cellFor(int row)
    {
        // At 44 points a row the 300 points of kPlace show rows 0 to 6, so row 16 lies far below
        // what the first filling needs.
        if (row > 15) // one that a drag has brought into view
            hear("cell");
        return new plat::TextCell;
    }
};

using Make = View *(*)(View &form, Handlers &handlers);

template <class G> View *withGesture(View &form, Handlers &handlers)
{
    auto *view = form.add(kPlace);
    G *gesture = view->addGesture<G>();
    gesture->mayWatch = handlers.named("mayWatch");
    // Each phase gets a name of its own, so fromEachHandler() tries the deeds in each phase that
    // the touches bring about.
    gesture->onChange = [&handlers](plat::Gesture &g) { handlers.hear(QString("phase %1").arg(g.phase)); };
    return view;
}

template <bool manyLines> View *textBox(View &form, Handlers &handlers)
{
    auto *box = form.add<plat::TextBox>(kPlace, manyLines);
    box->mayBegin = handlers.named("mayBegin");
    box->onBegin = handlers.named("onBegin");
    box->mayChange = handlers.named("mayChange");
    box->onChange = handlers.named("onChange");
    box->onReturn = handlers.named("onReturn");
    box->onEnd = handlers.named("onEnd");
    box->setBar(std::make_unique<plat::Toolbar>());
    return box;
}

// The lambdas capture nothing, which lets them turn into the plain function pointer Make; the
// return type is spelled out because a Button * result would not match it.
const QList<std::pair<const char *, Make>> kControls{
    {"button",
     [](View &form, Handlers &handlers) -> View * {
         auto *button = form.add<plat::Button>(kPlace, "Save");
         button->onPress = handlers.named("onPress");
         button->onTap = handlers.named("onTap");
         return button;
     }},
    {"switch",
     [](View &form, Handlers &handlers) -> View * {
         auto *turn = form.add<plat::Switch>();
         turn->onChange = handlers.named("onChange");
         return turn;
     }},
    {"slider",
     [](View &form, Handlers &handlers) -> View * {
         auto *slider = form.add<plat::Slider>(kPlace);
         slider->onChange = handlers.named("onChange");
         return slider;
     }},
    {"picker",
     [](View &form, Handlers &handlers) -> View * {
         auto *picker = form.add<plat::Picker>(kPlace);
         picker->rowCount = [](int) { return 50; };
         picker->title = [](int, int row) { return QString::number(row); };
         picker->onTurn = handlers.named("onTurn");
         picker->setWheels(1);
         return picker;
     }},
    {"toolbar",
     [](View &form, Handlers &handlers) -> View * {
         auto *bar = form.add<plat::Toolbar>(kPlace);
         bar->setItems({{}, {"Done", handlers.named("onTap")}, {}});
         return bar;
     }},
    {"table",
     [](View &form, Handlers &handlers) -> View * {
         auto *table = form.add<plat::Table>(kPlace);
         table->setOwner(&handlers);
         return table;
     }},
    {"tiles",
     [](View &form, Handlers &handlers) -> View * {
         auto *tiles = form.add<plat::Tiles>(kPlace);
         tiles->setOwner(&handlers);
         return tiles;
     }},
    {"carousel",
     [](View &form, Handlers &handlers) -> View * {
         return form.add<plat::Carousel>(kPlace, plat::Carousel::Covers, &handlers);
     }},
    {"animations",
     [](View &form, Handlers &handlers) -> View * {
         auto *view = form.add(kPlace);
         // Needs no touch, only the clock. Two animations that run alike check that the second
         // falls silent when a handler of the first removes the view.
         for (const QString name : {"first", "second"})
             view->animate(name, {.key = plat::Key::TurnZ,
                                  .to = 0.1,
                                  .delay = 0.1,
                                  .onStart = handlers.named(name + " starts"),
                                  .onEnd = handlers.named(name + " ends")});
         plat::animate(
             {}, [view] { view->setAlpha(0.5); }, handlers.named("done"));
         return view;
     }},
    {"one line", textBox<false>},
    {"many lines", textBox<true>},
    {"tap", withGesture<plat::Tap>},
    {"long press", withGesture<plat::LongPress>},
    {"swipe", withGesture<plat::Swipe>},
    {"pan", withGesture<plat::Pan>},
};

// All that fingers and keys can do. They go on when the control has gone.
void useInEveryWay(Bench &bench, QPointF at)
{
    // Presses, waits, moves in five equal parts and releases: by = (0, -100) gives moves to 20,
    // 40, 60, 80 and 100 points up. A null by leaves the finger still. The last 4 seconds let
    // rolling and animations come to rest.
    const auto touch = [&](double rest, QPointF by) {
        Screen::press(at);
        bench.step(rest);
        for (int i = 1; i <= 5 && !by.isNull(); ++i) {
            bench.step();
            Screen::move(at + by * i / 5);
        }
        Screen::release();
        bench.step(4);
    };
    touch(0.05, {});
    // The short tap comes first so that a text box is being edited when the keys arrive; the
    // newline stands for the return key.
    bench.type("a\n");
    touch(0.6, {5, 0});
    for (const QPointF by : {QPointF(0, -100), QPointF(-100, 0), QPointF(100, 0)})
        touch(0.01, by);
}

} // namespace

// Each handler of each control may remove the control, remove the form around it, or show an alert. A removed
// control tells nothing more.
class tst_Removal : public QObject
{
    Q_OBJECT

private slots:
    void fromEachHandler_data();
    void fromEachHandler();

private:
    enum Deed { RemovesControl, RemovesForm, ShowsAlert };
    static void run(Make make, Handlers &handlers, Deed deed);
};

void tst_Removal::run(Make make, Handlers &handlers, Deed deed)
{
    Bench bench;
    auto *form = bench.screen().add<ScrollView>(bench.screen().bounds());
    form->addGesture<plat::Tap>();
    const QPointer<View> control = make(*form, handlers);
    // Set before the first frame and touch, since calling an empty std::function throws. isGone
    // goes up before remove(), so that a call made during the removal is already late.
    handlers.deed = [&] {
        handlers.isGone = deed != ShowsAlert;
        if (deed == ShowsAlert)
            plat::show({.title = "Look", .buttons = {"OK"}});
        else
            (deed == RemovesForm ? form : control.data())->remove();
    };
    Screen::update();
    useInEveryWay(bench, control->frame().center());
    // After a removal that was carried out the control must be gone, in every other case alive.
    // QCOMPARE leaves run() only; the caller goes on, though the test is marked as failed.
    QCOMPARE(control.isNull(), handlers.isGone);
}

void tst_Removal::fromEachHandler_data()
{
    QTest::addColumn<int>("control");
    for (int i = 0; i < kControls.size(); ++i)
        QTest::newRow(kControls[i].first) << i;
}

void tst_Removal::fromEachHandler()
{
    QFETCH(int, control);
    const Make make = kControls[control].second;
    // fatal stays unset here, so no call matches it and the deed never runs.
    Handlers all;
    run(make, all, RemovesControl);
    QVERIFY(!all.heard.isEmpty());
    for (const QString &handler : std::as_const(all.heard)) {
        for (const Deed deed : {RemovesControl, RemovesForm, ShowsAlert}) {
            Handlers handlers;
            handlers.fatal = handler;
            run(make, handlers, deed);
            // If the call did not come this time, the deed was not done and an empty late would
            // prove nothing.
            QVERIFY2(handlers.heard.contains(handler), qPrintable(handler));
            QVERIFY2(handlers.late.isEmpty(), qPrintable(handlers.late.join(", ") + " after " + handler));
        }
    }
}

static const TestCase s_case = testCase<tst_Removal>();

#include "tst_Removal.moc"
