#pragma once

#include "platform/controls/Button.h"
#include "store/market/StoreInstall.h"

// Shows the price or the state of an app. The first tap turns a price into a verb, the second carries that out.
class AppStateButton : public plat::Button
{
public:
    // The record belongs to the view around it.
    AppStateButton(QPointF rightMiddle, std::shared_ptr<MarketManager> market, MarketAppInfo &app,
                   std::function<void()> onNeedsLogin);

private:
    void setAppStateButtonTitle(const QString &title);
    void showInstalled();
    void showVerb(bool isPurchased);
    void onActionForDownload();

    QPointF m_rightMiddle; // stays while the width follows the title
    const MarketAppInfo &m_app;
    bool m_bShowsVerb = false;
    StoreInstall m_install;
};
