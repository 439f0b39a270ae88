#include "widgets/chart/scene/ChartObjectMaker.h"

#include "platform/io/Bundle.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/CategoryDataSet.h"
#include "widgets/chart/scene/ChartGeometry.h"
#include "widgets/chart/scene/ColorManager.h"

namespace {

constexpr double kSwatchWidth = 0.6; // from the middle to either side
constexpr double kSwatchHeight = 1.2;
constexpr double kGap = 0.2; // between a swatch and its label
constexpr double kTitleHeight = 20;

QString adjustValue(const QString &name)
{
    return name.size() < 5 ? name : name.left(name[2].isHighSurrogate() ? 4 : 3) + "..";
}

// At least 1, at most `count`. Cells that were stretched to fill the room all fit, however the division rounds.
int cellsIn(double room, double cell, int count)
{
    return int(std::clamp(room / cell + 1e-6, 1.0, double(count)));
}

ChartGLFrame restingFrame(const QRectF &rectangle, bool fixScale)
{
    ChartGLFrame frame;
    frame.rectangle = rectangle;
    frame.fixScale = fixScale;
    frame.moves = false;
    return frame;
}

} // namespace

ChartObjectMaker::ChartObjectMaker(const ChartSettings &settings, const QRectF &mainFrame)
    : m_settings(settings),
      m_mainFrame(mainFrame),
      m_fUnitsPerPoint(mainFrame.isEmpty() ? 1 : ChartGeometry(mainFrame.size()).unitsPerPoint)
{}

std::vector<ChartGLFrame> ChartObjectMaker::getLegend(int chartType, const CategoryDataSet &data)
{
    const bool namesSeries = chartType < ChartType::Nothing;
    QStringList names;
    for (int i = 0; namesSeries && i < data.seriesCount(); ++i)
        names.append(data.getColumn(i));
    for (int i = 0; ChartType::isRound(chartType) && i < data.size(); ++i)
        names.append(data.getCategory(i));
    if (names.isEmpty())
        return {};

    makeGrid(names);
    auto &[columns, rows] = m_nodeInfo;
    if (namesSeries && rows >= 3) {
        const qsizetype shortened = std::min(columns * rows - names.size() % columns, names.size());
        std::transform(names.begin(), names.begin() + shortened, names.begin(), adjustValue);
        makeGrid(names);
    }
    const auto size = [this] {
        return QSizeF(m_cell.width() * m_nodeInfo.xNodeCount + 1, m_cell.height() * m_nodeInfo.yNodeCount + 0.5) /
               m_fUnitsPerPoint;
    };
    if (isAcross() && size().height() > 0.2 * m_mainFrame.height())
        rows = std::min(rows, 2);
    else if (!isAcross() && columns > 1) // leaves room for the plot beside the legend
        columns = cellsIn(0.7 * m_mainFrame.width() * m_fUnitsPerPoint, m_cell.width(), columns);

    std::vector<ChartGLFrame> frames{makeLegendFrame(makeLegendAlignment(size()))};
    if (m_settings.nLegendBorder != ChartSettings::NoBorder) {
        const bool isAroundBand = m_settings.nLegendBorder == ChartSettings::AroundBand;
        frames.push_back(makeLegendBorder(isAroundBand ? makeLegendPosition(size()) : frames.front().rectangle));
    }
    return frames;
}

ChartGLFrame ChartObjectMaker::getTitle() const
{
    QString text = m_settings.chartTitle;
    if (m_settings.bShowDivideFactor && m_settings.nYaxisDivideFactor >= 1)
        text += "  " + plat::Bundle::text("Unit", "") + QString("(%1)").arg(m_settings.nYaxisDivideFactor);
    ChartGLFrame frame = restingFrame({m_mainFrame.topLeft(), QSizeF(m_mainFrame.width(), kTitleHeight)}, false);
    frame.alTextLabels.emplace_back(QVector3D(), text, m_settings.colorFontTitle, m_fUnitsPerPoint);
    return frame;
}

// The title has a band of its own: inside the plot there is no room below the labels of the axis.
ChartGLFrame ChartObjectMaker::getXAxisTitle() const
{
    const double gap = m_settings.isXaxisLabelStaggered ? 1 / m_fUnitsPerPoint : 0;
    QRectF band = m_mainFrame;
    band.setTop(band.bottom() - kTitleHeight - gap);
    ChartGLFrame frame = restingFrame(band, true);
    frame.alTextLabels.emplace_back(QVector3D(0, -gap / 2 * m_fUnitsPerPoint, 0.2F), m_settings.xAxisTitle,
                                    m_settings.colorFontXAxisTitle, m_fUnitsPerPoint);
    return frame;
}

void ChartObjectMaker::makeGrid(const QStringList &names)
{
    m_labels.clear();
    m_cell = {0, 0};
    const QSizeF room = m_mainFrame.size() * m_fUnitsPerPoint - QSizeF(2, 2);
    const QSizeF besideLabel(kSwatchWidth + kGap + 1, 0.5);
    for (const QString &name : names) {
        TextLabel &label = m_labels.emplace_back(QVector3D(), name, m_settings.colorFontLegend, m_fUnitsPerPoint);
        label.limitWidth(room.width() - besideLabel.width());
        m_cell = m_cell.expandedTo(label.rect().size() + besideLabel);
    }

    const int count = int(names.size());
    const bool fills = m_settings.nLegendAlignment == ChartSettings::Fill;
    const int position = m_settings.nLegendPosition;
    auto &[columns, rows] = m_nodeInfo;
    if (isAcross()) {
        if (fills)
            m_cell.setWidth(std::max(m_cell.width(), room.width() / count));
        columns = cellsIn(room.width(), m_cell.width(), count);
        rows = (count + columns - 1) / columns;
    } else if (position == ChartSettings::Left || position == ChartSettings::Right) {
        if (fills)
            m_cell.setHeight(std::max(m_cell.height(), room.height() / count));
        rows = cellsIn(room.height(), m_cell.height(), count);
        columns = (count + rows - 1) / rows;
    }
}

ChartGLFrame ChartObjectMaker::makeLegendFrame(const QRectF &rectangle) const
{
    ChartGLFrame frame = restingFrame(rectangle, true);
    const auto [columns, rows] = m_nodeInfo;
    for (int i = 0; i < std::min(int(m_labels.size()), columns * rows); ++i) {
        const int row = i / columns;
        const double left = m_cell.width() * (i % columns - columns / 2.0);
        const double y = m_cell.height() * (rows / 2.0 - row - 0.5);
        frame.alPrimitive.push_back(
            Primitive::cube(Qt::Vertical, QVector3D(left + kSwatchWidth, y - kSwatchHeight / 2, 0), kSwatchWidth,
                            kSwatchHeight, 0.05F, ColorManager::seriesColour(m_settings.chartPalette, i)));
        TextLabel &label = frame.alTextLabels.emplace_back(m_labels[i]);
        label.setAnchor(QVector3D(left + 2 * kSwatchWidth + kGap + label.rect().width() / 2, y, 0));
    }
    return frame;
}

QRectF ChartObjectMaker::makeLegendPosition(QSizeF legend) const
{
    const QRectF &all = m_mainFrame;
    switch (m_settings.nLegendPosition) {
    case ChartSettings::Top:
        return {all.x(), all.y(), all.width(), legend.height()};
    case ChartSettings::Bottom:
        return {all.x(), all.height() - legend.height(), all.width(), legend.height()};
    case ChartSettings::Left:
        return {all.x(), all.y(), legend.width(), all.height()};
    case ChartSettings::Right:
        return {all.width() - legend.width(), all.y(), legend.width(), all.height()};
    default:
        return all;
    }
}

QRectF ChartObjectMaker::makeLegendAlignment(QSizeF legend) const
{
    const QRectF band = makeLegendPosition(legend);
    const double spare = band.width() - legend.width();
    switch (m_settings.nLegendAlignment) {
    case ChartSettings::Start:
        return {band.topLeft(), legend};
    case ChartSettings::Centre:
        return {QPointF(band.x() + spare / 2, band.y()), legend};
    case ChartSettings::End:
        return {QPointF(band.x() + spare, band.y()), legend};
    default:
        return band;
    }
}

ChartGLFrame ChartObjectMaker::makeLegendBorder(const QRectF &rectangle) const
{
    ChartGLFrame frame = restingFrame(rectangle, true);
    // A line on the frame's very edge would be cut off, and frames are drawn one point lower than they lie.
    const QSizeF half = (rectangle.size() - QSizeF(3, 3)) * m_fUnitsPerPoint / 2;
    const float x = half.width(), y = half.height();
    const QVector3D corners[] = {{-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0}};
    for (int i = 0; i < 4; ++i)
        frame.alPrimitive.push_back(Primitive::line(corners[i], corners[(i + 1) % 4], 1, m_settings.colorLegend));
    return frame;
}

bool ChartObjectMaker::isAcross() const
{
    return m_settings.nLegendPosition == ChartSettings::Top || m_settings.nLegendPosition == ChartSettings::Bottom;
}
