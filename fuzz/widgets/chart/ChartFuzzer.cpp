/*
 * Turns text into chart settings, items and table rows, has ChartMaker build frames from them, and
 * hands the frames to a ChartRenderer. The renderer is resized, picked at its centre and asked for
 * its labels. The run aborts when a vertex in use or the anchor of a shown label is not a finite
 * number, so bad arithmetic shows up even though no picture is made.
 */
#include "foundation/values/VxDataTable.h"
#include "support/Fuzzer.h"
#include "widgets/chart/ChartItemAttribList.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/ChartMaker.h"
#include "widgets/chart/scene/ChartRenderer.h"

#include <cmath>
#include <cstdlib>

// Builds the scenes of charts and touches them, without drawing. Fields are separated by ";". The first line has the
// size and the settings; a later one is an item when it begins with "I", and else a row.
namespace {

ChartSettings settingsOf(const QStringList &fields)
{
    // A missing field reads as an empty string and a damaged one fails to convert; both give 0, so
    // a short first line still makes settings.
    const auto number = [&](int field) { return fields.value(field).toInt(); };
    ChartSettings settings;
    settings.arColName = {"0", "1", "SUM(2)", "3"};
    settings.chartTitle = settings.xAxisTitle = fields.value(2);
    settings.b3D = settings.bPointLabel = settings.bShowDivideFactor = number(3);
    settings.chartPalette = number(4);
    settings.isLegend = number(5);
    settings.nLegendPosition = number(6);
    settings.nLegendAlignment = number(7);
    settings.nLegendBorder = number(8);
    settings.nYaxisScaleStyle = number(9);
    settings.nYAxisDecimal = number(10);
    settings.nYaxisDivideFactor = number(11);
    return settings;
}

void requireFinite(QVector3D point)
{
    // One sum tests three coordinates, since a NaN or an infinity in one of them cannot be
    // cancelled by the others.
    if (!std::isfinite(point.x() + point.y() + point.z()))
        std::abort();
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    QByteArrayList seeds;
    for (int type = 0; type <= ChartType::Marker; ++type) {
        // Each arg() call fills the lowest marker left, so %1 is the type and %2, %3 and %4 are
        // its remainders by 2, 4 and 3. Type 5 gives 5, 1, 1 and 2. The rows mix in a thousands
        // separator, a huge number and a word where numbers are expected.
        const QString chart = "400;200;Sales;%2;1;1;%3;%3;%2;%3;2;10\n"
                              "I;0;0;Month;;0\nI;1;0;Amount;;1;%2;%1;;;int;4;0;100;%4;5\nI;2;0;Cost;;1;3;%1\n"
                              "Jan;1,200;7.5\nFeb;-30;1e30\nJan;0;many";
        seeds.append(chart.arg(type).arg(type % 2).arg(type % 4).arg(type % 3).toUtf8());
    }
    return seeds;
}

void Fuzzer::take(const QByteArray &input)
{
    // Even empty text splits into one string, so takeFirst has a line to take. The cut at 2000
    // bytes bounds the work for one input.
    QStringList lines = QString::fromUtf8(input.left(2000)).split('\n');
    const QStringList head = lines.takeFirst().split(';');
    QStringList itemLines;
    VxDataTable table;
    for (const QString &line : std::as_const(lines)) {
        if (line.startsWith('I'))
            itemLines.append(line);
        else
            table.addRow(line.split(';'));
    }

    const ChartItems items = ChartItemAttribList::makeItemAttribList(itemLines);
    const QSizeF size(head.value(0).toInt(), head.value(1).toInt());
    const ChartSettings settings = settingsOf(head);
    ChartRenderer renderer(ChartMaker::make(settings, items, table, size).frames, Qt::white, settings.bPointLabel);
    renderer.resize(size);
    renderer.pick({size.width() / 2, size.height() / 2});
    for (const ChartGLFrame &frame : renderer.glFrame()) {
        for (const Primitive &primitive : frame.alPrimitive) {
            // Vertices are reached through the indices, so one that no index names is not checked.
            for (const quint16 index : primitive.indices)
                requireFinite(primitive.vertices.at(index).at);
        }
        for (const ChartRenderer::ShownLabel &shown : renderer.drawList(frame))
            requireFinite(shown.label->anchor());
    }
}
