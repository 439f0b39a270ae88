#pragma once

#include "widgets/chart/scene/ChartGeometry.h"

#include <QString>

class QColor;
struct ChartGLFrame;
struct ChartSettings;

// Which values a plot shows, and where.
struct ValueScale
{
    double diff() const { return max - low; }
    // How far from the plot's edge a value lies. Always finite; where there is no range, all lie at the start.
    double place(double value) const;

    double min = 0, max = 0;      // the smallest and the largest value
    double low = 0;               // the value at the start
    double start = 0, length = 0; // in scene units
};

// Puts the axes of a plot into its frame: their lines, titles, values and grid.
class ChartAxes
{
public:
    ChartAxes(const ChartSettings &settings, const ChartGeometry &geometry, ChartGLFrame &frame);

    static QString getStringLabel(double value, const ChartSettings &settings); // as axes and points show a value

    void makeFixLabel(); // the title of the Y axis
    void addXYGridLine();
    void addValueAxis(Qt::Orientation direction, const ValueScale &scale);

private:
    void addText(QVector3D at, const QString &text, const QColor &colour);

    const ChartSettings &m_settings;
    const ChartGeometry &m_geometry;
    ChartGLFrame &m_frame;
};
