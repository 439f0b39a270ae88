#pragma once

#include <QPointF>
#include <QString>

// A place on the earth, in degrees.
struct Coordinate
{
    double latitude = 0;
    double longitude = 0;

    QString latitudeText() const { return QString::number(latitude, 'f', 6); }
    QString longitudeText() const { return QString::number(longitude, 'f', 6); }
};

// The projection of web maps. The world is a square of map points, with the north-west at its origin.
namespace Mercator {

constexpr double WorldWidth = 1 << 28;
constexpr double TileSize = 256; // screen points; at zoom level 0 one tile holds the world

Coordinate clamped(Coordinate place); // the nearest one on the map; what is no number counts as 0
QPointF mapPoint(Coordinate place);
Coordinate coordinate(QPointF mapPoint);

// A zoom scale is screen points for each map point.
double zoomScale(int zoomLevel);
int zoomLevel(double zoomScale); // the nearest one, at least 0

} // namespace Mercator
