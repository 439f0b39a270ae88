/*
 * Downloads an app's package while a popup shows the progress. fetch() connects the popup to the
 * asker's end and to the download's end, then starts the download; each progress report goes
 * through showProgress(). The downloader is a member of the popup, so it lives no longer than the
 * popup does.
 */
#include "store/look/DownloadPopup.h"

#include "platform/controls/Label.h"
#include "platform/controls/Progress.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"

void DownloadPopup::fetch(QObject &asker, std::shared_ptr<const MarketManager> market, const MarketAppInfo &app,
                          Ended ended)
{
    auto *popup = new DownloadPopup(std::move(market), app);
    popup->show();
    // With the popup as context, the connection ends if the popup goes first. If the asker goes
    // first, onEnd is emptied at once, since the callback may refer to the asker, while the
    // removal waits for a later call.
    connect(&asker, &QObject::destroyed, popup, [popup] {
        popup->m_download.onEnd = {};
        popup->m_calls.after(0, [popup] { popup->remove(); }); // the view around both may be on its way out
    });
    popup->m_download.onEnd = [popup, ended = std::move(ended)](const QString &path) {
        popup->remove();
        ended(path);
    };
    // Started last: onEnd is already in place, even if the download should end at once.
    popup->m_download.download();
}

DownloadPopup::DownloadPopup(std::shared_ptr<const MarketManager> market, const MarketAppInfo &app)
    : DOZStorePopupView({0, 170}), m_download(std::move(market), app)
{
    setTitle(app.appName);
    const double width = m_dialogView->frame().width();
    m_percentLabel = StoreLook::addLabel(*m_dialogView, {20, 62, width - 40, 20}, "", 13, StoreLook::darkGrey);
    m_bar = m_dialogView->add<plat::Progress>(QRectF(20, 88, width - 40, 4));
    m_bar->setTint(StoreLook::blue);
    StoreLook::addOutlinedButton(*m_dialogView, {(width - 80) / 2, 115, 80, 35}, plat::Bundle::text("Cancel"), 13,
                                 [this] { remove(); });
    m_download.onProgress = [this](double share) { showProgress(share); };
    showProgress(0);
}

void DownloadPopup::showProgress(double share)
{
    m_bar->setValue(share);
    // The value is read back from the bar, so both show the same. int() cuts off the fraction:
    // 0.456 gives 45%.
    m_percentLabel->setText(QString("%1  %2%").arg(plat::Bundle::text("Download")).arg(int(100 * m_bar->value())));
}
