/*
 * Gets a picture from the user by a sheet of choices, the camera or the library, and reports it
 * through call-backs. A library picture passes through the crop screen first, and an empty crop
 * opens the library again. No state is kept here: the closures carry what the next step needs.
 */
#include "widgets/picture/capture/PictureChooser.h"

#include "foundation/io/VxLog.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/Cameras.h"
#include "widgets/picture/capture/CropScreen.h"

using plat::Cameras;

void PictureChooser::menu(const QStringList &keys, plat::View *anchor, const std::function<void(int)> &chosen)
{
    plat::Alert sheet{.sheet = true, .anchor = anchor};
    // Cancel goes last, so its position equals the number of keys: with two keys, buttons 0 and 1
    // reach `chosen` and 2 is Cancel.
    for (const QString &key : keys + QStringList{"Cancel"})
        sheet.buttons << plat::Bundle::text(key);
    sheet.answered = [chosen, cancel = int(keys.size())](int button, const QString &) {
        if (button != cancel)
            chosen(button);
        else
            VxLog::info("SourceType is not available.");
    };
    plat::show(sheet);
}

bool PictureChooser::checkCamera()
{
    const bool hasCamera = Cameras::checkCamera();
    if (!hasCamera)
        VxLog::info(QStringLiteral("카메라 장치를 사용할 수 없습니다"));
    return hasCamera;
}

void PictureChooser::camera(const std::function<void(const QImage &)> &taken)
{
    plat::service<Cameras>().pick(Cameras::Camera, false, [taken](const Cameras::Taken *photo) {
        if (photo && !photo->image.isNull())
            taken(photo->image);
    });
}

void PictureChooser::library(plat::Controller &screen, const Picked &picked)
{
    // The picker holds the screen weakly, so waiting for the user does not keep it alive. If it
    // has gone by then, the file is dropped.
    const auto crop = [below = screen.weak_from_this(), picked](const Cameras::Taken *file) {
        const std::shared_ptr<plat::Controller> form = below.lock();
        if (!form || !file || file->image.isNull())
            return;
        const auto done = [below, picked, name = file->name](const QImage &part) {
            // A usable part ends the round with the file's name; an empty one starts it again,
            // provided the screen still exists.
            if (!part.isNull())
                picked(part, name);
            else if (const std::shared_ptr<plat::Controller> again = below.lock())
                library(*again, picked);
        };
        form->present(std::make_shared<CropScreen>(file->image, done), true);
    };
    plat::service<Cameras>().pick(Cameras::Library, false, crop);
}
