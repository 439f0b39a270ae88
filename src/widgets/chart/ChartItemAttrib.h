#pragma once

#include <QString>

#include <memory>
#include <vector>

// How a series is drawn. Files and scripts know further numbers, which give bare axes.
struct ChartType
{
    enum : int { Bar = 0, HorzBar, Area, Line, Nothing, Pie, Donut, OtherBar, Step = 11, Marker };

    static bool isRound(int type) { return type == Pie || type == Donut; }
};

// What a series makes of the rows of one category.
struct ChartFunction
{
    enum : int { Raw = 0, Sum, Frequency, Average, Maximum, Minimum };
};

// Where the value scale of a series begins.
struct ChartLowType
{
    enum : int { Automatic = 0, Minimum, Fixed }; // automatic: at 0, or at a negative minimum
};

// One column of a chart: the one that names the categories, or a series of values.
struct ChartItemAttrib
{
    bool isCategory() const { return chartCategory == u"0"; }
    bool isSeries() const { return chartCategory == u"1"; }

    QString dbName;
    QString tableName;
    QString fieldName;
    int dbIndex = 0;
    QString itemTitle;
    QString itemName;
    QString chartCategory; // "0": the category item, "1": a series
    int chartFunction = ChartFunction::Raw;
    int chartType = ChartType::Bar;
    QString dataType;
    int dataSize = 0;
    int yRangeLow = 0; // the band of the plot's height that the series may use, in percent
    int yRangeHigh = 100;
    int yLowType = ChartLowType::Automatic;
    int yLowValue = 0;
};

// The category item first, then the series. One item may stand in two lists.
using ChartItems = std::vector<std::shared_ptr<ChartItemAttrib>>;
