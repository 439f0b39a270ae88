/*
 * Paints the pictures of the book with code and stores them in the page, whose key for the picture
 * is the result. Still pictures pass through add(), which has them drawn on a sheet of 100 units
 * in height and saves them as PNG. The flying bee takes its own way, as four frames in a GIF. The
 * small figures take just a painter, so the landscape can reuse them at another size.
 */
#include "samples/bees/Drawings.h"

#include "samples/bees/BeesBook.h"
#include "samples/writer/Gif.h"

#include <QBuffer>
#include <QPainter>
#include <QPainterPath>

namespace sample::beebook {

namespace {

constexpr int White = argb(255, 255, 255);

// `draw` works on a sheet that is 100 high.
QImage drawing(QSize pixels, const std::function<void(QPainter &)> &draw)
{
    QImage image(pixels, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    // Both directions are scaled by the height, so circles stay round. For 660 by 440 pixels the
    // factor is 4.4, and the sheet is 150 wide and 100 high.
    painter.scale(pixels.height() / 100.0, pixels.height() / 100.0);
    draw(painter);
    return image;
}

int add(Form &page, const QString &name, const std::function<void(QPainter &)> &draw, QSize pixels = {240, 240})
{
    QBuffer file;
    drawing(pixels, draw).save(&file, "PNG");
    return page.gdi.add(Picture{file.data(), name + ".png"});
}

// The sizes are radii, as drawEllipse takes them, so the figure is twice as wide and high. It is
// outlined with whatever pen the painter has at the time.
void oval(QPainter &painter, int color, QPointF middle, double across, double down)
{
    painter.setBrush(QColor(QRgb(color)));
    painter.drawEllipse(middle, across, down);
}

// `wings` is half the height of the larger wing. Its middle moves along, so that its foot stays on
// the back at 44: with 18 it reaches from 8 to 44, with 8 from 28 to 44.
void bee(QPainter &painter, double wings = 18)
{
    oval(painter, Sky, {38, 44 - wings}, 11, wings);
    oval(painter, Sky, {55, 44 - wings}, 10, wings * 0.9);
    oval(painter, Bark, {14, 58}, 8, 2.5);
    QPainterPath body;
    body.addEllipse({48, 58}, 34, 23);
    painter.fillPath(body, QColor(QRgb(Honey)));
    for (const int left : {26, 44}) {
        QPainterPath stripe;
        stripe.addRect(left, 0, 9, 100);
        // The intersection with the body trims the straight stripe to the round outline.
        painter.fillPath(body & stripe, QColor(QRgb(Bark)));
    }
    oval(painter, Bark, {70, 53}, 3, 3.5);
    oval(painter, Petal, {68, 64}, 4, 3);
}

void flower(QPainter &painter)
{
    painter.fillRect(QRectF(47.5, 50, 5, 50), QRgb(Leaf));
    oval(painter, Leaf, {64, 82}, 14, 6);
    painter.save();
    painter.translate(50, 36);
    // Six turns of 60 degrees make a full circle. Each petal is drawn at the same place above the
    // middle, and the turned painter puts it where it belongs. The heart follows last, to cover
    // the inner ends.
    for (int petal = 0; petal < 6; ++petal) {
        oval(painter, Petal, {0, -20}, 11, 14);
        painter.rotate(60);
    }
    oval(painter, Honey, {}, 11, 11);
    painter.restore();
}

void place(QPainter &painter, QPointF at, double scale, const std::function<void(QPainter &)> &draw)
{
    painter.save();
    // The shift comes before the scaling, so `at` counts in units of the outer sheet. It is where
    // the corner of the small drawing lands, not its middle.
    painter.translate(at);
    painter.scale(scale, scale);
    draw(painter);
    painter.restore();
}

// The season is an index into the tables, so it must be 0 to 3 in the order of the enum. What is
// painted later covers what came before, hence the sky first and the snow last.
void landscape(QPainter &painter, int season)
{
    const int ground[] = {argb(150, 200, 110), Leaf, Wax, White};
    const int crown[] = {argb(248, 190, 205), argb(66, 128, 58), argb(226, 120, 44), White};
    painter.fillRect(0, 0, 150, 100, QRgb(Sky));
    oval(painter, season == Winter ? Cream : Honey, {126, season == Summer ? 18.0 : 30.0}, 11, 11);
    oval(painter, ground[season], {75, 112}, 130, 44);
    painter.fillRect(30, 40, 7, 40, QRgb(Bark));
    for (const QPointF middle : {QPointF(21, 39), QPointF(46, 39), QPointF(33, 26)})
        oval(painter, crown[season], middle, 16, 15);
    painter.setPen(QPen(QColor(QRgb(Bark)), 0.5));
    // The hive is stacked from the foot up and narrows faster towards the top: the half widths are
    // 17, 16.4, 14.6, 11.6 and 7.4.
    for (int ring = 0; ring < 5; ++ring)
        oval(painter, Honey, {88, 78.0 - 6 * ring}, 17 - ring * ring * 0.6, 5);
    painter.setPen(Qt::NoPen);
    oval(painter, Bark, {88, 77}, 3.5, 3.5);
    const int flowers[] = {2, 4, 1, 0};
    const double flowerAt[] = {110, 45, 128, 6};
    // Each flower comes with a bee, and every second pair is shifted. In spring the bees are at
    // 62, 32 and 74, 19.
    for (int i = 0; i < flowers[season]; ++i) {
        place(painter, {flowerAt[i], 74.0 + i % 2 * 3}, 0.2, flower);
        place(painter, {62.0 + i * 12, 32.0 - i % 2 * 13}, 0.14, [](QPainter &small) { bee(small); });
    }
    // The remainders scatter the flakes without chance, so the picture is the same each time.
    // Flake 4, for one, lands at 38, 50.
    for (int flake = 0; season == Winter && flake < 30; ++flake)
        oval(painter, White, QPointF(flake * 47 % 150, flake * 29 % 66), 1.1, 1.1);
}

} // namespace

int drawSeason(Form &page, int season)
{
    const auto draw = [season](QPainter &painter) { landscape(painter, season); };
    return add(page, QStringLiteral("season%1").arg(season), draw, {660, 440});
}

int drawBee(Form &page)
{
    return add(page, "bee", [](QPainter &painter) { bee(painter); });
}

int drawFlyingBee(Form &page)
{
    const QSize size(200, 200);
    QList<QImage> frames;
    // The wings go down and come back through 13, so the last frame leads over to the first
    // without a jump.
    for (const double wings : {18, 13, 8, 13}) {
        frames.append(drawing(size, [wings](QPainter &painter) {
            painter.setRenderHint(QPainter::Antialiasing, false); // a GIF has few colours
            painter.fillRect(0, 0, 100, 100, QRgb(Cream));
            // The bee sinks by 4.5 with raised wings and by 2 with lowered ones, so it bobs as it
            // flies. The ground is filled before the shift and stays in place.
            painter.translate(0, wings / 4);
            bee(painter, wings);
        }));
    }
    const auto colours = [&](int frame, int x, int y) { return frames[frame].pixel(x, y); };
    return page.gdi.add(Picture{gif({8, 8, 8, 8}, size, colours), "bee.gif"});
}

int drawFlower(Form &page)
{
    return add(page, "flower", flower);
}

int drawLadybird(Form &page)
{
    return add(page, "ladybird", [](QPainter &painter) {
        oval(painter, Bark, {50, 26}, 15, 13);
        oval(painter, argb(216, 62, 50), {50, 56}, 29, 30);
        painter.fillRect(QRectF(49, 26, 2, 60), QRgb(Bark));
        for (const QPointF spot : {QPointF(12, 42), QPointF(19, 57), QPointF(10, 71)}) {
            // Mirrors the spot about the middle line at 50: 12 gives 38 and 62.
            for (const int side : {-1, 1})
                oval(painter, Bark, {50 + side * spot.x(), spot.y()}, 5, 5);
        }
    });
}

int drawButterfly(Form &page)
{
    return add(page, "butterfly", [](QPainter &painter) {
        for (const double side : {-1, 1}) {
            oval(painter, Honey, {50 + side * 16, 67}, 15, 16);
            oval(painter, Petal, {50 + side * 21, 37}, 20, 21);
            oval(painter, Cream, {50 + side * 24, 35}, 7, 7);
        }
        // Painted last, so that the body covers the inner edges of the wings.
        oval(painter, Bark, {50, 52}, 4.5, 28);
    });
}

} // namespace sample::beebook
