#pragma once

#include "engine/app/BookmarkManager.h"
#include "engine/app/GlobalInfo.h"

#include <QString>

#include <memory>
#include <optional>
#include <vector>

class DataSourceInfo;
class ScriptApp;

// The user whom the app server knows.
struct LoggedinUserData
{
    QString userId;
    QString userName;
    QString groupCode;
    QString groupName;
    QString docLevel;
    QString jobLevel;
};

// One installed app's settings, read from its property files, and its state while it runs.
class AppSetting : public std::enable_shared_from_this<AppSetting>
{
public:
    AppSetting();
    ~AppSetting();

    bool loadApp(const QString &appId);
    // For a book that this form app opens. Data sources, global values, script and login remain those of the app.
    std::shared_ptr<AppSetting> copyForBook(const QString &bookName) const;

    // Identity
    QString appId() const { return m_strAppId; }
    void setAppId(const QString &id) { m_strAppId = id; }
    QString appName() const { return m_strAppName; }
    void setAppName(const QString &name) { m_strAppName = name; }
    QString appPackage() const { return m_strAppPackage; }
    void setAppPackage(const QString &package) { m_strAppPackage = package; }
    QString version() const { return m_strVersion; }
    void setVersion(const QString &version) { m_strVersion = version; }
    QString createdate() const { return m_strCreatedate; }
    void setCreatedate(const QString &date) { m_strCreatedate = date; }
    bool isFolbry() const { return m_bFolbry; } // a book
    void setIsFolbry(bool on) { m_bFolbry = on; }
    QString parentappName() const { return m_strParentappName; } // "QPM": a book opened from a form app
    void setParentappName(const QString &name) { m_strParentappName = name; }

    // Settings of the package
    int languageCode() const { return m_nLanguageCode; } // 0 default, 3 Japanese
    bool is80Builder() const { return m_b80Builder; }
    int mapType() const { return m_nMapType; }
    QString startForm() const { return m_strStartForm; }
    QString serverUri() const { return m_strServerUri; }
    void setServerUri(const QString &uri) { m_strServerUri = uri; }
    bool isJSONServer() const { return m_bJSONServer; }
    void setIsJSONServer(bool on) { m_bJSONServer = on; }
    bool isUseLogin() const { return m_bUseLogin; }
    bool isAutoLogin() const { return m_bAutoLogin; }
    QString userId() const { return m_strUserId; }
    QString password() const { return m_strPassword; }
    QString marketUri() const { return m_strMarketUri; }
    QString marketLicense() const { return m_strMarketLicense; }
    bool isMultiDb() const { return m_bMultiDb; }
    QString timeout() const { return m_strTimeout; } // seconds
    bool vColor() const { return m_bVColor; }        // coloured margins
    QString startLogo() const { return m_strStartLogo; }
    QString geocoderId() const { return m_geocoderId; } // access to the service that finds addresses
    QString geocoderSecret() const { return m_geocoderSecret; }

    // Data sources
    const std::vector<std::shared_ptr<DataSourceInfo>> &getDataSourceInfoList() const { return m_pShared->dataSources; }
    DataSourceInfo *getDataSourceInfoWithDBIndex(int index) const;     // nullptr: none
    DataSourceInfo *getDataSourceInfo(const QString &moduleKey) const; // by its configured key
    void setDataSourceInfo(int index, std::shared_ptr<DataSourceInfo> source);
    void loadDataSourceInfo(const QString &commonEntry, const QString &departmentEntries);
    std::shared_ptr<DataSourceInfo> makeDataSourceInfo(const QString &entry, int dbIndex) const; // nullptr: refused

    // State while the app runs
    GlobalInfo *globalInfo() { return &m_pShared->globalInfo; }
    BookmarkManager *bookmarkManager() { return &m_bookmarkManager; }
    ScriptApp *scriptApp() const { return m_pShared->scriptApp.get(); } // nullptr until the global script is loaded
    bool loadGlobalScript();
    QString getJsessionid() const { return m_pShared->jsessionid; }
    void setJsessionid(const QString &id) { m_pShared->jsessionid = id; }
    LoggedinUserData &loggedinUserData() { return m_pShared->user; }

    // A label that describes the next database request, and that request alone.
    void setQueryInfo(const QString &modelTitle, const QString &properVar, const QString &eventName);
    void getQueryInfoModelTitle(QString &title, QString &atomVar, QString &eventName);

private:
    AppSetting(const AppSetting &) = default;

    QString m_strAppId;
    QString m_strAppName;
    QString m_strAppPackage;
    QString m_strVersion;
    QString m_strCreatedate;
    bool m_bFolbry = false;
    QString m_strParentappName;

    int m_nLanguageCode = 0;
    bool m_b80Builder = false;
    int m_nMapType = 0;
    QString m_strStartForm;
    QString m_strServerUri;
    bool m_bJSONServer = false;
    bool m_bUseLogin = false;
    bool m_bAutoLogin = false;
    QString m_strUserId;
    QString m_strPassword;
    QString m_strMarketUri;
    QString m_strMarketLicense;
    bool m_bMultiDb = false;
    bool m_bLocalQorcomm = false;
    QString m_strTimeout;
    bool m_bVColor = false;
    QString m_strStartLogo;
    QString m_geocoderId;
    QString m_geocoderSecret;

    struct Shared // by an app and the books that it opens
    {
        std::vector<std::shared_ptr<DataSourceInfo>> dataSources; // an element may be missing
        GlobalInfo globalInfo;
        std::shared_ptr<ScriptApp> scriptApp;
        QString jsessionid;
        LoggedinUserData user;
    };
    std::shared_ptr<const AppSetting> m_pOpener; // only in a copy: the app's own settings, for the global script
    BookmarkManager m_bookmarkManager;
    std::shared_ptr<Shared> m_pShared = std::make_shared<Shared>();

    struct QueryLabel
    {
        QString modelTitle;
        QString properVar;
        QString eventName;
    };
    std::optional<QueryLabel> m_queryLabel;
};
