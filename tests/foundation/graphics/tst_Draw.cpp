/*
 * Draws shapes, texts and images into small pictures and compares single pixels or the bounds of
 * what was painted. drawn() makes such a picture with one pixel to a point, and painted() reduces
 * it to a rectangle. corners() gives an image with another colour in each quarter, so that a wrong
 * place, turn or cut shows at once. The nine-patch tests check images that stretch only in their
 * marked parts.
 */
#include "foundation/graphics/DashStyle.h"
#include "foundation/graphics/Draw.h"
#include "foundation/graphics/Font.h"
#include "foundation/graphics/NinePatchImage.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QPainter>
#include <QTest>

namespace {

// Four points: red and green above, blue and white below.
QImage corners(int side = 2)
{
    QImage image(2, 2, QImage::Format_ARGB32);
    image.setPixelColor(0, 0, Qt::red);
    image.setPixelColor(1, 0, Qt::green);
    image.setPixelColor(0, 1, Qt::blue);
    image.setPixelColor(1, 1, Qt::white);
    // The default scaling takes the nearest point, so the quarters keep sharp edges and no mixed
    // colours arise.
    return image.scaled(side, side);
}

QImage drawn(const std::function<void(QPainter *)> &draw, QSize size = {40, 40})
{
    return plat::drawn(
        size, [&](QPainter &painter) { draw(&painter); }, 1);
}

// The part of the picture that is not transparent.
QRect painted(const QImage &image)
{
    // Starts as a null rectangle, which adds nothing to a union, so an empty picture answers with
    // a null one. The result is a bounding box: gaps inside it do not show.
    QRect answer;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            if (image.pixelColor(x, y).alpha() > 127)
                answer |= QRect(x, y, 1, 1);
    }
    return answer;
}

} // namespace

// Shapes, texts and images of widgets, by the pixels that they leave.
class tst_Draw : public QObject
{
    Q_OBJECT

private slots:
    void penLiesInside();
    void roundCorners();
    void dashes();
    void imagePlaces_data();
    void imagePlaces();
    void tilesBeginAtTheCorner();
    void noGapsBetweenPictures();
    void orientations_data();
    void orientations();
    void textPlaces();
    void ninePatch();
    void ninePatchSizes();

private:
    // The tests draw into images of their own, so one bench can serve them all.
    plat::Bench m_bench;
};

void tst_Draw::penLiesInside()
{
    const QRectF rect(5, 5, 30, 30);
    const auto outline = [&](double width) {
        return painted(drawn([&](QPainter *p) { Draw::drawRectangle(p, rect, {Qt::red, width}, {}); }));
    };
    QCOMPARE(outline(2), QRect(5, 5, 30, 30)); // one point inside the edge, half of the pen on each side
    // Half of the 6 lies outside: 5 - 3 = 2 on the left and 35 + 3 = 38 on the right, 36 in all.
    QCOMPARE(outline(6), QRect(2, 2, 36, 36)); // thick lines stand on the edge
    // A pen without a colour leaves no line, and the area still fills the whole rectangle despite
    // the width of 3.
    const QImage filled = drawn([&](QPainter *p) { Draw::drawRectangle(p, rect, {{}, 3}, Qt::blue); });
    QCOMPARE(painted(filled), rect.toRect());
    QCOMPARE(filled.pixelColor(20, 20), QColor(Qt::blue));
}

void tst_Draw::roundCorners()
{
    // Gives the first column that is at least half covered in the top row, which tells how far the
    // corner is cut. The search ends at 30, half of the width.
    const auto firstPainted = [](int height, const VxSize &radius) {
        const QSize size(60, height);
        const QImage image = drawn(
            [&](QPainter *p) {
                Draw::drawRoundSquare(p, QRectF({0, 0}, size), {.color = {}}, Qt::red, radius);
            },
            size);
        int x = 0;
        while (x < 30 && image.pixelColor(x, 0).alpha() < 128)
            ++x;
        return x;
    };
    // The middle of the top row lies 19.5 below the circle's centre line, counted upwards, where
    // the circle is sqrt(400 - 380.25) = 4.4 wide to each side: 20 - 4.4 = 15.6. The radius height
    // of 4 has no effect.
    QVERIFY(qAbs(firstPainted(60, {20, 4}) - 16) <= 1);  // a quarter of a circle with a radius of 20
    // The corner is now 20 wide and 10 high. At 9.5 of 10 the ellipse reaches 20 * sqrt(1 -
    // 0.9025) = 6.2 to the side, so painting begins at 13.8.
    QVERIFY(qAbs(firstPainted(20, {20, 20}) - 14) <= 1); // too low for it: as wide, but half as high
    // A radius without width leaves the upper corners square, whatever its height.
    QCOMPARE(firstPainted(60, {0, 20}), 0);
    QCOMPARE(firstPainted(60, {0, 0}), 0);

    const QImage line = drawn([](QPainter *p) { Draw::drawRoundSquare(p, {0, 0, 40, 40}, {Qt::red, 2}, {}, {0, 20}); });
    QCOMPARE(line.pixelColor(1, 1).alpha(), 255);
    QCOMPARE(line.pixelColor(1, 38).alpha(), 0); // round below, as the area within it
}

void tst_Draw::dashes()
{
    DashStyle style;
    const auto gaps = [&](double width) {
        const double *pattern = style.getPattern(1, int(width));
        const QImage line = drawn([&](QPainter *p) {
            Draw::drawLine(p, {Qt::black, width, pattern, style.getCount(1)}, {0, 20}, {40, 20});
        });
        // Row 20 lies within the line at both widths, from 19 to 21 or from 17 to 23, so a clear
        // pixel in it is a gap between dashes.
        int empty = 0;
        for (int x = 0; x < 40; ++x)
            empty += line.pixelColor(x, 20).alpha() == 0;
        return empty;
    };
    QVERIFY(gaps(2) > 5);
    QCOMPARE(gaps(6), 0); // no dashes are known for thick lines
}

void tst_Draw::imagePlaces_data()
{
    QTest::addColumn<int>("contentMode");
    QTest::addColumn<int>("displayMode");
    QTest::addColumn<int>("side");
    QTest::addColumn<QRect>("place");
    QTest::newRow("top left") << 1 << int(Draw::Natural) << 10 << QRect(0, 0, 10, 10);
    // Centred in the area of 30 by 20: (30 - 10) / 2 = 10 and (20 - 10) / 2 = 5.
    QTest::newRow("middle") << 32 << int(Draw::Natural) << 10 << QRect(10, 5, 10, 10);
    QTest::newRow("bottom right") << 1024 << int(Draw::Natural) << 10 << QRect(20, 10, 10, 10);
    // A number that names no place falls back to the top left.
    QTest::newRow("unknown place") << 1000 << int(Draw::Natural) << 10 << QRect(0, 0, 10, 10);
    // The image keeps its size of 50 and is cut at the edges of the area, not scaled down.
    QTest::newRow("too large") << 1 << int(Draw::Natural) << 50 << QRect(0, 0, 30, 20);
    QTest::newRow("stretched") << 32 << int(Draw::Stretch) << 10 << QRect(0, 0, 30, 20);
    // The square keeps its shape: the height allows 20, and the 10 left over in the width are
    // split into 5 on each side.
    QTest::newRow("fitted") << 32 << int(Draw::Fit) << 10 << QRect(5, 0, 20, 20);
    // 8 divides neither 30 nor 20, so the last tiles must be cut for the area to be filled
    // exactly.
    QTest::newRow("tiled") << 1 << int(Draw::Tile) << 8 << QRect(0, 0, 30, 20);
}

void tst_Draw::imagePlaces()
{
    QFETCH(int, contentMode);
    QFETCH(int, displayMode);
    QFETCH(int, side);
    const QImage image = drawn([&](QPainter *p) {
        Draw::drawImage(p, corners(side), {0, 0, 30, 20}, contentMode, displayMode);
    });
    QTEST(painted(image), "place");
}

void tst_Draw::tilesBeginAtTheCorner()
{
    QImage sharp = corners(20);
    sharp.setDevicePixelRatio(2);
    // Both tiles measure 10 points, the second with two pixels to a point. Counting its size in
    // pixels would double the step between tiles.
    for (const QImage &tile : {corners(10), sharp}) {
        const QImage image = drawn([&](QPainter *p) { Draw::drawImage(p, tile, {3, 4, 25, 12}, 1, Draw::Tile); });
        QCOMPARE(painted(image), QRect(3, 4, 25, 12));
        // With tiles of 10 points, 17 and 7 both fall on 7 within a tile, which is its white
        // quarter.
        QCOMPARE(image.pixelColor(3 + 17, 4 + 7), QColor(Qt::white));
        // 21 and 11 both fall on 1 within a tile, its red quarter. Of this tile 5 by 2 points
        // remain.
        QCOMPARE(image.pixelColor(3 + 21, 4 + 11), QColor(Qt::red)); // the cut one in the far corner
    }
}

void tst_Draw::noGapsBetweenPictures()
{
    QImage red(60, 60, QImage::Format_RGB32);
    red.fill(Qt::red);
    const auto draw = [&red](QPainter *p) {
        p->scale(41 / 12.0, 41 / 12.0); // of a form on a tablet: its edges lie within pixels, or in their middle
        Draw::drawImage(p, red, {0, 0, 30, 30}, 1, Draw::Tile);
        Draw::drawImage(p, red, {30, 0, 30, 30}, 1, Draw::Stretch);
        Draw::drawImage(p, red, {5, 30, 25, 30}, 1, Draw::Stretch);
        Draw::drawImage(p, red, {30, 30, 25, 30}, 1, Draw::Stretch);
    };
    const QImage image = drawn(draw, {200, 200});
    // The shared edges at 30 points come to 30 * 41 / 12 = 102.5 pixels, the middle of a pixel. If
    // both neighbours only half covered it, the ground would show through. The range stays inside
    // the narrower lower row, which reaches from 17.1 to 187.9.
    for (int at = 20; at < 180; ++at) {
        QCOMPARE(image.pixelColor(at, 40), QColor(Qt::red));
        QCOMPARE(image.pixelColor(at, 150), QColor(Qt::red));
        QCOMPARE(image.pixelColor(40, at), QColor(Qt::red));
    }
}

void tst_Draw::orientations_data()
{
    QTest::addColumn<int>("rotation");
    QTest::addColumn<int>("flip");
    // Two neighbouring corners are enough, since they differ for each of the eight ways to turn
    // and mirror a square.
    QTest::addColumn<QColor>("upperLeft");
    QTest::addColumn<QColor>("upperRight");
    const QColor red = Qt::red, green = Qt::green, blue = Qt::blue, white = Qt::white;
    QTest::newRow("as it is") << 0 << 0 << red << green;
    // Turns go clockwise: the lower left corner, blue, comes to the upper left.
    QTest::newRow("quarter turn") << 1 << 0 << blue << red;
    QTest::newRow("half turn") << 2 << 0 << white << blue;
    QTest::newRow("three quarters") << 3 << 0 << green << white;
    QTest::newRow("left to right") << 0 << 2 << green << red;
    QTest::newRow("upside down") << 0 << 1 << blue << white;
    // The order matters: mirrored first and turned afterwards, the upper corners would be white
    // and green.
    QTest::newRow("turned, then left to right") << 1 << 2 << red << blue;
    QTest::newRow("turned, then upside down") << 1 << 1 << white << green;
    // An unknown rotation also switches off the flip, which alone would have put blue and white on
    // top.
    QTest::newRow("unknown") << 7 << 1 << red << green;
}

void tst_Draw::orientations()
{
    QFETCH(int, rotation);
    QFETCH(int, flip);
    const QImage image = Draw::oriented(corners(), Draw::getOrientation(rotation, flip));
    QTEST(image.pixelColor(0, 0), "upperLeft");
    QTEST(image.pixelColor(1, 0), "upperRight");
}

void tst_Draw::textPlaces()
{
    const Font font("", 0, 12);
    const QRectF rect(0, 0, 100, 80);
    const double height = plat::textSize("Ab", font.toQFont()).height();
    // At the top the whole area comes back, not one cut to the height of the text.
    QCOMPARE(Draw::getAlignedRect(rect, "Ab", font, Draw::Top), rect);
    QCOMPARE(Draw::getAlignedRect(rect, "Ab", font, Draw::Middle).top(), (80 - height) / 2);
    QCOMPARE(Draw::getAlignedRect(rect, "Ab", font, Draw::Bottom).top(), 80 - height);
    // The text is higher than the area. Its top stays at 0 instead of moving above the area, and
    // the rectangle grows to the height of the text.
    QCOMPARE(Draw::getAlignedRect({0, 0, 100, 5}, "Ab", font, Draw::Bottom), QRectF(0, 0, 100, height));
}

void tst_Draw::ninePatch()
{
    // 3 by 3 points and the border: the middle stretches.
    QImage image(5, 5, QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    for (int y = 1; y < 4; ++y)
        for (int x = 1; x < 4; ++x)
            image.setPixelColor(x, y, x == 2 && y == 2 ? Qt::white : Qt::red);
    // The black points in the border mark what stretches: column 2 from the top row and row 2 from
    // the left column, which meet in the white middle.
    image.setPixelColor(2, 0, Qt::black);
    image.setPixelColor(0, 2, Qt::black);

    const QImage large = NinePatchImage::imageWithImage(image, "a.9.png", {20, 10});
    QCOMPARE(large.deviceIndependentSize(), QSizeF(20, 10));
    const double scale = large.devicePixelRatio();
    const auto pixel = [&](double x, double y) { return large.pixelColor(int(x * scale), int(y * scale)); };
    QCOMPARE(pixel(0.4, 0.4), QColor(Qt::red));
    // The right and lower parts stay one point wide, from 19 to 20 and from 9 to 10, so this is
    // still the red corner.
    QCOMPARE(pixel(19.4, 9.4), QColor(Qt::red));
    QCOMPARE(pixel(10, 5), QColor(Qt::white));
    // The heights are 1, 0.3 and 1. A seam between them would show as a pixel that is not fully
    // red.
    const QImage narrow = NinePatchImage::imageWithImage(image, "a.9.png", {20, 2.3}); // its parts end within pixels
    for (int y = 0; y < int(2.3 * scale); ++y)
        QCOMPARE(narrow.pixelColor(1, y), QColor(Qt::red));
    // The name decides: without anything before ".9.png", or without that ending, the image keeps
    // its size, border included.
    QCOMPARE(NinePatchImage::imageWithImage(image, ".9.png", {20, 10}).size(), image.size());
    QCOMPARE(NinePatchImage::imageWithImage(image, "plain.png", {20, 10}).size(), image.size());
}

void tst_Draw::ninePatchSizes()
{
    // Across, 30 - 10 + 50 = 70. Down, 20 - 10 + 5 would be 15, but the height does not fall below
    // the 20 it had.
    QCOMPARE(NinePatchImage::reSizing({30, 20}, {10, 10}, {50, 5}), QSizeF(70, 20));
}

static const TestCase s_case = testCase<tst_Draw>();
#include "tst_Draw.moc"
