#pragma once

#include "engine/app/MarketAppInfo.h"
#include "platform/view/View.h"

#include <QImage>
#include <QPointer>

class MarketManager;

// Lays the details of an app over a view.
class AppDetailOpener
{
public:
    // The host must outlive this object.
    AppDetailOpener(plat::View &host, std::shared_ptr<MarketManager> market)
        : m_host(host), m_pMarket(std::move(market))
    {}

    void open(const MarketAppInfo &app, const QImage &iconImage, bool isTestApp = false); // the icon may be null

private:
    plat::View &m_host;
    std::shared_ptr<MarketManager> m_pMarket;
    QPointer<plat::View> m_pDetails; // while the details lie there, the second tap of a double one opens nothing
};
