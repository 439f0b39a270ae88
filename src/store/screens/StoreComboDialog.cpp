/*
 * Feeds a table in the dialog's body from one list that mixes texts and pictures. Items come with
 * the constructor or later through addItem(), which reloads the table, as a new row height does. A
 * tap hands the row's number to the callback given at construction.
 */
#include "store/screens/StoreComboDialog.h"

#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Cell.h"
#include "platform/scroll/Table.h"
#include "store/screens/ScreenLook.h"

StoreComboDialog::StoreComboDialog(QSizeF size, const QString &title, const QStringList &items,
                                   std::function<void(int row)> didSelectRow)
    : StoreDialogBase(size, title), m_itemList(items.begin(), items.end()), m_didSelectRow(std::move(didSelectRow))
{
    m_tableView = m_dialogBody->add<plat::Table>(m_dialogBody->bounds().adjusted(15, 5, -15, -5));
    m_tableView->setBackground(Qt::transparent);
    m_tableView->lines = true;
    m_tableView->lineInset = 0;
    m_tableView->setOwner(this);
}

void StoreComboDialog::addItem(const std::variant<QString, QImage> &item)
{
    m_itemList << item;
    m_tableView->reload();
}

void StoreComboDialog::setRowHeight(double height)
{
    m_dRowHeight = height;
    m_tableView->reload();
}

plat::Cell *StoreComboDialog::cell(plat::Table &table, int row)
{
    auto *cell = new plat::Cell;
    const QRectF area(0, 0, table.frame().width(), m_dRowHeight);
    // A picture is centred across the whole row and has no arrow; a text gives up 10 on the right
    // for one, placed at half height: (40 - 14) / 2 = 13 from the top.
    if (const auto *image = std::get_if<QImage>(&m_itemList.at(row))) {
        cell->content->add<plat::ImageView>(area, *image)->setMode(plat::ImageView::Centre);
        return cell;
    }
    StoreLook::addLabel(*cell->content, area.adjusted(0, 0, -10, 0), std::get<QString>(m_itemList.at(row)), 16,
                        ScreenLook::text);
    StoreLook::addImage(*cell->content, {area.width() - 8, (m_dRowHeight - 14) / 2, 8, 14},
                        plat::Bundle::image("set_tail"));
    return cell;
}

void StoreComboDialog::rowTapped(plat::Table &, int row)
{
    // Called before closing, because the callback is a member of this dialog and must still exist
    // while it runs.
    m_didSelectRow(row);
    close();
}
