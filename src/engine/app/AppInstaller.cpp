#include "engine/app/AppInstaller.h"

#include "platform/NotBuilt.h"

std::shared_ptr<AppSetting> AppInstaller::install(const QString &)
{
    notBuilt("AppInstaller::install");
    return {};
}
