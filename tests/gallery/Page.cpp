/*
 * Gives the gallery's pages a simple layout and a test picture. Column::next() adds the caption
 * itself and returns the place below it, which the caller has to fill. The column remembers the
 * lower edge of the last place, so the order of the calls is the order on the page.
 */
#include "gallery/Page.h"

#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

QRectF Column::next(const QString &caption, double height)
{
    constexpr double side = 20, gap = 20, line = 18;
    const double width = m_room.bounds().width() - 2 * side;
    auto *label = m_room.add<plat::Label>(QRectF(side, m_dBottom + gap, width, line), caption);
    label->setFont(plat::systemFont(13));
    label->setColour(QColor(110, 110, 115));
    // The first call with a height of 44 puts the caption at 20 and the place from 44 to 88, so
    // the next caption begins at 108. An empty caption takes up the same space, and nothing stops
    // a column at the room's lower edge.
    const QRectF place(side, m_dBottom + gap + line + 6, width, height);
    m_dBottom = place.bottom();
    return place;
}

QImage landscape(QSize size)
{
    return plat::drawn(size, [&](QPainter &painter) {
        const double width = size.width(), height = size.height();
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillRect(QRectF(0, 0, width, height), QColor(150, 205, 245));
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(255, 215, 80));
        painter.drawEllipse(QPointF(0.75 * width, 0.25 * height), height / 9, height / 9);
        painter.setBrush(QColor(90, 130, 120));
        painter.drawPolygon(QPolygonF{{0, 0.8 * height}, {0.35 * width, 0.3 * height}, {0.7 * width, 0.8 * height}});
        painter.setBrush(QColor(70, 110, 100));
        painter.drawPolygon(
            QPolygonF{{0.4 * width, 0.8 * height}, {0.7 * width, 0.45 * height}, {width, 0.8 * height}});
        // Drawn last and from 0.78, a little above the mountains' feet at 0.8, so that no sky
        // shows between them.
        painter.fillRect(QRectF(0, 0.78 * height, width, 0.22 * height), QColor(110, 170, 90));
    });
}
