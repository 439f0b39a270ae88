#include "widgets/picture/field/ScanInput.h"

#include "engine/app/AppSetting.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "widgets/picture/capture/FocusCameraViewController.h"
#include "widgets/picture/capture/PictureChooser.h"
#include "widgets/picture/field/Scan.h"
#include "widgets/picture/signature/UISignatureViewController.h"

namespace {

enum Source { Library, Camera, Signature }; // in the order of the menu

void logResolution(const QString &which, const QImage &image)
{
    const QSizeF size = image.deviceIndependentSize();
    VxLog::debug(QStringLiteral("해상도 %1 : %2 %3 | %4 (KB)")
                     .arg(which)
                     .arg(size.width(), 0, 'f')
                     .arg(size.height(), 0, 'f')
                     .arg(plat::jpeg(image, 1).size() / 1024));
}

QImage getImageResolution(const QImage &image, int setting)
{
    const int percent = QList{15, 10, 8}.value(setting);
    if (percent == 0)
        return image;
    const double scale = plat::Device::current().scale;
    const QSize points = QSize(image.width() * percent / 100, image.height() * percent / 100).expandedTo({1, 1});
    QImage small = image.scaled(points * scale, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    small.setDevicePixelRatio(scale);
    logResolution(QStringLiteral("원본"), image);
    logResolution(QStringLiteral("수정"), small);
    small.setDevicePixelRatio(1);
    return small;
}

void takePhoto(Scan &scan, const QImage &image)
{
    if (const auto *attrib = scan.getAttrib<ScanAttrib>())
        scan.setImageDataWithUIImage(getImageResolution(image, attrib->imageCompress()));
}

void takePick(Scan &scan, const QImage &image, const QString &name)
{
    scan.setSelectedImageName(name);
    scan.setImageDataWithUIImage(image);
}

void signature(Scan &scan, plat::Controller &screen)
{
    if (scan.inputType() == PictureInputType::SignaturePad) {
        scan.setProperty(MemberId::Value, {}, QString()); // an empty value brings an empty pad
        return;
    }
    const AppSetting *setting = scan.appSetting();
    const auto pad = std::make_shared<UISignatureViewController>(setting && setting->isFolbry());
    pad->saveSignatureImage = scan.later<Scan>(ScanInput::saveSignatureImage);
    screen.present(pad, true);
}

void showPicker(Scan &scan, int source)
{
    plat::Controller *screen = scan.screen();
    const bool isPixel = scan.inputType() == PictureInputType::PixelColour;
    if (!screen || ((isPixel || source == Camera) && !PictureChooser::checkCamera()))
        return;
    if (isPixel)
        screen->present(std::make_shared<FocusCameraViewController>(scan.later<Scan>(takePhoto)), true);
    else if (source == Signature)
        signature(scan, *screen);
    else if (source == Camera)
        PictureChooser::camera(scan.later<Scan>(takePhoto));
    else
        PictureChooser::library(*screen, scan.later<Scan>(takePick));
}

} // namespace

void ScanInput::start(Scan &scan)
{
    switch (scan.inputType()) {
    case PictureInputType::Camera:
        return showPicker(scan, Camera);
    case PictureInputType::File:
    case PictureInputType::Gallery:
        return showPicker(scan, Library);
    case PictureInputType::SignatureScreen:
    case PictureInputType::SignaturePad:
        return showPicker(scan, Signature);
    default:
        PictureChooser::menu({"File", "Camera", "Sign"}, scan.getOwnView(), scan.later<Scan>(showPicker));
    }
}

void ScanInput::saveSignatureImage(Scan &scan, const QImage &image)
{
    if (image.isNull())
        return;
    scan.setImageDataWithUIImage(image);
    plat::toast(plat::Bundle::text("Saved"), 1, plat::Spot::Middle);
}
