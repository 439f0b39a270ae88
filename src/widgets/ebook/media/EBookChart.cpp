/*
 * Builds a chart widget at run time inside the box of the book widget and fills it from the
 * record. Each initControl throws the former chart away and goes through the whole chain again:
 * box, chart, look, table, items, drawing. The document pointer lent to the chart is taken back
 * both when the chart is dropped and when this widget dies.
 */
#include "widgets/ebook/media/EBookChart.h"

#include "foundation/values/VxDataTable.h"
#include "platform/core/Turn.h"
#include "widgets/chart/ChartAtom.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/ebook/media/EBookChartAttrib.h"

namespace {

void setBookLook(ChartSettings &look)
{
    look.colorBackground = Qt::white;
    look.colorFontTitle = look.colorFontXAxis = look.colorFontYAxis = Qt::black;
    look.colorFontXAxisTitle = look.colorFontYAxisTitle = Qt::black;
    look.chartTitle = "";
    look.isLegend = true;
    look.nLegendBorder = ChartSettings::AroundLegend;
    look.nLegendPosition = ChartSettings::Right;
    look.nLegendAlignment = ChartSettings::Centre;
}

// Makes one item for each column, the category column included, and gives all of them the same
// chart type. A table with two series therefore yields three items, in the order of the columns.
ChartItems itemsOf(const VxDataTable &table, int chartType)
{
    ChartItems items;
    for (int column = 0; column < table.columnCount(); ++column) {
        ChartItemAttrib &item = *items.emplace_back(std::make_shared<ChartItemAttrib>());
        item.fieldName = item.itemTitle = item.itemName = table.getColumnNameAtColumnIndex(column);
        item.dataType = table.getColumnTypeAtColumnIndex(column);
        item.dbIndex = 1;
        item.chartCategory = "0";
        item.chartType = chartType;
        item.dataSize = 10;
        item.yRangeHigh = 80;
        item.yLowType = -1;
    }
    return items;
}

} // namespace

EBookChart::~EBookChart()
{
    if (m_chartAtom)
        m_chartAtom->setDocument(nullptr); // the form does not know the chart, and may have gone
}

void EBookChart::initControl()
{
    // This comes before the checks below, so a widget that has lost its record also loses its old
    // chart.
    dropChart();
    const auto *attrib = getAttrib<EBookChartAttrib>();
    plat::View *box = attrib ? makeControl<plat::View>() : nullptr;
    if (!box)
        return;
    m_chartAtom = ChartAtom::makeAtRunTime(*box);
    m_chartAtom->setScriptIndex(-1); // no handler is meant for it
    m_chartAtom->setDocument(m_objDoc);
    m_chartAtom->initControl();
    setBookLook(m_chartAtom->settings());
    // makeTable gives a table even when the record has no series, so it is used without a check.
    const std::shared_ptr<VxDataTable> table = attrib->makeTable();
    m_chartAtom->setDataTable(table);
    m_chartAtom->setChartItem(itemsOf(*table, attrib->getChartType()));
    m_chartAtom->drawItem();
    m_chartAtom->makeGLView();
}

void EBookChart::dropChart()
{
    if (!m_chartAtom)
        return;
    m_chartAtom->removeControl();
    m_chartAtom->setDocument(nullptr);
    plat::Turn::discard(std::move(m_chartAtom));
}
