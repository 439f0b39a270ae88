#pragma once

#include "platform/view/View.h"

class Action;
class CAtom;
class ChartAtom;
class VudirERer;

// The chart that a button makes of a list's rows, as large as the screen has room for.
class ChartScreenView : public plat::View
{
public:
    static void drawChart(plat::View &room, CAtom &list, Action &button); // nothing when that is no list

    explicit ChartScreenView(const QRectF &frame);

    void layout() override;

private:
    std::shared_ptr<VudirERer> m_pForm; // its script may close it while the chart shows
    std::shared_ptr<ChartAtom> m_pChart;
};
