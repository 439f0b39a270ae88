#include "widgets/chart/scene/ChartSeries.h"

#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/CategoryDataSet.h"
#include "widgets/chart/scene/ChartGLFrame.h"
#include "widgets/chart/scene/ColorManager.h"

#include <cmath>

namespace {

constexpr float kFlat = 0.005F; // the depth of a body in a flat chart

// Lets the scale begin where the item wants it to.
void applyLowType(ValueScale &scale, const ChartItemAttrib &item)
{
    if (item.yLowType == ChartLowType::Minimum) {
        scale.low = scale.min;
    } else if (item.yLowType == ChartLowType::Fixed) {
        scale.low = scale.min = item.yLowValue;
        scale.max = std::max(scale.max, scale.low);
    } else if (item.yLowType > ChartLowType::Fixed) {
        scale.low = 0;
    }
}

} // namespace

ChartSeries::ChartSeries(const ChartSettings &settings, const ChartItems &items, const CategoryDataSet &data,
                         const ChartGeometry &geometry, ChartGLFrame &frame)
    : m_settings(settings),
      m_items(items),
      m_data(data),
      m_geometry(geometry),
      m_frame(frame),
      m_axes(settings, geometry, frame)
{}

void ChartSeries::makePrimitive()
{
    const int type = itemOf(0).chartType;
    const bool isSecondBar = m_data.seriesCount() < 2 || itemOf(1).chartType == ChartType::Bar;
    if (ChartType::isRound(type)) {
        for (int series = 0; series < m_data.seriesCount(); ++series)
            drawPieChart(series, type);
    } else if (type == ChartType::HorzBar) {
        makeBarPrimitive(Qt::Horizontal);
    } else if (type == ChartType::OtherBar || (type == ChartType::Bar && isSecondBar)) {
        makeBarPrimitive(Qt::Vertical);
    } else {
        makePrimitiveDirect();
    }
}

void ChartSeries::makeBarPrimitive(Qt::Orientation direction)
{
    const bool isUpright = direction == Qt::Vertical;
    const int lowType = itemOf(0).yLowType;
    const bool standsOnAxis = isUpright && (lowType == ChartLowType::Minimum || lowType == ChartLowType::Fixed);
    ValueScale scale = rangeOf(0, 1);
    scale.max = std::max(scale.max, 0.0); // negative bars hang from 0
    scale.length = m_geometry.valueExtent(direction);
    if (standsOnAxis)
        applyLowType(scale, itemOf(0));
    m_axes.addXYGridLine();
    m_axes.addValueAxis(direction, scale);

    const double unit = barUnit(direction);
    const double depth = !m_settings.b3D ? kFlat : unit < 0.5 ? 0.25 : 0.5;
    const double foot = standsOnAxis ? 0 : scale.place(0);
    double across = -unit;
    for (int point = 0; point < m_data.size(); ++point) {
        const int series = point % m_data.seriesCount();
        across += (series == 0 ? 3 : 2) * unit;
        const auto at = [&](double along, double z = 0) { return m_geometry.point(direction, across, along, z); };
        if (series == 0)
            addCategoryLabel(point, isUpright ? at(point % 2 ? -2 : -1) - QVector3D(0.1F, 0, 0) : at(-3));
        if (!m_data.hasValue(point))
            continue;
        const double tip = std::max(scale.place(m_data.getData(point)), 0.0);
        addPointLabels(point, at(tip + 1, depth + 0.1), at(tip + 2, depth + 0.1), isUpright ? u'\n' : u' ');
        addPickable(
            Primitive::cube(direction, at(std::min(foot, tip)), unit, std::abs(tip - foot), depth, colourOf(series)));
    }
}

void ChartSeries::makePrimitiveDirect()
{
    const int groups = sharesOneScale() ? 1 : m_data.seriesCount();
    std::vector<ValueScale> scales;
    double maxDiff = 0;
    for (int group = 0; group < groups; ++group) {
        const ChartItemAttrib &item = itemOf(group);
        ValueScale scale = rangeOf(group, groups);
        applyLowType(scale, item);
        scale.start = m_geometry.heightArea * item.yRangeLow / 100;
        scale.length = m_geometry.heightArea * item.yRangeHigh / 100 - scale.start;
        maxDiff = std::max(maxDiff, scale.diff());
        scales.push_back(scale);
    }
    m_axes.addXYGridLine();
    if (groups == 1)
        m_axes.addValueAxis(Qt::Vertical, scales.front());
    for (int series = 0; series < m_data.seriesCount(); ++series) {
        ValueScale scale = scales[std::min(series, groups - 1)];
        scale.max = scale.low + maxDiff; // the widest range fills its band, and the others keep their proportion
        drawLineType(series, scale);
    }
}

void ChartSeries::drawLineType(int series, const ValueScale &scale)
{
    const int type = itemOf(series).chartType;
    const int stride = m_data.seriesCount();
    const double unit = barUnit(Qt::Vertical), step = categoryStep();
    double x = series == 0 && type != ChartType::Line ? unit : 0;
    if (type == ChartType::Step)
        x = step;
    for (int point = series; point < m_data.size(); point += stride, x += step) {
        if (series == 0)
            addCategoryLabel(point,
                             m_geometry.point(Qt::Vertical, x + (type == ChartType::Step ? unit - step : -0.1), -2));
        if (!m_data.hasValue(point))
            continue;
        const int previous = point == series ? point : point - stride;
        const Place place{x, scale.place(m_data.getData(point)), scale.place(m_data.getData(previous)),
                          halfDepth() * (stride - 1 - 2 * series)};
        addLinePoint(point, type, place, scale.start);
    }
}

// Each point draws the piece that leads back to the one before it.
void ChartSeries::addLinePoint(int point, int type, const Place &place, double bandStart)
{
    const auto [x, y, previousY, z] = place;
    const auto at = [this](double right, double up, double front = 0) {
        return m_geometry.point(Qt::Vertical, right, up, front);
    };
    const auto addLabels = [&](double right, double up, double categoryLift = 2) {
        addPointLabels(point, at(right, up + 1, 0.1), at(right, up + categoryLift, 0.1));
    };
    const QColor colour = colourOf(point % m_data.seriesCount());
    const auto piece = [&](QVector3D from, double right, double up, float width) {
        if (m_settings.b3D) // seen from the front, the band without the line is as thin as a hair
            m_frame.alPrimitive.push_back(Primitive::rectPrim(from, halfDepth(), up, right, colour));
        return Primitive::line(from, from + QVector3D(right, up, 0), width, colour);
    };
    const double step = categoryStep();
    const double middle = m_settings.b3D ? 0 : z;
    const double back = point < m_data.seriesCount() ? 0 : -step;

    switch (type) {
    case ChartType::Line:
        addLabels(x, y);
        addPickable(piece(at(x, y, z), back, previousY - y, 3));
        break;
    case ChartType::Area: {
        const double base = bandStart + 0.2;
        addLabels(x, y - bandStart);
        addPickable(Primitive::areaPoly(at(x, base, z), halfDepth(), back, y - base, previousY - base, colour));
        break;
    }
    case ChartType::Step:
        addLabels(x - step / 2, y);
        addPickable(piece(at(x, y, middle), -step, 0, 2));
        m_frame.alPrimitive.push_back(piece(at(x - step, y, middle), 0, previousY - y, 2));
        break;
    case ChartType::Bar: // among lines, bars have only their labels
    case ChartType::Marker:
        addLabels(x + 0.35 * step, y - bandStart, 2.5);
        if (type == ChartType::Marker)
            addPickable(Primitive::cube(Qt::Vertical, at(x + 0.4, y - 0.4, middle), 0.4F, 0.8F,
                                        m_settings.b3D ? 0.4F : kFlat, colour));
        break;
    }
}

void ChartSeries::drawPieChart(int series, int type)
{
    const int count = m_data.seriesCount();
    long double total = 0; // holds any sum of doubles
    for (int point = series; point < m_data.size(); point += count)
        total += std::max(m_data.getData(point), 0.0);
    if (total == 0)
        return;

    const double room = m_geometry.widthRatio / count; // from a pie's centre to either side, before the next pie begins
    const double textWidth = 1.5;
    // One or two pies have their labels around them, more have them on their slices.
    const float labelRadius = float(std::clamp(room - textWidth, 0.0, count < 3 ? 8.5 : 4));
    const float radius = float(count < 3 ? std::min(6.5, labelRadius - 0.5) : std::min(4.0, room));
    const QVector3D centre(m_geometry.widthRatio * ((2.0 * series + 1) / count - 1), 0, 0);
    const auto slice = type == ChartType::Pie ? Primitive::pie : Primitive::donut;
    long double sum = 0;
    int end = 0;
    for (int point = series; point < m_data.size(); point += count) {
        const double value = m_data.getData(point);
        sum += std::max(value, 0.0);
        const int start = std::exchange(end, int(std::lround(sum * 360 / total)));
        if (start == end)
            continue;
        m_frame.alPrimitive.push_back(
            slice(centre, radius, m_settings.b3D ? 0.5F : kFlat, start, end, colourOf(point)));
        const double angle = (start + end) / 2.0 * 3.1416 / 180;
        const QVector3D outwards(std::cos(angle), start + end == 360 ? 0 : std::sin(angle), 0);
        m_frame.alTextLabels.push_back(
            label(centre + labelRadius * outwards, ChartAxes::getStringLabel(value, m_settings)));
        m_frame.alTextLabels.back().setPieCentre(centre);
    }
}

// The first two series decide for all.
bool ChartSeries::sharesOneScale() const
{
    if (m_data.seriesCount() < 2)
        return true;
    const ChartItemAttrib &first = itemOf(0), &second = itemOf(1);
    return first.yRangeLow == second.yRangeLow && first.yRangeHigh == second.yRangeHigh &&
           std::max(first.yLowType, second.yLowType) <= ChartLowType::Automatic;
}

// The scale begins at 0, or at a negative minimum.
ValueScale ChartSeries::rangeOf(int firstPoint, int stride) const
{
    ValueScale scale;
    bool isFirst = true;
    for (int point = firstPoint; point < m_data.size(); point += stride) {
        if (!m_data.hasValue(point))
            continue;
        const double value = m_data.getData(point);
        scale.min = isFirst ? value : std::min(scale.min, value);
        scale.max = isFirst ? value : std::max(scale.max, value);
        isFirst = false;
    }
    scale.low = std::min(scale.min, 0.0);
    return scale;
}

// A bar is two units wide, and one unit lies before and after each category.
double ChartSeries::barUnit(Qt::Orientation direction) const
{
    return m_geometry.crossExtent(direction) / (m_data.categoryCount() + 2.0 * m_data.size() + 1);
}

// Half the depth of a line or an area.
float ChartSeries::halfDepth() const
{
    return m_settings.b3D ? 0.3F : kFlat;
}

double ChartSeries::categoryStep() const
{
    return m_geometry.widthArea / std::max(m_data.categoryCount(), 1);
}

QColor ChartSeries::colourOf(int index) const
{
    return ColorManager::seriesColour(m_settings.chartPalette, index);
}

TextLabel ChartSeries::label(QVector3D at, const QString &text) const
{
    return {at, text, m_settings.colorFontXAxis, m_geometry.unitsPerPoint};
}

// Rows of the same category that follow each other have one label.
void ChartSeries::addCategoryLabel(int point, QVector3D at)
{
    const QString &category = m_data.getCategory(point);
    if (category != (point > 0 ? m_data.getCategory(point - 1) : QString()))
        m_frame.alTextLabels.push_back(label(at, category));
}

void ChartSeries::addPointLabels(int point, QVector3D valueAt, QVector3D categoryAt, QChar separator)
{
    const QString value = ChartAxes::getStringLabel(m_data.getData(point), m_settings);
    m_frame.alPointLabels.push_back({label(valueAt, value),
                                     label(categoryAt, m_data.getCategory(point) + separator + value),
                                     point % m_data.seriesCount()});
}

void ChartSeries::addPickable(Primitive primitive)
{
    primitive.pointIndex = int(m_frame.alPointLabels.size()) - 1;
    m_frame.alPrimitive.push_back(std::move(primitive));
}
