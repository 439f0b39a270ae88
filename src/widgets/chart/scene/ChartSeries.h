#pragma once

#include "widgets/chart/ChartItemAttrib.h"
#include "widgets/chart/scene/ChartAxes.h"

class CategoryDataSet;
class TextLabel;
struct Primitive;

// Puts the points of a data set into the plot's frame: as bars, as lines and their like, or as pies.
class ChartSeries
{
public:
    // There is at least one series, and the data set was made of these items.
    ChartSeries(const ChartSettings &settings, const ChartItems &items, const CategoryDataSet &data,
                const ChartGeometry &geometry, ChartGLFrame &frame);

    void makePrimitive(); // with the axes that the chart's type has

private:
    // A point of a line, an area, a step or a marker, from the plot's corner.
    struct Place
    {
        double x, y, previousY, z;
    };

    void makeBarPrimitive(Qt::Orientation direction);
    void makePrimitiveDirect();
    void drawLineType(int series, const ValueScale &scale);
    void addLinePoint(int point, int type, const Place &place, double bandStart);
    void drawPieChart(int series, int type);

    const ChartItemAttrib &itemOf(int series) const { return *m_items[series + 1]; }
    bool sharesOneScale() const;
    ValueScale rangeOf(int firstPoint, int stride) const;
    double barUnit(Qt::Orientation direction) const;
    float halfDepth() const;
    double categoryStep() const;
    QColor colourOf(int index) const;

    TextLabel label(QVector3D at, const QString &text) const;
    void addCategoryLabel(int point, QVector3D at);
    void addPointLabels(int point, QVector3D valueAt, QVector3D categoryAt, QChar separator = u'\n');
    void addPickable(Primitive primitive); // stands for the point whose labels were added last

    const ChartSettings &m_settings;
    const ChartItems &m_items;
    const CategoryDataSet &m_data;
    const ChartGeometry &m_geometry;
    ChartGLFrame &m_frame;
    ChartAxes m_axes;
};
