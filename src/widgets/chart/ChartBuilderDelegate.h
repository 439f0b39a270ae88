#pragma once

#include "widgets/chart/ChartItemAttrib.h"

class VxDataTable;

// The chart widget, as its view, its toolbar and the pages that change its look see it.
class ChartBuilderDelegate
{
public:
    enum Page { TypePage, DisplayPage, AdvancedPage, DataPage, SaveSettings, MenuPage = 100 }; // saving shows no page

    std::weak_ptr<ChartBuilderDelegate> whileAlive() const { return m_self; } // for views that may outlast the widget

    virtual void openChartBuilder(int page) = 0;
    virtual void chartBuilderConfirm() = 0; // builds the chart anew from its settings and items
    virtual void setZoomInOut(bool in) = 0;
    virtual void switchTouchType() = 0;
    virtual ChartItems &getChartItem() = 0;
    virtual const VxDataTable *getDataTable() = 0;
    virtual const ChartItems &getChartItemOrigin() = 0; // every item that the chart's data offers
    virtual void saveChartProperty() = 0;

protected:
    ChartBuilderDelegate() = default;
    ~ChartBuilderDelegate() = default;
    Q_DISABLE_COPY(ChartBuilderDelegate)

private:
    std::shared_ptr<ChartBuilderDelegate> m_self{this, [](ChartBuilderDelegate *) {}}; // owns nothing
};
