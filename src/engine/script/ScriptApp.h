#pragma once

#include <QMap>
#include <QSet>
#include <QString>

#include <memory>

class AppSetting;
class CScriptDoc;
class CVarArrayX;
class ScriptServer;
class VariantX;

// The scripts of an app that live outside its forms: the global script and the service scripts, by name.
class ScriptApp
{
public:
    static const QString GlobalName; // the name of the global script

    explicit ScriptApp(AppSetting *appSetting);
    ~ScriptApp();

    void initScriptApp();
    bool loadGlobalScript();
    QString getGlobalScriptPath() const;
    // Answers the running script of that name unless `reload` asks for a new one.
    std::shared_ptr<ScriptServer> openServiceScriptServer(CScriptDoc *parent, const QString &name,
                                                          const QString &fileName, bool reload);
    std::shared_ptr<ScriptServer> getScriptServer(const QString &name) const; // null when there is none
    bool closeScriptServer(const QString &name);

    // Runs the global script's handler of an event.
    bool callMsgHandler(int eventId, const CVarArrayX &args, VariantX &value);
    bool callServerConnMsg(const QString &userId, const QString &password, int dbKind, bool connected);

private:
    AppSetting *m_appSetting;
    QMap<QString, std::shared_ptr<ScriptServer>> m_mapGlobalScript;
    QSet<QString> m_starting; // services whose global statements run
};
