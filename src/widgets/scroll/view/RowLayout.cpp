#include "widgets/scroll/view/RowLayout.h"

#include "platform/controls/TextBox.h"

void RowLayout::endEditOutOfSight(const plat::View &cells)
{
    plat::View *cell = plat::TextBox::focused();
    while (cell && cell->parentView() != &cells)
        cell = cell->parentView();
    const QRectF seen = cell ? cell->frame().intersected(cells.bounds()) : QRectF();
    if (cell && (seen.width() < 1 || seen.height() < 1)) // less than a point counts as nothing
        plat::TextBox::leaveAll(cell);
}
