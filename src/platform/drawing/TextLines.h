#pragma once

#include <QFont>
#include <QTextLayout>

class QPainter;

namespace plat {

QTextOption::WrapMode wrapFor(const QString &text); // how its lines break

// A text in one font, broken into lines of the platform's line height: measured and painted by the same rule.
class TextLines
{
public:
    enum Ending { Cut, Dots }; // how the last line ends when there is more text
    // `width` 0: breaks at line breaks only. `most` 0: any number of lines.
    TextLines(const QString &text, const QFont &font, double width, int most = 0, Ending ending = Cut);
    static int linesIn(double height, const QFont &font); // a line that fits by more than a half has room
    int count() const { return m_layout.lineCount(); }
    QSizeF size() const;
    void paint(QPainter &painter, const QRectF &area, Qt::Alignment align) const;

private:
    bool breakLines(double width, int most, bool isShortened = false); // false: text is left over

    QTextLayout m_layout;
    double m_dLineHeight;
};

} // namespace plat
