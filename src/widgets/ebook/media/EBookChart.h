#pragma once

#include "engine/widget/bases/Land.h"

class ChartAtom;

// A chart on a book page. Its data stand in the page's file; a chart widget of its own shows them.
class EBookChart : public Land
{
    STORED_CLASS(EBookChart, Land)
public:
    ~EBookChart() override;
    void initControl() override;

private:
    void dropChart();

    std::shared_ptr<ChartAtom> m_chartAtom;
};
