#include "store/market/MarketQuery.h"

#include "engine/app/EnginePreferenceManager.h"
#include "engine/app/MarketAppInfo.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/io/Base64.h"
#include "foundation/io/EncryptLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"
#include "store/market/StoreCategory.h"
#include "store/market/StoreSortOption.h"

namespace {

QString setting(const QString &name)
{
    return plat::Bundle::property("store." + name).toString();
}

// A setting that is not given replaces nothing, and nothing is replaced by it.
QString replaced(QString text, const QString &before, const QString &after)
{
    return before.isEmpty() || after.isEmpty() ? text : text.replace(before, after);
}

QString onMarket(const QString &marketUrl, const QString &path)
{
    return marketUrl.isEmpty() ? QString("") : StringLib::httpString(marketUrl) + path;
}

QString purchaseFolder()
{
    return "/ups/" + MarketQuery::getPurchasePagePath() + "/mobile/s/";
}

QString inPath(const QString &name)
{
    return URLEncoding::escaped(name, "-._~/");
}

QString installLink(const QString &manifest)
{
    return "itms-services://?action=download-manifest&url=" + URLEncoding::queryValue(manifest);
}

QString quoted(const QString &value)
{
    return '\'' + sqlText(value, nullptr) + '\'';
}

} // namespace

MarketQuery::MarketQuery(const QString &marketUrl, const QString &service)
    : m_strAddress(getMarketUrl(marketUrl) + "sn=" + service)
{}

MarketQuery &MarketQuery::add(const QString &name, const QString &value)
{
    m_strAddress += '&' + name + '=' + URLEncoding::queryValue(value);
    return *this;
}

MarketQuery &MarketQuery::addIfGiven(const QString &name, const QString &value)
{
    return value.isEmpty() ? *this : add(name, value);
}

MarketQuery &MarketQuery::addEscaped(const QString &name, const QString &value)
{
    m_strAddress += '&' + name + '=' + URLEncoding::escaped(value, "-._~%");
    return *this;
}

MarketQuery &MarketQuery::atStorage(bool isAtStorage)
{
    if (isAtStorage)
        m_strAddress = replaced(m_strAddress, defaultMarketUrl(), setting("marketStorageUrl"));
    return *this;
}

QString MarketQuery::defaultMarketUrl()
{
    return EnginePreferenceManager::getDefaultMarketSettingInfo().address;
}

QString MarketQuery::secondMarketUrl()
{
    return setting("secondMarketUrl");
}

QString MarketQuery::getMarketUrl(const QString &marketUrl)
{
    return replaced(marketUrl + "/zorelstore.do?dbname=QUILLO&os=iOS&", setting("marketStoreHost"),
                    setting("marketServiceHost"));
}

QString MarketQuery::marketScramble(const QString &text)
{
    return Base64::base64String(EncryptLib::encrypt(text, setting("marketScrambleKey")).toUtf8()).replace('+', '-');
}

QString MarketQuery::purchasePage(const QString &marketUrl, const MarketAppInfo &app, const QString &memberId)
{
    return onMarket(marketUrl, purchaseFolder() + (app.canUsePoint ? "buy01_m.html" : "buy02_m.html") +
                                   "?C=pcode:" + URLEncoding::queryValue(app.appNumber) +
                                   ",id_mail:" + URLEncoding::queryValue(memberId));
}

QString MarketQuery::chargeCashPage(const QString &marketUrl, const QString &memberId)
{
    return onMarket(marketUrl,
                    purchaseFolder() + "recharge/cash_charge_m.html?C=id_mail:" + URLEncoding::queryValue(memberId));
}

QString MarketQuery::picture(const QString &marketUrl, const QString &name)
{
    return onMarket(marketUrl, "/ups/Download.do?ServiceName=WebPictureAtom&FileName=" + URLEncoding::queryValue(name));
}

QString MarketQuery::banner(const QString &marketUrl)
{
    return onMarket(marketUrl, "/ups/DownloadSimple.do?filename=logo.png");
}

QString MarketQuery::downloadPage(const QString &marketUrl, const MarketAppInfo &app)
{
    return onMarket(marketUrl, "/apps/" + inPath(app.fileName.section('.', 0, 0)) + "/download.html");
}

QString MarketQuery::marketManifestLink(const QString &marketUrl, const MarketAppInfo &app)
{
    const QString secure = StringLib::httpString(marketUrl).replace("http://", "https://");
    return installLink(replaced(secure, setting("legacyMarketHostWord"), setting("marketHostWord")) + "/iosapps/" +
                       app.fileName);
}

QString MarketQuery::manifestLink(const MarketAppInfo &app)
{
    return installLink(setting("manifestBaseUrl") + app.appPackage + ".plist");
}

QString MarketQuery::nameCondition(const QString &keyword)
{
    return " AND ITEM_Name LIKE " + quoted('%' + keyword + '%');
}

QString MarketQuery::sellerCondition(const QString &sellerId)
{
    return " AND seller_id = " + quoted(sellerId);
}

QString MarketQuery::productCondition(const MarketAppInfo &app)
{
    return " AND ITEM_Name = " + quoted(app.appName) + sellerCondition(app.sellerId);
}

QString MarketQuery::favoriteCondition(const QString &memberId)
{
    return "USER_ID = " + quoted(memberId);
}

QString MarketQuery::purchasedCondition(const QString &memberId)
{
    return "CLIENT_ID = " + quoted(memberId);
}

QString MarketQuery::withGroup(const QString &condition, const QString &categoryCode)
{
    return ' ' + condition + " AND " + StoreCategory::getCategoryField() + " LIKE " + quoted(categoryCode);
}

QString MarketQuery::order(int sortOption)
{
    return " ORDER BY " + StoreSortOption::getSortOptionField(sortOption) + ' ' +
           StoreSortOption::getSortOptionOrder(sortOption);
}

QString MarketQuery::joinedMarketCondition(const QString &memberId)
{
    return " AND USER_ID=" + quoted(memberId);
}

QString MarketQuery::openedMarketCondition(const QString &memberId)
{
    return " AND ADMIN_ID=" + quoted(memberId);
}
