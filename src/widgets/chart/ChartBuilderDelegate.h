#pragma once

#include "widgets/chart/ChartItemAttrib.h"

class VxDataTable;

// The chart widget, as its view, its toolbar and the pages that change its look see it.
class ChartBuilderDelegate
{
public:
    static constexpr int menuPage = 100; // the page that lists the others

    virtual void openChartBuilder(int page) = 0;
    virtual void chartBuilderConfirm() = 0; // builds the chart anew from its settings and items
    virtual void setZoomInOut(bool in) = 0;
    virtual void switchTouchType() = 0;
    virtual ChartItems &getChartItem() = 0;
    virtual const VxDataTable *getDataTable() = 0;
    virtual const ChartItems &getChartItemOrigin() = 0; // every item that the chart's data offers
    virtual void saveChartProperty() = 0;

protected:
    ~ChartBuilderDelegate() = default;
};
