/*
 * Puts a tile grid and a carousel on a test screen and compares where their cells and pages come
 * to lie. Both views ask an owner for their content: m_chips gives sizes and cells and counts the
 * cells it makes, m_album gives pages and notes what it hears. A test first fills its owner, then
 * adds the view, and then lets Screen::update() lay it out or Clock::step() let time pass, since
 * frames and callbacks are read only after that. init() gives each test a new bench and blank
 * owners.
 */
#include "platform/controls/Button.h"
#include "platform/core/Clock.h"
#include "platform/scroll/Carousel.h"
#include "platform/scroll/Tiles.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Bench;
using plat::Carousel;
using plat::Cell;
using plat::Clock;
using plat::Screen;
using plat::Tiles;
using plat::View;

namespace {

// Items of 40 points height.
class Chips : public plat::TilesOwner
{
public:
    QList<double> widths;
    // Only items that differ need an entry here; itemSize() takes 40 for the rest.
    QMap<int, double> otherHeights;
    int made = 0;
    std::function<void(Tiles &, int)> onCell;

    int itemCount(Tiles &) override { return int(widths.size()); }
    QSizeF itemSize(Tiles &, int item) override { return {widths[item], otherHeights.value(item, 40)}; }
    Cell *itemCell(Tiles &tiles, int item) override
    {
        // A cell that is free again is preferred, and a new one is made only when there is none.
        // So made counts the cells built, not the items shown, and the tests can tell reuse from
        // rebuilding.
        Cell *cell = tiles.used("chip");
        if (!cell) {
            cell = new Cell("chip");
            ++made;
        }
        // Runs while the tiles are still waiting for this cell, so a test can change sizes or the
        // frame in the middle of a layout.
        if (onCell)
            onCell(tiles, item);
        return cell;
    }
};

class Album : public plat::CarouselOwner
{
public:
    int count = 4;
    // A QPointer turns null when its view is deleted, so a test can see which pages the carousel
    // has let go.
    QList<QPointer<View>> pages;
    QStringList heard;
    bool isClosed = false; // to taps

    int pageCount() override { return count; }
    View *page(int index) override
    {
        // Adds one page at most, so new indexes have to be asked for in rising order. A page that
        // was deleted keeps its place as a null pointer and is not made again.
        if (index >= pages.size())
            pages << new View(QRectF(0, 0, 200, 200));
        return pages[index];
    }
    bool mayTap(int) override { return !isClosed; }
    void tapped(int index) override { heard << QString("tapped %1").arg(index); }
    void dragBegan() override { heard << "began"; }
    void dragEnded(bool rollsOn) override { heard << (rollsOn ? "rolls" : "rests"); }
    void rollingEnded() override { heard << "ended"; }
};

} // namespace

// Items side by side: grids and strips of cells, and pages that turn in depth.
class tst_Tiles : public QObject
{
    Q_OBJECT

private slots:
    void init();
    // The bench is declared before the owners and would be destroyed after them. Ending it here
    // takes the views away while their owners still exist.
    void cleanup() { m_pBench.reset(); }

    void linesWrapAndAlign_data();
    void linesWrapAndAlign();
    void oneLineScrollsAcross();
    void onlyVisibleItemsAreBuilt();
    void anUnseenItemHidesNoneBehindIt();
    void newSizesKeepTheCells();
    void aCellMayChangeTheSizesWhileItIsMade();

    void aDragTurnsOnePage_data();
    void aDragTurnsOnePage();
    void aTapTurnsToItsPage();
    void theMiddlePageTakesTouches();
    void pagesSurviveAReload();

private:
    std::unique_ptr<Bench> m_pBench;
    Chips m_chips;
    Album m_album;
};

void tst_Tiles::init()
{
    m_pBench = std::make_unique<Bench>();
    // Fresh values also drop the onCell of the last test, which would otherwise go on changing the
    // tiles in the next one.
    m_chips = {};
    m_album = {};
}

void tst_Tiles::linesWrapAndAlign_data()
{
    QTest::addColumn<int>("align");
    QTest::addColumn<QList<double>>("lefts");
    // In a width of 300, the widths 100, 100, 150, 150 and 60 make three lines: a third item would
    // bring the first line to 350, the second is exactly full, and 60 stands alone. The free space
    // is 100, 0 and 240. Without an alignment or to the left it stays on the right, in the middle
    // half of it (50, 0, 120) goes before the line, and to the right all of it does.
    QTest::newRow("none") << 0 << QList<double>{0, 100, 0, 150, 0};
    QTest::newRow("left") << int(Qt::AlignLeft) << QList<double>{0, 100, 0, 150, 0};
    QTest::newRow("middle") << int(Qt::AlignHCenter) << QList<double>{50, 150, 0, 150, 120};
    QTest::newRow("right") << int(Qt::AlignRight) << QList<double>{100, 200, 0, 150, 240};
}

void tst_Tiles::linesWrapAndAlign()
{
    QFETCH(int, align);
    QFETCH(QList<double>, lefts);
    m_chips.widths = {100, 100, 150, 150, 60};
    auto *tiles = m_pBench->screen().add<Tiles>(QRectF(0, 0, 300, 400));
    tiles->setOwner(&m_chips);
    tiles->setAlign(Qt::Alignment(align));
    // Three lines of 40. The height has to be known from the sizes alone, as no cell exists yet.
    QCOMPARE(tiles->contentHeight(), 120.); // before any layout
    Screen::update();
    const double tops[] = {0, 0, 40, 40, 80};
    for (int i = 0; i < 5; ++i)
        QCOMPARE(tiles->cellAt(i)->frame(), QRectF(lefts[i], tops[i], m_chips.widths[i], 40));
    tiles->setFrame({0, 0, 500, 400});
    // In 500 the first four items fill a line exactly (100 + 100 + 150 + 150) and only the last
    // one wraps, which leaves two lines. No update is needed in between.
    QCOMPARE(tiles->contentHeight(), 80.);
}

void tst_Tiles::oneLineScrollsAcross()
{
    m_chips.widths = QList<double>(50, 100);
    // The last argument asks for a single line that scrolls sideways: 50 items of 100 make a
    // content of 5000 by 40 instead of wrapping at 300.
    auto *strip = m_pBench->screen().add<Tiles>(QRectF(0, 0, 300, 40), true);
    strip->setOwner(&m_chips);
    Screen::update();
    QCOMPARE(strip->content(), QSizeF(5000, 40));
    m_pBench->drag(strip, {-200, 0});
    Clock::step(5);
    // The drag covers only 200, so an offset above 300 shows that the strip rolled on after it was
    // let go. Item 0 ends at 100 and has lost its cell by then.
    QVERIFY(strip->offset().x() > 300);
    QVERIFY(!strip->cellAt(0));
}

void tst_Tiles::onlyVisibleItemsAreBuilt()
{
    m_chips.widths = QList<double>(3000, 100);
    auto *tiles = m_pBench->screen().add<Tiles>(QRectF(0, 0, 300, 400));
    tiles->setOwner(&m_chips);
    Screen::update();
    // Three items fit in a line and ten lines in the height of 400, so 30 of the 3000 items get
    // cells.
    QCOMPARE(m_chips.made, 30);
    // Steps of 60 are one and a half lines, so every other stop cuts a line at the top and at the
    // bottom. Eleven lines, or 33 cells, are then in sight, and the limit of 36 leaves room for
    // one more line but not for new cells at each stop.
    for (int y = 0; y < 4000; y += 60) {
        tiles->setOffset({0, double(y)});
        Screen::update();
    }
    QVERIFY(m_chips.made <= 36);
    // The last stop is at 3960, where 99 lines of three items lie above: item 297 comes first.
    QCOMPARE(tiles->visibleItems().first(), 3960 / 40 * 3);
    // With no items left, the old offset points far behind the content and has to go back to zero.
    m_chips.widths.clear();
    tiles->reload();
    Screen::update();
    QVERIFY(tiles->visibleItems().isEmpty());
    QCOMPARE(tiles->offset(), QPointF());
}

void tst_Tiles::anUnseenItemHidesNoneBehindIt()
{
    // Items 0 and 1 fill the first line, which is 200 high because of item 0. The second line
    // starts at 200 with items 2, 3 and 4, where item 3 has no width. At offset 130 the screen
    // shows 130 to 230, so items 1 and 3 are out of sight between others that are not. A search
    // that ended at the first unseen item would lose items 2 and 4.
    m_chips.widths = {150, 150, 150, 0, 150};
    m_chips.otherHeights = {{0, 200}};
    auto *tiles = m_pBench->screen().add<Tiles>(QRectF(0, 0, 300, 100));
    tiles->setOwner(&m_chips);
    Screen::update();
    tiles->setOffset({0, 130}); // the low item of the first line has left the screen, the high one has not
    Screen::update();
    QVERIFY(tiles->cellAt(0) && tiles->cellAt(2) && tiles->cellAt(4));
}

void tst_Tiles::newSizesKeepTheCells()
{
    m_chips.widths = {100, 100, 100, 100};
    auto *tiles = m_pBench->screen().add<Tiles>(QRectF(0, 0, 300, 400));
    tiles->setOwner(&m_chips);
    Screen::update();
    const Cell *third = tiles->cellAt(2);
    // The first line was 100 + 100 + 100. With 160 in front, the third item would end at 360, so
    // it moves from the right end of the first line to the start of the second.
    m_chips.widths[0] = 160;
    tiles->newSizes(true);
    Screen::update();
    Clock::step(0.15);
    QCOMPARE(tiles->cellAt(2), third);
    // shown() gives the place during the movement, while the cell's own frame may already be the
    // final one. After 0.15 it is still on the way, after 0.35 in all it has arrived.
    QVERIFY(third->shown().frame().left() > 20); // on its way to the next line
    Clock::step(0.2);
    QCOMPARE(third->shown().frame(), QRectF(0, 40, 100, 40));
    QCOMPARE(m_chips.made, 4);
}

void tst_Tiles::aCellMayChangeTheSizesWhileItIsMade()
{
    m_chips.widths = QList<double>(6, 100);
    m_chips.onCell = [&](Tiles &tiles, int item) {
        // True only once, because the width is no longer 100 afterwards; otherwise each pass would
        // remove another item. The change comes while the layout that asked for item 1 is still
        // running.
        if (item == 1 && m_chips.widths[1] == 100) {
            m_chips.widths[1] = 250;
            m_chips.widths.removeLast();
            tiles.newSizes();
        }
        tiles.setFrame({0, 0, 300, tiles.contentHeight()}); // as high as its lines
    };
    auto *tiles = m_pBench->screen().add<Tiles>(QRectF(0, 0, 300, 400));
    tiles->setOwner(&m_chips);
    Clock::step(0.1);
    // The widths are now 100, 250, 100, 100 and 100. The first two do not fit together in 300, so
    // item 1 gets a line of its own and the other three share the last: three lines, 120 high.
    QCOMPARE(tiles->frame().height(), 120.);
    QCOMPARE(tiles->cellAt(1)->frame(), QRectF(0, 40, 250, 40));
    QCOMPARE(tiles->visibleItems().size(), 5);
}

void tst_Tiles::aDragTurnsOnePage_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QPointF>("way");
    QTest::newRow("covers") << int(Carousel::Covers) << QPointF(-100, 0);
    QTest::newRow("ring") << int(Carousel::Ring) << QPointF(-100, 0);
    QTest::newRow("ring downwards") << int(Carousel::RingDown) << QPointF(0, -100);
}

void tst_Tiles::aDragTurnsOnePage()
{
    QFETCH(int, kind);
    QFETCH(QPointF, way);
    auto *carousel = m_pBench->screen().add<Carousel>(QRectF(0, 0, 300, 300), Carousel::Kind(kind), &m_album);
    Screen::update();
    QCOMPARE(carousel->current(), 0);
    m_pBench->drag(carousel, way);
    Clock::step(1);
    QCOMPARE(carousel->current(), 1);
    // The drag itself gives the first two entries, and the last follows when the page has come to
    // rest.
    QCOMPARE(m_album.heard, QStringList({"began", "rolls", "ended"}));
    // The page is 200 wide in a carousel of 300, so its corner belongs at 50 and its middle at
    // 150. Checking both points shows that it is neither shifted nor scaled.
    QCOMPARE(m_album.pages[1]->map({100, 100}, nullptr), QPointF(150, 150)); // in the middle, at full size
    QCOMPARE(m_album.pages[1]->map({0, 0}, nullptr), QPointF(50, 50));
    // A size of zero leaves no room to work out a position from, and still the current page has to
    // be the same when the room comes back.
    for (const double size : {0, 300}) { // folded by a script, and opened again
        carousel->setFrame({0, 0, size, size});
        Screen::update();
    }
    QCOMPARE(carousel->current(), 1);

    carousel->show(3, 0.5);
    Clock::step(0.4);
    // At 0.4 of a turn that takes 0.5, the page must not have reached its place yet.
    QVERIFY(m_album.pages[3]->map({0, 0}, nullptr) != QPointF(50, 50));
    Clock::step(0.2);
    QCOMPARE(carousel->current(), 3);
    carousel->setFrame({0, 0, 390, 390}); // the page stays when the size changes
    Screen::update();
    QCOMPARE(carousel->current(), 3);
    QCOMPARE(m_album.pages[3]->map({100, 100}, nullptr), QPointF(195, 195));
    QCOMPARE(m_album.heard.size(), 3); // code turns without a word
}

void tst_Tiles::aTapTurnsToItsPage()
{
    auto *carousel = m_pBench->screen().add<Carousel>(QRectF(0, 0, 390, 300), Carousel::Covers, &m_album);
    Screen::update();
    m_album.isClosed = true;
    // The middle page covers 95 to 295 of the 390, so 340 hits the page to its right. While
    // mayTap() refuses, the tap neither turns the carousel nor reaches tapped().
    m_pBench->tap(carousel, {340, 150});
    Clock::step(1);
    QCOMPARE(carousel->current(), 0);
    m_album.isClosed = false;
    m_pBench->tap(carousel, {340, 150});
    Clock::step(1);
    QCOMPARE(carousel->current(), 1);
    // Without a point the tap meets the middle, where page 1 now lies, so the same page is heard a
    // second time.
    m_pBench->tap(carousel);
    Clock::step(1);
    QCOMPARE(m_album.heard, QStringList({"tapped 1", "tapped 1"}));
}

void tst_Tiles::theMiddlePageTakesTouches()
{
    m_pBench->screen().add<Carousel>(QRectF(0, 0, 390, 300), Carousel::Covers, &m_album);
    Screen::update();
    QStringList opened;
    for (int i = 0; i < 2; ++i) {
        auto *button = m_album.pages[i]->add<plat::Button>(QRectF(0, 0, 200, 200));
        // The index is captured by value because the loop is over when the button is tapped; the
        // list is shared by both buttons.
        button->onTap = [&opened, i](plat::Button &) { opened << QString::number(i); };
    }
    m_pBench->tap(m_album.pages[0]);
    QCOMPARE(opened, QStringList("0"));
    // The button fills the page, yet a page at the side does not pass the touch on to it. The tap
    // goes to the carousel, and only after the turn does the same button answer.
    m_pBench->tap(m_album.pages[1], {120, 100});
    QCOMPARE(opened, QStringList("0")); // the tapped page only came to the middle
    Clock::step(1);
    m_pBench->tap(m_album.pages[1]);
    QCOMPARE(opened, QStringList({"0", "1"}));
}

void tst_Tiles::pagesSurviveAReload()
{
    auto *carousel = m_pBench->screen().add<Carousel>(QRectF(0, 0, 300, 300), Carousel::Ring, &m_album);
    Screen::update();
    // A duration of zero turns at once, so page 3 is current when the count falls to two. The
    // reload must then fall back to the last page that remains, page 1, and keep its view, while
    // the view of page 2 is deleted.
    carousel->show(3, 0);
    m_album.count = 2;
    carousel->reload();
    Clock::step(0.1);
    QVERIFY(m_album.pages[1]);
    QVERIFY(!m_album.pages[2]); // not given again
    QCOMPARE(carousel->current(), 1);
}

static const TestCase s_case = testCase<tst_Tiles>();

#include "tst_Tiles.moc"
