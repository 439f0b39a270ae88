#pragma once

#include "platform/scroll/ScrollView.h"
#include "widgets/ebook/rich/RichText.h"

namespace plat {
class Label;
} // namespace plat

// Shows a rich text, and scrolls when that is higher than the view.
class RichTextView : public plat::ScrollView
{
public:
    enum VerticalAlign { Top, Centre, Bottom };

    // A title, a caption or the text of a figure, from the builder's RTF. Bytes that are no RTF give an empty view.
    static RichTextView *addRTFView(plat::View &parent, const QByteArray &rtf, int verticalAlign, const QRectF &rect);

    RichTextView(const QRectF &frame, RichText text, const QMarginsF &insets = {3, 1, 0, 0});

    const RichText &text() const { return m_text; }
    double textHeight() const { return content().height(); } // as laid out, with the insets; whole points
    void alignVertically(int verticalAlign); // with room to spare, the view moves down and takes the text's height
    void showUpTo(qsizetype place);          // the letters from that place of the text on are clear; -1: none is

    void setFrame(const QRectF &frame) override;

private:
    void layOutText();

    RichText m_text;
    QMarginsF m_insets;
    qsizetype m_nShown = -1;
    plat::Label *m_pLabel; // belongs to this view
};
