#include "store/market/AppDownloader.h"

#include "foundation/device/SystemLib.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "platform/io/Net.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"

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

QString isTest(const MarketAppInfo &app)
{
    return app.isTestApp() ? "true" : "";
}

// None: the market does not tell how many there are.
QStringList partAddresses(const MarketManager &market, const MarketAppInfo &app, int count)
{
    if (count < 1 || count > kMostParts)
        return {};
    const QString &url = market.marketUrl();
    if (count == 1) {
        MarketQuery whole(url, "dlx");
        whole.add("pid", app.appNumber).add("fn", app.fileUrl).add("lic", market.customerLicenseString());
        return {whole.add("mid", app.marketID).add("ta", isTest(app)).address()};
    }
    QStringList addresses;
    for (int part = 0; part < count - 1; ++part) // the market counts one part more than it has
        addresses << MarketQuery(url, "dldat").add("fn", app.fileUrl + QString(".%1.dat").arg(part)).address();
    return addresses;
}

plat::Request prepared(const QString &address)
{
    return {.url = QUrl(StringLib::httpString(address), QUrl::StrictMode),
            .headers = {{"mac", SystemLib::getUUIDSubString().toUtf8()}},
            .timeout = double(qMax(0, HttpLib::getTimeoutInterval()))};
}

} // namespace

AppDownloader::AppDownloader(std::shared_ptr<const MarketManager> market, const MarketAppInfo &app)
    : m_pMarket(std::move(market)),
      m_app(app),
      m_file(FileLib::getDocumentsDirectory() + (app.fileUrl.endsWith(".zip") ? "/newapp.zip" : "/newapp.apk"))
{}

void AppDownloader::download()
{
    if (!createFile())
        end(false);
    else if (isOnPublicRoad(*m_pMarket))
        fetch({publicAddress(*m_pMarket, m_app)});
    else
        askForCount();
}

bool AppDownloader::createFile()
{
    const QString path = m_file.fileName();
    if (FileLib::exists(path) && !FileLib::remove(path)) {
        VxLog::error("apk download failed - remove apk");
        return false;
    }
    if (!m_file.open(QIODevice::WriteOnly)) {
        VxLog::error("apk download failed - create apk");
        return false;
    }
    return true;
}

void AppDownloader::askForCount()
{
    MarketQuery count(m_pMarket->marketUrl(), "dlcnt");
    count.add("pid", m_app.appNumber).add("lic", m_pMarket->customerLicenseString()).add("ta", isTest(m_app));
    const auto ends = [this](const plat::Reply &reply) {
        const int parts = reply.isGood() ? Kiss::toInt32(QString::fromUtf8(reply.body)) : 0;
        fetch(partAddresses(*m_pMarket, m_app, parts));
    };
    const plat::Net::AppScope launcher("");
    m_request = plat::Net::start(prepared(count.address()), {.ends = ends});
}

void AppDownloader::fetch(const QStringList &addresses)
{
    m_addresses = addresses;
    if (m_addresses.isEmpty())
        end(false);
    else
        fetchNext();
}

void AppDownloader::fetchNext()
{
    const QString &address = m_addresses[m_nPart];
    VxLog::debug(g_downloadLine + HttpLib::loggedAddress(address));
    m_nPartStart = m_file.pos();
    m_bIsPackage = false;
    const auto begins = [this](const plat::Reply &reply, qint64 length) {
        m_bIsPackage = reply.isGood();
        m_nPartLength = length;
    };
    const plat::Net::AppScope launcher("");
    m_request = plat::Net::start(prepared(address), {.begins = begins,
                                                     .data = [this](const QByteArray &piece) { take(piece); },
                                                     .ends = [this](const plat::Reply &reply) { partEnded(reply); }});
}

void AppDownloader::take(const QByteArray &piece)
{
    if (!m_bIsPackage)
        return;
    if (m_file.pos() > plat::Net::mostInPieces || m_file.write(piece) != piece.size()) {
        VxLog::error("apk download failed - " + m_file.errorString());
        end(false);
        return;
    }
    const double ofPart = m_nPartLength > 0 ? double(m_file.pos() - m_nPartStart) / double(m_nPartLength) : 0;
    if (onProgress)
        onProgress((m_nPart + ofPart) / double(m_addresses.size()));
}

void AppDownloader::partEnded(const plat::Reply &reply)
{
    if (!reply.isGood() || m_file.pos() == m_nPartStart)
        end(false);
    else if (++m_nPart < m_addresses.size())
        fetchNext();
    else
        end(m_file.commit());
}

void AppDownloader::end(bool hasCome)
{
    m_request.reset();
    if (const auto tell = onEnd)
        tell(hasCome ? m_file.fileName() : QString(""));
}
