#pragma once

#include "engine/app/MarketAppInfo.h"
#include "platform/core/Calls.h"

#include <memory>

class BusyIndicator;
class MarketManager;

// The rows of a list of apps, which come from the market page by page. The busy indicator shows while one is under way.
// When the list goes, or another one asks the same client, that page is dropped.
class AppPages
{
public:
    struct Request
    {
        enum Source { Products, MemberMarket, TestApps };

        Source source = Products;
        QString market{}; // of the source MemberMarket
        QString condition{}, order{};
        QString paid{}; // "-1": all, "0": free ones, "1": charged ones, "": not sent
        bool isBook = false;
        bool useCursor = false; // there are further pages
    };

    explicit AppPages(std::shared_ptr<MarketManager> market) : m_pMarket(std::move(market)) {}
    ~AppPages() { cancelRequest(); }

    void refresh(const Request &request); // drops all rows at once, and asks for the first page
    void rowShown(int row);               // the last one brings the next page; may be called while cells are made
    void cancelRequest();

    const QList<MarketAppInfo> &apps() const { return m_apps; }
    int cursor() const { return int(m_apps.size()); }
    bool isFinished() const { return m_bFinished; }
    bool isFailed() const { return m_bFailed; } // there is no market, or it did not answer the last request
    QString emptyText() const;                  // why there are no rows

    // After every answer, also an empty one, and after a first page that failed. Without rows then, nothing was found.
    std::function<void()> onAnswer;

private:
    void load();
    void take(const std::optional<QList<MarketAppInfo>> &page);
    bool hasPages() const;

    std::shared_ptr<MarketManager> m_pMarket;
    Request m_request;
    QList<MarketAppInfo> m_apps;
    bool m_bFinished = true;
    bool m_bFailed = false;
    std::weak_ptr<BusyIndicator> m_pWaiting; // the client holds it together with the call for our page
    plat::Calls m_calls;
};
