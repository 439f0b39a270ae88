#pragma once

#include "platform/core/Calls.h"
#include "store/look/DOZStorePopupView.h"
#include "store/market/AppDownloader.h"

namespace plat {
class Progress;
}

// Fetches the package of an app and shows how far that has come. Whoever closes it cancels the download.
class DownloadPopup : public DOZStorePopupView
{
public:
    using Ended = std::function<void(const QString &path)>; // "": it failed. Not called when it was cancelled

    static void fetch(QObject &asker, std::shared_ptr<const MarketManager> market, const MarketAppInfo &app,
                      Ended ended); // ends with the asker

    void touchEnded(const plat::Fingers &) override {} // a tap beside the box cancels nothing

private:
    DownloadPopup(std::shared_ptr<const MarketManager> market, const MarketAppInfo &app);
    void showProgress(double share);

    AppDownloader m_download;
    plat::Label *m_percentLabel; // belongs to the box, as the bar does
    plat::Progress *m_bar;
    plat::Calls m_calls;
};
