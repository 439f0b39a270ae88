/*
 * Lets the user pick one type for the whole chart, flat or 3D, and what a finger does. The
 * constructor sets the controls from the settings and from the first series; confirm() reads them
 * back and then hands over to the base class. The tags in the type grid are the chart types
 * themselves, so a selected tag can be stored without a lookup.
 */
#include "widgets/chart/builder/ChartTypeSelectDialog.h"

#include "platform/controls/Button.h"
#include "widgets/chart/builder/VxButtonGridView.h"

namespace {

constexpr std::pair<const char *, int> kTypes[] = {
    {"chart_type_01", ChartType::Bar},  {"chart_type_02", ChartType::HorzBar}, {"chart_type_03", ChartType::Line},
    {"chart_type_04", ChartType::Area}, {"chart_type_05", ChartType::Step},    {"chart_type_06", ChartType::Marker},
    {"chart_type_09", ChartType::Pie},  {"chart_type_10", ChartType::Donut},
};

} // namespace

ChartTypeSelectDialog::ChartTypeSelectDialog(const Chart &chart)
    : ChartBuilder(chart, {310, 280}, {444, 462}, "Chart Type Select")
{
    addTypes();
    // The grid of types is 110 high, which leaves 10 above the marks.
    const double top = firstRowTop() + 120;
    m_p2D = addMark({15, top}, "radio", "2D", 30);
    m_p3D = addMark({90, top}, "radio", "3D", 30);
    // One handler serves both marks: pressing either one sets the pair, so exactly one stays
    // selected.
    m_p2D->onPress = m_p3D->onPress = [this](plat::Button &touched) { select2D3D(&touched == m_p3D); };
    select2D3D(chart.settings->b3D);
    m_pFix = addCheck({165, top}, "Fixed a Point of View", 90, chart.settings->iControlType == ChartSettings::Pick);
    addOkAndCancel();
}

void ChartTypeSelectDialog::confirm()
{
    m_chart.settings->b3D = m_p3D->isSelected();
    m_chart.settings->iControlType = m_pFix->isSelected() ? ChartSettings::Pick : ChartSettings::Move;
    const std::optional<int> type = m_pChartSelect->getSelect();
    // Without a selected type the items keep theirs, so series of a type that has no button here
    // survive a confirmation.
    if (const auto delegate = m_chart.delegate.lock(); delegate && type) {
        for (const auto &item : delegate->getChartItem())
            item->chartType = *type;
    }
    ChartBuilder::confirm();
}

void ChartTypeSelectDialog::addTypes()
{
    const QRectF frame(15, firstRowTop(), pageWidth() - 30, 110);
    m_pChartSelect = m_dialogView->add<VxButtonGridView>(frame, frame.size(), QSizeF(5, 5), QSizeF(2, 2), 5,
                                                         VxButtonGridView::SingleSelection);
    for (const auto &[image, type] : kTypes)
        m_pChartSelect->addButtonWithImage(image, type);
    // Item 0 is the category, so the first series is item 1 and there must be two items. A type
    // without a button selects nothing.
    if (const auto delegate = m_chart.delegate.lock(); delegate && delegate->getChartItem().size() >= 2)
        m_pChartSelect->setSelectWithTag(delegate->getChartItem()[1]->chartType);
}

void ChartTypeSelectDialog::select2D3D(bool is3D)
{
    m_p2D->setSelected(!is3D);
    m_p3D->setSelected(is3D);
}
