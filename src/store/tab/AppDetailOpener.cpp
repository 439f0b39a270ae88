#include "store/tab/AppDetailOpener.h"

void AppDetailOpener::open(const MarketAppInfo &app, const QImage &iconImage, bool isTestApp)
{
    static constexpr double delay = 0.05;
    if (m_busy)
        return;
    m_busy.emplace();
    m_calls.after(delay, [=, this] {
        openAppDetailView(app, iconImage, isTestApp);
        m_busy.reset();
    });
}

void AppDetailOpener::openAppDetailView(const MarketAppInfo &, const QImage &, bool)
{
    // TODO: add a DOZStoreAppDetailView of the host's size to the host. Until then a tap on an app opens nothing.
}
