/*
 * Reads the chart record and turns its series arrays into a table that a chart can show. The table
 * has the category column first, then a column of numbers for each series.
 */
#include "widgets/ebook/media/EBookChartAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/chart/ChartItemAttrib.h"

namespace {

const QString CategoryColumn = QStringLiteral("항목이름");

} // namespace

void EBookChartAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    chartSeriseType = archive.toInt();
    obChartData.serialize(archive);
    infos.serialize(archive);
}

int EBookChartAttrib::getChartType() const
{
    static const QList<int> types{ChartType::Bar,    ChartType::Line,    ChartType::Area,
                                  ChartType::Marker, ChartType::HorzBar, ChartType::Pie};
    // A number outside the list falls back to bars: 5 gives Pie, while 6 or -1 gives Bar.
    return types.value(chartSeriseType, ChartType::Bar);
}

std::shared_ptr<VxDataTable> EBookChartAttrib::makeTable() const
{
    const std::vector<CArrayX *> allSeries = obChartData.all<CArrayX>();
    QStringList names{CategoryColumn}, types{"char"};
    for (const CArrayX *series : allSeries) {
        names << series->getAt(0).toString();
        types << "double";
    }
    auto table = std::make_shared<VxDataTable>();
    table->setColumnCount(int(names.size()));
    table->setColumnNameList(names);
    table->setColumnTypeList(types);
    // Labels stand at odd places and values at even ones, after the name at 0. An array of five
    // entries gives two rows, from places 1 and 2, then 3 and 4. The first series sets the labels
    // and the number of rows, so further values of a longer series are left out.
    for (int value = 2; !allSeries.empty() && value < allSeries.front()->getCount(); value += 2) {
        QStringList row{allSeries.front()->getAt(value - 1).toString()};
        for (const CArrayX *series : allSeries) // a shorter series keeps its column, or the next would move there
            row << (value < series->getCount() ? series->getAt(value).toString() : QString(""));
        table->addRow(row);
    }
    return table;
}
