#include "widgets/map/native/TileOverlay.h"

#include "widgets/map/Mercator.h"

#include <cmath>

namespace {

double tileWidth(int level)
{
    return Mercator::TileSize / Mercator::zoomScale(level);
}

} // namespace

QRectF ImageTile::frame() const
{
    const double width = tileWidth(level);
    return {column * width, row * width, width, width};
}

QString ImageTile::imagePath() const
{
    return QString::asprintf("x=%d&y=%d&z=%d", column, row, level);
}

QList<ImageTile> TileOverlay::tilesInMapRect(const QRectF &mapRect, double zoomScale)
{
    const int level = std::min(Mercator::zoomLevel(zoomScale), DeepestLevel);
    const double width = tileWidth(level);
    const QRectF area = mapRect & QRectF(0, 0, Mercator::WorldWidth, Mercator::WorldWidth);
    QList<ImageTile> tiles;
    for (int column = int(area.left() / width); column < std::ceil(area.right() / width); ++column) {
        for (int row = int(area.top() / width); row < std::ceil(area.bottom() / width); ++row)
            tiles.append({column, row, level});
    }
    return tiles;
}
