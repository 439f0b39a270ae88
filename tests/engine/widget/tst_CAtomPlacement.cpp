/*
 * Checks the frames of widgets on the page, in the bottom bar and in list rows, and counts how
 * often a card draws. Tests change a place through a script property, raw_MoveAtom or a new main
 * view and compare the frame that results. Frames count from the parent view, so one place on the
 * form gives different numbers in a bar or a cell.
 */
#include "TestWidgets.h"
#include "engine/document/FrameAttrib.h"
#include "foundation/device/SystemLib.h"
#include "support/TestCase.h"

#include <QTest>

// Where widgets stand, and when they are drawn.
class tst_CAtomPlacement : public QObject
{
    Q_OBJECT

private slots:
    void bottomBar_data();
    void bottomBar();
    void statusBarGap_data();
    void statusBarGap();
    void placedAgain();
    void drawing();
    void inListRows();
    void boundInACircle();
    void besideTheForm();
};

void tst_CAtomPlacement::bottomBar_data()
{
    QTest::addColumn<QRect>("place");
    QTest::addColumn<QRectF>("frame");
    QTest::newRow("on the page") << QRect(0, 500, 100, 60) << QRectF(0, 500, 100, 60);
    // The bar begins at 620: of 600 to 660, 40 points lie in it and 20 above, so the card moves
    // into the bar at 600 - 620 = -20. With a height of 30 only 10 lie in it, and the card stays
    // on the page.
    QTest::newRow("its larger part in the bar") << QRect(0, 600, 100, 60) << QRectF(0, -20, 100, 60);
    QTest::newRow("its smaller part in the bar") << QRect(0, 600, 100, 30) << QRectF(0, 600, 100, 30);
}

void tst_CAtomPlacement::bottomBar()
{
    QFETCH(QRect, place);
    QFETCH(QRectF, frame);
    sample::Form described("Test");
    described.frame.size = {400, 700};
    described.frame.bottomBarStart = 620;
    described.frame.bottomBarEnd = 700;
    TestForm form(std::move(described));
    auto *card = form.add<Card>(CardDescription("CARD", place));
    QCOMPARE(card->getAtomView()->frame(), frame);
    QCOMPARE(card->getRectangle().getRect(), QRectF(QPoint(), place.size()));
    QVERIFY(card->isAtomTouchContainsPoint(frame.center()));
    QVERIFY(!card->isAtomTouchContainsPoint({200, 300}));

    // A script gives places on the form, whatever bar the widget stands in. It stays in the view that it is in.
    for (const int top : {place.top(), 100, 640}) {
        // Property 251 with 1095 sets the top. For the card in the bar, 100 gives -20 + (100 -
        // 600) = -520, still in the bar's view. For the card on the page, 640 gives 640, though
        // that place is in the bar.
        card->set_AtomProperty(251, CVarArrayX::arguments({1095}), VariantX(top));
        QCOMPARE(card->getAtomView()->frame(), frame.translated(0, top - place.top()));
    }
}

void tst_CAtomPlacement::statusBarGap_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("flags");
    QTest::addColumn<int>("gap");
    // Read from the device, so the expected gaps follow it: with a bar of 20 points they would be
    // 20 and 5. A bar taller than the design gives a negative gap, and the main view grows by as
    // much.
    const int bar = int(SystemLib::statusBarHeight());
    QTest::newRow("an old form was designed for 40 points") << 101 << 0 << 40 - bar;
    QTest::newRow("a newer one says for how many") << 103 << 0 << 25 - bar;
    QTest::newRow("no status bar") << 103 << int(sample::Frame::NoStatusBar) << 0;
}

void tst_CAtomPlacement::statusBarGap()
{
    QFETCH(int, version);
    QFETCH(int, flags);
    QFETCH(int, gap);
    sample::Form described("Test");
    described.versions["__FA80"] = version;
    described.frame.flags = unsigned(flags);
    described.frame.statusBarHeight = 25;
    TestForm form(std::move(described));
    const auto *card = form.add<Card>(CardDescription("CARD"));
    QCOMPARE(card->getStatusBarGap(), gap);
    QCOMPARE(card->getMainViewHeight(), form.document->getFrameAttrib()->getFrameSize().Height() - gap);
}

void tst_CAtomPlacement::placedAgain()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    const QPointer<plat::View> before = card->getAtomView();
    const size_t count = form.bench.screen().views().size();
    // Placing a card a second time has to replace its view, not add one. The old view may last
    // until the step, so it is checked after that.
    card->setMainView(&form.bench.screen());
    card->initControl();
    form.bench.step();
    QVERIFY(!before);
    QCOMPARE(form.bench.screen().views().size(), count);
    QCOMPARE(card->getAtomView()->frame(), QRectF(20, 20, 200, 60));
    QCOMPARE(card->getAtomView()->views().size(), size_t(1));
}

void tst_CAtomPlacement::drawing()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    form.bench.step();
    QCOMPARE(card->drawn, 1);
    form.bench.step(1);
    QCOMPARE(card->drawn, 1); // drawing asks for no further drawing
    card->refresh();
    form.bench.step();
    QCOMPARE(card->drawn, 2);
    // Starts at x 300 in a view 200 wide, so no part of the card needs painting.
    card->getAtomView()->redraw({300, 0, 10, 10}); // beside it
    form.bench.step();
    QCOMPARE(card->drawn, 2);
}

void tst_CAtomPlacement::inListRows()
{
    TestForm form;
    auto *rows = form.add<Rows>(RowsDescription("ROWS", {10, 100, 100, 50}));
    CardDescription written("CARD", {30, 110, 40, 20});
    auto *card = form.add<Card>(written);
    card->setAtomtoPatchOccur(rows);
    plat::View *cell = form.bench.screen().add(QRectF(0, 300, 300, 50));
    card->setMainView(cell);
    card->initControl();
    QCOMPARE(card->getAtomView(), cell);
    QCOMPARE(card->control()->parentView(), cell);
    // The cell stands for a row of the list, so the place is taken from the list's corner: 30 - 10
    // = 20 and 110 - 100 = 10.
    QCOMPARE(card->control()->frame(), QRectF(20, 10, 40, 20));
    QCOMPARE(card->getOriginalRectangle(), card->getRectangle());

    VariantX unused;
    // Moves the control within the cell, 20 + 5 = 25; shifting the cell would take the whole row
    // along.
    card->raw_MoveAtom(CVarArrayX::arguments({5, 0}), unused);
    QCOMPARE(cell->frame(), QRectF(0, 300, 300, 50));
    QCOMPARE(card->control()->frame(), QRectF(25, 10, 40, 20));
}

void tst_CAtomPlacement::boundInACircle()
{
    TestForm form;
    auto *first = form.add<Rows>(RowsDescription("FIRST"));
    auto *second = form.add<Rows>(RowsDescription("SECOND"));
    second->setAtomtoPatchOccur(first);
    // Would close a circle with the binding above, and the next line binds a list to itself. Both
    // are refused, since a walk from list to list would otherwise never end.
    first->setAtomtoPatchOccur(second);
    first->setAtomtoPatchOccur(first);
    QVERIFY(!first->getAtomtoPatchOccur());
    QCOMPARE(second->getOriginalRectangle().Top(), 0);
}

void tst_CAtomPlacement::besideTheForm()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD", {500, 10, 100, 50}));
    QVERIFY(card->control()->isHidden());
    card->set_AtomProperty(251, CVarArrayX::arguments({1089}), VariantX(10));
    QVERIFY(!card->control()->isHidden());

    VariantX unused;
    card->raw_MoveAtom(CVarArrayX::arguments({500, 0}), unused);
    form.bench.step();
    QVERIFY(card->control()->isHidden());
    card->raw_MoveAtom(CVarArrayX::arguments({-500, 0}), unused);
    form.bench.step();
    QVERIFY(!card->control()->isHidden());
}

static const TestCase s_case = testCase<tst_CAtomPlacement>();
#include "tst_CAtomPlacement.moc"
