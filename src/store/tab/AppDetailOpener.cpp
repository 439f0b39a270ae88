#include "store/tab/AppDetailOpener.h"

#include "store/tab/DOZStoreAppDetailView.h"

void AppDetailOpener::open(const MarketAppInfo &app, const QImage &iconImage, bool isTestApp)
{
    if (!m_pDetails)
        m_pDetails = m_host.add<DOZStoreAppDetailView>(m_host.bounds(), m_pMarket, app, iconImage, isTestApp);
}
