#pragma once

#include "widgets/chart/builder/ChartBuilder.h"

// The page for the labels of the X axis and of the points.
class ChartDisplayAdvSelectDialog : public ChartBuilder
{
public:
    explicit ChartDisplayAdvSelectDialog(const Chart &chart);

    void confirm() override;

private:
    plat::Button *m_pStaggered, *m_pPointLabel; // they belong to the page's box
};
