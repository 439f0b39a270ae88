#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/TableOwner.h"

namespace plat {
class Label;
} // namespace plat

// The screen on which the user picks one of the Bluetooth devices around.
class BTPeripheralViewController : public plat::Controller, public plat::BackKeyTaker, private plat::TableOwner
{
public:
    explicit BTPeripheralViewController(bool isHorizonalView) : m_bHorizonalView(isHorizonalView) {}
    ~BTPeripheralViewController() override;

    std::function<void(int row)> selectTableViewRow;
    void reloadTableView(const QStringList &names);

    void loadView() override;
    int orientations() const override;
    void backKeyPressed() override { dismiss(false); }

private:
    int rowCount(plat::Table &) override { return int(m_saNames.size()); }
    double rowHeight(plat::Table &, int) override { return 44; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    bool m_bHorizonalView;
    QStringList m_saNames;
    QPointer<plat::Table> m_pTableView; // belongs to the view, like the label over it
    plat::Label *m_pNoDevices = nullptr;
};
