/*
 * Shows tables, tiles, carousels and scroll views with made-up content. Cities, Words, Covers and
 * Map are each both the control and its owner: they inherit the owner's interface privately and
 * name themselves, so the control asks its own object for counts, sizes and cells. No page has to
 * keep a separate source of data alive. The page functions place these views and set what differs
 * between the examples.
 */
#include "gallery/Page.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/scroll/Carousel.h"
#include "platform/scroll/CarouselOwner.h"
#include "platform/scroll/Cell.h"
#include "platform/scroll/ScrollView.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TableOwner.h"
#include "platform/scroll/TextCell.h"
#include "platform/scroll/Tiles.h"
#include "platform/scroll/TilesOwner.h"

namespace {

// A list that owns itself: its rows live as long as it does.
class Cities : public plat::Table, private plat::TableOwner
{
public:
    explicit Cities(const QRectF &frame) : Table(frame)
    {
        lines = true;
        setOwner(this);
    }

private:
    int rowCount(plat::Table &) override { return 100; }
    double rowHeight(plat::Table &, int) override { return 48; }
    plat::Cell *cell(plat::Table &, int row) override
    {
        // A used cell brings along what its last row had set, so the picture, the indent and the
        // arrow are set for each row, even when there is nothing to show. Row 7, for example, gets
        // the fourth name with the number 8, no picture (7 % 3 is 1), an indent (7 % 5 is 2) and
        // an arrow.
        auto *cell = static_cast<plat::TextCell *>(used("city"));
        if (!cell)
            cell = new plat::TextCell("city");
        static const QStringList names{"서울", "부산", "Incheon", "대구"};
        cell->label->setText(QString("%1 %2").arg(names[row % 4]).arg(row + 1));
        cell->icon->setPicture(row % 3 ? QImage() : landscape({32, 24}));
        cell->setIndent(row % 5 == 2 ? 1 : 0);
        cell->setArrow(row % 2);
        return cell;
    }
};

class Words : public plat::Tiles, private plat::TilesOwner
{
public:
    Words(const QRectF &frame, bool oneLine) : Tiles(frame, oneLine) { setOwner(this); }

private:
    int itemCount(plat::Tiles &) override { return 24; }
    // Widths that look random but stay the same at each call: item 3 gives 50 + 111 % 90 = 71.
    // They lie between 50 and 139, and the 24 items all differ because 37 and 90 share no divisor.
    QSizeF itemSize(plat::Tiles &, int item) override { return QSizeF(50 + item * 37 % 90, 40); }
    plat::Cell *itemCell(plat::Tiles &tiles, int item) override
    {
        auto *cell = new plat::Cell;
        // The label leaves 3 free at each edge, so the first item, 50 by 40, shows a label of 44
        // by 34.
        const QRectF inside = QRectF({0, 0}, itemSize(tiles, item)).adjusted(3, 3, -3, -3);
        auto *label = cell->content->add<plat::Label>(inside, QString::number(item + 1));
        label->setAlign(Qt::AlignCenter);
        label->setBackground(plat::Colours::track);
        label->setCorner(8);
        return cell;
    }
};

class Covers : public plat::Carousel, private plat::CarouselOwner
{
public:
    Covers(const QRectF &frame, Kind kind) : Carousel(frame, kind, this) {}

private:
    int pageCount() override { return 7; }
    plat::View *page(int index) override
    {
        auto *page = new plat::Label(QRectF(0, 0, 120, 120), QString::number(index + 1));
        page->setAlign(Qt::AlignCenter);
        page->setColour(Qt::white);
        // Seven pages take the hues 0 to 300. More than eight would pass the end of the colour
        // circle at 359.
        page->setBackground(QColor::fromHsv(50 * index, 170, 190));
        page->setCorner(12);
        return page;
    }
};

class Map : public plat::ScrollView, private plat::ScrollOwner
{
public:
    explicit Map(const QRectF &frame) : ScrollView(frame)
    {
        const QSize size(900, 600);
        m_pPicture = add<plat::ImageView>(QRectF({0, 0}, size), landscape(size));
        setContent(size);
        minZoom = 0.4;
        maxZoom = 3;
        barsStay = true;
        // Set after m_pPicture, because zoomed() returns that pointer once the scroll view asks
        // its owner. Between the zoom limits the picture measures from 360 by 240 up to 2700 by
        // 1800.
        owner = this;
    }

private:
    View *zoomed(plat::ScrollView &) override { return m_pPicture; }

    plat::ImageView *m_pPicture;
};

void table(plat::View &room)
{
    room.add<Cities>(room.bounds());
}

void tiles(plat::View &room)
{
    Column column(room);
    room.add<Words>(column.next("Lines that wrap", 260), false);
    room.add<Words>(column.next("Lines in the middle", 160), false)->setAlign(Qt::AlignHCenter);
    room.add<Words>(column.next("One line that scrolls", 40), true);
}

void carousels(plat::View &room)
{
    Column column(room);
    room.add<Covers>(column.next("Covers", 150), plat::Carousel::Covers)->show(2, 0);
    room.add<Covers>(column.next("Ring", 150), plat::Carousel::Ring);
    room.add<Covers>(column.next("RingDown", 220), plat::Carousel::RingDown);
}

void scrollView(plat::View &room)
{
    Column column(room);
    room.add<Map>(column.next("Two fingers, or the wheel with Ctrl, zoom", 300))->setOffset({200, 100});
    auto *pages = room.add<plat::ScrollView>(column.next("Rests at whole pages", 120));
    const QSizeF size = pages->bounds().size();
    for (int i = 0; i < 4; ++i) {
        // Each page is exactly as wide as the scroll view, so that a rest at a whole page shows
        // one label. At a width of 350 they begin at 0, 350, 700 and 1050.
        auto *page = pages->add<plat::Label>(QRectF({i * size.width(), 0}, size), QString("Page %1").arg(i + 1));
        page->setAlign(Qt::AlignCenter);
        page->setBackground(QColor::fromHsv(90 * i, 60, 240));
    }
    // The content has to span all four pages, 1400 in that case, or the last ones could not be
    // reached. A change of the count in the loop must be made here too.
    pages->setContent({4 * size.width(), size.height()});
    pages->pages = true;
}

} // namespace

Group listPages()
{
    return {"Lists", {{"Table", table}, {"Tiles", tiles}, {"Carousel", carousels}, {"ScrollView", scrollView}}};
}
