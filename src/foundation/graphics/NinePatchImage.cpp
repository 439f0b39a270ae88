/*
 * Draws nine-patch pictures at a wanted size: marked parts stretch and the others keep their
 * length where there is room. runsOf cuts each axis into runs by the border marks, lengthsOf gives
 * each run its new length, and drawnAt paints every crossing of a column and a row. Callers must
 * check hasBorder before drawnAt, and a picture that fails the check is replaced by the plain one
 * or returned as it is.
 */
#include "foundation/graphics/NinePatchImage.h"

#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

#include <QPainter>

#include <vector>

namespace {

// A stretch of one axis, in pixels of the picture without its border.
struct Run
{
    int from;
    int length;
    bool stretches;
};

// The marks of one edge of the border.
std::vector<Run> runsOf(const QImage &image, bool across, bool farEdge)
{
    // The two corner pixels belong to neither run, so position i lies at pixel i + 1. Marks such
    // as ".##.." give the runs 0 to 0, 1 to 2 and 3 to 4, of which the middle one stretches.
    const int length = (across ? image.width() : image.height()) - 2;
    const int edge = farEdge ? (across ? image.height() : image.width()) - 1 : 0;
    std::vector<Run> runs;
    for (int i = 0; i < length; ++i) {
        const QColor pixel = across ? image.pixelColor(i + 1, edge) : image.pixelColor(edge, i + 1);
        // Alpha is tested too because a fully transparent pixel may be stored as black.
        const bool isMarked = pixel.alpha() > 127 && pixel.lightness() < 128;
        if (runs.empty() || runs.back().stretches != isMarked)
            runs.push_back({i, 0, isMarked});
        ++runs.back().length;
    }
    return runs;
}

int marked(const std::vector<Run> &runs)
{
    int sum = 0;
    for (const Run &run : runs)
        sum += run.stretches ? run.length : 0;
    return sum;
}

// How long each run becomes when the whole has that length: marked ones share what the others leave.
std::vector<double> lengthsOf(const std::vector<Run> &runs, double whole)
{
    double all = 0;
    for (const Run &run : runs)
        all += run.length;
    const double stretching = marked(runs);
    const double fixed = all - stretching;
    // Runs of 10, 20 marked and 10 become 10, 80 and 10 for a whole of 100. For 12 there is no
    // room for the fixed 20, so the marked run drops to 0 and the others shrink to 6 each. Without
    // marks, all runs scale alike.
    const bool hasRoom = stretching > 0 && whole >= fixed;
    std::vector<double> lengths;
    for (const Run &run : runs) {
        const double factor = !hasRoom ? (stretching > 0 && run.stretches ? 0 : whole / (stretching > 0 ? fixed : all))
                              : run.stretches ? (whole - fixed) / stretching
                                              : 1;
        lengths.push_back(run.length * factor);
    }
    return lengths;
}

// The room for the content: what the picture marks as such, else the part that stretches.
QSizeF contentOf(const QImage &image)
{
    const auto length = [&image](bool across) {
        const int room = marked(runsOf(image, across, true));
        // Each axis falls back by itself, so a picture may mark its content in one direction only.
        return room > 0 ? room : marked(runsOf(image, across, false));
    };
    return QSizeF(length(true), length(false));
}

bool hasBorder(const QImage &image)
{
    // At least one pixel must remain inside the border, which also keeps the lengths in lengthsOf
    // above zero.
    return image.width() > 2 && image.height() > 2;
}

QImage drawnAt(const QImage &image, QSizeF size)
{
    const std::vector<Run> columns = runsOf(image, true, false);
    const std::vector<Run> rows = runsOf(image, false, false);
    const std::vector<double> widths = lengthsOf(columns, size.width());
    const std::vector<double> heights = lengthsOf(rows, size.height());
    return plat::drawn(size, [&](QPainter &painter) {
        painter.setRenderHint(QPainter::Antialiasing, false); // else the ground shows between two parts
        double y = 0;
        // The step adds the height of the row just drawn before it moves to the next one; the
        // columns work the same way.
        for (size_t row = 0; row < rows.size(); y += heights[row], ++row) {
            double x = 0;
            for (size_t column = 0; column < columns.size(); x += widths[column], ++column)
                painter.drawImage(
                    QRectF(x, y, widths[column], heights[row]), image,
                    QRectF(columns[column].from + 1, rows[row].from + 1, columns[column].length, rows[row].length));
        }
    });
}

QImage ninePatch(const QString &name)
{
    return plat::Bundle::image(name + ".9");
}

} // namespace

QImage NinePatchImage::imageNamed(const QString &name, QSizeF imageSize)
{
    const QImage image = ninePatch(name);
    return hasBorder(image) ? drawnAt(image, imageSize) : plat::Bundle::image(name);
}

QImage NinePatchImage::imageNamedForContent(const QString &name, QSizeF contentSize)
{
    const QImage image = ninePatch(name);
    if (!hasBorder(image))
        return plat::Bundle::image(name);
    // A picture 42 wide with room for 20 is drawn 72 wide when the content needs 50.
    return drawnAt(image, reSizing(getDefualtImageSize(name), contentOf(image), contentSize));
}

QImage NinePatchImage::imageWithImage(const QImage &image, const QString &path, QSizeF size)
{
    // The suffix alone has 6 characters, so a name must stand before it. An empty size returns the
    // picture with its border.
    const bool isNinePatch = path.size() > 6 && path.endsWith(u".9.png") && hasBorder(image);
    return isNinePatch && !size.isEmpty() ? drawnAt(image, size) : image;
}

QSizeF NinePatchImage::getDefualtImageSize(const QString &name)
{
    const QImage image = ninePatch(name);
    return hasBorder(image) ? QSizeF(image.size()) : QSizeF(0, 0);
}

QSizeF NinePatchImage::reSizing(QSizeF imageSize, QSizeF srcContentSize, QSizeF realContentSize)
{
    // Each direction is limited to growth by itself: a difference of 30 by -5 adds 30 by 0.
    return imageSize + (realContentSize - srcContentSize).expandedTo({0, 0});
}
