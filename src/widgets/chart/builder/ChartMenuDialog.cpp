/*
 * Lists the builder's pages in a table and puts the tapped one in its own place. The table asks
 * its owner, this page, for the rows. A row's index picks its title from kRows and is also the
 * page number given to makeChartBuilder(), so the order of the titles must match those numbers.
 */
#include "widgets/chart/builder/ChartMenuDialog.h"

#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

namespace {

// The titles of the pages, by the pages' numbers.
const char *const kRows[] = {"Chart Type", "Chart Disp Property", "Chart High Property", "Chart Axis Setting",
                             "Chart Property Save"};

} // namespace

ChartMenuDialog::ChartMenuDialog(const Chart &chart)
    : ChartBuilder(chart, {250, 250}, {384, 502}, "Chart Standard Setting", "chart_e_type")
{
    auto *table = m_dialogView->add<plat::Table>(QRectF(15, firstRowTop(), pageWidth() - 30, roomAboveButtons()));
    table->setBackground(Qt::transparent);
    table->lines = true;
    table->lineInset = 0;
    table->barsStay = true; // on a phone the last row lies below the edge
    table->setOwner(this);
    addCancelButton();
}

int ChartMenuDialog::rowCount(plat::Table &)
{
    return std::size(kRows);
}

plat::Cell *ChartMenuDialog::cell(plat::Table &, int row)
{
    auto *cell = new plat::TextCell;
    cell->label->setFont(pageFont());
    cell->label->setText(plat::Bundle::text(kRows[row]));
    return cell;
}

void ChartMenuDialog::rowTapped(plat::Table &, int row)
{
    // The new page goes into the same parent, so the parent is fetched before remove().
    if (plat::View *host = parentView())
        makeChartBuilder(row, m_chart, *host);
    remove();
}
