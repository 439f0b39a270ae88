#pragma once

#include "widgets/chart/scene/ChartGLFrame.h"

class CategoryDataSet;
struct ChartSettings;

// Makes the frames of a chart that are not the plot: the legend and the title.
class ChartObjectMaker
{
public:
    // The frames are placed in `mainFrame`, in points of the view.
    ChartObjectMaker(const ChartSettings &settings, const QRectF &mainFrame);

    // The legend and, where it has one, its border; none for a type of chart that has no legend.
    std::vector<ChartGLFrame> getLegend(int chartType, const CategoryDataSet &data);
    ChartNodeInfo nodeInfo() const { return m_nodeInfo; } // of the legend that getLegend() made
    ChartGLFrame getTitle() const;
    ChartGLFrame getXAxisTitle() const;

private:
    void makeGrid(const QStringList &names);
    ChartGLFrame makeLegendFrame(const QRectF &rectangle) const;
    QRectF makeLegendPosition(QSizeF legend) const; // the band along an edge
    QRectF makeLegendAlignment(QSizeF legend) const;
    ChartGLFrame makeLegendBorder(const QRectF &rectangle) const;
    bool isAcross() const; // at the top or the bottom

    const ChartSettings &m_settings;
    QRectF m_mainFrame;
    double m_fUnitsPerPoint;
    std::vector<TextLabel> m_labels; // of the legend
    QSizeF m_cell;                   // the room for one label with its swatch, in scene units
    ChartNodeInfo m_nodeInfo;
};
