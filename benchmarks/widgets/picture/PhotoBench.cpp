/*
 * Measures showing a camera-sized JPEG in a PictureDisplay. firstRatio() creates a new display for
 * each run and compares it with decoding and scaling through QImage; again() keeps one display on
 * the screen, gives it the same Look and draws it.
 */
#include "Row.h"

#include "foundation/graphics/Draw.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "widgets/picture/field/PictureDisplay.h"

#include <QPainter>

// A camera's photo in a picture field.
namespace {

PictureDisplay::Look photo()
{
    const auto paint = [](QPainter &painter) {
        // 400 stripes of 10 pixels cover the width of 4000; stripe 100 starts at x = 1000, y =
        // 200.
        for (int stripe = 0; stripe < 400; ++stripe)
            painter.fillRect(stripe * 10, stripe * 7 % 500, 10, 2500, QColor::fromHsv(stripe % 360, 200, 220));
    };
    return {.bytes = plat::jpeg(plat::drawn({4000, 3000}, paint, 1, true), 0.9), .displayMode = Draw::Fit};
}

double firstRatio()
{
    plat::Bench bench;
    const PictureDisplay::Look look = photo();
    const auto show = [&] {
        PictureDisplay display;
        display.setFrame({0, 0, 360, 270});
        display.show(look);
    };
    return compare(show, [&] {
        // Twice the 360 by 270 frame in each direction, with the photo's 4:3 shape kept.
        const QImage small =
            QImage::fromData(look.bytes).scaled(720, 540, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    });
}

double again()
{
    plat::Bench bench;
    const PictureDisplay::Look look = photo();
    auto *display = bench.screen().add<PictureDisplay>();
    display->setFrame({0, 0, 360, 270});
    return milliseconds([&] {
        display->show(look);
        plat::Screen::picture(display);
    });
}

const Row s_first("A photo of 12 million pixels shows, against reading and scaling it", 1.5, firstRatio, "x");
const Row s_again("The same photo is drawn again", 5, again);

} // namespace
