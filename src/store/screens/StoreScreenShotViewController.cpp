/*
 * Loads the screenshots in two rounds on one page load, first their addresses, then the images,
 * and adds the pages after the second.
 */
#include "store/screens/StoreScreenShotViewController.h"

#include "platform/io/Bundle.h"
#include "store/look/ScreenShotPages.h"
#include "store/market/MarketManager.h"

void StoreScreenShotViewController::loadView()
{
    StoreScreen::loadView();
    view()->setBackground(Qt::black);
    makeTopMenuView(marketLogo());
    m_pMarket->getAppScreenShot(m_load, m_appinfo);
    m_load.then([this] { loadImages(); });
}

void StoreScreenShotViewController::loadImages()
{
    // Sized beforehand, so that each answer finds its own index, whatever order they come in.
    m_images.resize(m_appinfo.arScreenShotUrl.size());
    for (int i = 0; i < m_images.size(); ++i) {
        m_pMarket->getAppScreenShotImage(m_load, m_appinfo, i, [this, i](const QImage &image) {
            m_images[i] = image.isNull() ? plat::Bundle::image("store_noscreenshot") : image;
        });
    }
    m_load.then([this] { view()->add<ScreenShotPages>(contentArea(), m_images); });
}
