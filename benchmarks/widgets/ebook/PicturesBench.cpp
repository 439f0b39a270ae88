/*
 * Measures two costs of photos in book widgets: opening a page of ten RTF texts and ten single
 * images, and composing a slide show of 30 entries. A generated JPEG feeds both; it is encoded
 * before the timing starts and reaches the widgets through the key that the form's gdi list
 * returns. The Row constants at the end hand both functions to the benchmark runner.
 */
#include "Row.h"

#include "engine/widget/CAtom.h"
#include "platform/drawing/Drawing.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/widgets/EBookTexts.h"
#include "support/TestForm.h"
#include "widgets/ebook/EBookClasses.h"
#include "widgets/ebook/picture/EBookImage.h"

// Pages of books with photos.
namespace {

QByteArray makePhoto()
{
    QImage image(1600, 1200, QImage::Format_RGB32);
    // The colours change from pixel to pixel, as an even area would be much cheaper to decode: x =
    // 300, y = 10 gives red 44, green 10 and blue 56.
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x % 256, y % 256, x * y % 64));
    }
    return plat::jpeg(image, 0.8);
}

double openPage()
{
    registerEBookClasses();
    const QByteArray photo = makePhoto();
    return milliseconds([&] {
        // The form is described inside the timed part, so building its 20 widgets counts as well,
        // while encoding the photo does not.
        sample::Form page;
        page.versions["__CEBookAttrib"] = 115;
        for (int row = 0; row < 10; ++row) {
            page.add<sample::EBookText>("TEXT" + QString::number(row), {130, 80 * row, 250, 76}).attrib.rtf =
                sample::rtf("A bee visits a hundred flowers on one flight. 벌이 꽃꿀을 모아요.");
            page.add<sample::EBookSingleImage>("PHOTO" + QString::number(row), {10, 80 * row, 110, 76})
                .attrib.entries = {{.key = page.gdi.add(sample::Picture{photo, "photo.jpg"})}};
        }
        TestForm form(std::move(page));
        form.open();
        plat::Screen::picture();
    });
}

double composeRatio()
{
    registerEBookClasses();
    const QByteArray photo = makePhoto();
    sample::Form described;
    auto &show = described.add<sample::EBookSlideImage>("SHOW", {0, 0, 390, 300}).attrib;
    show.entries.fill({.key = described.gdi.add(sample::Picture{photo, "photo.jpg"})}, 30);
    TestForm form(std::move(described));
    form.open();
    auto *widget = form.find<EBookImage>("SHOW");
    const auto compose = [&] {
        widget->initDrawItem();
        widget->drawItem();
        form.bench.step();
    };
    return compare(compose, [&] {
        for (int slide = 0; slide < 30; ++slide)
            plat::decoded(photo);
    });
}

const Row s_page("A page with 10 texts and 10 photos opens", 100, openPage);
const Row s_slides("30 slides are composed, against decoding their photos", 1.5, composeRatio, "x");

} // namespace
