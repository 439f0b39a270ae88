#include "widgets/picture/layer/ScanLayerDrawView.h"

#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Handler.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/StrokeGesture.h"
#include "widgets/picture/layer/ImageTextDraw.h"
#include "widgets/picture/layer/LayerBlob.h"
#include "widgets/picture/layer/LayerNumberDraw.h"
#include "widgets/picture/layer/LayerScript.h"
#include "widgets/picture/layer/TextDraw.h"

#include <QPainter>
#include <QSet>

#include <algorithm>
#include <climits>

namespace {

constexpr double kTapReach = 15; // content points, across and down
const QString kDeleteAction = QStringLiteral("삭제");

const LayerNumberDraw *asMarker(const std::unique_ptr<DrawObject> &object)
{
    return dynamic_cast<const LayerNumberDraw *>(object.get());
}

} // namespace

ScanLayerDrawView::ScanLayerDrawView(const QRectF &frame) : View(frame)
{
    addGesture<plat::StrokeGesture>()->mayWatch = [this](const plat::Finger &) { return m_bEditMode; };
    addGesture<plat::LongPress>()->onChange = [this](plat::Gesture &press) {
        if (press.phase == plat::Gesture::Began)
            plat::notify(didLongPress);
    };
}

void ScanLayerDrawView::setEditMode(bool on)
{
    m_bEditMode = on;
    if (!on)
        endTouch();
}

void ScanLayerDrawView::setDrawType(DrawType tool)
{
    m_type = tool;
    if (tool != DrawType::Text)
        m_text.clear(); // else no tap would select any more
}

void ScanLayerDrawView::changeLineColor(const QColor &colour)
{
    if (!colour.isValid())
        return;
    m_lineColor = colour;
    if (DrawObject *object = selectedToChange())
        object->lineColor = DrawObject::Rgb::of(colour);
    redraw();
}

void ScanLayerDrawView::changeLineWidth(float width)
{
    m_lineWidth = width;
    if (DrawObject *object = selectedToChange())
        object->lineWidth = width;
    redraw();
}

void ScanLayerDrawView::initialObject()
{
    for (DrawObject *object : std::exchange(m_selection, {}))
        object->edit = false;
    redraw();
    plat::notify(didSelectedImageTextObject, false);
}

void ScanLayerDrawView::deleteObject()
{
    removeObjects([chosen = selectedToChange()](const DrawObject *object) { return object == chosen; });
}

void ScanLayerDrawView::deleteAll()
{
    m_pNewObject.reset();
    removeObjects([](const DrawObject *) { return true; });
}

void ScanLayerDrawView::rotateImageTextObject()
{
    if (auto *picture = dynamic_cast<ImageTextDraw *>(selectedToChange()))
        picture->rotate();
    redraw();
}

DrawObjects ScanLayerDrawView::exchangeObjects(DrawObjects objects)
{
    endTouch();
    initialObject();
    return std::exchange(m_drawObjectArray, std::move(objects));
}

QByteArray ScanLayerDrawView::getObjectData()
{
    m_scanData = LayerBlob::write(m_drawObjectArray);
    m_bIsChanged = false;
    return m_scanData;
}

bool ScanLayerDrawView::setObjectData(const QByteArray &blob, bool keep)
{
    if (!blob.isEmpty() && blob.isSharedWith(m_scanData))
        return true;
    auto objects = LayerBlob::read(blob);
    if (!objects) {
        VxLog::error(QString("A drawing layer of %1 bytes is damaged").arg(blob.size()));
        return false;
    }
    if (!keep)
        deleteAll();
    m_scanData = blob;
    m_bIsChanged = false;
    std::ranges::move(*objects, std::back_inserter(m_drawObjectArray));
    redraw();
    return true;
}

void ScanLayerDrawView::show(const QByteArray &blob)
{
    if (blob == m_scanData || setObjectData(blob, false))
        return;
    deleteAll();
    m_scanData = blob;
}

void ScanLayerDrawView::addDrawObject(const CVarArrayX &args)
{
    if (auto object = LayerScript::makeObject(args))
        m_drawObjectArray.push_back(std::move(object));
}

void ScanLayerDrawView::changeDrawObjectInfo(const CVarArrayX &args)
{
    const auto isMeant = [group = args[1].toInt()](const DrawObject *object) { return object->groupIndex == group; };
    if (args[2].toStringX() == kDeleteAction) {
        removeObjects(isMeant);
        return;
    }
    const DrawObject::Rgb colour = LayerScript::colourOf(args[3].toStringX().split(',').mid(0, 3));
    for (const auto &object : m_drawObjectArray) {
        if (isMeant(object.get()))
            object->lineColor = colour;
    }
    redraw();
}

void ScanLayerDrawView::setObjectHidden(bool hidden, int number)
{
    for (const auto &object : section(number))
        object->hidden = hidden;
    if (selected() && selected()->hidden)
        initialObject();
    redraw();
}

void ScanLayerDrawView::deleteLayerNumberDrawObject(int number)
{
    QSet<const DrawObject *> members;
    for (const auto &object : section(number))
        members << object.get();
    removeObjects([&](const DrawObject *object) { return members.contains(object); });
}

void ScanLayerDrawView::drawObjects(QPainter &painter, float zoom, QPointF offset)
{
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.setBrush(Qt::NoBrush);
    const auto draw = [&](DrawObject &object) {
        object.scale = zoom;
        object.contentOffsetPoint = offset;
        object.draw(painter);
        if (object.edit)
            object.drawHandles(painter);
    };
    for (const auto &object : m_drawObjectArray) {
        if (!object->hidden)
            draw(*object);
    }
    if (m_pNewObject)
        draw(*m_pNewObject);
}

void ScanLayerDrawView::paint(QPainter &painter)
{
    drawObjects(painter, m_scale, m_contentOffsetPoint);
}

void ScanLayerDrawView::touchBegan(const plat::Fingers &fingers)
{
    m_bTouching |= m_bEditMode && fingers.first().together == 1;
    if (!follows(fingers))
        return;
    m_bIsChanged = true;
    m_beganPoint = contentPoint(fingers);
    for (DrawObject *object : m_selection) {
        object->scale = m_scale;
        object->touchBegan(m_beganPoint);
    }
    if (!selected())
        beginObject(m_beganPoint);
    plat::notify(setScrollable, false);
}

void ScanLayerDrawView::touchMoved(const plat::Fingers &fingers)
{
    if (!follows(fingers))
        return;
    for (DrawObject *object : m_selection)
        object->touchMove(contentPoint(fingers));
    if (m_pNewObject)
        m_pNewObject->touchMove(contentPoint(fingers));
    redraw();
}

void ScanLayerDrawView::touchEnded(const plat::Fingers &fingers)
{
    if (!follows(fingers))
        return;
    const QPointF at = contentPoint(fingers), way = at - m_beganPoint;
    const bool isTap = std::abs(way.x()) < kTapReach && std::abs(way.y()) < kTapReach;
    const bool canSelect = selected() || m_pNewObject || m_type == DrawType::Select;
    if (canSelect && isTap && m_text.isEmpty())
        select(at);
    else if (selected())
        selected()->touchEnd(at);
    else if (m_pNewObject)
        finishObject(at);
    endTouch();
}

void ScanLayerDrawView::touchCancelled(const plat::Fingers &)
{
    endTouch();
}

QPointF ScanLayerDrawView::contentPoint(const plat::Fingers &fingers) const
{
    return fingers.first().in(this) + m_contentOffsetPoint;
}

// A second finger ends the touch for good: two never draw.
bool ScanLayerDrawView::follows(const plat::Fingers &fingers)
{
    if (fingers.first().together > 1)
        endTouch();
    return m_bTouching;
}

// An object that is not finished by now is dropped.
void ScanLayerDrawView::endTouch()
{
    if (!std::exchange(m_bTouching, false))
        return;
    m_pNewObject.reset();
    redraw();
    plat::notify(setScrollable, true);
}

void ScanLayerDrawView::beginObject(QPointF at)
{
    m_pNewObject = m_type <= DrawType::Text ? DrawObject::make(m_type) : nullptr;
    if (!m_pNewObject)
        return;
    if (auto *marker = dynamic_cast<LayerNumberDraw *>(m_pNewObject.get()))
        marker->layerIndex = std::min(getLastLayerNumIndex(), INT_MAX - 1) + 1;
    if (auto *text = dynamic_cast<TextDraw *>(m_pNewObject.get()))
        text->text = m_text;
    m_pNewObject->lineWidth = m_lineWidth;
    m_pNewObject->lineColor = DrawObject::Rgb::of(m_lineColor);
    m_pNewObject->initialScale = m_pNewObject->scale = m_scale;
    m_pNewObject->touchBegan(at);
}

void ScanLayerDrawView::finishObject(QPointF at)
{
    if (const auto *text = dynamic_cast<TextDraw *>(m_pNewObject.get())) {
        if (text->text.isEmpty())
            return;
        m_text.clear();
    }
    m_pNewObject->touchEnd(at);
    m_drawObjectArray.push_back(std::move(m_pNewObject));
}

void ScanLayerDrawView::select(QPointF at)
{
    initialObject();
    DrawObject *tapped = getObjectInPoint(at);
    if (!tapped)
        return;
    m_selection = {tapped};
    for (const auto &other : m_drawObjectArray) {
        const bool isOfGroup = tapped->groupIndex != 0 && other->groupIndex == tapped->groupIndex;
        if (isOfGroup && other->editEnable && other.get() != tapped)
            m_selection.push_back(other.get());
    }
    for (DrawObject *object : m_selection)
        object->edit = true;
    if (tapped->drawType == DrawType::ImageText)
        plat::notify(didSelectedImageTextObject, true);
}

DrawObject *ScanLayerDrawView::selectedToChange()
{
    m_bIsChanged |= selected() != nullptr;
    return selected();
}

DrawObject *ScanLayerDrawView::getObjectInPoint(QPointF at)
{
    for (auto place = m_drawObjectArray.rbegin(); place != m_drawObjectArray.rend(); ++place) {
        DrawObject &object = **place;
        object.scale = m_scale;
        if (object.editEnable && !object.hidden && object.isTouches(at))
            return &object;
    }
    return nullptr;
}

int ScanLayerDrawView::getLastLayerNumIndex() const
{
    const auto last = std::find_if(m_drawObjectArray.rbegin(), m_drawObjectArray.rend(), asMarker);
    return last == m_drawObjectArray.rend() ? 0 : asMarker(*last)->layerIndex;
}

std::span<std::unique_ptr<DrawObject>> ScanLayerDrawView::section(int number)
{
    const auto first = std::ranges::find_if(m_drawObjectArray, [&](const auto &object) {
        const LayerNumberDraw *marker = asMarker(object);
        return marker && marker->layerIndex == number;
    });
    if (first == m_drawObjectArray.end())
        return {};
    return {first, std::find_if(first + 1, m_drawObjectArray.end(), asMarker)};
}

void ScanLayerDrawView::removeObjects(const std::function<bool(const DrawObject *)> &goes)
{
    if (selected() && goes(selected()))
        initialObject();
    std::erase_if(m_selection, goes);
    std::erase_if(m_drawObjectArray, [&](const auto &object) { return goes(object.get()); });
    redraw();
}
