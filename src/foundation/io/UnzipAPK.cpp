#include "foundation/io/UnzipAPK.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/io/ZipArchive.h"

bool UnzipAPK::unzip(const QString &packagePath, const QString &folder)
{
    if (!FileLib::exists(packagePath)) {
        VxLog::info("unzip apk failed - not exist apk");
        return false;
    }
    ZipArchive package;
    if (!package.UnzipOpenFile(packagePath) || !package.UnzipFileTo(folder, true))
        return false;
    const bool isBook = packagePath.endsWith(".QEB");
    if (isBook || FileLib::exists(folder + "/Payload"))
        return true;
    const QString modelFolder = folder + (FileLib::exists(folder + "/assets") ? "/assets" : "/res/raw");
    const QString modelArchive = modelFolder + "/model_archive.zip";
    if (!FileLib::exists(modelArchive))
        return true; // a package without forms
    ZipArchive models;
    return models.UnzipOpenFile(modelArchive) && models.UnzipFileTo(modelFolder + "/model_archive", true);
}
