/*
 * Paints the dots from a page count fixed at construction and a current page, and asks for a
 * redraw only when that page changes.
 */
#include "store/look/PageDots.h"

#include <QPainter>

PageDots::PageDots(const QRectF &frame, int pageCount) : View(frame), m_nPageCount(pageCount)
{
    takesTouches = false;
}

void PageDots::setCurrentPage(int page)
{
    if (std::exchange(m_nCurrentPage, page) != page)
        redraw();
}

void PageDots::paint(QPainter &painter)
{
    static constexpr double step = 16, radius = 3.5;
    static constexpr QColor lightGrey(170, 170, 170), darkGrey(85, 85, 85);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    for (int page = 0; page < m_nPageCount; ++page) {
        painter.setBrush(page == m_nCurrentPage ? darkGrey : lightGrey);
        // Places are counted from the middle of the row: three pages lie at -16, 0 and 16, four at
        // -24, -8, 8 and 24.
        painter.drawEllipse(bounds().center() + QPointF((page - (m_nPageCount - 1) / 2.0) * step, 0), radius, radius);
    }
}
