#include "engine/app/AppHost.h"

#include "engine/app/AppSetting.h"
#include "platform/screen/Controller.h"

namespace {
AppHost::Maker s_maker = nullptr;
}

plat::Controller *AppHost::frontScreen(const AppSetting &app)
{
    plat::Controller *front = plat::Controller::top();
    while (front && front->isPrivate())
        front = front->presenter();
    for (plat::Controller *screen = front; screen; screen = screen->presenter()) {
        if (const auto *host = dynamic_cast<AppHost *>(screen))
            return host->getAppSetting()->appId() == app.appId() ? front : nullptr;
    }
    return nullptr;
}

void AppHost::setMaker(Maker maker)
{
    s_maker = maker;
}

std::unique_ptr<AppHost> AppHost::make(const std::shared_ptr<AppSetting> &appSetting)
{
    return s_maker ? s_maker(appSetting) : nullptr;
}
