#include "widgets/chart/scene/ChartMaker.h"

#include "foundation/values/VxDataTable.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/ChartObjectMaker.h"
#include "widgets/chart/scene/ChartSeries.h"

namespace {

// The largest piece of `free` that lies beside, above or below `used`.
QRectF availableRectangle(const QRectF &free, const QRectF &used)
{
    const double left = used.left() - free.left(), right = free.right() - used.right();
    const double above = used.top() - free.top(), below = free.bottom() - used.bottom();
    const QRectF beside(left > right ? free.x() : used.right(), free.y(), std::max(left, right), free.height());
    const QRectF stacked(free.x(), above > below ? free.y() : used.bottom(), free.width(), std::max(above, below));
    return beside.width() * beside.height() > stacked.width() * stacked.height() ? beside : stacked;
}

} // namespace

ChartScene ChartMaker::make(const ChartSettings &settings, const ChartItems &items, const VxDataTable &table,
                            QSizeF size)
{
    ChartScene scene;
    if (size.width() < 1 || size.height() < 1)
        return scene;
    const bool hasSeries = items.size() >= 2;
    const int type = hasSeries ? items[1]->chartType : ChartType::Nothing;
    std::optional<CategoryDataSet> data;
    if (type != ChartType::Nothing) {
        const QStringList &names = settings.arColName.isEmpty() ? table.columnNameList() : settings.arColName;
        data.emplace(table, items, makeChartItemIndex(names, items));
    }

    ChartGLFrame plot;
    plot.rectangle = {{}, size};
    const auto addBesidePlot = [&](ChartGLFrame frame) {
        plot.rectangle = availableRectangle(plot.rectangle, frame.rectangle);
        scene.frames.push_back(std::move(frame));
    };
    if (settings.isLegend && data) {
        ChartObjectMaker maker(settings, plot.rectangle);
        for (ChartGLFrame &frame : maker.getLegend(type, *data))
            addBesidePlot(std::move(frame));
        scene.nodeInfo = maker.nodeInfo();
    }
    if (!settings.chartTitle.isEmpty())
        addBesidePlot(ChartObjectMaker(settings, plot.rectangle).getTitle());
    const bool hasAxes = hasSeries && !ChartType::isRound(type);
    if (hasAxes && !settings.xAxisTitle.isEmpty())
        addBesidePlot(ChartObjectMaker(settings, plot.rectangle).getXAxisTitle());

    // The plot is laid out as if it had the whole view; the renderer fits it into its rectangle.
    const ChartGeometry geometry(size);
    if (hasAxes)
        ChartAxes(settings, geometry, plot).makeFixLabel();
    if (data)
        ChartSeries(settings, items, *data, geometry, plot).makePrimitive();
    scene.frames.push_back(std::move(plot));
    return scene;
}

QList<int> ChartMaker::makeChartItemIndex(QStringList columnNames, const ChartItems &items)
{
    for (QString &name : columnNames) {
        const qsizetype open = name.indexOf(u'(');
        const qsizetype close = open < 0 ? -1 : name.indexOf(u')', open);
        if (close >= 0)
            name = name.sliced(open + 1, close - open - 1);
        name = name.toLower(); // files of the device answer in small letters
    }
    QList<int> columns;
    for (const auto &item : items) {
        qsizetype column = -1;
        for (const QString &name : {item->fieldName, item->itemTitle, item->itemName}) {
            if (column < 0 && !name.isEmpty())
                column = columnNames.indexOf(name.toLower());
        }
        columns.append(column < 0 ? CategoryDataSet::noColumn : int(column));
    }
    return columns;
}
