/*
 * Turns a scroll view into a wheel: row r stands in front when the offset is r * rowHeight, and
 * painting bends the flat rows around a cylinder. A drag or a touch sets m_bByFinger, scrolled()
 * then keeps m_nRow at the nearest row, and rest() tells the picker once the wheel stands on a
 * row. select() clears that flag, so a row chosen by code is not told. reload() has to come first,
 * since the row count is read there alone.
 */
#include "platform/controls/Wheel.h"

#include "platform/controls/Picker.h"
#include "platform/drawing/Drawing.h"
#include "platform/drawing/TextLines.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

constexpr double kTurn = 0.3; // seconds to a row that was touched
constexpr double kQuarter = 1.5707963;

} // namespace

Wheel::Wheel(const Picker &picker, int index) : m_picker(picker), m_nIndex(index)
{
    owner = this;
    verticalBar = horizontalBar = false;
    alwaysVertical = true; // a short wheel, too, has its drags for itself
}

void Wheel::reload()
{
    m_nCount = m_picker.rowCount ? std::max(0, m_picker.rowCount(m_nIndex)) : 0;
    m_nRow = m_nCount ? std::clamp(m_nRow, 0, m_nCount - 1) : -1;
    m_nTold = m_bByFinger ? m_nTold : m_nRow;
    // The content is longer than the view by count - 1 rows, so that the last row can reach the
    // front: 10 rows in a height of 216 give 324 + 216 = 540, and the largest offset is 324 = 9 *
    // 36.
    setContent({bounds().width(), std::max(0, m_nCount - 1) * rowHeight + bounds().height()});
    if (!m_bByFinger)
        setOffset({0, std::max(0, m_nRow) * rowHeight});
    redraw();
}

void Wheel::select(int row, bool animated)
{
    m_bByFinger = false;
    m_calls.cancelAll();
    m_nRow = row;
    if (!animated) {
        reload();
        return;
    }
    // The goal is known at once; with the flag off, rows that pass on the way don't overwrite it.
    m_nRow = m_nTold = m_nCount ? std::clamp(row, 0, m_nCount - 1) : -1;
    setOffset({0, std::max(0, m_nRow) * rowHeight}, true);
}

int Wheel::rowAt(double offset) const
{
    return m_nCount ? std::clamp(qRound(offset / rowHeight), 0, m_nCount - 1) : -1;
}

void Wheel::scrolled(ScrollView &)
{
    if (m_bByFinger)
        m_nRow = rowAt(offset().y());
}

void Wheel::dragBegan(ScrollView &)
{
    m_calls.cancelAll();
    m_bByFinger = true;
}

void Wheel::chooseTarget(ScrollView &, QPointF, QPointF &target)
{
    target.setY(std::max(0, rowAt(target.y())) * rowHeight);
}

void Wheel::dragEnded(ScrollView &, bool rollsOn)
{
    if (!rollsOn)
        rest();
}

// Tells the row at which a finger has left the wheel. Between two rows the finger only holds it still.
void Wheel::rest()
{
    if (!m_bByFinger || std::abs(offset().y() - std::max(0, m_nRow) * rowHeight) > 0.5)
        return;
    // All state is settled before the handler runs, so that it may call select() or reload().
    m_bByFinger = false;
    if (std::exchange(m_nTold, m_nRow) == m_nRow)
        return;
    if (const auto tell = m_picker.onTurn)
        tell(m_nIndex, m_nRow);
}

void Wheel::turnTo(int row)
{
    m_bByFinger = true;
    setOffset({0, std::max(0, row) * rowHeight}, true);
    m_calls.after(kTurn + 0.02, [this] { rest(); });
}

// Brings the row to the front that was touched.
void Wheel::touchEnded(const Fingers &fingers)
{
    const QPointF at = fingers.first().in(this);
    const double radius = bounds().height() / 2;
    const double share = (at.y() - bounds().center().y()) / radius;
    // Undoes the sine of paint(): with a radius of 108, a touch 54 below the middle lies asin(0.5)
    // * 108 = 56.5 points along the rim, which from offset 0 means row 2.
    if (bounds().contains(at))
        turnTo(rowAt(offset().y() + std::asin(std::clamp(share, -1.0, 1.0)) * radius));
    else
        turnTo(rowAt(offset().y()));
}

void Wheel::touchCancelled(const Fingers &)
{
    if (!isDragged())
        turnTo(rowAt(offset().y()));
}

// One notch of the mouse's wheel brings the next row to the front.
void Wheel::wheelTurned(QPointF at, QPointF by, bool zooms)
{
    constexpr double notch = 60; // points
    ScrollView::wheelTurned(at, by * rowHeight / notch, zooms);
}

void Wheel::paint(QPainter &painter)
{
    if (!m_picker.title || bounds().isEmpty())
        return;
    const QFont font = systemFont(21);
    const QPointF middle = bounds().center();
    const double radius = bounds().height() / 2, width = bounds().width() - 8;
    // Only rows within a quarter turn of the front face the viewer: a radius of 108 gives 1.57 *
    // 108 / 36 = 4.7 rows each way.
    const double front = offset().y() / rowHeight, reach = kQuarter * radius / rowHeight;
    painter.setPen(Qt::black);
    const int last = std::min(m_nCount - 1, int(std::floor(front + reach)));
    for (int row = std::max(0, int(std::ceil(front - reach))); row <= last; ++row) {
        const double away = std::abs(row - front), angle = (row - front) * rowHeight / radius;
        painter.save();
        painter.translate(middle.x(), middle.y() + radius * std::sin(angle));
        painter.scale(0.9 + 0.1 * std::cos(angle), std::cos(angle));
        painter.setOpacity(painter.opacity() * (away < 0.5 ? 1 : 0.55 * std::cos(angle)));
        const QRectF place(-width / 2, -rowHeight / 2, width, rowHeight);
        TextLines(m_picker.title(m_nIndex, row), font, width, 1, TextLines::Dots)
            .paint(painter, place, Qt::AlignCenter);
        painter.restore();
    }
}

} // namespace plat
