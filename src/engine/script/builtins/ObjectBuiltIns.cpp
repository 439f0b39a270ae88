#include "engine/app/AppHost.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/ModuleKeyManager.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/FormOpener.h"
#include "engine/script/ScriptApp.h"
#include "engine/script/ScriptServer.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/ScriptFiles.h"
#include "engine/script/objects/DBServer.h"
#include "engine/script/objects/FormServer.h"
#include "engine/script/objects/FuncServer.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/script/objects/JsonServer.h"
#include "engine/script/objects/MapServer.h"
#include "engine/script/objects/VariableServer.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "platform/core/Calls.h"
#include "platform/screen/Controller.h"

#include <QFileInfo>

namespace {

// Objects

FormController *openForm(CScriptDoc &document, const QString &path)
{
    FormOpener *opener = FormOpener::sharedInstance();
    FormController *form = document.getUIViewController();
    return opener ? opener->openModel({.model = path,
                                       .appSetting = document.sharedAppSetting(),
                                       .parentDoc = std::dynamic_pointer_cast<VudirERer>(shared(&document)),
                                       .fromController = form ? form->screen() : nullptr})
                  : nullptr;
}

void makeTopForm(const DocumentLink &document, const QString &path)
{
    static plat::Calls later;
    later.after(0.1, [document, path] {
        FormController *form = document ? document->getUIViewController() : nullptr;
        if (AppHost *host = form ? form->pAppViewController() : nullptr)
            host->createTopModelView(path);
    });
}

// Opens a form, whose script has begun when the caller gets the form.
std::shared_ptr<FormServer> runForm(CScriptDoc &document, const QString &path)
{
    FormController *form = openForm(document, path);
    VudirERer *opened = form ? form->document() : nullptr;
    if (!opened)
        return nullptr;
    form->screen()->view();
    opened->getScriptServer()->executeScript(opened);
    return std::make_shared<FormServer>(opened);
}

std::shared_ptr<CObjectX> createForm(CScriptDoc &document, const CVarArrayX &args)
{
    enum Mode { Top = 1051, Run = 1203 };
    if (args.argCount() < 2 || (args.argCount() == 2 && args[2].isVarArray()))
        return nullptr;
    const QString path = StringLib::removeVKPath(args[2].toStringX());
    if (args.argCount() == 2)
        openForm(document, path);
    else if (args[3].toInt() == Top)
        makeTopForm(&document, path);
    else if (args[3].toInt() == Run)
        return runForm(document, path);
    return nullptr;
}

std::shared_ptr<CObjectX> createImage(CScriptDoc &document, const CVarArrayX &args)
{
    const auto image = std::make_shared<ImageServer>(&document);
    if (const QString file = args[2].toStringX(); !file.isEmpty())
        image->loadFormFile(ScriptFiles::existing(ScriptFiles(&document).path(file)));
    return image;
}

std::shared_ptr<CObjectX> createService(CScriptDoc &document, const CVarArrayX &args)
{
    ScriptApp *scripts = document.appSetting() ? document.appSetting()->scriptApp() : nullptr;
    if (args.argCount() < 3 || !scripts)
        return nullptr;
    const QString file = StringLib::changeDirectorySeparator(args[2].toStringX());
    return scripts->openServiceScriptServer(&document, QFileInfo(file).completeBaseName(), file, args[3].toInt() != 0);
}

ScriptResult raw_CreateObject(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    enum Kind { Form = 1000, Image = 1004, Service = 1373 };
    std::shared_ptr<CObjectX> object;
    if (CScriptDoc *document = server.getDocument()) {
        if (args[1].toInt() == Form)
            object = createForm(*document, args);
        else if (args[1].toInt() == Image)
            object = createImage(*document, args);
        else if (args[1].toInt() == Service)
            object = createService(*document, args);
    }
    value.setValueWithCObjectX(object);
    return ScriptResult::Done;
}

ScriptResult raw_CreateHashTable(FuncServer &, int, const CVarArrayX &, VariantX &value)
{
    value.setValueWithCObjectX(std::make_shared<MapServer>());
    return ScriptResult::Done;
}

ScriptResult raw_CreateJsonObject(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithObject(
        QVariant::fromValue(std::shared_ptr<ISerializeX>(std::make_shared<JsonServer>(args[1].toStringX()))));
    return ScriptResult::Done;
}

// Widgets by variable name

ScriptResult raw_CreateVariableServer(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithCObjectX(nullptr);
    const auto widget = std::make_shared<VariableServer>(args[1].toStringX());
    widget->setDocument(server.getDocument());
    const int count = args.argCount();
    const int id = Kiss::toInt32(args[2].toStringX());
    if (count != 2 && count != 3) {
        value.setValueWithCObjectX(widget);
    } else if (id >= 0 && count == 3) {
        widget->setPropertyWith(id, CVarArrayX::arguments({}), args[3]);
    } else if (id >= 0) {
        VariantX property;
        widget->getPropertyWithPropertyId(id, property);
        value = property;
    }
    return ScriptResult::Done;
}

ScriptResult raw_ExecuteVariableServer(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithCObjectX(nullptr);
    const int id = Kiss::toInt32(args[2].toStringX());
    if (args.argCount() < 2 || id < 0)
        return ScriptResult::Done;
    VariableServer widget(args[1].toStringX());
    widget.setDocument(server.getDocument());
    CVarArrayX actionArgs;
    actionArgs.add(args.argCount() - 2);
    for (int i = 3; i <= args.argCount(); ++i)
        actionArgs.add(args[i]);
    VariantX result;
    widget.actionOfWidget(id, actionArgs, result);
    value = result;
    return ScriptResult::Done;
}

// Data sources and the user. A source is named by its module key or its index.

std::shared_ptr<DataSourceInfo> findSource(const AppSetting &setting, const VariantX &name)
{
    const DataSourceInfo *found = name.type() == VariantX::String
                                      ? setting.getDataSourceInfo(name.toStringX())
                                      : setting.getDataSourceInfoWithDBIndex(qMax(0, name.toInt()));
    for (const std::shared_ptr<DataSourceInfo> &source : setting.getDataSourceInfoList()) {
        if (source && source.get() == found)
            return source;
    }
    return nullptr;
}

ScriptResult raw_GetDatabase(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithCObjectX(nullptr);
    const AppSetting *setting = server.appSetting();
    const std::shared_ptr<DataSourceInfo> source = setting ? findSource(*setting, args[1]) : nullptr;
    if (source) {
        const auto database = std::make_shared<DBServer>(server.getDocument());
        database->setDatabase(source);
        value.setValueWithCObjectX(database);
    }
    return ScriptResult::Done;
}

ScriptResult raw_LoginInfo(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = 0;
    AppSetting *setting = server.appSetting();
    if (!setting)
        return ScriptResult::Done;
    const LoggedinUserData &user = setting->loggedinUserData();
    const std::shared_ptr<DataSourceInfo> source = findSource(*setting, args[1]);
    const auto ofSource = [&source](QString (DataSourceInfo::*text)() const) {
        return source ? (source.get()->*text)() : QString("");
    };
    switch (args[2].toInt()) {
    case 1056:
        value = ofSource(&DataSourceInfo::depCode);
        break;
    case 1057:
        value = ofSource(&DataSourceInfo::depName);
        break;
    case 1058:
        value = user.userId;
        break;
    case 1059:
        value = user.userName;
        break;
    case 1061:
        value = user.groupCode;
        break;
    case 1062:
        value = user.groupName;
        break;
    case 1063:
        value = ofSource(&DataSourceInfo::owner);
        break;
    case 1064:
        value = source ? source->getDbKind() : 0;
        break;
    case 1065:
        value = ofSource(&DataSourceInfo::dbName);
        break;
    case 1067:
        value = args[1].type() == VariantX::String ? args[1].toStringX() : ofSource(&DataSourceInfo::getModuleKeyRaw);
        break;
    case 1069:
        value = Kiss::toInt32(user.docLevel);
        break;
    default:
        break;
    }
    return ScriptResult::Done;
}

// Logs in again as a user of another department. A failure leaves the data source as it was.
ScriptResult raw_ModifyServer(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = false;
    CScriptDoc *document = server.getDocument();
    const AppSetting *setting = server.appSetting();
    if (!setting)
        return ScriptResult::Done;
    const std::shared_ptr<DataSourceInfo> source = findSource(*setting, 1);
    const std::optional<DataSourceInfo> before = source ? std::optional(*source) : std::nullopt;
    if (source) {
        source->setDepCode(args[3].toStringX());
        source->setDepName("");
        source->setDbName("");
        source->setOwner("");
        source->setModuleKey("");
    }
    const std::unique_ptr<AppHost> host = AppHost::make(document->sharedAppSetting());
    const bool isLoggedIn = host && host->login(args[1].toStringX(), args[2].toStringX());
    if (source && !isLoggedIn)
        *source = *before;
    document->initDbIndexToKeyArray();
    value = isLoggedIn;
    return ScriptResult::Done;
}

ScriptResult raw_DatabaseChangeModuleKey(FuncServer &, int, const CVarArrayX &args, VariantX &)
{
    if (const QString key = args[1].toStringX(); !key.isEmpty())
        ModuleKeyManager::sharedInstance().changeModuleKey(key, args[2].toStringX());
    return ScriptResult::Done;
}

// Reading history

ScriptResult raw_BookmartTimeSpan(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    static const QHash<int, QString> formats{{1034, "HH:mm:ss"}, {1035, "HH"}, {1036, "mm"}, {1037, "ss"}};
    const QString form = args[1].toStringX();
    VxLog::debug(form);
    AppSetting *setting = server.appSetting();
    const QString format = formats.value(args[2].toInt());
    value = VariantX();
    if (format.isEmpty())
        value = QString("0");
    else if (const auto seconds = setting ? setting->bookmarkManager()->GetTimeSpan(form, -1) : std::nullopt)
        value = QDateTime::fromSecsSinceEpoch(qint64(*seconds), Qt::UTC).toString(format);
    return ScriptResult::Done;
}

ScriptResult raw_BookmarkRecentPage(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    AppSetting *setting = server.appSetting();
    value = setting ? setting->bookmarkManager()->GetRecentPageNumber(args[1].toStringX()) : 1;
    return ScriptResult::Done;
}

// Objects, data sources and the reading history.
const BuiltIns s_builtIns{
    {0, "CreateObject", 101, 1, raw_CreateObject},
    {13, "GetDatabase", 114, 1, raw_GetDatabase},
    {20, "LoginInfo", 121, 2, raw_LoginInfo},
    {60, "CreateHashTable", 161, 0, raw_CreateHashTable},
    {89, "CreateJsonObject", 801, 1, raw_CreateJsonObject},
    {118, "ModifyServer", 0, 3, raw_ModifyServer},
    {220, "CreateVariableServer", 0, 1, raw_CreateVariableServer},
    {223, "BookmartTimeSpan", 574, 2, raw_BookmartTimeSpan},
    {224, "BookmarkRecentPage", 575, 1, raw_BookmarkRecentPage},
    {225, "DatabaseChangeModuleKey", 0, 2, raw_DatabaseChangeModuleKey},
    {307, "ExecuteVariableServer", 0, 1, raw_ExecuteVariableServer},
};

} // namespace
