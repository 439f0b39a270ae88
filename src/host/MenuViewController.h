#pragma once

#include "engine/document/menu/QorMenuDoc.h"
#include "engine/document/menu/UITreeView.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

class AppViewController;

// Shows an app's menu file and opens the form of the chosen item.
class MenuViewController : public plat::Controller, public plat::BackKeyTaker, private UITreeViewDelegate
{
public:
    // nullptr: the file cannot be read, or has no entries
    static std::shared_ptr<MenuViewController> open(const QString &menuPath, AppViewController &host);

    explicit MenuViewController(AppViewController &host) : m_host(host) {}

    void showMarketView();
    void backKeyPressed() override;

    void loadView() override;

private:
    void addBar(double top);
    void actionForSelectedRow(ITreeNode &node) override;

    QorMenuDoc m_menu;
    AppViewController &m_host; // presents this screen
};
