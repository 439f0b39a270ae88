#pragma once

#include "foundation/io/HttpLib.h"
#include "platform/core/Calls.h"
#include "store/market/MarketLogin.h"
#include "store/market/MarketReply.h"
#include "store/market/MarketRows.h"

#include <QImage>

class MarketQuery;
class PageLoad;

// What a new member tells the market. From the company on, all may be empty.
struct MarketEnrolment
{
    QString loginId{}, password{};
    QString escapedName{};
    QString mobilePhone{};
    QString escapedCarrier{};
    QString company{}, department{}, address{};
    QString businessType{}, job{}, interest{}; // codes
    QString otherInterest{};
};

// The client through which every store screen reaches the market, with the login of its member. Nothing blocks: what a
// page asks with its PageLoad ends with that load, and is read into records that belong to the page. Without a market
// address nothing is sent.
class MarketManager : private VxHttpRequestDelegate
{
public:
    using Answer = std::function<void(const MarketReply &reply)>;
    using PictureAnswer = std::function<void(const QImage &picture)>;
    // Nothing: the login has succeeded. Else the market's text; null: it has not answered.
    using LoginAnswer = std::function<void(const std::optional<QString> &refusal)>;
    using AppListAnswer = std::function<void(const std::optional<QList<MarketAppInfo>> &apps)>; // nothing: failed

    // The client serves the public market until setMarketUrl().
    explicit MarketManager(const QString &customerLicense = {});

    // The market
    const QString &marketUrl() const { return m_strMarketUrl; }
    void setMarketUrl(const QString &url) { m_strMarketUrl = url; }
    const QString &customerLicenseString() const { return m_strCustomerLicense; }
    void setCustomerLicenseString(const QString &code) { m_strCustomerLicense = code; }
    bool isValidMarketUrl() const { return !m_strMarketUrl.isEmpty(); }
    bool isDefaultMarket() const;
    bool isPremiumMarket() const { return !m_strCustomerLicense.isEmpty(); }
    bool storageUrl() const { return m_bStorageUrl; } // details and packages come from the server of the test apps
    void setStorageUrl(bool on) { m_bStorageUrl = on; }
    bool isBookRequest() const { return m_bBookRequest; }
    void setIsBookRequest(bool on) { m_bBookRequest = on; }

    // The member
    bool isLogin() const { return !isDefaultMarket() || m_bLoggedIn; }
    void login(PageLoad &load, const QString &typedId, const QString &password, bool autoLogin, bool saveID,
               const LoginAnswer &answer);
    // Logs the member in, if wanted and not done yet. Pages that depend on it ask for it with what else they load. What
    // the market has refused is not sent again: that could lock the account.
    void loginAutomatically(PageLoad &load);
    void logout();
    const QString &ID() const { return m_login.ID; }
    QString typedId() const { return m_login.typedId(); }
    bool autoLogin() const { return m_login.autoLogin; }
    bool saveID() const { return m_login.saveID; }
    void getUserInfo(PageLoad &load, MarketMember &member) const;
    void userIDCheck(PageLoad &load, const QString &typedId, const Answer &answer) const;
    void enrollUser(PageLoad &load, const MarketEnrolment &member, const Answer &answer) const;

    // Member markets
    void getMembershipStoreList(PageLoad &load, const QString &condition, const QString &order,
                                QList<MemberMarket> &markets) const;
    void getJoinMemberMarketList(PageLoad &load, QList<MemberMarket> &markets) const;
    void getMineMemberMarketList(PageLoad &load, QList<MemberMarket> &markets) const;
    MarketCounts getMarketCount() const { return {}; } // the market has no request for them

    // Lists of apps, one at a time: the next takes the place of the one before, whose answer is dropped uncalled.
    void getAppList(const QString &condition, const QString &order, const QString &paid, int cursor,
                    AppListAnswer didGetAppList);
    void getMemberMarketAppList(const QString &marketId, int cursor, const QString &condition, const QString &order,
                                AppListAnswer didGetAppList);
    void getTestAppList(AppListAnswer didGetAppList);
    void cancelRequest();

    // One app
    void getAppDetailInfo(PageLoad &load, MarketAppInfo &app, const QString &marketID = {}) const;
    // What only lists tell the installer, such as the app's number. The details have come before.
    void getListedInfo(PageLoad &load, MarketAppInfo &app, bool isBook = false) const;
    void getAppScreenShot(PageLoad &load, MarketAppInfo &app) const;
    void purchasedFreeApp(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const;
    void payCheck(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const; // has the member bought it?
    void deleteTestApp(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const;
    void registerFavorite(PageLoad &load, const MarketAppInfo &app, const Answer &answer) const;
    void registerCounsel(PageLoad &load, const MarketAppInfo &app, const QString &title, const QString &content,
                         const Answer &answer) const;
    void registerReport(PageLoad &load, const MarketAppInfo &app, const QString &type, const QString &content,
                        const Answer &answer) const;
    void registerReply(PageLoad &load, const MarketAppInfo &app, const QString &score, const QString &review,
                       const Answer &answer) const;
    void getAppReply(PageLoad &load, const MarketAppInfo &app, int cursor,
                     std::optional<QList<MarketReview>> &reviews) const; // nothing: failed

    // Pages and pictures. A picture that does not come is a placeholder.
    QString getPurchaseUrl(const MarketAppInfo &app) const;
    QString getChargeCashUrl() const;
    QUrl getAppIconImageURL(const MarketAppInfo &app) const;
    QUrl getAppSampleImageURL(const MarketAppInfo &app) const;
    QUrl getAppScreenShotImageUrl(const MarketAppInfo &app, int index) const;
    void getAppSampleImage(PageLoad &load, const MarketAppInfo &app, const PictureAnswer &show) const;
    void getAppScreenShotImage(PageLoad &load, const MarketAppInfo &app, int index, const PictureAnswer &show) const;
    void getMarketBannerImage(PageLoad &load, const PictureAnswer &show) const;

private:
    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &result, int key) override;
    void didFailWithError(const QString &error, int key) override;

    MarketQuery loginQuery(const MarketLogin &login) const;
    MarketQuery query(const QString &service, const QString &statement) const;
    MarketQuery memberQuery(const QString &statement, const MarketAppInfo &app) const;
    MarketQuery listQuery(const QString &statement) const;
    MarketQuery productList(const QString &condition, const QString &order, const QString &paid, int cursor) const;
    MarketQuery memberMarketList(const QString &marketId, int cursor, const QString &condition,
                                 const QString &order) const;
    void ask(PageLoad &load, const QString &address, const std::function<void(const QString &reply)> &answer,
             int timeout = 0) const; // null: no reply
    void ask(PageLoad &load, const MarketQuery &query, const Answer &answer) const;
    void askForList(MarketQuery list, bool areTestApps, AppListAnswer answer);
    void deliver(const std::optional<QList<MarketAppInfo>> &apps);

    QString m_strMarketUrl;
    QString m_strCustomerLicense;
    MarketLogin m_login;
    bool m_bLoggedIn = false;
    bool m_bLoginRefused = false; // the automatic login was refused
    bool m_bStorageUrl = false;
    bool m_bBookRequest = false;

    HttpLib m_httpLib; // for the list that is under way, like all below
    AppListAnswer m_answer;
    bool m_bTestMarket = false;
    plat::Calls m_calls;
};
