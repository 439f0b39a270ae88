#pragma once

#include "platform/view/View.h"

#include <QFont>

#include <memory>

class QTextDocument;

namespace plat {

class TextLines;

// A text that only shows, in the middle of its height. It takes no touches until switched on.
class Label : public View
{
public:
    explicit Label(const QRectF &frame = {}, const QString &text = {});
    ~Label() override;
    void setText(const QString &text);
    QString text() const;
    void setStyled(std::unique_ptr<QTextDocument> text);
    QTextDocument *styledText(); // laid out for the label's width; redraw() after a change. nullptr: the text is plain
    void setFont(const QFont &font);
    const QFont &font() const { return m_font; }
    void setColour(const QColor &colour);
    void setAlign(Qt::Alignment align);
    void setLines(int most);           // at first 1; 0: any number. Text that has no room ends in dots
    QSizeF textSize(double width = 0); // of all that the label would show; wraps at `width` unless it has one line
    void fit();                        // takes the size of its text; with several lines the width stays

    void paint(QPainter &painter) override;

private:
    void changed();
    void paintStyled(QPainter &painter);

    QString m_strText;
    QFont m_font;
    QColor m_colour = Qt::black;
    Qt::Alignment m_align = Qt::AlignLeft | Qt::AlignVCenter;
    int m_nLines = 1;
    std::unique_ptr<QTextDocument> m_pStyled;
    std::unique_ptr<TextLines> m_pLines; // as they were last painted
    QSizeF m_linesFor;                   // the size for which the lines were broken
};

} // namespace plat
