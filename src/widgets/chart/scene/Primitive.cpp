#include "widgets/chart/scene/Primitive.h"

#include <algorithm>
#include <cmath>

namespace {

using Rgba = std::array<quint8, 4>;

constexpr QVector3D kRight(1, 0, 0), kUp(0, 1, 0);

Rgba shaded(const QColor &colour, double red, double green, double blue, double alpha = 1)
{
    return {quint8(red * colour.red()), quint8(green * colour.green()), quint8(blue * colour.blue()),
            quint8(alpha * colour.alpha())};
}

Rgba shaded(const QColor &colour, double all = 1)
{
    return shaded(colour, all, all, all, all);
}

// A flat face with these corners.
void addFan(Primitive &primitive, std::initializer_list<int> corners)
{
    for (const int *corner = corners.begin() + 2; corner != corners.end(); ++corner)
        primitive.indices.insert(primitive.indices.end(),
                                 {quint16(*corners.begin()), quint16(corner[-1]), quint16(*corner)});
}

// A vertex for each whole degree. Answers the index of the first.
int addRing(Primitive &primitive, QVector3D centre, float radius, int startDegree, int endDegree, Rgba colour)
{
    const int first = int(primitive.vertices.size());
    for (int degree = startDegree; degree <= endDegree; ++degree) {
        const double angle = degree * 3.1416 / 180;
        primitive.vertices.push_back({centre + radius * QVector3D(std::cos(angle), std::sin(angle), 0), colour});
    }
    return first;
}

void joinRings(Primitive &primitive, int ring, int other, int degrees)
{
    for (int i = 0; i < degrees; ++i)
        addFan(primitive, {ring + i, other + i, other + i + 1, ring + i + 1});
}

// A ring with the face between it and its centre.
int addDisc(Primitive &primitive, QVector3D centre, float radius, int startDegree, int endDegree, Rgba colour)
{
    primitive.vertices.push_back({centre, colour});
    const int ring = addRing(primitive, centre, radius, startDegree, endDegree, colour);
    for (int i = 0; i < endDegree - startDegree; ++i)
        addFan(primitive, {ring - 1, ring + i, ring + i + 1});
    return ring;
}

} // namespace

Primitive Primitive::cube(Qt::Orientation direction, QVector3D at, float width, float value, float depth,
                          const QColor &colour)
{
    const bool isUpright = direction == Qt::Vertical;
    // The front face; the back face has the same corners in reverse order.
    const QVector3D upright[] = {{-width, value, 0}, {-width, 0, 0}, {width, 0, 0}, {width, value, 0}};
    const QVector3D flat[] = {{0, -width, 0}, {0, width, 0}, {value, width, 0}, {value, -width, 0}};
    Primitive cube;
    for (int i = 0; i < 8; ++i) {
        const bool isFront = i < 4;
        const QVector3D corner = (isUpright ? upright : flat)[isFront ? i : 7 - i];
        const int shade = i % 4;
        cube.vertices.push_back(
            {at + corner + QVector3D(0, 0, isFront ? depth : -depth),
             shaded(colour, shade < 2 ? 0.8 : 1, shade == 1 || shade == 2 ? 0.8 : 1, isFront ? 1 : 0.8)});
    }
    addFan(cube, {0, 1, 2, 3});
    addFan(cube, {7, 0, 3, 4});
    addFan(cube, {4, 5, 6, 7});
    addFan(cube, {1, 6, 5, 2});
    addFan(cube, {7, 0, 1, 6});
    addFan(cube, {3, 4, 5, 2});
    cube.showsSelection = true;
    cube.touchPoint = at;
    cube.touchDirection = isUpright ? kUp : kRight;
    return cube;
}

Primitive Primitive::line(QVector3D from, QVector3D to, float width, const QColor &colour)
{
    const Rgba opaque = shaded(QColor(colour.rgb()));
    Primitive line;
    line.vertices = {{from, opaque}, {to, opaque}};
    line.indices = {0, 1};
    line.lineWidth = width;
    line.touchPoint = from;
    line.touchDirection = kUp;
    return line;
}

Primitive Primitive::rectPrim(QVector3D at, float depth, float height, float distance, const QColor &colour)
{
    const Rgba lessRed = shaded(colour, 0.7, 1, 1);
    Primitive band;
    band.vertices = {{at + QVector3D(0, 0, -depth), lessRed},
                     {at + QVector3D(0, 0, depth), shaded(colour, 1, 0.7, 1)},
                     {at + QVector3D(distance, height, depth), lessRed},
                     {at + QVector3D(distance, height, -depth), shaded(colour)}};
    addFan(band, {0, 1, 2, 3});
    band.touchPoint = at;
    band.touchDirection = kUp;
    return band;
}

Primitive Primitive::areaPoly(QVector3D at, float depth, float distance, float start, float end, const QColor &colour)
{
    const float low = std::min(start, end);
    const Rgba bottom = shaded(colour, 0.9, 0.9, 0.9), top = shaded(colour);
    Primitive slab;
    for (const float z : {-depth, depth}) {
        slab.vertices.insert(slab.vertices.end(),
                             {{at + QVector3D(0, 0, z), bottom},
                              {at + QVector3D(distance, 0, z), bottom},
                              {at + QVector3D(0, low, z), top},
                              {at + QVector3D(distance, low, z), top},
                              {at + QVector3D(start > end ? 0 : distance, std::max(start, end), z), top}});
    }
    slab.indices = {0, 2, 1, 1, 2, 3, 2, 4, 3,          // back
                    5, 6, 7, 6, 8, 7, 7, 8, 9,          // front
                    0, 5, 2, 2, 5, 7, 2, 7, 4, 4, 7, 9, // from the start to the peak
                    1, 3, 6, 3, 8, 6, 3, 4, 8, 4, 9, 8, // from the end to the peak
                    0, 1, 5, 1, 6, 5};                  // bottom
    return slab;
}

Primitive Primitive::pie(QVector3D at, float radius, float depth, int startDegree, int endDegree, const QColor &colour)
{
    const QVector3D toFront(0, 0, depth);
    Primitive slice;
    const int front = addDisc(slice, at + toFront, radius, startDegree, endDegree, shaded(colour));
    const int back = addDisc(slice, at - toFront, radius, startDegree, endDegree, shaded(colour, 0.8));
    joinRings(slice, front, back, endDegree - startDegree);
    return slice;
}

Primitive Primitive::donut(QVector3D at, float radius, float depth, int startDegree, int endDegree,
                           const QColor &colour)
{
    Primitive slice;
    const auto ring = [&](float size, float z, double shade) {
        return addRing(slice, at + QVector3D(0, 0, z), size, startDegree, endDegree, shaded(colour, shade));
    };
    const int outerFront = ring(radius, depth, 1), outerBack = ring(radius, -depth, 0.8);
    const int innerFront = ring(radius / 2, depth, 0.8), innerBack = ring(radius / 2, -depth, 0.7);
    const int degrees = endDegree - startDegree;
    joinRings(slice, outerFront, innerFront, degrees);
    joinRings(slice, outerBack, innerBack, degrees);
    joinRings(slice, outerFront, outerBack, degrees);
    joinRings(slice, innerFront, innerBack, degrees);
    return slice;
}
