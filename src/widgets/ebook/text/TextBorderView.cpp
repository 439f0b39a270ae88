#include "widgets/ebook/text/TextBorderView.h"

#include "foundation/graphics/ObjectPen.h"

#include <QPainter>

TextBorderView::TextBorderView(const ObjectPen *pen)
{
    takesTouches = false;
    if (!pen || !(pen->getWidth() >= 1))
        return;
    m_nWidth = int(std::min(pen->getWidth(), 4096.0F));
    m_pen = QPen(pen->getColor().getColor(), m_nWidth, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin);
    const double point = 1.0 / m_nWidth; // dashes are counted in widths of the pen
    if (pen->getDashStyle() == 1)
        m_pen.setDashPattern({10 * point, 10 * point});
    else if (pen->getDashStyle() == 2)
        m_pen.setDashPattern({7 * point, 5 * point});
}

QMarginsF TextBorderView::textInsets() const
{
    return QMarginsF(3, 1, 0, 0) + m_nWidth;
}

void TextBorderView::paint(QPainter &painter)
{
    if (m_nWidth == 0)
        return;
    painter.setPen(m_pen);
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(bounds().adjusted(m_nWidth, m_nWidth, -m_nWidth, -m_nWidth));
}
