#include "engine/app/AppSetting.h"

#include "engine/app/AppManager.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/script/ScriptApp.h"
#include "foundation/io/EncryptLib.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/VxLog.h"

#include <QElapsedTimer>

namespace {

// The settings of a package, whose keys all begin alike.
class ProjectSettings
{
public:
    explicit ProjectSettings(const QString &path) { m_properties.initWithFile(path); }

    QString text(const char *key) const { return m_properties.getString(fullKey(key)); }
    bool flag(const char *key) const { return m_properties.getBoolean(fullKey(key)); }
    int number(const char *key) const { return m_properties.getInt(fullKey(key)); }
    QString hexText(const char *key) const { return QString::fromUtf8(EncryptLib::decodeHexString(text(key))); }
    bool is80Builder() const { return m_properties.getIs80Builder(); }

private:
    static QString fullKey(const char *key) { return "com.tarnwick.vkandroid.project." + QString::fromLatin1(key); }

    PropertyLib m_properties;
};

} // namespace

AppSetting::AppSetting() = default;
AppSetting::~AppSetting() = default;

bool AppSetting::loadApp(const QString &appId)
{
    const QString folder = AppManager::getAppsPath() + '/' + appId + "/res/raw/";
    PropertyLib license;
    license.initWithFile(folder + "license_properties");
    m_strAppId = license.getString("number").isEmpty() ? "" : appId; // the market may have given it another number
    m_strAppName = license.getString("name");
    m_strAppPackage = license.getString("package");
    m_strVersion = license.getString("version");
    m_strCreatedate = license.getString("createdate");
    m_nLanguageCode = license.getInt("language");

    const ProjectSettings project(folder + "project_properties");
    m_b80Builder = project.is80Builder();
    m_bFolbry = project.flag("folbry");
    m_nMapType = project.number("maptype");
    m_strStartForm = project.text("startform");
    m_strServerUri = project.hexText("serveruri");
    m_bJSONServer = project.flag("jsonserver");
    m_bUseLogin = project.flag("uselogin");
    m_bAutoLogin = project.flag("autologin");
    m_strUserId = project.hexText("userid");
    m_strPassword = project.hexText("password");
    m_strMarketUri = project.hexText("marketuri");
    m_strMarketLicense = project.text("marketlicense");
    m_bMultiDb = project.flag("multidb");
    m_bLocalQorcomm = project.flag("localqorcomm");
    m_strTimeout = project.text("timeout");
    m_bVColor = project.flag("vcolor");
    m_strStartLogo = project.text("startlogo");
    m_geocoderId = project.text("navergeocode.ClientID");
    m_geocoderSecret = project.text("navergeocode.ClientSecret");
    loadDataSourceInfo(project.text("commondb"), project.text("depdb"));
    return !m_strAppId.isEmpty();
}

std::shared_ptr<AppSetting> AppSetting::copyForBook(const QString &bookName) const
{
    const std::shared_ptr<AppSetting> copy(new AppSetting(*this));
    copy->m_pOpener = shared_from_this();
    copy->m_bFolbry = true;
    copy->m_strAppName = bookName;
    copy->m_strParentappName = "QPM";
    return copy;
}

DataSourceInfo *AppSetting::getDataSourceInfoWithDBIndex(int index) const
{
    return index >= 0 && index < int(m_pShared->dataSources.size()) ? m_pShared->dataSources[size_t(index)].get()
                                                                    : nullptr;
}

DataSourceInfo *AppSetting::getDataSourceInfo(const QString &moduleKey) const
{
    for (const auto &source : m_pShared->dataSources) {
        if (source && source->getModuleKeyRaw() == moduleKey)
            return source.get();
    }
    return nullptr;
}

void AppSetting::setDataSourceInfo(int index, std::shared_ptr<DataSourceInfo> source)
{
    if (index < 0)
        return;
    if (index >= int(m_pShared->dataSources.size()))
        m_pShared->dataSources.resize(size_t(index) + 1);
    m_pShared->dataSources[size_t(index)] = std::move(source);
}

void AppSetting::loadDataSourceInfo(const QString &commonEntry, const QString &departmentEntries)
{
    m_pShared->dataSources.clear();
    setDataSourceInfo(0, makeDataSourceInfo(commonEntry, 0));
    int index = 1;
    if (departmentEntries.isEmpty())
        return;
    for (const QString &entry : departmentEntries.split(',')) { // an empty entry keeps its index
        setDataSourceInfo(index, makeDataSourceInfo(entry, index));
        ++index;
    }
}

std::shared_ptr<DataSourceInfo> AppSetting::makeDataSourceInfo(const QString &entry, int dbIndex) const
{
    if (entry.isEmpty()) {
        VxLog::error("empty depString");
        return nullptr;
    }
    const QStringList fields = entry.split('$');
    if (fields.size() <= 5) {
        VxLog::error("old project_properties. repackage the app.");
        return nullptr;
    }
    const bool isLocalCommon = dbIndex == 0 && m_bLocalQorcomm;
    const int kind = isLocalCommon ? int(DataSourceInfo::Sqlite) : qMax(0, fields[4].toInt()) - 1;
    auto source =
        std::make_shared<DataSourceInfo>(fields[0], fields[1], fields[2], fields[3], fields[5], kind, dbIndex);
    if (source->isLocalDb())
        source->setDbFullPath(AppManager::getLocalDbPath(fields[2], m_strAppId));
    return source;
}

bool AppSetting::loadGlobalScript()
{
    QElapsedTimer time;
    time.start();
    m_pShared->scriptApp = std::make_shared<ScriptApp>(this);
    const bool isLoaded = m_pShared->scriptApp->loadGlobalScript();
    VxLog::info(QString("The global script took %1 ms to load").arg(time.elapsed()));
    return isLoaded;
}

void AppSetting::setQueryInfo(const QString &modelTitle, const QString &properVar, const QString &eventName)
{
    m_queryLabel = QueryLabel{modelTitle, properVar, eventName};
}

void AppSetting::getQueryInfoModelTitle(QString &title, QString &atomVar, QString &eventName)
{
    if (!m_queryLabel)
        return;
    title = m_queryLabel->modelTitle;
    eventName = m_queryLabel->eventName;
    if (atomVar.isEmpty() || atomVar == "atomVar")
        atomVar = m_queryLabel->properVar;
    m_queryLabel.reset();
}
