/*
 * Tests labels, pictures, switches, sliders, spinners, toolbars and short messages on a Bench,
 * which supplies the screen, the finger and the clock. A test adds a view, acts on it by touch or
 * by code, lets time pass with step and then compares pixels, frames or the calls its handlers
 * have noted. An expected string such as rgrgb follows from the sum of the steps taken so far.
 */
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/Slider.h"
#include "platform/controls/Spinner.h"
#include "platform/controls/Switch.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Clock.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Banner.h"
#include "platform/screen/Toast.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QTest>

namespace {

QImage plain(const QColor &colour, QSize size = {10, 10})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(colour);
    return image;
}

// The text of the label in front of the screen.
QString toastText(plat::Bench &bench)
{
    const auto &views = bench.screen().views();
    // The last view in the list is the one in front. An empty list is looped over as it is, since
    // back() needs an element.
    for (plat::View *view : views.empty() ? views : views.back()->views())
        if (const auto *label = dynamic_cast<plat::Label *>(view))
            return label->text();
    return {};
}

} // namespace

// The small controls: what fingers change is told, what code changes is not.
class tst_Controls : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs these slots in the order of this list. A slot ending in _data is no test: it
    // fills the table for the slot it is named after, which runs once for each row.
    void labelFitsItsText();
    void picturesFillTheirView_data();
    void picturesFillTheirView();
    void picturesPlayAndEnd();
    void eachPictureHasItsTime();
    void switchTellsFingersAlone();
    void sliderFollowsTheFinger();
    void hiddenSpinnerNeedsNoTime();
    void toolbarSpreadsItsTitles();
    void toastsWaitTheirTurn();
    void waitingToastsGoWithTheirOwner();
    void messagesStayOnATurnedDevice();
};

void tst_Controls::labelFitsItsText()
{
    plat::Bench bench;
    auto *label = bench.screen().add<plat::Label>(QRectF(10, 20, 60, 5), "several words in a label");
    label->fit();
    QCOMPARE(label->frame(), QRectF({10, 20}, plat::textSize(label->text(), label->font())));
    // With 0 lines the text may wrap: fit now keeps to the width of 60 and lets the height grow.
    label->setLines(0);
    label->setFrame({10, 20, 60, 5});
    label->fit();
    QCOMPARE(label->frame().size(), plat::textSize(label->text(), label->font(), {60, 0}));
    int taps = 0;
    auto *below = bench.screen().add<plat::Button>(QRectF(0, 0, 100, 100));
    bench.screen().insert(below, 0);
    below->onTap = [&](plat::Button &) { ++taps; };
    bench.tap(label);
    QCOMPARE(taps, 1); // touches fall through
}

void tst_Controls::picturesFillTheirView_data()
{
    QTest::addColumn<int>("mode");
    QTest::addColumn<QString>("colours"); // at the left edge, near it, in the middle, at the right edge
    QTest::newRow("stretched") << int(plat::ImageView::Stretch) << "rrrr";
    QTest::newRow("whole") << int(plat::ImageView::Fit) << "wwrw";
    QTest::newRow("as large as it is, in the middle") << int(plat::ImageView::Centre) << "wwrw";
    QTest::newRow("as large as it is, in the corner") << int(plat::ImageView::TopLeft) << "rwww";
}

void tst_Controls::picturesFillTheirView()
{
    QFETCH(int, mode);
    QFETCH(QString, colours);
    plat::Bench bench;
    // The picture is 20 wide in a view of 100, and both are 20 high. Fit and Centre put it at 40
    // to 60, where only the probe at 50 hits it, TopLeft at 0 to 20, where only the one at 2 does.
    auto *view = bench.screen().add<plat::ImageView>(QRectF(0, 0, 100, 20), plain(Qt::red, {20, 20}));
    view->setMode(plat::ImageView::Mode(mode));
    QString found;
    for (int x : {2, 30, 50, 97})
        found += bench.pixel(x, 10) == QColor(Qt::red) ? 'r' : 'w';
    QCOMPARE(found, colours);
}

void tst_Controls::picturesPlayAndEnd()
{
    plat::Bench bench;
    auto *view = bench.screen().add<plat::ImageView>(QRectF(0, 0, 10, 10), plain(Qt::black));
    view->play({plain(Qt::red), plain(Qt::green)}, 2, 2);
    QString shown;
    for (int i = 0; i < 5; ++i) {
        // The first step is half a second, so the samples at 0.5, 1.5, 2.5 and so on fall in the
        // middle of a picture's second. Two rounds of 2 seconds end at 4, and the sample at 4.5
        // finds the view's own black picture again.
        bench.step(i ? 1 : 0.5);
        const QColor colour = bench.pixel(5, 5);
        shown += colour == QColor(Qt::red) ? 'r' : colour == QColor(Qt::green) ? 'g' : 'b';
    }
    QCOMPARE(shown, "rgrgb");

    view->play({plain(Qt::red), plain(Qt::green)}, 0, 1); // files may name no time at all
    // Green is the second picture: a time of 0 must neither hold the first one nor end the round
    // at once and leave black.
    bench.step(0.05);
    QCOMPARE(bench.pixel(5, 5), QColor(Qt::green));
}

void tst_Controls::eachPictureHasItsTime()
{
    plat::Bench bench;
    auto *view = bench.screen().add<plat::ImageView>(QRectF(0, 0, 10, 10));
    // Red lasts 1 second and green 3, so a round takes 4: the samples from 1.5 to 3.5 are green,
    // the one at 4.5 is red again.
    view->play({plain(Qt::red), plain(Qt::green)}, QList<double>{1, 3});
    QString shown;
    for (int i = 0; i < 6; ++i) {
        bench.step(i ? 1 : 0.5);
        shown += bench.pixel(5, 5) == QColor(Qt::red) ? 'r' : 'g';
    }
    QCOMPARE(shown, "rgggrg");
    QVERIFY(!plat::Clock::isWaiting()); // endless pictures are nothing to wait for
}

void tst_Controls::switchTellsFingersAlone()
{
    plat::Bench bench;
    auto *turn = bench.screen().add<plat::Switch>();
    QString heard;
    turn->onChange = [&](plat::Switch &s) { heard += s.isOn() ? '1' : '0'; };
    turn->setOn(true);
    QCOMPARE(heard, "");
    bench.tap(turn);
    QCOMPARE(heard, "0");
    bench.step(1);
    plat::Screen::press({10, 15}); // pulled across
    plat::Screen::move({45, 15});
    plat::Screen::release();
    QCOMPARE(heard, "01");
    // The finger passes the off side but lets go where it began. The state at release counts, so
    // there is nothing new to tell.
    plat::Screen::press({45, 15}); // there and back
    plat::Screen::move({5, 15});
    plat::Screen::move({45, 15});
    plat::Screen::release();
    QCOMPARE(heard, "01");
    QVERIFY(turn->isOn());
}

void tst_Controls::sliderFollowsTheFinger()
{
    plat::Bench bench;
    auto *slider = bench.screen().add<plat::Slider>(QRectF(0, 0, 228, 30)); // the thumb's middle goes from 14 to 214
    QList<double> heard;
    slider->onChange = [&](plat::Slider &s) { heard << s.value(); };
    slider->setValue(150);
    slider->setRange(0, 100);
    QCOMPARE(slider->value(), 1); // clamped by the first range
    slider->setValue(50);
    // Value 50 of 100 puts the thumb at 14 + 100 = 114, and the finger lands 5 beside it. That
    // distance is kept: at 139 the thumb has gone 20 of its 200 points, which makes 60. At 500 the
    // value stops at 100, and the release tells nothing more.
    plat::Screen::press({114 + 5, 15}); // the thumb does not jump to the finger
    plat::Screen::move({114 + 25, 15});
    plat::Screen::move({500, 15});
    plat::Screen::release();
    QCOMPARE(heard, QList<double>({60, 100}));
    slider->setRange(5, 5);
    QCOMPARE(slider->value(), 5);
    bench.tap(slider);
    QCOMPARE(heard.size(), 2);
}

void tst_Controls::hiddenSpinnerNeedsNoTime()
{
    plat::Bench bench;
    auto *spinner = bench.screen().add<plat::Spinner>();
    QVERIFY(spinner->isHidden());
    spinner->start();
    const QImage before = plat::Screen::picture(spinner);
    bench.step(0.13);
    QVERIFY(plat::Screen::picture(spinner) != before);
    spinner->stop();
    QVERIFY(spinner->isHidden());
}

void tst_Controls::toolbarSpreadsItsTitles()
{
    plat::Bench bench;
    int taps = 0;
    auto *bar = bench.screen().add<plat::Toolbar>(QRectF(0, 0, 390, 44));
    // The item without a title is the space that gives way: it pushes Done to the right and leaves
    // Cancel at the left.
    bar->setItems({{.title = "Cancel"}, {}, {.title = "Done", .onTap = [&] { ++taps; }, .strong = true, .tag = 7}});
    plat::Screen::update();
    QVERIFY(bar->tagged(7)->frame().right() > 370);
    QVERIFY(bar->views().front()->frame().left() < 20);
    bench.tap(bar->tagged(7));
    QCOMPARE(taps, 1);
}

void tst_Controls::toastsWaitTheirTurn()
{
    plat::Bench bench;
    plat::toast("");
    QCOMPARE(toastText(bench), "");
    int answers = 0;
    plat::toast("first", 1);
    plat::toast("second", 2, plat::Spot::Middle, "Undo", [&] { ++answers; });
    QCOMPARE(toastText(bench), "first");
    bench.step(1.5);
    QCOMPARE(toastText(bench), "second");
    plat::View *box = bench.screen().views().back();
    QCOMPARE(box->frame().center().y(), bench.screen().bounds().center().y());
    // The Undo button lies 20 points from the right edge. The second message came after 1 second
    // at the earliest and has 2 to last, so it would still be there at 2.5; the answer has closed
    // it.
    bench.tap(box, {box->bounds().width() - 20, box->bounds().height() / 2});
    QCOMPARE(answers, 1);
    bench.step(1);
    QCOMPARE(toastText(bench), "");
}

void tst_Controls::waitingToastsGoWithTheirOwner()
{
    plat::Bench bench;
    auto *app = bench.screen().add<plat::View>(bench.screen().bounds());
    for (const char *text : {"first", "second"})
        plat::toast(text, 1, plat::Spot::Bottom, {}, {}, *app);
    plat::toast("third", 1);
    // The message in front stays to its end, but the one waiting for the same owner is dropped, so
    // at 1.5 seconds the third has its turn.
    app->remove();
    bench.step(0.5);
    QCOMPARE(toastText(bench), "first");
    bench.step(1);
    QCOMPARE(toastText(bench), "third");
    bench.step(2);
    QVERIFY(bench.screen().views().empty());
}

void tst_Controls::messagesStayOnATurnedDevice()
{
    plat::Bench bench;
    const QString text = "The plan was saved on the server, and everybody who works with it has been told.";
    plat::toast(text, 3);
    plat::Banner::show("Plan", text, {});
    // Landscape comes first, so the shared Device is left upright at the end.
    for (const bool isLandscape : {true, false}) {
        plat::Device::current().landscape = isLandscape;
        plat::Device::changed();
        bench.step(0.5);
        for (const plat::View *message : bench.screen().views())
            QVERIFY(bench.screen().bounds().contains(message->frame()));
    }
}

static const TestCase s_case = testCase<tst_Controls>();

#include "tst_Controls.moc"
