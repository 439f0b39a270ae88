#include "widgets/picture/layer/LayerScript.h"

#include "engine/script/objects/ImageServer.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/LeadingNumber.h"
#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/ImageTextDraw.h"
#include "widgets/picture/layer/LayerNumberDraw.h"
#include "widgets/picture/layer/TextDraw.h"

#include <QFile>
#include <QHash>

namespace {

constexpr int kShortCall = 9; // arguments

DrawType typeNamed(const QString &name)
{
    static const QHash<QString, DrawType> types{
        {"선", DrawType::Line},
        {"사각형", DrawType::Rect},
        {"원", DrawType::Circle},
        {"번호", DrawType::Number},
        {"텍스트", DrawType::Text},
        {"이미지", DrawType::Image},
        {"이미지텍스트", DrawType::ImageText},
    };
    return types.value(name, DrawType::None);
}

DrawObject::Rgb colourIn(const VariantX &value)
{
    return LayerScript::colourOf(value.toStringX().split(','));
}

QImage pictureIn(const VariantX &source)
{
    if (source.type() == VariantX::EngineObject) {
        const auto *server = source.objectAs<ImageServer>();
        return server ? plat::decoded(server->getLongBinary()) : QImage();
    }
    QFile file(source.toStringX());
    return file.exists() && file.open(QIODevice::ReadOnly) ? plat::decoded(file.readAll()) : QImage();
}

void readText(TextDraw &object, const CVarArrayX &args)
{
    const bool isShort = args.argCount() <= kShortCall;
    object.text = args[isShort ? 9 : 11].toStringX();
    object.lineColor = colourIn(args[isShort ? 8 : 10]);
    int size = int(qBound(-1e9, args[isShort ? 7 : 9].toDouble(), 1e9));
    if (size == 0)
        size = args[9].toInt();
    if (size != 0)
        object.fontSize = size;
}

void readPicture(ImageDraw &object, const CVarArrayX &args)
{
    object.border = args[9].toBool();
    object.image = pictureIn(args[10]);
    if (auto *captioned = dynamic_cast<ImageTextDraw *>(&object)) {
        captioned->text = args[11].toStringX();
        if (const int size = args[12].toInt())
            captioned->fontSize = size;
        captioned->lineColor = colourIn(args[13]);
    }
}

void readShape(DrawObject &object, const CVarArrayX &args)
{
    object.lineWidth = args[9].toDouble();
    object.lineColor = colourIn(args[10]);
    if (auto *marker = dynamic_cast<LayerNumberDraw *>(&object))
        marker->layerIndex = args[11].toInt();
}

QPointF secondPoint(DrawType type, QPointF first, const CVarArrayX &args)
{
    const bool isShort = args.argCount() <= kShortCall;
    if (type == DrawType::Text && isShort)
        return first;
    const QPointF given(args[7].toDouble(), args[8].toDouble());
    return type == DrawType::Line || isShort ? given : first + given;
}

} // namespace

std::unique_ptr<DrawObject> LayerScript::makeObject(const CVarArrayX &args)
{
    auto object = DrawObject::make(typeNamed(args[4].toStringX()));
    if (!object)
        return nullptr;
    object->groupIndex = args[1].toInt();
    object->editEnable = args[2].toBool();
    object->saveEnable = args[3].toBool();
    object->lineWidth = 1;
    object->initialScale = object->scale = 1;
    if (auto *text = dynamic_cast<TextDraw *>(object.get()))
        readText(*text, args);
    else if (auto *picture = dynamic_cast<ImageDraw *>(object.get()))
        readPicture(*picture, args);
    else
        readShape(*object, args);

    const QPointF first(args[5].toDouble(), args[6].toDouble());
    object->touchBegan(first);
    object->touchEnd(secondPoint(object->drawType, first, args));
    return object;
}

DrawObject::Rgb LayerScript::colourOf(const QStringList &parts)
{
    if (parts.size() != 3)
        return {};
    const auto share = [&](int index) { return float(LeadingNumber(parts[index]).toInt64()) / 255; };
    return {share(0), share(1), share(2)};
}
