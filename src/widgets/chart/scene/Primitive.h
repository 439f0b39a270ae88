#pragma once

#include <QColor>
#include <QVector3D>

#include <array>
#include <vector>

// A body or a line of a chart, in scene units. Widths and depths reach to both sides of `at`.
struct Primitive
{
    struct Vertex
    {
        QVector3D at;
        std::array<quint8, 4> colour; // red, green, blue, alpha
    };

    // A bar that begins at `at` and runs `value` upwards, or to the right.
    static Primitive cube(Qt::Orientation direction, QVector3D at, float width, float value, float depth,
                          const QColor &colour);
    static Primitive line(QVector3D from, QVector3D to, float width, const QColor &colour); // width in points
    // A flat band from `at` to `distance` further right and `height` further up.
    static Primitive rectPrim(QVector3D at, float depth, float height, float distance, const QColor &colour);
    // A slab that is `start` high at `at`, and `end` high `distance` further right.
    static Primitive areaPoly(QVector3D at, float depth, float distance, float start, float end, const QColor &colour);
    // Slices, counterclockwise from the right.
    static Primitive pie(QVector3D at, float radius, float depth, int startDegree, int endDegree, const QColor &colour);
    static Primitive donut(QVector3D at, float radius, float depth, int startDegree, int endDegree,
                           const QColor &colour);

    std::vector<Vertex> vertices;
    std::vector<quint16> indices; // three for each triangle, two for a line
    float lineWidth = 0;          // 0: triangles
    bool isBackdrop = false;      // whatever is drawn later covers it
    bool showsSelection = false;  // changes its colour when it is picked

    int pointIndex = -1;                  // among the point labels of its frame; -1: cannot be picked
    QVector3D touchPoint, touchDirection; // a touch near this endless line picks it; no direction: none does
};
