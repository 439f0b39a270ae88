#pragma once

#include <QList>
#include <QRectF>
#include <QString>

// One square picture of a tile server.
struct ImageTile
{
    int column, row, level;

    QRectF frame() const;      // in map points
    QString imagePath() const; // "x=1&y=2&z=3"
    ImageTile parent() const { return {column / 2, row / 2, level - 1}; }
};

// Knows which tiles cover a part of the map.
namespace TileOverlay {

constexpr int DeepestLevel = 19; // of tile servers; a nearer view enlarges these tiles

// Answers tiles column by column, of the level nearest to the scale. Tiles that are covered in part count too.
QList<ImageTile> tilesInMapRect(const QRectF &mapRect, double zoomScale);

} // namespace TileOverlay
