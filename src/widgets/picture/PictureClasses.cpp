#include "widgets/picture/PictureClasses.h"

#include "engine/roles/ScriptParts.h"
#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/io/JsonServerImage.h"
#include "widgets/picture/field/Picture.h"
#include "widgets/picture/field/Scan.h"
#include "widgets/picture/multimedia/CMultiMedia.h"
#include "widgets/picture/multimedia/CMultiMediaAttrib.h"

void registerPictureClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Scan>(59);
    RecordClasses::add<ScanAttrib>(94);
    RuntimeClasses::add<Picture>(318);
    RecordClasses::add<PictureAttrib>(348);
    RuntimeClasses::add<CMultiMedia>(652);
    RecordClasses::add<CMultiMediaAttrib>(653);

    ScriptParts &scripts = ScriptParts::instance();
    scripts.fileAddress = JsonServerImage::getFileDownLoadUrl;
    scripts.uploadFile = [](const QString &server, const QString &folder, const QString &name, const QString &file) {
        return JsonServerImage::fileUpload(server, folder, name, file);
    };
}
