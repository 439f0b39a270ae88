#pragma once

#include "platform/scroll/TableOwner.h"
#include "store/screens/StoreDialogBase.h"

#include <QImage>

#include <variant>

// A dialog with rows of text or pictures. It tells which one was chosen, and closes.
class StoreComboDialog : public StoreDialogBase, private plat::TableOwner
{
public:
    StoreComboDialog(QSizeF size, const QString &title, const QStringList &items,
                     std::function<void(int row)> didSelectRow);

    void addItem(const std::variant<QString, QImage> &item);
    void setRowHeight(double height);

private:
    int rowCount(plat::Table &) override { return int(m_itemList.size()); }
    double rowHeight(plat::Table &, int) override { return m_dRowHeight; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    plat::Table *m_tableView; // belongs to the body
    QList<std::variant<QString, QImage>> m_itemList;
    double m_dRowHeight = 40;
    std::function<void(int row)> m_didSelectRow;
};
