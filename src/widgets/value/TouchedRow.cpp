#include "widgets/value/TouchedRow.h"

#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"

void selectTouchedRow(const CAtom &widget)
{
    if (!widget.isScrollBinded())
        return;
    widget.getRowScroll()->setSelectedIndex(widget.rowIndex());
    widget.getRowScroll()->showBackgroundColor();
}
