/*
 * Offers check boxes for staggered X axis labels and for point labels, both starting from the
 * settings. Taps change the buttons alone; confirm copies their states into the settings before
 * the base class has the chart built anew.
 */
#include "widgets/chart/builder/ChartDisplayAdvSelectDialog.h"

#include "platform/controls/Button.h"

ChartDisplayAdvSelectDialog::ChartDisplayAdvSelectDialog(const Chart &chart)
    : ChartBuilder(chart, {250, 250}, {384, 502}, "Chart High Property Setting"),
      m_pStaggered(addCheck({15, firstRowTop()}, "Intersect Axis X", 140, chart.settings->isXaxisLabelStaggered)),
      m_pPointLabel(addCheck({15, firstRowTop() + 40}, "Display Point Label", 140, chart.settings->bPointLabel))
{
    addOkAndCancel();
}

void ChartDisplayAdvSelectDialog::confirm()
{
    m_chart.settings->isXaxisLabelStaggered = m_pStaggered->isSelected();
    m_chart.settings->bPointLabel = m_pPointLabel->isSelected();
    ChartBuilder::confirm();
}
