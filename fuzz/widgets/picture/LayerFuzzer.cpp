/*
 * Reads a layer from bytes, draws and touches its objects, then writes it and reads it back. Bytes
 * that cannot be read are simply passed over, but a layer that was read once must survive the
 * second trip with the same number of objects. The seeds come from the same writer, with objects
 * made by simulated touches.
 */
#include "platform/drawing/Drawing.h"
#include "support/Fuzzer.h"
#include "widgets/picture/layer/ImageTextDraw.h"
#include "widgets/picture/layer/LayerBlob.h"
#include "widgets/picture/layer/TextDraw.h"

#include <QPainter>

#include <cmath>

namespace {

// A layer with one object of each kind.
QByteArray layerWith(double width, float zoom, double corner)
{
    DrawObjects objects;
    for (int tag = 0; tag <= int(DrawType::ImageText); ++tag) {
        auto object = DrawObject::make(DrawType(tag));
        // Not every tag up to the last need have an object; those without one are left out.
        if (!object)
            continue;
        if (auto *text = dynamic_cast<TextDraw *>(object.get()))
            text->text = "A deep scratch";
        if (auto *picture = dynamic_cast<ImageDraw *>(object.get()))
            picture->image = plat::drawn(
                {4, 4}, [](QPainter &) {}, 1, true);
        if (auto *captioned = dynamic_cast<ImageTextDraw *>(object.get()))
            captioned->text = "Front";
        object->lineWidth = width;
        object->initialScale = zoom;
        // The touches go in the order of a real gesture. The last point takes the corner, so an
        // odd value there enters the object's geometry.
        object->touchBegan({10, 30});
        object->touchMove({40, 90});
        object->touchEnd({corner, corner});
        objects.push_back(std::move(object));
    }
    return LayerBlob::write(objects);
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    QByteArrayList seeds{layerWith(2, 1, 80)};
    // Each odd value goes in as the width, the zoom, the corner, and the width and corner
    // together. With the plain layer that makes 1 + 6 * 4 = 25 seeds.
    for (const double odd : {0.0, -1.0, 1e-30, 1e30, double(INFINITY), double(NAN)})
        seeds << layerWith(odd, 1, 80) << layerWith(2, float(odd), 80) << layerWith(2, 1, odd)
              << layerWith(odd, 1, odd);
    return seeds;
}

void Fuzzer::take(const QByteArray &input)
{
    const auto objects = LayerBlob::read(input);
    if (!objects)
        return;
    const auto draw = [&](QPainter &painter) {
        for (const auto &object : *objects) {
            object->scale = 2;
            object->draw(painter);
            object->drawHandles(painter);
            object->isTouches({50, 50});
        }
    };
    plat::drawn({200, 200}, draw, 1);
    // Written after drawing, so what is saved is the state that the new scale and the drawing
    // left. Only the count is compared.
    const auto again = LayerBlob::read(LayerBlob::write(*objects));
    if (!again || again->size() != objects->size())
        qFatal("A layer that was written cannot be read");
}
