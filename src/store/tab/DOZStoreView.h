#pragma once

#include "launcher/VeltraToolbarView.h"
#include "store/market/PageLoad.h"

class DOZStoreAppBookView;
class MarketManager;
class StoreSearchBox;
struct StoreListContent;

// The launcher's store tab: a search box, and a switch between the front pages for apps and books and the member's room.
class DOZStoreView : public VeltraToolbarView
{
public:
    DOZStoreView(const QRectF &frame, std::shared_ptr<MarketManager> market);

    void refreshAppList(); // as a tap on "App"
    void refreshMyRoom();  // as a tap on "My Room"

    // For the member's room
    void loadFavoriteAppList();
    void loadPurchasedAppList();
    void loadTestAppList();
    void logout();

    void onAppBookButtonClick(plat::Button &button) override;

private:
    void addSwitchBar();
    void openFrontPage();
    void enterMyRoom(); // once the member is logged in
    void openMyRoomView();
    void onActionForSearch();
    void loadAppList(StoreListContent content);

    std::shared_ptr<MarketManager> m_pMarket;
    int m_nListType = AppTag;                   // the tag of the button that was pressed last
    plat::View *m_stroreListView;               // the area below the switch; these views belong to this one
    QPointer<DOZStoreAppBookView> m_pFrontPage; // nullptr in the member's room
    StoreSearchBox *m_searchView;
    plat::Button *m_appButton;
    PageLoad m_login; // for the member's room
};
