#include "store/screens/StoreScreenShotViewController.h"

#include "store/look/ScreenShotPages.h"
#include "store/market/MarketManager.h"

void StoreScreenShotViewController::loadView()
{
    StoreScreen::loadView();
    view()->setBackground(Qt::black);
    makeTopMenuView(marketLogo());
    m_pMarket->getAppScreenShot(m_appinfo);
    QList<QImage> images;
    for (int i = 0; i < m_appinfo.arScreenShotUrl.size(); ++i)
        images << m_pMarket->getAppScreenShotImage(m_appinfo, i);
    view()->add<ScreenShotPages>(contentArea(), images);
}
