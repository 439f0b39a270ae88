/*
 * Lets the user pick a column from a table, a kind of match from a picker and type a value, then
 * starts a search with the condition made from them. The chosen column is held only as the text of
 * the name label, which confirm() looks up among the column labels. The dialog takes its columns
 * when it is built, but looks for the list to search only on confirming.
 */
#include "widgets/list/search/BrowseFilterView.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "widgets/list/base/Browse.h"

#include <cmath>

namespace {

// The top of the line that holds the name, the match button and the value field.
constexpr double Top = 65;
constexpr double LeastFieldWidth = 60; // however long the name of the column is

// The order has to be that of SearchCondition::Match: m_match is an index into this array, and a
// picked row is cast to it.
const struct
{
    const char *sign, *name;
} g_matches[] = {{"=", "Value Match"}, {"%%", "Inclusive of Content"}, {"%_", "All Match"}};

} // namespace

BrowseFilterView::BrowseFilterView(Browse &list)
    : ListDialog(Browse::getDialogViewDefaultRect(), list.getUIInterfaceOrientation(),
                 plat::Bundle::text("Search Filter")),
      m_callbackAtom(&list),
      m_columns(list.getColumnList()),
      m_itemName(addCaption({}, "", dialogFont(), QColor(85, 85, 85))),
      m_conditionButton(addSignButton(*m_dialogView, "zorel_button_green")),
      m_textField(addValueField(*m_dialogView))
{
    const double line = getDialogViewTableRowHeight();
    m_conditionButton->setTitle(g_matches[m_match].sign);
    m_conditionButton->onTap = [this](plat::Button &) { selectCondition(); };
    // A prompt until a row is tapped. Unless a column has this very label, confirm() finds none
    // and no search starts.
    setItemName(plat::Bundle::text("Item Name"));
    // The table starts 10 below the line of the field and ends 10 above the buttons: line + 75
    // plus the height comes to buttonsTop() - 10, before rounding down.
    addTable({15, line + 75, m_dialogView->bounds().width() - line, std::floor(buttonsTop() - Top - line - 20)});
}

void BrowseFilterView::confirm()
{
    dismiss(); // the search raises events, which may close the form
    const auto column = std::ranges::find(m_columns, m_itemName->text(), &BrowseAtom::label);
    // The list is held weakly, so it may be gone by now. The one to search is found through it by
    // name, and need not be the list that opened the dialog.
    Browse *target = m_callbackAtom ? m_callbackAtom->findAtom<Browse>(m_callbackAtom->getRefProperVar()) : nullptr;
    if (!target || column == m_columns.end())
        return;
    const QString where = SearchCondition::filter(**column, m_match, m_textField->text(), target->dataSource());
    // An empty condition starts no search, though the dialog is closed already.
    if (!where.isEmpty())
        target->browseStartWithWhere(where, false);
}

plat::Cell *BrowseFilterView::cell(plat::Table &table, int row)
{
    auto *cell = new plat::Cell;
    const double inset = m_userInterfaceIdiom == 1 ? 20 : 10;
    // The label keeps the same margin on both sides: in a table 300 wide it gets 280, or 260 with
    // the wider inset.
    const QRectF place(inset, 0, table.bounds().width() - 2 * inset, getDialogViewTableRowHeight());
    cell->content->add<plat::Label>(place, m_columns[row]->label())->setFont(dialogFont());
    return cell;
}

void BrowseFilterView::rowTapped(plat::Table &, int row)
{
    setItemName(m_columns[row]->label());
}

void BrowseFilterView::setItemName(const QString &name)
{
    const double line = getDialogViewTableRowHeight();
    // The 60 are the margins of 20 at both sides and the two gaps of 10 around the button. In a
    // box 300 wide with a line of 40, 190 remain: at most 130 for the name, at least 60 for the
    // field.
    const double room = m_dialogView->bounds().width() - 60 - (line + 10); // for name and field
    m_itemName->setText(name);
    // The label is measured with its new text, so the text has to be set before this.
    const double width = std::min(std::ceil(m_itemName->textSize().width()), room - LeastFieldWidth);
    m_itemName->setFrame({20, Top, width, line});
    m_conditionButton->setFrame({m_itemName->frame().right() + 10, Top, line + 10, line});
    m_textField->setFrame({m_conditionButton->frame().right() + 10, Top, room - width, line});
}

void BrowseFilterView::selectCondition()
{
    QStringList rows;
    for (const auto &match : g_matches)
        rows.append(QLatin1String(match.sign) + "  " + plat::Bundle::text(match.name));
    // No row is selected beforehand, and without Done the match stays as it was.
    showPickerView(rows, -1, [this](int row) {
        m_match = SearchCondition::Match(row);
        m_conditionButton->setTitle(g_matches[row].sign);
    });
}
