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
    static void drawChart(plat::View &room, CAtom &list, Action &button); // draws nothing when the widget is no list

    explicit ChartScreenView(const QRectF &frame);

    void layout() override;

private:
    std::shared_ptr<VudirERer> m_pForm; // the form's script may close the form while the chart shows
    std::shared_ptr<ChartAtom> m_pChart;
};
