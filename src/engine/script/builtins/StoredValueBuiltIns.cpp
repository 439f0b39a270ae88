#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Defaults.h"

#include <QDir>

namespace {

enum Kind { Read = 1010, Write = 1011 };

// A registry is a file of keys and values.

QString registryPath(const FuncServer &server)
{
    const AppSetting *setting = server.appSetting();
    return setting ? AppManager::getRegistryFilePath(setting->appId()) : "";
}

QString commonRegistryPath() // shared by all apps
{
    const QString folder = FileLib::getDocumentsDirectory() + "/commonRegistry";
    if (QDir().mkpath(folder))
        return folder + "/registry.txt";
    VxLog::error("common registry root directory create failed");
    return "";
}

QString readEntry(const QString &path, const QString &key)
{
    PropertyLib registry;
    registry.initWithFile(path);
    return registry.getString(key);
}

void writeEntry(const QString &path, const QString &key, const QString &value)
{
    PropertyLib registry;
    registry.initWithFile(path);
    if (!registry.setString(value, key) || !registry.saveFile(path))
        VxLog::error("registry entry not saved - " + key);
}

// "" when the section or the key is empty.
QString entryKey(const QString &section, const QString &key)
{
    return section.isEmpty() || key.isEmpty() ? QString("") : QString(section + '.' + key).replace('\\', '.');
}

ScriptResult get_Registry(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = QString("");
    const int first = args[1].type() == VariantX::Integer ? 2 : 1;
    const QString key = entryKey(args[first].toStringX(), args[first + 1].toStringX());
    if (!key.isEmpty())
        value = readEntry(registryPath(server), key);
    return ScriptResult::Done;
}

ScriptResult set_Registry(FuncServer &server, int, const CVarArrayX &args, const VariantX &value)
{
    const QString key = entryKey(args[1].toStringX(), args[2].toStringX());
    if (!key.isEmpty())
        writeEntry(registryPath(server), key, value.toStringX());
    return ScriptResult::Done;
}

ScriptResult get_CommonRegistry(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    if (const QString key = args[1].toStringX(); !key.isEmpty())
        value = readEntry(commonRegistryPath(), key);
    return ScriptResult::Done;
}

// The value is the second argument; what is assigned to the call does not count.
ScriptResult set_CommonRegistry(FuncServer &, int, const CVarArrayX &args, const VariantX &)
{
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    if (const QString key = args[1].toStringX(); !key.isEmpty())
        writeEntry(commonRegistryPath(), key, args[2].toStringX());
    return ScriptResult::Done;
}

// The three places for named texts below take the same arguments: a name alone, or what to do, a name and a value.

ScriptResult get_Global(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    AppSetting *setting = server.appSetting();
    if (!setting)
        return ScriptResult::Done;
    if (args.argCount() == 1)
        value = setting->globalInfo()->lookupGlobalInfo(args[1].toStringX());
    else if (args[1].toInt() == Read)
        value = setting->globalInfo()->lookupGlobalInfo(args[2].toStringX());
    else if (args[1].toInt() == Write)
        setting->globalInfo()->addGlobalInfo(args[2].toStringX(), args[3].toStringX());
    return ScriptResult::Done;
}

ScriptResult set_Global(FuncServer &server, int, const CVarArrayX &args, const VariantX &value)
{
    if (AppSetting *setting = server.appSetting())
        setting->globalInfo()->addGlobalInfo(args[1].toStringX(), value.toStringX());
    return ScriptResult::Done;
}

// Another way to the global values. Without a kind, a value of more than a blank is written, else the name is read.
ScriptResult webCookie(FuncServer &server, const CVarArrayX &args, const QString &given, VariantX &value)
{
    const int count = args.argCount();
    AppSetting *setting = server.appSetting();
    if (count < 1)
        return ScriptResult::BadArguments;
    int kind = args[1].toInt();
    VxLog::debug(QStringLiteral("nKind - %1").arg(kind));
    if (!setting)
        return ScriptResult::Done;
    if (kind == 0)
        kind = given.isEmpty() || given == " " ? Read : Write;
    const QString name = args[count == 1 ? 1 : 2].toStringX();
    if (kind == Read)
        value = setting->globalInfo()->lookupGlobalInfo(name);
    else if (kind == Write)
        setting->globalInfo()->addGlobalInfo(name, count == 1 ? given : args[3].toStringX());
    return ScriptResult::Done;
}

ScriptResult get_WebCookieIO(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    return webCookie(server, args, value.toStringX(), value);
}

ScriptResult set_WebCookieIO(FuncServer &server, int, const CVarArrayX &args, const VariantX &value)
{
    VariantX unused;
    return webCookie(server, args, value.toStringX(), unused);
}

// What the user allowed to the app is kept among the preferences too, and is not for scripts.
bool isOpenKey(const QString &key)
{
    return !key.isEmpty() && !key.startsWith("platform.");
}

QString readPreference(const QString &key)
{
    return isOpenKey(key) ? plat::Defaults::value(key).toString() : "";
}

// The program keeps these for all apps. By two of them it knows the app that it carries, and starts with it.
const QStringList s_ownKeys{
    "ApkFileSize",         "DBSettingInfo",       "DistanceFilter",         "ExecutedAppID", "GPSServiceDoc",
    "HTTPLastRequestTime", "HTTPTimeoutInterval", "Installed_AppID",        "NETWORKSTATE",  "PageScreenAlign",
    "showstartlogo",       "vendor_identifier",   "zorelengine_devicetoken"};

void writePreference(const QString &key, const QString &value)
{
    static constexpr qint64 mostBytes = 1 << 20; // the program reads all of them each time that it wants one
    const auto more = key.size() + value.toUtf8().size() - readPreference(key).toUtf8().size();
    if (plat::Defaults::size() + more > mostBytes)
        VxLog::error("The preferences are full");
    else if (isOpenKey(key) && !s_ownKeys.contains(key))
        plat::Defaults::set(key, value);
}

ScriptResult get_SharePreferences(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() == 1)
        value = readPreference(args[1].toStringX());
    else if (args[1].toInt() == Read)
        value = readPreference(args[2].toStringX());
    else if (args[1].toInt() == Write)
        writePreference(args[2].toStringX(), args[3].toStringX());
    return ScriptResult::Done;
}

ScriptResult set_SharePreferences(FuncServer &, int, const CVarArrayX &args, const VariantX &value)
{
    writePreference(args[1].toStringX(), value.toStringX());
    return ScriptResult::Done;
}

// Values that stay: those of an app, those of all apps, and those of the program; and the named texts of a running app.
const BuiltIns s_builtIns{
    {1, "Registry", 102, 1, get_Registry, set_Registry},
    {16, "Global", 117, 1, get_Global, set_Global},
    {81, "WebCookieIO", 793, 1, get_WebCookieIO, set_WebCookieIO},
    {103, "CommonRegistry", 0, 1, get_CommonRegistry, set_CommonRegistry},
    {227, "SharePreferences", 0, 1, get_SharePreferences, set_SharePreferences},
};

} // namespace
