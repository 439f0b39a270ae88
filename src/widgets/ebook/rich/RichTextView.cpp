/*
 * Shows a rich text in one label inside a scroll view. Whatever changes the line breaks or the
 * visible part ends in layOutText(), which rebuilds the document for the present width, measures
 * it and sets the size of the content. Vertical alignment moves the view itself and relies on that
 * measured height.
 */
#include "widgets/ebook/rich/RichTextView.h"

#include "platform/controls/Label.h"
#include "widgets/ebook/rich/RtfToAttributedString.h"

#include <QTextDocument>

#include <cmath>

namespace {

class HighlightedLabel : public plat::Label
{
    void paint(QPainter &painter) override
    {
        // The highlights come first so that the letters are drawn over them.
        if (const QTextDocument *text = styledText())
            RichText::paintHighlights(painter, *text);
        Label::paint(painter);
    }
};

} // namespace

RichTextView *RichTextView::addRTFView(plat::View &parent, const QByteArray &rtf, int verticalAlign, const QRectF &rect)
{
    const auto text = RtfToAttributedString::changeRtfToAttributedString(rtf, rect.width());
    auto *view = parent.add<RichTextView>(rect, text.value_or(RichText()));
    view->alignVertically(verticalAlign);
    return view;
}

RichTextView::RichTextView(const QRectF &frame, RichText text, const QMarginsF &insets)
    : ScrollView(frame), m_text(std::move(text)), m_insets(insets), m_pLabel(add<HighlightedLabel>())
{
    m_pLabel->setAlign(Qt::AlignTop);
    layOutText();
}

void RichTextView::alignVertically(int verticalAlign)
{
    const QRectF box = frame();
    const double height = textHeight();
    // A box of 100 with a text of 31 gives 50 - 15 = 35 when centred, and 69 at the bottom.
    const double offset = verticalAlign == Centre   ? box.height() / 2 - std::trunc(height / 2)
                          : verticalAlign == Bottom ? box.height() - height
                                                    : 0;
    // The view shrinks to its text here, so a second call finds no room to spare and moves
    // nothing.
    if (box.height() > height && offset > 0)
        setFrame({box.left(), box.top() + offset, box.width(), height});
}

void RichTextView::showUpTo(qsizetype place)
{
    if (std::exchange(m_nShown, place) != place)
        layOutText();
}

void RichTextView::setFrame(const QRectF &frame)
{
    const double widthBefore = bounds().width();
    ScrollView::setFrame(frame);
    // Only the width decides where lines break; a new height or position needs no new layout.
    if (bounds().width() != widthBefore)
        layOutText();
}

void RichTextView::layOutText()
{
    // Insets wider than the view would leave a negative width, hence the least width of 1.
    const double width = std::max(1.0, bounds().width() - m_insets.left() - m_insets.right());
    m_pLabel->setStyled(m_text.toDocument(width, m_nShown));
    const double height = std::ceil(m_pLabel->textSize(width).height());
    m_pLabel->setFrame({m_insets.left(), m_insets.top(), width, height});
    setContent({bounds().width(), m_insets.top() + height + m_insets.bottom()});
}
