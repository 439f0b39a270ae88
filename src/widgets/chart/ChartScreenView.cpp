/*
 * Lays a chart over the whole of a room when a button asks for one from a list's rows. The new
 * view shares ownership of the button's form and gives the chart its name, document and controller
 * before the chart action runs, and initControl comes last. A layout passes the view's size on to
 * the chart.
 */
#include "widgets/chart/ChartScreenView.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionAttrib.h"
#include "widgets/chart/ChartAtom.h"

void ChartScreenView::drawChart(plat::View &room, CAtom &list, Action &button)
{
    const auto *rows = dynamic_cast<Browse *>(&list);
    if (!rows)
        return;
    auto *view = room.add<ChartScreenView>(room.bounds());
    view->m_pForm = shared(button.getDocument());
    ChartAtom &chart = *view->m_pChart;
    chart.getAttrib()->setProperVar("Runtime_Chart_" + button.getProperVar()); // what the user saves gets this name
    chart.setDocument(button.getDocument());
    chart.setChartViewController(room.controller());
    chart.executeChartAction(*rows, button.getAttrib<ActionAttrib>());
    chart.initControl(); // loads the user's settings, which go before the button's
}

ChartScreenView::ChartScreenView(const QRectF &frame) : View(frame), m_pChart(ChartAtom::makeAtRunTime(*this)) {}

void ChartScreenView::layout()
{
    m_pChart->resize(bounds().size());
}
