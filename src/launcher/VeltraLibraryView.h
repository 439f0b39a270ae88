#pragma once

#include "launcher/VeltraToolbarView.h"
#include "platform/scroll/TableOwner.h"

class AppSetting;

namespace plat {
class Table;
}

// The installed apps and books. A tap runs one, its button removes it.
class VeltraLibraryView : public VeltraToolbarView, private plat::TableOwner
{
public:
    VeltraLibraryView(const QRectF &frame, VeltraViewController &home);

    void onAppBookButtonClick(plat::Button &button) override;
    void showListWith(const QString &appId); // the apps or the books
    void readList();

private:
    class AppCell;
    int rowCount(plat::Table &) override { return int(m_list.size()); }
    double rowHeight(plat::Table &, int) override;
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &table, int row) override;
    void askToRemove(const AppSetting &app);

    VeltraViewController &m_home; // this view fills its main area
    plat::Table *m_pTable;
    plat::Label *m_pEmpty; // shows when the list is empty
    bool m_bBooks = false;
    std::vector<std::shared_ptr<AppSetting>> m_list;
};
