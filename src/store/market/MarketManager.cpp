#include "store/market/MarketManager.h"

#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "store/market/MarketQuery.h"
#include "store/market/PageLoad.h"

namespace {

constexpr int kShortTimeout = 10; // seconds
const QString g_mobileModel = "모바일모델";
const QString g_noScreenShot = "store_noscreenshot";

QString scrambled(const QString &text)
{
    return MarketQuery::marketScramble(text);
}

void fetchPicture(PageLoad &load, const QUrl &address, const QString &placeholder,
                  const MarketManager::PictureAnswer &show, int timeout = 0)
{
    const auto answer = [placeholder, show](const QVariant &reply) {
        const QByteArray bytes = reply.toByteArray();
        show(bytes.isEmpty() ? plat::Bundle::image(placeholder) : plat::decoded(bytes));
    };
    if (address.isEmpty())
        answer({});
    else
        load.ask(address.toString(QUrl::FullyEncoded), HttpLib::Bytes, answer, timeout);
}

auto into(QList<MemberMarket> &markets)
{
    return [&markets](const QString &reply) { markets = MarketRows::getMarketListWithResult(reply); };
}

bool isSuccess(const QString &loginReply)
{
    return loginReply.startsWith("success");
}

} // namespace

MarketManager::MarketManager(const QString &customerLicense)
    : m_strMarketUrl(MarketQuery::defaultMarketUrl()),
      m_strCustomerLicense(customerLicense),
      m_login(MarketLogin::loadProperty())
{
    m_httpLib.setDelegate(this);
}

bool MarketManager::isDefaultMarket() const
{
    return m_strMarketUrl == MarketQuery::defaultMarketUrl();
}

// The member

void MarketManager::login(PageLoad &load, const QString &typedId, const QString &password, bool autoLogin, bool saveID,
                          const LoginAnswer &answer)
{
    const MarketLogin wanted{MarketLogin::memberId(typedId), scrambled(password), autoLogin, saveID};
    ask(load, loginQuery(wanted).address(), [this, wanted, answer](const QString &reply) {
        if (!isSuccess(reply)) {
            answer(reply);
            return;
        }
        m_bLoggedIn = true;
        m_login = wanted;
        m_login.saveProperty();
        answer(std::nullopt);
    });
}

void MarketManager::loginAutomatically(PageLoad &load)
{
    if (!m_login.autoLogin || m_bLoginRefused || isLogin())
        return;
    const auto answer = [this](const QString &reply) {
        m_bLoggedIn = m_bLoggedIn || isSuccess(reply);
        m_bLoginRefused = !reply.isNull() && !m_bLoggedIn;
    };
    ask(load, loginQuery(m_login).address(), answer, kShortTimeout);
}

void MarketManager::logout()
{
    m_bLoggedIn = false;
    m_login = {.ID = m_login.saveID ? m_login.ID : QString()};
    m_login.saveProperty();
}

void MarketManager::getUserInfo(PageLoad &load, MarketMember &member) const
{
    ask(load, query("listx", "UserInfo").add("pid", ID()).address(),
        [&member](const QString &reply) { member = MarketRows::member(reply); });
}

void MarketManager::userIDCheck(PageLoad &load, const QString &typedId, const Answer &answer) const
{
    ask(load, query("se", "UserIDCheck").add("ui", typedId), answer);
}

void MarketManager::enrollUser(PageLoad &load, const MarketEnrolment &member, const Answer &answer) const
{
    ask(load,
        query("se", "UserJoin")
            .add("ui", member.loginId)
            .add("pw", scrambled(member.password))
            .addEscaped("un", member.escapedName)
            .add("mp", member.mobilePhone)
            .addEscaped("tc", QString(member.escapedCarrier).replace('+', '-'))
            .addIfGiven("co", scrambled(member.company))
            .addIfGiven("dp", scrambled(member.department))
            .addIfGiven("ad", scrambled(member.address))
            .addIfGiven("ds", member.businessType)
            .addIfGiven("jo", member.job)
            .addIfGiven("in", member.interest)
            .addIfGiven("oi", scrambled(member.otherInterest)),
        answer);
}

// Member markets

void MarketManager::getMembershipStoreList(PageLoad &load, const QString &condition, const QString &order,
                                           QList<MemberMarket> &markets) const
{
    ask(load, query("listx", "MemberList").add("co", condition).add("ob", order).address() + '&', into(markets));
}

void MarketManager::getJoinMemberMarketList(PageLoad &load, QList<MemberMarket> &markets) const
{
    ask(load, query("listx", "MemberList").add("co", ID()).address(), into(markets));
}

void MarketManager::getMineMemberMarketList(PageLoad &load, QList<MemberMarket> &markets) const
{
    ask(load, query("listx", "MemberList").add("lic", ID()).address(), into(markets));
}

// Lists of apps

void MarketManager::getAppList(const QString &condition, const QString &order, const QString &paid, int cursor,
                               AppListAnswer didGetAppList)
{
    askForList(productList(condition, order, paid, cursor), false, std::move(didGetAppList));
}

void MarketManager::getMemberMarketAppList(const QString &marketId, int cursor, const QString &condition,
                                           const QString &order, AppListAnswer didGetAppList)
{
    askForList(memberMarketList(marketId, cursor, condition, order), false, std::move(didGetAppList));
}

void MarketManager::getTestAppList(AppListAnswer didGetAppList)
{
    askForList(listQuery("TestAppList").add("co", ID()), true, std::move(didGetAppList));
}

void MarketManager::cancelRequest()
{
    m_httpLib.stopConnection();
    m_calls.cancelAll();
    m_answer = {};
}

// One app

void MarketManager::getAppDetailInfo(PageLoad &load, MarketAppInfo &app, const QString &marketID) const
{
    MarketQuery details(m_strMarketUrl, "listx");
    details.add("pid", app.appNumber).add("st", "ProductDetail");
    details.addIfGiven("co", marketID).addIfGiven("lic", m_strCustomerLicense).atStorage(m_bStorageUrl);
    ask(
        load, details.address() + '&', [&app](const QString &reply) { MarketRows::readDetails(reply, app); },
        kShortTimeout);
}

void MarketManager::getListedInfo(PageLoad &load, MarketAppInfo &app, bool isBook) const
{
    const QString condition = MarketQuery::productCondition(app);
    MarketQuery list = app.marketID.isEmpty() || isPremiumMarket() ? productList(condition, "", "", 0)
                                                                   : memberMarketList(app.marketID, 0, condition, "");
    list.add("la", "Y").addIfGiven("at", isBook ? "BK" : "");
    ask(load, list.address(), [this, &load, &app, isBook](const QString &reply) {
        for (const MarketAppInfo &listed : MarketRows::apps(reply, false)) {
            if (listed.appNumber != app.appNumber)
                continue;
            app.appId = listed.appId;
            app.appPackage = listed.appPackage;
            app.createDate = listed.createDate;
            return;
        }
        if (!isBook) // books have lists of their own
            getListedInfo(load, app, true);
    });
}

void MarketManager::getAppScreenShot(PageLoad &load, MarketAppInfo &app) const
{
    MarketQuery names = query("listx", "ProductScreenShot");
    names.add("pid", app.appNumber).add("lic", m_strCustomerLicense).add("co", app.marketID);
    ask(load, names.address(), [&app](const QString &reply) { app.arScreenShotUrl = MarketRows::screenShots(reply); });
}

void MarketManager::purchasedFreeApp(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const
{
    MarketQuery purchase = query("marketcheck", "FreePay");
    purchase.add("pid", app.appNumber).add("id", ID()).add("si", app.sellerId).add("mid", app.marketID);
    ask(load, purchase, answer);
}

void MarketManager::payCheck(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const
{
    ask(load, query("se", "PayCheck").add("ui", ID()).add("pid", app.appNumber), answer);
}

void MarketManager::deleteTestApp(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const
{
    ask(load, query("se", "TestAppDelete").add("pid", app.appNumber).atStorage(m_bStorageUrl), answer);
}

void MarketManager::registerFavorite(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const
{
    ask(load, memberQuery("FavorRegister", app), answer);
}

void MarketManager::registerCounsel(PageLoad &load, const MarketAppInfo &app, const QString &title,
                                    const QString &content, const Answer &answer) const
{
    ask(load, memberQuery("CounselRegister", app).add("ti", scrambled(title)).add("de", scrambled(content)), answer);
}

void MarketManager::registerReport(PageLoad &load, const MarketAppInfo &app, const QString &type,
                                   const QString &content, const Answer &answer) const
{
    ask(load, memberQuery("ReportRegister", app).add("ti", type).add("de", scrambled(content)), answer);
}

void MarketManager::registerReply(PageLoad &load, const MarketAppInfo &app, const QString &score, const QString &review,
                                  const Answer &answer) const
{
    ask(load, memberQuery("AppReplyRegister", app).add("po", score).add("de", scrambled(review)), answer);
}

void MarketManager::getAppReply(PageLoad &load, const MarketAppInfo &app, int cursor,
                                std::optional<QList<MarketReview>> &reviews) const
{
    MarketQuery list = query("listx", "AppReplyList");
    list.add("pid", app.appNumber).add("cs", QString::number(cursor)).add("co", app.marketID);
    ask(load, list.address(), [&reviews](const QString &reply) {
        reviews.reset();
        if (!reply.isNull())
            reviews = MarketRows::reviews(reply);
    });
}

// Pages and pictures

QString MarketManager::getPurchaseUrl(const MarketAppInfo &app) const
{
    return MarketQuery::purchasePage(m_strMarketUrl, app, ID());
}

QString MarketManager::getChargeCashUrl() const
{
    return MarketQuery::chargeCashPage(m_strMarketUrl, ID());
}

QUrl MarketManager::getAppIconImageURL(const MarketAppInfo &app) const
{
    return QUrl(MarketQuery::picture(m_strMarketUrl, app.iconUrl));
}

QUrl MarketManager::getAppSampleImageURL(const MarketAppInfo &app) const
{
    return QUrl(MarketQuery::picture(m_strMarketUrl, app.sampleUrl));
}

QUrl MarketManager::getAppScreenShotImageUrl(const MarketAppInfo &app, int index) const
{
    return QUrl(MarketQuery::picture(m_strMarketUrl, app.arScreenShotUrl.value(index)));
}

void MarketManager::getAppSampleImage(PageLoad &load, const MarketAppInfo &app, const PictureAnswer &show) const
{
    fetchPicture(load, app.sampleUrl.isEmpty() ? QUrl() : getAppSampleImageURL(app), g_noScreenShot, show);
}

void MarketManager::getAppScreenShotImage(PageLoad &load, const MarketAppInfo &app, int index,
                                          const PictureAnswer &show) const
{
    const bool isPublic = isDefaultMarket() || m_strMarketUrl == MarketQuery::secondMarketUrl();
    const bool isAsked = !app.arScreenShotUrl.value(index).isEmpty() || !isPublic;
    fetchPicture(load, isAsked ? getAppScreenShotImageUrl(app, index) : QUrl(), g_noScreenShot, show);
}

void MarketManager::getMarketBannerImage(PageLoad &load, const PictureAnswer &show) const
{
    if (isPremiumMarket())
        fetchPicture(load, QUrl(MarketQuery::banner(m_strMarketUrl)), "store_premium_ad", show, kShortTimeout);
    else
        show(plat::Bundle::image("store_open_ad"));
}

// Sending

void MarketManager::didReceiveResponse(const QVariant &result, int)
{
    deliver(MarketRows::apps(result.toString(), m_bTestMarket));
}

void MarketManager::didFailWithError(const QString &, int)
{
    deliver(std::nullopt);
}

MarketQuery MarketManager::loginQuery(const MarketLogin &login) const
{
    return MarketQuery(m_strMarketUrl, "li").add("id", login.ID).add("pw", login.password);
}

MarketQuery MarketManager::query(const QString &service, const QString &statement) const
{
    return MarketQuery(m_strMarketUrl, service).add("st", statement);
}

MarketQuery MarketManager::memberQuery(const QString &statement, const MarketAppInfo &app) const
{
    return query("se", statement).add("pid", app.appNumber).add("ui", ID());
}

MarketQuery MarketManager::listQuery(const QString &statement) const
{
    return MarketQuery(m_strMarketUrl, "listx").add("ca", g_mobileModel).add("st", statement);
}

MarketQuery MarketManager::productList(const QString &condition, const QString &order, const QString &paid,
                                       int cursor) const
{
    MarketQuery list = listQuery("ProductList");
    return isPremiumMarket()
               ? list.add("lic", m_strCustomerLicense)
               : list.add("co", condition).add("cs", QString::number(cursor)).add("ob", order).addIfGiven("pr", paid);
}

MarketQuery MarketManager::memberMarketList(const QString &marketId, int cursor, const QString &condition,
                                            const QString &order) const
{
    return listQuery("MemberList")
        .add("pid", marketId)
        .add("cs", QString::number(cursor))
        .addIfGiven("co", condition)
        .addIfGiven("ob", order);
}

void MarketManager::ask(PageLoad &load, const QString &address, const std::function<void(const QString &)> &answer,
                        int timeout) const
{
    load.ask(
        isValidMarketUrl() ? address : QString(), HttpLib::Text,
        [answer](const QVariant &reply) { answer(reply.toString()); }, timeout);
}

void MarketManager::ask(PageLoad &load, const MarketQuery &query, const Answer &answer) const
{
    ask(load, query.address(), [answer](const QString &reply) { answer({reply}); });
}

void MarketManager::askForList(MarketQuery list, bool areTestApps, AppListAnswer answer)
{
    cancelRequest();
    m_answer = std::move(answer);
    m_bTestMarket = m_bStorageUrl = areTestApps;
    list.add("la", "Y").addIfGiven("at", m_bBookRequest ? "BK" : "").atStorage(areTestApps);
    const plat::Net::AppScope launcher("");
    if (isValidMarketUrl())
        m_httpLib.getAsynchronous(list.address(), "", HttpLib::Text, 0);
    else
        m_calls.after(0, [this] { deliver(QList<MarketAppInfo>()); });
}

// The answer may ask for the next list, or delete the client.
void MarketManager::deliver(const std::optional<QList<MarketAppInfo>> &apps)
{
    if (const AppListAnswer answer = std::exchange(m_answer, {}))
        answer(apps);
}
