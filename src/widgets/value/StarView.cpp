#include "widgets/value/StarView.h"

#include "platform/touch/LevelStroke.h"

#include <QPainter>

#include <numbers>

namespace {

QPolygonF starIn(const QRectF &cell)
{
    const double radius = 0.48 * std::min(cell.width(), cell.height());
    const QPointF middle = cell.center() + QPointF(0, 0.095 * radius); // a star's feet are shorter than its tip
    QPolygonF star;
    for (int corner = 0; corner < 10; ++corner) {
        const double angle = corner * std::numbers::pi / 5;
        star << middle + (corner % 2 ? 0.47 : 1) * radius * QPointF(std::sin(angle), -std::cos(angle));
    }
    return star;
}

} // namespace

StarView::StarView(int count) : m_nCount(std::max(count, 0))
{
    keepsTaps = true;
    addGesture<plat::LevelStroke>();
}

void StarView::setValue(double value)
{
    if (value >= 0 && value <= m_nCount)
        m_dValue = value;
    redraw();
}

void StarView::setColours(const QColor &tint, const QColor &border)
{
    m_tint = tint;
    m_border = border;
    redraw();
}

void StarView::setImages(const QImage &filled, const QImage &empty)
{
    m_filled = filled;
    m_empty = empty;
    redraw();
}

void StarView::paint(QPainter &painter)
{
    const int shown = int(std::min<double>(m_nCount, bounds().width())); // at most one for each point
    if (shown <= 0)
        return;
    const double width = bounds().width() / shown;
    const double filled = m_touched.value_or(m_dValue) * shown / m_nCount;
    for (int star = 0; star < shown; ++star) {
        const QRectF cell(star * width, 0, width, bounds().height());
        const double part = filled - star;
        paintStar(painter, cell, part >= 1);
        if (part > 0 && part < 1) {
            painter.save();
            painter.setClipRect(cell.adjusted(0, 0, (part - 1) * width, 0), Qt::IntersectClip);
            paintStar(painter, cell, true);
            painter.restore();
        }
    }
}

void StarView::touchBegan(const plat::Fingers &fingers)
{
    touchMoved(fingers);
}

void StarView::touchMoved(const plat::Fingers &fingers)
{
    m_touched = starAt(fingers);
    redraw();
}

void StarView::touchEnded(const plat::Fingers &fingers)
{
    m_touched.reset();
    setValue(starAt(fingers));
    if (const auto change = onChange)
        change(m_dValue);
}

void StarView::touchCancelled(const plat::Fingers &)
{
    m_touched.reset();
    redraw();
}

void StarView::paintStar(QPainter &painter, const QRectF &cell, bool isFilled) const
{
    if (!m_filled.isNull() && !m_empty.isNull()) {
        const QImage &image = isFilled ? m_filled : m_empty;
        QRectF place({}, QSizeF(image.size()).scaled(cell.size(), Qt::KeepAspectRatio));
        place.moveCenter(cell.center());
        painter.drawImage(place, image);
        return;
    }
    painter.setPen(QPen(m_border, 1, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.setBrush(isFilled ? QBrush(m_tint) : QBrush());
    painter.drawPolygon(starIn(cell));
}

double StarView::starAt(const plat::Fingers &fingers) const
{
    const double share = fingers.first().in(this).x() / std::max(1.0, bounds().width());
    return share > 0 ? std::ceil(std::min(share, 1.0) * m_nCount) : 0;
}
