#pragma once

#include <QColor>
#include <QStringList>

// How a chart looks: what the scene reads, and what the user may change. The alpha of a colour does not count.
struct ChartSettings
{
    enum LegendPosition : int { Top = 0, Bottom, Left, Right };
    enum LegendAlignment : int { Start = 0, Centre, End, Fill };
    enum LegendBorder : int { NoBorder = 0, AroundLegend, AroundBand };
    enum ScaleStyle : int { Plain = 0, Currency, Thousands, Percent };
    enum ControlType : int { Pick = 0, Move, Rotate };

    void setChartTemplateColor(int number); // background, texts and lines, from a template of `ColorManager`

    int chartDataType = 0; // 0: runs its own query, 1: shows the table of another widget
    QString refVarName;    // the name of that other widget
    QStringList arColName; // the names by which items find their columns; empty: those of the table

    bool b3D = false;
    bool bPointLabel = false; // every point shows its value
    int iControlType = Pick;  // what a moving finger does
    int chartPalette = 0;
    int backgroundPalette = 0; // the template that was applied last

    QString chartTitle, xAxisTitle, yAxisTitle;
    bool isXaxisLabelStaggered = false;
    int xAxisTickMark = 0; // only kept for the settings file
    int nYaxisScaleStyle = Plain;
    int nYAxisDecimal = 0;
    int nYaxisDivideFactor = 0; // what the values are divided by; below 1: no division
    bool bShowDivideFactor = false;

    bool isLegend = false;
    int nLegendPosition = Top;
    int nLegendAlignment = Start;
    int nLegendBorder = NoBorder;

    QColor colorBackground = Qt::white;
    QColor colorXAxis = Qt::black; // both axes are drawn in this colour
    QColor colorYAxis = Qt::black;
    QColor yAxisGridLineColor = Qt::black;
    QColor colorLegend = Qt::black; // the legend's border
    QColor colorFontTitle = Qt::black;
    QColor colorFontXAxis = Qt::black;
    QColor colorFontYAxis = Qt::black;
    QColor colorFontXAxisTitle = Qt::black;
    QColor colorFontYAxisTitle = Qt::black;
    QColor colorFontLegend = Qt::black;
};
