/*
 * Converts between degrees, map points and zoom levels with the spherical Mercator projection.
 */
#include "widgets/map/Mercator.h"

#include <QtMath>

namespace {

constexpr double Middle = Mercator::WorldWidth / 2;
constexpr double Radius = Middle / M_PI;
constexpr int LevelOfScaleOne = 20;
// Here the projection reaches the edge of the square; towards the pole it grows without limit.
constexpr double NorthernEdge = 85.0511287798; // degrees

double within(double degrees, double limit)
{
    // clamp would hand NaN back unchanged.
    return std::isnan(degrees) ? 0 : std::clamp(degrees, -limit, limit);
}

} // namespace

Coordinate Mercator::clamped(Coordinate place)
{
    return {within(place.latitude, NorthernEdge), within(place.longitude, 180)};
}

QPointF Mercator::mapPoint(Coordinate place)
{
    place = clamped(place);
    return {Middle + Radius * qDegreesToRadians(place.longitude),
            Middle - Radius * std::atanh(std::sin(qDegreesToRadians(place.latitude)))};
}

Coordinate Mercator::coordinate(QPointF mapPoint)
{
    return {qRadiansToDegrees(M_PI / 2 - 2 * std::atan(std::exp((mapPoint.y() - Middle) / Radius))),
            qRadiansToDegrees((mapPoint.x() - Middle) / Radius)};
}

double Mercator::zoomScale(int zoomLevel)
{
    // Level 20 has scale 1. Level 0 has 2^-20, which shrinks the 2^28 map points to one 256-point
    // tile.
    return std::exp2(double(zoomLevel) - LevelOfScaleOne);
}

int Mercator::zoomLevel(double zoomScale)
{
    // Scale 0.3 gives floor(-1.74 + 0.5) = -2, so level 18.
    return int(std::max(0.0, std::floor(std::log2(zoomScale) + 0.5) + LevelOfScaleOne));
}
