/*
 * Ends input in cells that have been scrolled out of sight: first the widgets of their rows
 * finish, then the focused text box is left if its cell is out of sight too.
 */
#include "widgets/scroll/view/RowLayout.h"

#include "platform/controls/TextBox.h"
#include "platform/scroll/Cell.h"
#include "widgets/scroll/view/RowItem.h"

namespace {

bool isOutOfSight(const plat::View &cell)
{
    const QRectF seen = cell.frame().intersected(cell.parentView()->bounds());
    return seen.width() < 1 || seen.height() < 1; // less than a point counts as nothing
}

} // namespace

void RowLayout::endEditOutOfSight(const plat::View &cells)
{
    for (plat::View *view : cells.views()) {
        const auto *cell = dynamic_cast<plat::Cell *>(view);
        if (!cell || !isOutOfSight(*cell))
            continue;
        for (plat::View *item : cell->content->views()) {
            if (auto *row = dynamic_cast<RowItem *>(item)) // not the circle of a tap that still spreads
                row->finishInput();
        }
    }
    plat::View *cell = plat::TextBox::focused();
    // Climbs to the direct child of `cells`. A focused box elsewhere ends at nullptr and keeps the
    // focus.
    while (cell && cell->parentView() != &cells)
        cell = cell->parentView();
    if (cell && isOutOfSight(*cell))
        plat::TextBox::leaveAll(cell);
}
