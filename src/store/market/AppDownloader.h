#pragma once

#include "engine/app/MarketAppInfo.h"
#include "platform/io/SaveFile.h"

#include <QStringList>

#include <functional>
#include <memory>

class MarketManager;

namespace plat {
struct Reply;
}

// Fetches a package into the Documents folder, in one piece or in numbered parts, while the app goes on. The download
// ends with this object, and leaves no file behind then.
class AppDownloader
{
public:
    AppDownloader(std::shared_ptr<const MarketManager> market, const MarketAppInfo &app);

    void download();

    std::function<void(double share)> onProgress; // 0 to 1; it stands still while the market names no length
    // The file's path, which the next download takes over. "": it failed, and no package lies there. May delete this.
    std::function<void(const QString &path)> onEnd;

private:
    bool createFile();
    void askForCount();
    void fetch(const QStringList &addresses);
    void fetchNext();
    void take(const QByteArray &piece);
    void partEnded(const plat::Reply &reply);
    void end(bool hasCome);

    std::shared_ptr<const MarketManager> m_pMarket;
    MarketAppInfo m_app;
    plat::SaveFile m_file;
    QStringList m_addresses; // of the parts
    int m_nPart = 0;
    qint64 m_nPartStart = 0;
    qint64 m_nPartLength = 0;
    bool m_bIsPackage = false; // the present answer is no error page
    std::shared_ptr<void> m_request;
};
