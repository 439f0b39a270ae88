#include "engine/app/AppHost.h"

namespace {
AppHost::Maker s_maker = nullptr;
}

void AppHost::setMaker(Maker maker)
{
    s_maker = maker;
}

std::unique_ptr<AppHost> AppHost::make(const std::shared_ptr<AppSetting> &appSetting)
{
    return s_maker ? s_maker(appSetting) : nullptr;
}
