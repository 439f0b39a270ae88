#pragma once

#include <QString>

#include <memory>

class AppSetting;
class ScriptServer;
class VudirERer;

// Reads form files and compiled scripts.
class ModelLoader
{
public:
    std::shared_ptr<VudirERer> load(const QString &path, const std::shared_ptr<AppSetting> &appSetting);
    [[nodiscard]] bool loadScript(ScriptServer &server, const QString &path);
};
