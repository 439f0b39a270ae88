#include "widgets/chart/scene/TextLabel.h"

#include "platform/drawing/Drawing.h"
#include "platform/drawing/TextLines.h"

#include <QPainter>

namespace {

constexpr double kFontSize = 17;
constexpr QSizeF kRoom(999, 999);

} // namespace

TextLabel::TextLabel(QVector3D anchor, const QString &value, const QColor &colour, double unitsPerPoint)
    : m_anchor(anchor), m_strValue(value), m_colour(colour.rgb()), m_fUnitsPerPoint(unitsPerPoint)
{}

void TextLabel::limitWidth(double units)
{
    m_size = size().boundedTo({std::max(units, 0.0) / m_fUnitsPerPoint, kRoom.height()});
}

QRectF TextLabel::rect() const
{
    const QSizeF units = size() * m_fUnitsPerPoint;
    const QVector3D outwards = m_pieCentre ? (m_anchor - *m_pieCentre).normalized() : QVector3D();
    return {QPointF(m_anchor.x() + units.width() / 2 * (outwards.x() - 1),
                    m_anchor.y() + units.height() / 2 * (outwards.y() + 1)),
            units};
}

void TextLabel::draw(QPainter &painter, QPointF centre, QPointF push, bool bold, double largestScale) const
{
    // An anchor in front of the plot makes a text smaller: so values are set off from titles and categories.
    const double scale = std::min(1 / (20.0 / 19 + m_anchor.z()), largestScale);
    painter.save();
    painter.translate(centre);
    painter.scale(scale, scale);
    const QRectF frame = painter.clipBoundingRect();
    QRectF area({}, QSizeF(std::min(size().width(), frame.width()), size().height()));
    area.moveCenter({push.x() * size().width() / 2, push.y() * size().height() / 2});
    if (frame.contains(QPointF())) // what has not been moved out of sight is not cut off at a side
        area.moveLeft(std::max(std::min(area.left(), frame.right() - area.width()), frame.left()));
    painter.setOpacity(bold ? 1 : 0.5);
    painter.setPen(QColor(m_colour));
    const QFont font = plat::systemFont(kFontSize);
    const int most = plat::TextLines::linesIn(area.height(), font);
    plat::TextLines(m_strValue, font, area.width(), most, plat::TextLines::Dots).paint(painter, area, Qt::AlignCenter);
    painter.restore();
}

QSizeF TextLabel::size() const
{
    if (!m_size.isValid())
        m_size = plat::textSize(m_strValue, plat::systemFont(kFontSize), kRoom);
    return m_size;
}
