/*
 * Installs a package, opens what the app brings with it and removes it again. For a Loose input,
 * packed() first builds an archive within an archive; otherwise the bytes after the first are the
 * package itself. take() writes the package to a file, since AppManager installs from a path, and
 * aborts if an installed app cannot be removed or an entry named "up" lands outside the app's
 * folder. The documents folder is made anew at the end, so that the next input starts without
 * these files.
 */
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/ModelLoader.h"
#include "engine/data/structured/ExternalFunctionEnvironment.h"
#include "engine/document/VudirERer.h"
#include "engine/document/menu/QorMenuDoc.h"
#include "foundation/io/FileLib.h"
#include "samples/writer/Menu.h"
#include "samples/writer/Package.h"
#include "support/Fuzzer.h"
#include "support/Packing.h"

#include <QDir>

#include <cstdlib>
#include <filesystem>

// Installs damaged packages and reads their settings, global script, menu and first form. Little damage gets past the
// check sums of a zip archive, so the first byte says whether the archive follows or what is to be packed.
namespace {

enum Kind : char { Packed = 'z', Loose = 'f' };

// Names and contents in turn, with a form feed between them. Names that begin with "+" go into the inner archive.
QByteArray packed(const QByteArray &bytes)
{
    const QByteArrayList parts = bytes.split('\f');
    // A start form that is there even if the input names none. A part called "+First.QPM" replaces
    // it.
    static const QByteArray first = storedGzip(sample::Form("First").content());
    QMap<QString, QByteArray> files, models{{"First.QPM", first}};
    // A last name without contents is dropped, and 40 parts make at most 20 files.
    for (int i = 0; i + 1 < parts.size() && i < 40; i += 2) {
        // The writer takes no name twice, and only letters that it can store.
        QString name = QString::fromLatin1(parts[i].left(400).toPercentEncoding("+/\\:% "));
        const bool isModel = name.startsWith('+');
        // The bool counts as 1 or 0 characters: "+shop.db" becomes "shop.db", and other names stay
        // whole.
        name.remove(0, isModel);
        if (!name.isEmpty())
            (isModel ? models : files)[name] = parts[i + 1];
    }
    // Set after the loop, so it wins over a loose part of the same name.
    files["assets/model_archive.zip"] = storedZip(models);
    return storedZip(files);
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    sample::Package package{.id = "Shop", .name = "Shop", .startForm = "First", .files = {{"a.txt", "a"}}};
    // Taken before more is added, so it holds only a.txt beside the package's own data. It also
    // serves as the inner Shop.apk below.
    const QByteArray small = package.file();
    package.common = {.database = "shop.db"};
    package.files = {{"shop.db", "no database"},
                     {"folder/가.txt", "text"},
                     {"First.QMU", sample::Menu().file()},
                     {"ZADUV.IVU", sample::Script{"var a = 1;"}.globalFile()}};
    package.add("First", sample::Form("First"));

    QByteArray project;
    for (const char *line : {"startform=First", "commondb=1$Main$shop.db$SHOP$8$main", "serveruri=687474703A2F2F61",
                             "depdb=10$Sales$SALES$K1$6$dbo,,20$Store$s.db$K2$8$main", "multidb=1", "maptype=1"})
        project += "com.tarnwick.vkandroid.project." + QByteArray(line) + '\n';
    // Ten parts make five files, three of them for the inner archive. A string added alone would
    // turn the later names into contents, and a form feed within a text would do the same.
    const QByteArrayList loose{"res/raw/license_properties",
                               "number=Shop\nname=Shop\nversion=1.0\nlanguage=3\n",
                               "res/raw/project_properties",
                               project,
                               "+shop.db",
                               "no database",
                               "+folder/../a b.txt",
                               "text",
                               "+ExtFuncEnv.xml",
                               "<All><ExternalFunctionEnvironment><RegNumber>R1</RegNumber><Address>a/b</"
                               "Address><SServiceType>2</SServiceType>"
                               "<Headers><HeaderItem><Name>A</Name><Value>1</Value></HeaderItem></Headers></"
                               "ExternalFunctionEnvironment></All>"};
    // In the third seed "a" is both a file and the folder of "a/b", and "../up" is the name that
    // take() looks for at the end.
    return {Packed + small, Packed + package.file(),
            Packed + sample::zip({{"../up", "1"}, {"/top", "2"}, {"a/b", "3"}, {"a", "4"}}),
            Packed + sample::zip({{"Shop.apk", small}}), Loose + loose.join('\f')};
}

void Fuzzer::take(const QByteArray &input)
{
    const QString folder = FileLib::getDocumentsDirectory();
    const QString path = folder + "/package.apk";
    // Stops here, since otherwise inputs would pass without a package to install.
    if (!FileLib::makeFile(path, input[0] == Loose ? packed(input.sliced(1)) : input.sliced(1)))
        std::abort();
    AppManager manager;
    const QString appId = manager.installPackage(path);
    // Null if nothing was installed, and then there is nothing to open.
    if (const std::shared_ptr<AppSetting> setting = manager.getInstalledApp(appId)) {
        setting->loadGlobalScript();
        ModelLoader().load(AppManager::getModelPath(setting->startForm() + ".QPM", appId), setting);
        (void)QorMenuDoc().open(AppManager::getModelPath(setting->startForm() + ".QMU", appId));
        // Only the constructor's work is wanted. The braces matter: with parentheses this would
        // declare a variable named appId.
        ExternalFunctionEnvironment{appId};
    }
    manager.getCombinedAppList(path);
    // An empty id means that nothing was installed. By now the setting above is out of scope.
    if (!appId.isEmpty() && !manager.removeApp(appId))
        std::abort();
    if (QDir(folder + "/..").exists("up") || QDir(AppManager::getAppsPath()).exists("up")) // out of the app's folder
        std::abort();
    std::filesystem::remove_all(folder.toStdString()); // faster than Qt's way
    std::filesystem::create_directory(folder.toStdString());
}
