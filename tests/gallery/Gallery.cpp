/*
 * Builds the list of pages and the screen that shows one of them. The constructor flattens the
 * groups into rows, a title followed by its pages, and the table reads its cells from these rows.
 * Whether a row has a fill function decides its height, its look and whether a tap opens it. A tap
 * gives a copy of the page to a PageScreen, which lays out the bar and lets the page fill the view
 * below.
 */
#include "gallery/Gallery.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

namespace {

constexpr double barHeight = 44;

// The bar at the top. What is left below belongs to the page.
QRectF addBar(plat::View &screen, const QString &title)
{
    const plat::Device &device = plat::Device::current();
    const double width = screen.bounds().width(), bottom = device.insets.top() + barHeight;
    auto *bar = screen.add(QRectF(0, 0, width, bottom));
    bar->setBackground(plat::Colours::bar);
    auto *line = bar->add(QRectF(0, bottom - 0.5, width, 0.5));
    line->setBackground(plat::Colours::line);
    auto *label = bar->add<plat::Label>(QRectF(60, device.insets.top(), width - 120, barHeight), title);
    label->setFont(plat::systemFont(17, plat::Bold));
    label->setAlign(Qt::AlignCenter);
    // With insets of 20 and 30 on a screen 800 high, the bar ends at 64 and the page gets 800 - 64
    // - 30 = 706.
    return {0, bottom, width, screen.bounds().height() - bottom - device.insets.bottom()};
}

} // namespace

Gallery::Gallery()
{
    for (const Group &group : groups()) {
        // Groups of 3 and 4 pages give 9 rows, with titles at 0 and 4.
        m_rows << Page{group.name, {}};
        m_rows << group.pages;
    }
}

QList<Group> Gallery::groups()
{
    return {controlPages(), textPages(), listPages(), lookPages(), motionPages(), dialogPages(), devicePages()};
}

void Gallery::viewLoaded()
{
    view()->setBackground(Qt::white);
    auto *table = view()->add<plat::Table>(addBar(*view(), "Gallery"));
    table->lines = true;
    table->setOwner(this);
}

plat::Cell *Gallery::cell(plat::Table &table, int row)
{
    const Page &page = m_rows[row];
    const QString kind = page.fill ? "page" : "group";
    // The cast holds because only TextCells are made for these two kinds. A used cell may still
    // show another row, so all that differs between rows is set again below.
    auto *cell = static_cast<plat::TextCell *>(table.used(kind));
    if (!cell)
        cell = new plat::TextCell(kind);
    cell->label->setText(page.name);
    cell->label->setFont(plat::systemFont(page.fill ? 17 : 20, page.fill ? plat::Regular : plat::Bold));
    cell->setArrow(bool(page.fill));
    return cell;
}

void Gallery::rowTapped(plat::Table &, int row)
{
    // A title has no fill, and calling an empty function in PageScreen would throw.
    if (m_rows[row].fill)
        present(std::make_shared<PageScreen>(m_rows[row]), true);
}

void PageScreen::viewLoaded()
{
    view()->setBackground(Qt::white);
    const QRectF room = addBar(*view(), m_page.name);
    auto *back = view()->add<plat::Button>(QRectF(0, room.top() - barHeight, 60, barHeight), "‹");
    back->label().setFont(plat::systemFont(30));
    back->onTap = [this](plat::Button &) { dismiss(true); };
    m_page.fill(*view()->add(room));
}
