#include "widgets/clock/DigitsView.h"

#include "foundation/graphics/Font.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

DigitsView::DigitsView(const QRectF &frame) : View(frame)
{
    takesTouches = false;
}

void DigitsView::setLook(const Font &font, const QColor &colour)
{
    if (font.getPixelSize() == m_nSize && font.style() == m_nStyle && colour == m_colour)
        return;
    static const QString s_family = QStringLiteral("DSEG7 Classic Mini");
    m_nSize = font.getPixelSize();
    m_nStyle = font.style();
    m_colour = colour;
    const int face = m_nStyle & (Font::Bold | Font::Italic);
    m_font = plat::facesOf(s_family).isEmpty() ? plat::systemFont(m_nSize, face)
                                               : plat::fontNamed(s_family, m_nSize, face | plat::Bold);
    redraw();
}

void DigitsView::setText(const QString &text)
{
    if (text == m_strText)
        return;
    m_strText = text;
    redraw();
}

void DigitsView::paint(QPainter &painter)
{
    painter.setFont(m_font);
    painter.setPen(m_colour);
    painter.drawText(bounds(), Qt::AlignCenter, m_strText);
}
