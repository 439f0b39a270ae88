/*
 * Keeps the running scripts of one app in a map by name and passes events on to the global one.
 * Loading makes a document, reads the script into the document's server, opens the server and runs
 * its global statements, in that order. The map shares ownership, so closing a script ends only
 * the map's hold while others may still use it. Without a global script an event counts as not
 * handled.
 */
#include "engine/script/ScriptApp.h"

#include "engine/app/AppManager.h"
#include "engine/app/ModelLoader.h"
#include "engine/script/CGlobalScriptDoc.h"
#include "engine/script/ServiceDoc.h"
#include "engine/script/machine/FormExe.h"
#include "engine/script/objects/ServiceServer.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"

const QString ScriptApp::GlobalName = QStringLiteral("_@Global_");

namespace {

// The documents of the app's scripts belong to its settings, so they only look at the settings.
template <class Document> std::shared_ptr<Document> makeDocument(AppSetting *setting)
{
    auto document = makeStored<Document>();
    // This pointer has an empty owner, so it counts and deletes nothing; the setting has to
    // outlive the document.
    document->setAppSetting(std::shared_ptr<AppSetting>(std::shared_ptr<void>(), setting));
    document->onNewDocument();
    return document;
}

// Whoever holds a script keeps its document too.
template <class Server> std::shared_ptr<Server> serverOf(const std::shared_ptr<CScriptDoc> &document)
{
    // The pointer aims at the server but shares the document's count. The cast is not checked, so
    // Server must be the real type of the document's server.
    return {document, static_cast<Server *>(document->getScriptServer())};
}

} // namespace

ScriptApp::ScriptApp(AppSetting *appSetting) : m_appSetting(appSetting) {}

ScriptApp::~ScriptApp()
{
    initScriptApp();
}

void ScriptApp::initScriptApp()
{
    m_mapGlobalScript.clear();
}

bool ScriptApp::loadGlobalScript()
{
    // Closed before the path is looked up, so a load that fails leaves no global script rather
    // than the old one.
    closeScriptServer(GlobalName);
    const QString path = getGlobalScriptPath();
    if (path.isEmpty()) {
        VxLog::info("not exist global script");
        return false;
    }
    const auto document = makeDocument<CGlobalScriptDoc>(m_appSetting);
    ScriptServer &server = *document->getScriptServer();
    if (!ModelLoader().loadScript(server, path)) {
        VxLog::error("load failed global script - " + path);
        return false;
    }
    server.setOpen(true);
    server.executeScript(document.get());
    // Registered after its global statements have run, so an event that arrives during them finds
    // no global script.
    m_mapGlobalScript[GlobalName] = serverOf<ScriptServer>(document);
    return true;
}

QString ScriptApp::getGlobalScriptPath() const
{
    return AppManager::getModelPath("ZADUV.IVU", m_appSetting->appId());
}

std::shared_ptr<ScriptServer> ScriptApp::openServiceScriptServer(CScriptDoc *parent, const QString &name,
                                                                 const QString &fileName, bool reload)
{
    if (reload && !m_starting.contains(name)) // a script that opens itself while it starts would never end
        closeScriptServer(name);
    if (const std::shared_ptr<ScriptServer> running = getScriptServer(name)) {
        running->setOpen(true);
        return running;
    }
    const auto document = makeDocument<ServiceDoc>(m_appSetting);
    document->setExeFormName(fileName);
    const auto self = serverOf<ServiceServer>(document);
    // Uses the part behind the last slash: "a/b/Main" is looked up as "Main".
    const QString path = AppManager::getModelPath(fileName.section('/', -1), m_appSetting->appId());
    if (!ModelLoader().loadScript(*self, path))
        return nullptr;
    self->setOpen(true);
    // The script's own symbol would keep the script for ever, so that is emptied with the last holder outside.
    const std::shared_ptr<ScriptServer> server(self.get(), [self](ScriptServer *) { self->dropServiceSymbol(); });
    // Registered before it runs, so a script that asks for its own name in its global statements
    // gets this server instead of starting a second one.
    m_mapGlobalScript[name] = server;
    m_starting.insert(name);
    server->executeScript(document.get());
    m_starting.remove(name);
    self->InitServiceSymbol(self);
    if (server->getFormExe())
        server->getFormExe()->setParentForm(parent);
    return server;
}

std::shared_ptr<ScriptServer> ScriptApp::getScriptServer(const QString &name) const
{
    return m_mapGlobalScript.value(name);
}

bool ScriptApp::closeScriptServer(const QString &name)
{
    return m_mapGlobalScript.remove(name) > 0;
}

bool ScriptApp::callMsgHandler(int eventId, const CVarArrayX &args, VariantX &value)
{
    const std::shared_ptr<ScriptServer> global = getScriptServer(GlobalName);
    // Event 7 runs the handler "IM7".
    const bool isDone = global && global->callMsgHandler(QStringLiteral("IM%1").arg(eventId), args, value);
    VxLog::debug(QStringLiteral("전역 스크립트 결과 - %1").arg(int(isDone)));
    return isDone;
}

bool ScriptApp::callServerConnMsg(const QString &userId, const QString &password, int dbKind, bool connected)
{
    VariantX unused;
    callMsgHandler(AppEvent::LoggedIn,
                   CVarArrayX::arguments({connected, QString(), userId, password, QString::number(dbKind)}), unused);
    return false;
}
