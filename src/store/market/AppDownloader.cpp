#include "store/market/AppDownloader.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"

#include <QSaveFile>

namespace {

constexpr int kMostParts = 10'000;
const QString g_downloadLine = "앱 Download URL: ";

bool isOnPublicRoad(const MarketManager &market)
{
    const QString publicUrl = MarketQuery::defaultMarketUrl();
    return !market.isPremiumMarket() && !publicUrl.isEmpty() &&
           StringLib::httpString(MarketQuery::getMarketUrl(market.marketUrl()))
               .startsWith(StringLib::httpString(publicUrl));
}

QString publicAddress(const MarketManager &market, const MarketAppInfo &app)
{
    MarketQuery query(market.marketUrl(), "dlx");
    query.add("pcl", "").add("pid", app.appNumber).add("fn", app.fileUrl).add("sid", app.sellerId).add("ft", "iosapk");
    QString address = query.atStorage(market.storageUrl()).address();
    return address.replace(".apk", ".iosapk").replace(".ipa", ".iosapk");
}

// None: the market does not tell how many there are.
QStringList partAddresses(const MarketManager &market, const MarketAppInfo &app)
{
    const QString &url = market.marketUrl(), &licence = market.customerLicenseString();
    const QString isTest = app.isTestApp() ? "true" : "";
    const QString countAddress =
        MarketQuery(url, "dlcnt").add("pid", app.appNumber).add("lic", licence).add("ta", isTest).address();
    const int count = Kiss::toInt32(HttpLib().get(countAddress, "", HttpLib::Text).toString());
    if (count < 1 || count > kMostParts)
        return {};
    if (count == 1) {
        MarketQuery whole(url, "dlx");
        whole.add("pid", app.appNumber).add("fn", app.fileUrl).add("lic", licence).add("mid", app.marketID);
        return {whole.add("ta", isTest).address()};
    }
    QStringList addresses;
    for (int part = 0; part < count - 1; ++part) // the market counts one more than it has
        addresses << MarketQuery(url, "dldat").add("fn", app.fileUrl + QString(".%1.dat").arg(part)).address();
    return addresses;
}

bool fetchInto(QSaveFile &file, const QStringList &addresses)
{
    for (const QString &address : addresses) {
        VxLog::debug(g_downloadLine + HttpLib::loggedAddress(address));
        const qint64 before = file.pos();
        const bool hasCome = HttpLib().get(address, "", HttpLib::Bytes, {.file = &file}).isValid();
        if (!hasCome || file.pos() == before)
            return false;
    }
    return !addresses.isEmpty() && file.commit();
}

} // namespace

QString AppDownloader::download(const MarketManager &market, const MarketAppInfo &app)
{
    const QString path =
        FileLib::getDocumentsDirectory() + (app.fileUrl.endsWith(".zip") ? "/newapp.zip" : "/newapp.apk");
    if (FileLib::exists(path) && !FileLib::remove(path)) {
        VxLog::error("apk download failed - remove apk");
        return "";
    }
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly)) {
        VxLog::error("apk download failed - create apk");
        return "";
    }
    const QStringList addresses =
        isOnPublicRoad(market) ? QStringList{publicAddress(market, app)} : partAddresses(market, app);
    return fetchInto(file, addresses) ? path : QString("");
}
