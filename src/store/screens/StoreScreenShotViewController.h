#pragma once

#include "engine/app/MarketAppInfo.h"
#include "store/market/PageLoad.h"
#include "store/screens/StoreScreen.h"

// The screenshots of one app on black, a page for each.
class StoreScreenShotViewController : public StoreScreen
{
public:
    StoreScreenShotViewController(std::shared_ptr<MarketManager> market, const MarketAppInfo &app)
        : StoreScreen(std::move(market)), m_appinfo(app)
    {}

    void loadView() override;

private:
    void loadImages();

    MarketAppInfo m_appinfo;
    QList<QImage> m_images;
    PageLoad m_load;
};
