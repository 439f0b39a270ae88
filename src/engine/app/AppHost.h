#pragma once

#include <QString>

#include <memory>

class AppSetting;

namespace plat {
class Controller;
}

// What scripts ask of the host that runs an app.
class AppHost
{
public:
    virtual ~AppHost() = default;

    virtual AppSetting *getAppSetting() const = 0;
    virtual void createTopModelView(const QString &formPath) = 0; // closes all forms down to this one
    virtual bool login(const QString &userId, const QString &password) = 0;
    virtual void exitApp() = 0;

    // The app's screen in front, be it below one that is private. nullptr: the app isn't open, though a service of it
    // may go on.
    static plat::Controller *frontScreen(const AppSetting &app);

    // A host without a screen, made to log another user in on a changed server. The program sets the function.
    using Maker = std::unique_ptr<AppHost> (*)(const std::shared_ptr<AppSetting> &appSetting);
    static void setMaker(Maker maker);
    static std::unique_ptr<AppHost> make(const std::shared_ptr<AppSetting> &appSetting); // nullptr: no host
};
