/*
 * Fills a popup with a table of choices and hands the tapped row to the asker's callback. The
 * constructor places the table below the title and shrinks table and box if the rows need less
 * room; after that the table gets its rows through the TableOwner methods. These read m_choices, a
 * copy, so the caller's lists may go once ask() has returned.
 */
#include "store/look/DOZStoreComboPopupView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"
#include "store/look/StoreLook.h"

namespace {

const QString g_cellKind = "DOZStoreComboPopupView";

// Label and picture share the same cell. A row fills the one it has a value for, and the other
// stays empty.
struct ChoiceCell : plat::TextCell
{
    explicit ChoiceCell(double width)
        : TextCell(g_cellKind), image(content->add<plat::ImageView>(QRectF(0, 0, width, 30)))
    {
        label->setColour(StoreLook::darkGrey);
        image->setMode(plat::ImageView::Centre);
    }

    plat::ImageView *image;
};

} // namespace

DOZStoreComboPopupView *DOZStoreComboPopupView::ask(QObject &asker, const Choices &choices,
                                                    Answer selectedComboPopupRow)
{
    auto *popup = new DOZStoreComboPopupView(asker, choices, std::move(selectedComboPopupRow));
    popup->show();
    return popup;
}

DOZStoreComboPopupView::DOZStoreComboPopupView(QObject &asker, const Choices &choices, Answer answer)
    : DOZStorePopupView({choices.width, 0}), m_choices(choices), m_pAsker(&asker), m_answer(std::move(answer))
{
    setTitle(choices.title, choices.titleAlignment);
    // In a box 350 high, the table reaches from 66 to 20 above the bottom edge and so starts out
    // 264 high.
    auto *table = m_dialogView->add<plat::Table>(m_dialogView->bounds().adjusted(20, m_nYPos, -20, -20));
    table->lines = true;
    table->lineInset = 0;
    table->setOwner(this);
    modifyLayout(*table);
}

void DOZStoreComboPopupView::modifyLayout(plat::Table &table)
{
    // Three rows of 30 in a table of 264 leave 174 spare: the table shrinks to 90 and a box of 350
    // to 176. With more rows than fit, both keep their size.
    const double spare = table.frame().height() - getTableRowHeight() * rowCount(table);
    if (spare <= 0)
        return;
    table.setFrame(table.frame().adjusted(0, 0, 0, -spare));
    setDialogHeight(m_dialogView->frame().height() - spare);
}

double DOZStoreComboPopupView::getTableRowHeight()
{
    return plat::Device::current().tablet ? 42 : 30;
}

int DOZStoreComboPopupView::rowCount(plat::Table &)
{
    // The caller fills texts or images, so the longer list gives the count. For the other one,
    // value() in cell() yields an empty text or a null picture instead of reading past the end.
    return int(qMax(m_choices.texts.size(), m_choices.images.size()));
}

plat::Cell *DOZStoreComboPopupView::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<ChoiceCell *>(table.used(g_cellKind));
    if (!cell) {
        // Arrow and alignment are the same for all rows of this popup, so a new cell gets them
        // once. Font, text and picture are set below each time, since a reused cell still has
        // those of its former row.
        cell = new ChoiceCell(table.frame().width());
        cell->setArrow(m_choices.hasArrows);
        cell->label->setAlign(m_choices.contentAlignment | Qt::AlignVCenter);
    }
    static constexpr double edges = 32;
    const QString text = m_choices.texts.value(row);
    cell->label->setFont(StoreLook::fittingFont(text, 15, table.frame().width() - edges));
    cell->label->setText(text);
    cell->image->setPicture(m_choices.images.value(row));
    return cell;
}

void DOZStoreComboPopupView::rowTapped(plat::Table &, int row)
{
    // The pointer turns null when the asker is destroyed, and the callback may well refer to it.
    // The popup closes in either case, but only after the answer, so the call does not depend on
    // what becomes of this view.
    if (m_pAsker)
        m_answer(row);
    remove();
}
