/*
 * Compares composing a slide show of 30 entries with decoding 30 photos. The form is opened once
 * before the measurement; a run then rebuilds the draw items of the same widget, draws them and
 * steps the bench.
 */
#include "Row.h"

#include "engine/widget/CAtom.h"
#include "platform/drawing/Drawing.h"
#include "samples/widgets/EBookPictures.h"
#include "support/TestForm.h"
#include "widgets/ebook/EBookClasses.h"
#include "widgets/ebook/picture/EBookImage.h"

// Laying out a slide show, beside decoding each of its photos once.
namespace {

double composeRatio()
{
    registerEBookClasses();
    QImage image(1600, 1200, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x % 256, y % 256, x * y % 64));
    }
    const QByteArray photo = plat::jpeg(image, 0.8);

    sample::Form described;
    auto &show = described.add<sample::EBookSlideImage>("SHOW", {0, 0, 390, 300}).attrib;
    // The picture is added once and the 30 entries share its key.
    show.entries.fill({.key = described.gdi.add(sample::Picture{photo, "photo.jpg"})}, 30);
    TestForm form(std::move(described));
    form.open();
    auto *widget = form.find<EBookImage>("SHOW");
    const auto compose = [&] {
        widget->initDrawItem();
        widget->drawItem();
        form.bench.step();
    };
    // The baseline decodes the same bytes 30 times, once per entry, although the entries share one
    // picture.
    return compare(compose, [&] {
        for (int slide = 0; slide < 30; ++slide)
            plat::decoded(photo);
    });
}

const Row s_row("30 slides are composed, against decoding their photos", 1.5, composeRatio, "x");

} // namespace
