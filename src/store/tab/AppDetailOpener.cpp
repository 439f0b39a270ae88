#include "store/tab/AppDetailOpener.h"

#include "platform/controls/TextBox.h"
#include "store/tab/DOZStoreAppDetailView.h"

void AppDetailOpener::open(const MarketAppInfo &app, const QImage &iconImage, bool isTestApp)
{
    if (m_pDetails)
        return;
    plat::TextBox::leaveAll(&m_host); // the keyboard of a search below would cover the details
    m_pDetails = m_host.add<DOZStoreAppDetailView>(m_host.bounds(), m_pMarket, app, iconImage, isTestApp);
}
