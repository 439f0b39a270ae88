#include "book/PageDialogView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

PageDialogView::PageDialogView(int totalPages)
    : SimplePopupView(SystemLib::getUIUserInterfaceIdiom() == 1 ? QRectF(0, 0, 384, 460) : QRectF(0, 0, 250, 280)),
      m_nTotalPages(totalPages)
{
    setTitle(plat::Bundle::text("Select Page"), "zorel_pop_title_icon_search");
}

plat::Cell *PageDialogView::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<plat::TextCell *>(table.used("Cell"));
    if (!cell)
        cell = new plat::TextCell("Cell");
    cell->label->setFont(plat::systemFont(getFontSize()));
    cell->label->setText(plat::Bundle::text("Page").arg(row + 1));
    return cell;
}

void PageDialogView::rowTapped(plat::Table &, int row)
{
    remove();
    onChoice(row + 1);
}
