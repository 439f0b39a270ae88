#include "engine/app/ModelLoader.h"

#include "platform/NotBuilt.h"

std::shared_ptr<VudirERer> ModelLoader::load(const QString &, const std::shared_ptr<AppSetting> &)
{
    notBuilt("ModelLoader::load");
    return {};
}

bool ModelLoader::loadScript(ScriptServer &, const QString &)
{
    notBuilt("ModelLoader::loadScript");
    return {};
}
