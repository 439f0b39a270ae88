#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/ModelLoader.h"
#include "engine/document/VudirERer.h"
#include "foundation/FileLib.h"
#include "samples/Package.h"
#include "support/Bench.h"
#include "support/Fuzzer.h"

#include <QDir>

// Installs damaged packages and reads their settings and first form.
namespace {

QByteArrayList seeds()
{
    sample::Package package{.id = "Shop", .name = "Shop", .startForm = "First", .files = {{"a.txt", "a"}}};
    const QByteArray small = package.file();
    package.common = {.database = "shop.db"};
    package.files = {{"First.QPM", "no form"}, {"shop.db", "no database"}, {"folder/가.txt", "text"}};
    return {small, package.file(), sample::zip({{"../up", "1"}, {"/top", "2"}, {"a/b", "3"}, {"a", "4"}})};
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    Fuzzer::start(*argc, *argv, seeds);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char *data, std::size_t size)
{
    static const plat::Bench bench;
    const QString folder = FileLib::getDocumentsDirectory();
    const QString path = folder + "/package.apk";
    if (!FileLib::makeFile(path, QByteArray(reinterpret_cast<const char *>(data), qsizetype(size))))
        std::abort();
    AppManager manager;
    const QString appId = manager.installPackage(path);
    if (const std::shared_ptr<AppSetting> setting = manager.getInstalledApp(appId))
        ModelLoader().load(AppManager::getModelPath(setting->startForm() + ".QPM", appId), setting);
    manager.getCombinedAppList(path);
    if (!appId.isEmpty() && !manager.removeApp(appId))
        std::abort();
    if (QDir(folder + "/..").exists("up") || QDir::root().exists("top")) // out of the app's folder
        std::abort();
    return 0;
}
