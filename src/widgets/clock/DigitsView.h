#pragma once

#include "platform/view/View.h"

#include <QFont>

class Font;

// One line of seven-segment digits in the middle of the view.
class DigitsView : public plat::View
{
public:
    explicit DigitsView(const QRectF &frame);
    void setLook(const Font &font, const QColor &colour); // only size and style of the font count
    void setText(const QString &text);
    const QString &text() const { return m_strText; }

    void paint(QPainter &painter) override;

private:
    QString m_strText;
    QFont m_font;
    QColor m_colour;
    int m_nSize = -1, m_nStyle = -1; // size and style of which m_font is made
};
