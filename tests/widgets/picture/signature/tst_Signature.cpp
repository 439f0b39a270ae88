/*
 * Drives the signature widgets with strokes, taps and keys on a test bench, and judges them by
 * pixels of the screen and by the images they hand over. The tests of the full screen start in
 * openScreen, which sends the saved images to m_saved. The other two place a view directly on the
 * bench: crop the bare drawing view, pad the one with its own buttons. All strokes are given in
 * points of the screen, not of the view.
 */
#include "Finger.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "support/TestCase.h"
#include "widgets/picture/signature/ColourWheel.h"
#include "widgets/picture/signature/UISignatureLinePicker.h"
#include "widgets/picture/signature/UISignatureView.h"
#include "widgets/picture/signature/UISignatureViewController.h"
#include "widgets/picture/signature/VxDrawView.h"

#include <QTest>

using plat::Button;
using plat::Controller;
using plat::Screen;

class tst_Signature : public QObject
{
    Q_OBJECT

private slots:
    void crop();
    void leaving_data();
    void leaving();
    void widthAndColour();
    void pad();

private:
    enum { Back, Thickness, Colour };
    // Returns the shown buttons in the order that the enum above names, so a change to the
    // screen's buttons must be followed there. The list of images is emptied first, because the
    // tests share one object.
    QList<Button *> openScreen(plat::Bench &bench)
    {
        m_saved.clear();
        Controller::setRoot(std::make_shared<Controller>());
        const auto screen = std::make_shared<UISignatureViewController>(false);
        screen->saveSignatureImage = [this](const QImage &image) { m_saved << image; };
        Controller::root()->present(screen, false);
        return shown<Button>(bench.screen());
    }
    QList<QImage> m_saved;
};

void tst_Signature::crop()
{
    plat::Bench bench;
    auto *view = bench.screen().add<VxDrawView>(QRectF(0, 0, 200, 100));
    stroke({{2, 50}});
    QCOMPARE(view->getImage().pixelColor(2, 51), Qt::black);
    // The crop leaves 5 points round the ink but stops at the edge of the view: 0 to 7 across for
    // x = 2, and 45 to 55 down for y = 50.
    QCOMPARE(view->getCropImage().size(), QSize(7, 10));
    view->deleteImage();
    QVERIFY(view->getImage().isNull() && view->getCropImage().isNull());
    stroke({{30, 40}, {60, 40}, {140, 40}}); // the ink ends half way through the last step
    // The ink reaches from 30 to (60 + 140) / 2 = 100, so the margin of 5 gives 25 to 105 across
    // and 35 to 45 down.
    QCOMPARE(view->getCropImage(), view->getImage().copy(25, 35, 80, 10));
}

void tst_Signature::leaving_data()
{
    // The index of the alert's button to press, or -1 where no alert may appear.
    QTest::addColumn<int>("answer");
    QTest::addColumn<int>("saves");
    QTest::newRow("nothing drawn: no question") << -1 << 0;
    QTest::newRow("save") << 0 << 1;
    QTest::newRow("cancel") << 1 << 0;
}

void tst_Signature::leaving()
{
    QFETCH(int, answer);
    QFETCH(int, saves);
    plat::Bench bench;
    const auto buttons = openScreen(bench);
    if (answer >= 0)
        stroke({{100, 300}});
    // The rows share the two ways out: the one that saves takes the back key, the others the
    // button.
    if (saves > 0)
        plat::pressBackKey();
    else
        bench.tap(buttons[Back]);
    QCOMPARE(plat::shownAlert() != nullptr, answer >= 0);
    if (answer >= 0)
        plat::answer(answer);
    bench.step(2);
    QVERIFY(!Controller::root()->presented());
    QCOMPARE(m_saved.size(), saves);
}

void tst_Signature::widthAndColour()
{
    plat::Bench bench;
    const auto buttons = openScreen(bench);
    const auto pickers = [&] { return shown<UISignatureLinePicker>(bench.screen()); };
    stroke({{100, 300}, {200, 300}, {210, 300}});
    // The button opens the picker and closes it again. The last tap leaves it open for the choice
    // below.
    for (const int open : {1, 0, 1}) {
        bench.tap(buttons[Thickness]);
        bench.step(1);
        QCOMPARE(pickers().size(), open);
    }
    bench.tap(pickers().first()->tagged(10));
    QVERIFY(pickers().isEmpty());

    bench.tap(buttons[Colour]);
    bench.drag(shown<ColourWheel>(bench.screen()).first(), {-120, 0});
    bench.tap(buttonTitled(plat::Bundle::text("OK")));
    bench.tap(buttons[Colour]); // without a choice the colour stays
    bench.tap(buttonTitled(plat::Bundle::text("OK")));
    stroke({{100, 400}, {200, 400}, {210, 400}});
    // The new width and colour hold for the second stroke only: it has ink 3 points off its
    // middle, while the first is still black and has none at 4.
    QCOMPARE(bench.pixel(150, 403), Qt::cyan);
    QCOMPARE(bench.pixel(150, 300), Qt::black);
    QCOMPARE(bench.pixel(150, 304), Qt::white);
    bench.tap(buttonTitled("저장"));
    // Both strokes are in one image. The ink ends at (200 + 210) / 2 = 205, so the crop is 95 to
    // 210 across and 295 to 405 down.
    QCOMPARE(m_saved.value(0).size(), QSize(115, 110));
}

void tst_Signature::pad()
{
    plat::Bench bench;
    auto *pad = bench.screen().add<UISignatureView>(QRectF(0, 100, 120, 200));
    bool scrolls = true;
    m_saved.clear();
    pad->setScrollable = [&](bool on) { scrolls = on; };
    pad->saveSignatureImage = [&](const QImage &image) { m_saved << image; };
    const auto buttons = shown<Button>(*pad);
    Button *save = buttons[1], *clear = buttons[2];
    QCOMPARE(clear->frame(), QRectF(100, 0, 20, 50));

    stroke({{60, 280}}); // not started
    bench.tap(buttonTitled("서명하기"));
    bench.tap(save);
    // Saving an empty pad gives no image and leaves the drawing on, so scrolling stays off.
    QVERIFY(m_saved.isEmpty() && !scrolls);
    stroke({{60, 280}});
    bench.tap(clear);
    bench.tap(save);
    // Clearing takes the stroke away and ends the drawing, which is why it is started anew below.
    QVERIFY(m_saved.isEmpty() && scrolls);
    bench.tap(buttonTitled("서명하기"));
    stroke({{60, 280}});
    bench.tap(save);
    QVERIFY(scrolls);
    // The pad hands over its whole area, not the crop.
    QCOMPARE(m_saved.value(0).size(), QSize(120, 200));
}

// The moc file has to be included below because the class with Q_OBJECT is defined in a source
// file, not in a header.
static const TestCase s_case = testCase<tst_Signature>();
#include "tst_Signature.moc"
