#include "foundation/dialogs/SimplePopupView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

SimplePopupView::SimplePopupView(const QRectF &frame)
    : DialogView(frame),
      m_pTable(m_dialogView->add<plat::Table>(QRectF({15, 55}, getDialogViewDefaultTableRect().size())))
{
    m_pTable->lines = true;
    m_pTable->lineInset = 0;
    m_pTable->setOwner(this);
}

QRectF SimplePopupView::getDialogViewDefaultRect()
{
    const QRectF table = getDialogViewDefaultTableRect();
    return {0, 0, table.width() + 30, table.bottom() + 25};
}

void SimplePopupView::setTitle(const QString &title, const QString &titleImageName)
{
    setIconImageName(titleImageName);
    setDialogTitle(title);
    modifyLayout();
}

void SimplePopupView::setList(const QStringList &list)
{
    m_list = list;
    m_pTable->reload();
}

void SimplePopupView::setDelegate(SimplePopupViewDelegate *delegate)
{
    m_pDelegate.reset();
    if (delegate)
        m_pDelegate = delegate->m_pSelf;
}

plat::Cell *SimplePopupView::cell(plat::Table &table, int row)
{
    static const QString kind = "SimplePopupViewTableCell";
    auto *cell = static_cast<plat::TextCell *>(table.used(kind));
    if (!cell) {
        cell = new plat::TextCell(kind);
        cell->icon->setPicture(plat::Bundle::image("zorel_bullet_7px_gray"));
        cell->label->setFont(plat::systemFont(17));
    }
    cell->label->setText(m_list.value(row));
    return cell;
}

void SimplePopupView::rowTapped(plat::Table &, int row)
{
    const QPointer<SimplePopupView> self = this;
    if (const auto delegate = m_pDelegate.lock())
        (*delegate)->selectedSimplePopupRow(row);
    if (self)
        self->remove();
}

void SimplePopupView::touchEnded(const plat::Fingers &fingers)
{
    if (!m_pTable->frame().contains(fingers.first().in(m_dialogView))) // touches on the table's empty part do not close
        remove();
}
