#include "widgets/picture/layer/DrawObject.h"

#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/CircleDraw.h"
#include "widgets/picture/layer/FreeLineDraw.h"
#include "widgets/picture/layer/ImageTextDraw.h"
#include "widgets/picture/layer/LayerBlob.h"
#include "widgets/picture/layer/LayerNumberDraw.h"
#include "widgets/picture/layer/LineDraw.h"
#include "widgets/picture/layer/TextDraw.h"

#include <QLineF>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace {

constexpr double kFarthest = 100000; // points on the screen
constexpr double kLargest = 2000;    // of pens and fonts

double bounded(double value, double least, double most)
{
    return std::isnan(value) ? least : std::clamp(value, least, most);
}

std::unique_ptr<DrawObject> newObject(DrawType type)
{
    switch (type) {
    case DrawType::Number:
        return std::make_unique<LayerNumberDraw>();
    case DrawType::Line:
        return std::make_unique<LineDraw>();
    case DrawType::FreeLine:
        return std::make_unique<FreeLineDraw>();
    case DrawType::Rect:
        return std::make_unique<RectDraw>();
    case DrawType::Circle:
        return std::make_unique<CircleDraw>();
    case DrawType::Text:
        return std::make_unique<TextDraw>();
    case DrawType::Image:
        return std::make_unique<ImageDraw>();
    case DrawType::ImageText:
        return std::make_unique<ImageTextDraw>();
    default:
        return nullptr;
    }
}

} // namespace

QColor DrawObject::Rgb::toColor() const
{
    return QColor::fromRgbF(float(bounded(red, 0, 1)), float(bounded(green, 0, 1)), float(bounded(blue, 0, 1)));
}

std::unique_ptr<DrawObject> DrawObject::make(DrawType type)
{
    auto object = newObject(type);
    if (object)
        object->drawType = type;
    return object;
}

void DrawObject::drawHandles(QPainter &painter) const
{
    const QList<Grip> all = grips();
    for (const Grip &grip : all)
        painter.fillRect(QRectF(toScreen(grip.at) - QPointF(2, 2), QSizeF(4, 4)), Qt::black);
    for (const Grip &grip : all)
        painter.fillRect(QRectF(toScreen(grip.at) - QPointF(1, 1), QSizeF(2, 2)), Qt::white);
}

DrawObject::Handle DrawObject::checkEditMode(QPointF at) const
{
    for (const Grip &grip : grips()) {
        if (QLineF(grip.at, toObject(at)).length() < kReach)
            return grip.handle;
    }
    return Whole;
}

void DrawObject::touchBegan(QPointF at)
{
    if (edit)
        m_editMode = checkEditMode(at);
    m_beginPoint = at;
}

void DrawObject::getData(LayerBlob &blob) const
{
    blob.put(point, lineWidth, lineColor.red, lineColor.green, lineColor.blue, initialScale, groupIndex, editEnable);
}

void DrawObject::setData(LayerBlob &blob)
{
    blob.take(point, lineWidth, lineColor.red, lineColor.green, lineColor.blue, initialScale, groupIndex, editEnable);
}

QPointF DrawObject::toScreen(QPointF own) const
{
    return paintable(own * (double(scale) / initialScale) - contentOffsetPoint);
}

QPointF DrawObject::dragTo(QPointF at)
{
    return toObject(at - std::exchange(m_beginPoint, at));
}

QPen DrawObject::pen() const
{
    const double width = bounded(lineWidth * scale, 0, kLargest);
    if (width == 0)
        return Qt::NoPen;
    return QPen(lineColor.toColor(), width, Qt::SolidLine, Qt::FlatCap, Qt::SvgMiterJoin);
}

QFont DrawObject::font(int size) const
{
    return plat::systemFont(bounded(lineWidth * size * scale, 1, kLargest));
}

QPointF DrawObject::paintable(QPointF point)
{
    return {bounded(point.x(), -kFarthest, kFarthest), bounded(point.y(), -kFarthest, kFarthest)};
}
