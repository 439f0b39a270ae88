#pragma once

#include "widgets/chart/builder/ChartBuilder.h"

class VxButtonGridView;

// The page for the type of all series, for flat or 3D, and for whether a finger moves the chart.
class ChartTypeSelectDialog : public ChartBuilder
{
public:
    explicit ChartTypeSelectDialog(const Chart &chart);

    void confirm() override;

private:
    void addTypes();
    void select2D3D(bool is3D);

    VxButtonGridView *m_pChartSelect = nullptr; // all belong to the page's box
    plat::Button *m_p2D = nullptr, *m_p3D = nullptr, *m_pFix = nullptr;
};
