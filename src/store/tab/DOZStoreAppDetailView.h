#pragma once

#include "engine/app/MarketAppInfo.h"
#include "launcher/VeltraToolbarView.h"
#include "platform/screen/Keys.h"
#include "store/market/PageLoad.h"

#include <QImage>
#include <QMap>

class MarketManager;

// The page of one app or book: a header with the button that gets it, and tabs for its facts, its reviews and the other
// apps of its seller.
class DOZStoreAppDetailView : public VeltraToolbarView, public plat::BackKeyTaker
{
public:
    // Without an icon it loads one. A test app has the first tab only.
    DOZStoreAppDetailView(const QRectF &frame, std::shared_ptr<MarketManager> market, const MarketAppInfo &app,
                          const QImage &iconImage, bool isTestApp);

    void backKeyPressed() override { onBack(); }

private:
    enum Tab { Details = 11, Review, Related };

    void addTopButtons();
    void makeContentView(const QImage &iconImage, bool isTestApp);
    void addHeader(const QImage &iconImage);
    void addTabBar(const QStringList &titleKeys);
    void showSubContentView(int tab);
    plat::View *makePage(int tab);
    bool isLogin(); // false: asks for the login, after which the member begins again
    void doFavorite();

    std::shared_ptr<MarketManager> m_pMarket;
    MarketAppInfo m_appInfo;
    plat::ScrollView *m_contentView;        // these views belong to this one
    plat::View *m_subContentView = nullptr; // holds the pages that have been shown, tagged with their tab
    QMap<int, plat::Label *> m_tabLabels;
    int m_nTab = Details; // the tab that shows
    PageLoad m_load, m_favorite;
};
