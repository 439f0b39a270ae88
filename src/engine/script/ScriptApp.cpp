#include "engine/script/ScriptApp.h"

#include "platform/NotBuilt.h"

const QString ScriptApp::GlobalName = QStringLiteral("_@Global_");

ScriptApp::ScriptApp(AppSetting *) {}

ScriptApp::~ScriptApp() {}

void ScriptApp::initScriptApp()
{
    notBuilt("ScriptApp::initScriptApp");
}

bool ScriptApp::loadGlobalScript()
{
    notBuilt("ScriptApp::loadGlobalScript");
    return {};
}

QString ScriptApp::getGlobalScriptPath() const
{
    notBuilt("ScriptApp::getGlobalScriptPath");
    return {};
}

std::shared_ptr<ScriptServer> ScriptApp::openServiceScriptServer(CScriptDoc *, const QString &, const QString &, bool)
{
    notBuilt("ScriptApp::openServiceScriptServer");
    return {};
}

std::shared_ptr<ScriptServer> ScriptApp::getScriptServer(const QString &) const
{
    notBuilt("ScriptApp::getScriptServer");
    return {};
}

bool ScriptApp::closeScriptServer(const QString &)
{
    notBuilt("ScriptApp::closeScriptServer");
    return {};
}

bool ScriptApp::callMsgHandler(int, const CVarArrayX &, VariantX &)
{
    notBuilt("ScriptApp::callMsgHandler");
    return {};
}

bool ScriptApp::callServerConnMsg(const QString &, const QString &, int, bool)
{
    notBuilt("ScriptApp::callServerConnMsg");
    return {};
}

int ScriptApp::getIdFromName(const QString &) const
{
    notBuilt("ScriptApp::getIdFromName");
    return {};
}

struct ScriptApp::Entry
{};

bool ScriptApp::openScriptExe(ScriptServer &, const QString &)
{
    notBuilt("ScriptApp::openScriptExe");
    return {};
}
