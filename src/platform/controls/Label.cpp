#include "platform/controls/Label.h"

#include "platform/drawing/Drawing.h"
#include "platform/drawing/TextLines.h"

#include <QAbstractTextDocumentLayout>
#include <QPainter>
#include <QTextDocument>

namespace plat {

Label::Label(const QRectF &frame, const QString &text) : View(frame), m_strText(text), m_font(systemFont(17))
{
    takesTouches = false;
}

Label::~Label() = default;

void Label::setText(const QString &text)
{
    if (text == m_strText && !m_pStyled)
        return;
    m_strText = text;
    m_pStyled.reset();
    changed();
}

QString Label::text() const
{
    return m_pStyled ? m_pStyled->toPlainText() : m_strText;
}

void Label::setStyled(std::unique_ptr<QTextDocument> text)
{
    m_strText.clear();
    m_pStyled = std::move(text);
    changed();
}

QTextDocument *Label::styledText()
{
    if (m_pStyled && m_pStyled->textWidth() != bounds().width())
        m_pStyled->setTextWidth(bounds().width());
    return m_pStyled.get();
}

void Label::setFont(const QFont &font)
{
    if (font == m_font)
        return;
    m_font = font;
    changed();
}

void Label::setColour(const QColor &colour)
{
    m_colour = colour;
    redraw();
}

void Label::setAlign(Qt::Alignment align)
{
    m_align = align & Qt::AlignVertical_Mask ? align : align | Qt::AlignVCenter;
    redraw();
}

void Label::setLines(int most)
{
    m_nLines = std::max(0, most);
    changed();
}

QSizeF Label::textSize(double width)
{
    if (m_pStyled) {
        m_pStyled->setTextWidth(width > 0 ? width : -1);
        return {std::ceil(m_pStyled->idealWidth()), m_pStyled->size().height()};
    }
    auto lines = std::make_unique<TextLines>(m_strText, m_font, m_nLines == 1 ? 0 : width, m_nLines);
    const QSizeF size = lines->size();
    if (m_nLines == 0) { // a label of that size shows these very lines
        m_pLines = std::move(lines);
        m_linesFor = size;
    }
    return size;
}

void Label::fit()
{
    const double width = m_nLines == 1 ? 0 : bounds().width();
    setFrame({frame().topLeft(), textSize(width)});
}

void Label::changed()
{
    m_pLines.reset();
    redraw();
}

void Label::paint(QPainter &painter)
{
    if (m_pStyled) {
        paintStyled(painter);
        return;
    }
    const QRectF area = bounds();
    if (m_strText.isEmpty() || area.isEmpty())
        return;
    if (!m_pLines || m_linesFor != area.size()) {
        const int room = TextLines::linesIn(area.height(), m_font);
        const int most = m_nLines ? std::min(m_nLines, room) : room;
        m_pLines = std::make_unique<TextLines>(m_strText, m_font, area.width(), most, TextLines::Dots);
        m_linesFor = area.size();
    }
    painter.setPen(m_colour);
    m_pLines->paint(painter, area, m_align);
}

void Label::paintStyled(QPainter &painter)
{
    const QRectF area = bounds();
    const double room = area.height() - styledText()->size().height();
    const double top = m_align & Qt::AlignBottom ? room : m_align & Qt::AlignVCenter ? std::max(0.0, room / 2) : 0;
    painter.save();
    painter.setClipRect(area, Qt::IntersectClip);
    painter.translate(area.left(), area.top() + top);
    QAbstractTextDocumentLayout::PaintContext context;
    context.palette.setColor(QPalette::Text, m_colour); // of letters without a colour of their own
    m_pStyled->documentLayout()->draw(&painter, context);
    painter.restore();
}

} // namespace plat
