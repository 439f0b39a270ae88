#include "widgets/picture/field/Scan.h"

#include "engine/script/objects/ImageServer.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"
#include "widgets/picture/layer/ScanLayerView.h"

// What scripts ask of the image input.

namespace {

enum LayerId { LayerObject = 564, LayerSection = 565, LayerRedraw = 566 };
enum Constant { FirstDisplay = 1097, FirstLaterDisplay = 1360, FirstRotation = 1137 };
enum Command { Save = 1134, Crop = 1147, Resize = 1197 };

constexpr qint64 kMostPixels = 64'000'000;

const QString kHideToolbar = QStringLiteral("툴바감추기");
const QString kFinish = QStringLiteral("완료");
const QString kBackground = QStringLiteral("배경");
const QString kDelete = QStringLiteral("삭제");

int inputTypeOf(int constant)
{
    switch (constant) {
    case 1368:
        return PictureInputType::SignatureScreen;
    case 1369:
        return PictureInputType::SignaturePad;
    case PictureInputType::PixelColour:
        return constant;
    }
    return PictureInputType::fromScript(constant);
}

int offset(int number, int by)
{
    return int(std::clamp<qint64>(qint64(number) + by, INT_MIN, INT_MAX));
}

std::shared_ptr<ImageServer> imageObject(const QByteArray &bytes)
{
    if (bytes.isEmpty())
        return nullptr;
    const auto image = std::make_shared<ImageServer>();
    image->setLongBinary(bytes);
    return image;
}

QByteArray cropped(const QByteArray &bytes, const CVarArrayX &args)
{
    const QImage image = plat::decoded(bytes);
    const QRectF wanted(args[2].toInt(), args[3].toInt(), args[4].toInt(), args[5].toInt());
    const QRect part = (wanted & QRectF(image.rect())).toRect();
    return part.isEmpty() ? QByteArray() : plat::jpeg(image.copy(part), 1);
}

} // namespace

const ScriptMember<Scan> Scan::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Scan::get_ImageProperty, &Scan::set_ImageProperty},
    {1, MemberId::DataSource, &Scan::get_FieldProperty, nullptr},
    {2, MemberId::Table, &Scan::get_FieldProperty, nullptr},
    {3, MemberId::Field, &Scan::get_FieldProperty, nullptr},
    {4, MemberId::InsertMode, &Scan::get_FieldProperty, &Scan::set_FieldProperty},
    {6, MemberId::PictureDisplay, &Scan::get_ImageProperty, &Scan::set_ImageProperty},
    {7, MemberId::PictureRotation, &Scan::get_ImageProperty, &Scan::set_ImageProperty},
    {9, MemberId::BorderStyle, &Scan::get_WindowProperty, &Scan::set_WindowProperty},
    {10, MemberId::Hidden, &Scan::get_GdiProperty, &Scan::set_GdiProperty},
    {11, MemberId::Vanish, &Scan::get_GdiProperty, &Scan::set_GdiProperty},
    {12, MemberId::Disabled, &Scan::get_GdiProperty, &Scan::set_GdiProperty},
    {13, MemberId::BackColour, &Scan::get_WindowProperty, &Scan::set_WindowProperty},
    {14, MemberId::VariableName, &Scan::get_RefProperty, nullptr},
    {15, MemberId::ReferenceVariable, &Scan::get_RefProperty, &Scan::set_RefProperty},
    {18, MemberId::Width, &Scan::get_AtomProperty, &Scan::set_AtomProperty},
    {19, MemberId::Height, &Scan::get_AtomProperty, &Scan::set_AtomProperty},
    {24, MemberId::ReadOnly, &Scan::get_ImageProperty, &Scan::set_ImageProperty},
    {25, MemberId::FileName, &Scan::get_ImageProperty, nullptr},
    {26, PictureInputType::MemberId, &Scan::get_ImageProperty, &Scan::set_ImageProperty},
    {-1, LayerObject, nullptr, &Scan::set_LayerProperty},
};

const ScriptAction<Scan> Scan::s_actions[] = {
    {20, MemberId::SavePicture, &Scan::raw_ImageAction},
    {21, MemberId::Move, &Scan::raw_MoveAtom},
    {23, MemberId::Redraw, &Scan::raw_LandAction},
    {-1, LayerObject, &Scan::raw_LayerAction}, // this and the next two have no short number
    {-1, LayerSection, &Scan::raw_LayerAction},
    {-1, LayerRedraw, &Scan::raw_LayerAction},
};

ScriptResult Scan::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Scan::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Scan::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Scan::get_ImageProperty(int id, const CVarArrayX &, VariantX &value)
{
    const ScanAttrib *attrib = record();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value:
        value.setValueWithCObjectX(imageObject(getImageData()));
        break;
    case MemberId::PictureDisplay:
        value = offset(attrib->displayType(), attrib->displayType() < 3 ? FirstDisplay : FirstLaterDisplay);
        break;
    case MemberId::PictureRotation:
        value = offset(attrib->rotateType(), FirstRotation);
        break;
    case MemberId::ReadOnly:
        value = attrib->isReadOnly();
        break;
    case MemberId::FileName:
        value = m_strSelectedImageName;
        break;
    default:
        value = attrib->defaultInputType();
    }
    return ScriptResult::Done;
}

ScriptResult Scan::set_ImageProperty(int id, const CVarArrayX &, const VariantX &value)
{
    ScanAttrib *attrib = record();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value:
        if (value.type() == VariantX::EngineObject) {
            const auto *image = value.objectAs<ImageServer>();
            const QByteArray bytes = image ? image->getLongBinary() : QByteArray();
            stopQueue();
            removePad();
            if (hasLayer())
                setLayerData(bytes);
            else
                setImageData(bytes);
        } else {
            assignText(value.toStringX());
        }
        break;
    case MemberId::PictureDisplay:
        attrib->setDisplayType(offset(value.toInt(), value.toInt() > 1362 ? -FirstLaterDisplay : -FirstDisplay));
        break;
    case MemberId::PictureRotation:
        attrib->setRotateType(offset(value.toInt(), -FirstRotation));
        raiseChangeLater();
        break;
    case MemberId::ReadOnly:
        attrib->setIsReadOnly(value.toBool());
        break;
    default: {
        const QByteArray picture = photo();
        attrib->setDefaultInputType(inputTypeOf(value.toInt()));
        if (!getRowScroll() && picture != m_value.bytes()) // the field of a layer held its drawing
            setImageData(picture, true);
    }
    }
    refresh();
    return ScriptResult::Done;
}

// Arguments: a command, and what it needs.
ScriptResult Scan::raw_ImageAction(const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (!record())
        return ScriptResult::NoRecord;
    const int command = args[1].toInt();
    if (command == Resize && args.argCount() >= 3) {
        value = resizeImage({args[2].toInt(), args[3].toInt()});
    } else if (command == Crop && args.argCount() >= 5) {
        if (const auto part = imageObject(cropped(getImageData(), args)))
            value.setValueWithCObjectX(part);
        else
            value = -1;
    } else {
        value = command == Save && args.argCount() >= 2 && saveImage(args[2].toStringX());
    }
    return ScriptResult::Done;
}

bool Scan::resizeImage(QSize size)
{
    if (size.isEmpty() || qint64(size.width()) * size.height() > kMostPixels)
        return false;
    const QImage image = plat::decoded(getImageData());
    const QByteArray bytes = image.isNull()
                                 ? QByteArray()
                                 : plat::jpeg(image.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation), 1);
    if (bytes.isEmpty())
        return false;
    setImageData(bytes);
    refresh();
    return true;
}

bool Scan::saveImage(const QString &relativePath)
{
    const QString path = pathInApp(relativePath);
    if (!hasLayer()) {
        const QByteArray bytes = getImageData();
        return !bytes.isEmpty() && FileLib::makeFile(path, bytes);
    }
    ScanLayerView *view = showLayer();
    return view && view->saveImageWithPath(path);
}

// One argument is a command, up to four change an object, more add one.
ScriptResult Scan::set_LayerProperty(int, const CVarArrayX &args, const VariantX &)
{
    constexpr int kindPlace = 4, sourcePlace = 10;
    ScanLayerView *view = showLayer();
    if (!view)
        return ScriptResult::NoRecord;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const QString first = args[1].toStringX();
    if (args.argCount() == 1) {
        if (args[1].type() != VariantX::String)
            view->onActionForScripMode(args[1].toBool());
        else if (first == kHideToolbar)
            view->hideToolbar();
        else if (first == kFinish)
            view->saveObjectDataToAtom();
    } else if (args.argCount() >= 5) {
        CVarArrayX object = args;
        const bool hasPicture = args[kindPlace].toStringX().startsWith(QStringLiteral("이미지")); // or with a caption
        if (hasPicture && args[sourcePlace].type() != VariantX::EngineObject)
            object.setAt(sourcePlace, pathInApp(args[sourcePlace].toStringX()));
        view->drawView().addDrawObject(object);
    } else if (first == kBackground) {
        const QString path = args[2].toStringX();
        const QByteArray picture = requestImageDataWithUrl(path);
        if (!picture.isEmpty() || path.isEmpty()) // a failed load replaces nothing
            setPhoto(picture);
        refresh();
    } else {
        view->drawView().changeDrawObjectInfo(args);
    }
    return ScriptResult::Done;
}

ScriptResult Scan::raw_LayerAction(int id, const CVarArrayX &args, VariantX &)
{
    if (!showLayer())
        return ScriptResult::NoRecord;
    ScanLayerDrawView &canvas = m_scanLayerView->drawView();
    if (id == LayerObject)
        canvas.deleteAll();
    else if (id == LayerRedraw)
        canvas.redraw();
    else if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    else if (args[2].type() != VariantX::String)
        canvas.setObjectHidden(args[2].toBool(), args[1].toInt());
    else if (args[2].toStringX() == kDelete)
        canvas.deleteLayerNumberDrawObject(args[1].toInt());
    return ScriptResult::Done;
}
