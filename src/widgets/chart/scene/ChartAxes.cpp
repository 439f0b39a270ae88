/*
 * Translates a value range and the chart's settings into lines and texts of a frame. ValueScale
 * maps a value to a distance from the plot's edge, and ChartAxes asks the geometry for the scene
 * point that belongs to it, so the same code draws upright and level value axes. Everything is
 * appended to the frame. The settings, the geometry and the frame are held by reference and must
 * outlive the object.
 */
#include "widgets/chart/scene/ChartAxes.h"

#include "foundation/text/StringLib.h"
#include "foundation/values/TypeX.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/ChartGLFrame.h"
#include "widgets/chart/scene/MathHelper.h"

#include <cmath>

double ValueScale::place(double value) const
{
    // With low 0, max 50, start 2 and length 10, the value 25 has the share 0.5 and lies at 7.
    const double share = diff() > 0 ? (value - low) / diff() : 0;
    const double farOutside = 1000;
    // NaN is tested first because clamp() would let it through. The limit keeps values far outside
    // the range at a finite distance.
    return start + (std::isnan(share) ? 0 : std::clamp(share, -farOutside, farOutside)) * length;
}

ChartAxes::ChartAxes(const ChartSettings &settings, const ChartGeometry &geometry, ChartGLFrame &frame)
    : m_settings(settings), m_geometry(geometry), m_frame(frame)
{}

QString ChartAxes::getStringLabel(double value, const ChartSettings &settings)
{
    // A factor of 0 or less counts as 1. The division applies to the Plain style too, which then
    // skips the cutting below.
    QString text = TypeX::toString(value / std::max(settings.nYaxisDivideFactor, 1));
    if (settings.nYaxisScaleStyle == ChartSettings::Plain)
        return text;

    const qsizetype point = text.indexOf(u'.');
    // With 2 decimals "12.345" is cut to "12.34"; with 0 the point goes as well. A negative
    // setting keeps all digits, and short numbers aren't filled up.
    if (point >= 0 && settings.nYAxisDecimal >= 0) // cut, not rounded
        text.truncate(settings.nYAxisDecimal == 0 ? point : point + 1 + settings.nYAxisDecimal);
    switch (settings.nYaxisScaleStyle) {
    case ChartSettings::Currency:
        return u'₩' + StringLib::insertComma(text);
    case ChartSettings::Thousands:
        return StringLib::insertComma(text);
    case ChartSettings::Percent:
        return text + u'%';
    default:
        return text;
    }
}

void ChartAxes::makeFixLabel()
{
    const double right = m_geometry.widthRatio, top = m_geometry.heightRatio;
    if (!m_settings.yAxisTitle.isEmpty())
        addText(QVector3D(3 - right, top - 1.5, 0), m_settings.yAxisTitle, m_settings.colorFontYAxisTitle);
}

void ChartAxes::addXYGridLine()
{
    const QVector3D corner = m_geometry.point(Qt::Vertical, 0, 0);
    QColor colour = m_settings.colorXAxis;
    colour.setAlpha(200);
    for (const QVector3D axis : {QVector3D(m_geometry.widthArea, 0, 0), QVector3D(0, m_geometry.heightArea, 0)}) {
        m_frame.alPrimitive.push_back(m_settings.b3D ? Primitive::rectPrim(corner, 0.5, axis.y(), axis.x(), colour)
                                                     : Primitive::line(corner, corner + axis, 1, colour));
    }
}

void ChartAxes::addValueAxis(Qt::Orientation direction, const ValueScale &scale)
{
    const bool isUpright = direction == Qt::Vertical;
    // The second argument of point() runs across the axis; below 0 it puts the text outside the
    // plot, beside the edge where the grid lines begin.
    const auto addValue = [&](double value, const QString &text, double z) {
        addText(m_geometry.point(direction, isUpright ? -3 : -1, scale.place(value), z), text,
                m_settings.colorFontYAxis);
    };
    const QColor gridColour = isUpright ? m_settings.yAxisGridLineColor : QColor(100, 100, 100);

    const QList<double> values = MathHelper::getLabelsWithStart(scale.min, scale.max, 8, scale.low == 0);
    // When the scale starts at 0 but the smallest value is, say, 20, the list may lack the 0, so
    // the start gets its own label.
    if (!values.contains(0.0) && scale.min > 0 && scale.low == 0)
        addValue(0, "0", 0);
    for (const double value : values) {
        addValue(value, getStringLabel(value, m_settings), 0.4);
        const double along = scale.place(value);
        m_frame.alPrimitive.push_back(
            Primitive::line(m_geometry.point(direction, 0, along),
                            m_geometry.point(direction, m_geometry.crossExtent(direction), along), 1, gridColour));
        // Marks the line just added, so it has to follow the push_back directly.
        m_frame.alPrimitive.back().isBackdrop = true;
    }
    // The largest value gets a label even between two steps, but no grid line.
    if (!values.contains(scale.max))
        addValue(scale.max, getStringLabel(scale.max, m_settings), isUpright ? 0.4 : 0);
}

void ChartAxes::addText(QVector3D at, const QString &text, const QColor &colour)
{
    m_frame.alTextLabels.emplace_back(at, text, colour, m_geometry.unitsPerPoint);
}
