#pragma once

#include "widgets/chart/scene/Primitive.h"
#include "widgets/chart/scene/TextLabel.h"

// A rectangle of the chart's view with what it shows: the plot, the title, the legend or its border.
struct ChartGLFrame
{
    // The texts of one point of the data set.
    struct PointLabel
    {
        TextLabel value;
        TextLabel category; // category and value; shows while the point is picked
        int series;
    };

    QRectF rectangle;      // in points of the view
    bool fixScale = false; // has the scale of the whole view; else the whole scene is fitted into the rectangle
    bool moves = true;     // follows the user's zooming, moving and turning
    std::vector<Primitive> alPrimitive;
    std::vector<TextLabel> alTextLabels;
    std::vector<PointLabel> alPointLabels;
};

// The columns and rows in which the legend shows its entries.
struct ChartNodeInfo
{
    int xNodeCount = 0;
    int yNodeCount = 0;
};

// All that a chart shows.
struct ChartScene
{
    std::vector<ChartGLFrame> frames; // legend, its border and titles, where there are such; the plot last
    ChartNodeInfo nodeInfo;
};
