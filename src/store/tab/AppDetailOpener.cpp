#include "store/tab/AppDetailOpener.h"

#include "store/tab/DOZStoreAppDetailView.h"

void AppDetailOpener::open(const MarketAppInfo &app, const QImage &iconImage, bool isTestApp)
{
    static constexpr double delay = 0.05;
    if (m_busy || m_pDetails)
        return;
    m_busy.emplace();
    m_calls.after(delay, [=, this] {
        openAppDetailView(app, iconImage, isTestApp);
        m_busy.reset();
    });
}

void AppDetailOpener::openAppDetailView(const MarketAppInfo &app, const QImage &iconImage, bool isTestApp)
{
    m_pDetails = m_host.add<DOZStoreAppDetailView>(m_host.bounds(), m_pMarket, app, iconImage, isTestApp);
}
