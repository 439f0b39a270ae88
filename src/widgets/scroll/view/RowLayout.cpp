#include "widgets/scroll/view/RowLayout.h"

#include "platform/controls/TextBox.h"

void RowLayout::endEditOutOfSight(const plat::View &cells)
{
    plat::View *cell = plat::TextBox::focused();
    while (cell && cell->parentView() != &cells)
        cell = cell->parentView();
    if (cell && !cell->frame().intersects(cells.bounds()))
        plat::TextBox::leaveAll(cell);
}
