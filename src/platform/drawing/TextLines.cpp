#include "platform/drawing/TextLines.h"

#include "platform/drawing/Drawing.h"

#include <QFontMetricsF>
#include <QPainter>

namespace plat {

namespace {

constexpr int kLongestWord = 2'000;  // letters
constexpr int kLongestLine = 10'000; // letters that any screen can show
constexpr double kNoWidth = 1 << 20; // wide enough for any single line

QString withLineSeparators(QString text)
{
    text.replace(QLatin1String("\r\n"), QLatin1String("\n"));
    text.replace(u'\r', QChar::LineSeparator);
    text.replace(u'\n', QChar::LineSeparator);
    return text;
}

} // namespace

// For each line Qt reads on to the end of its last word. One of a few hundred thousand letters would take minutes.
QTextOption::WrapMode wrapFor(const QString &text)
{
    int length = 0;
    for (const QChar letter : text) {
        length = letter <= u' ' || letter == QChar::LineSeparator ? 0 : length + 1;
        if (length > kLongestWord)
            return QTextOption::WrapAnywhere;
    }
    return QTextOption::WrapAtWordBoundaryOrAnywhere;
}

TextLines::TextLines(const QString &text, const QFont &font, double width, int most, Ending ending)
    : m_layout(withLineSeparators(most > 0 ? text.left(qsizetype(most) * kLongestLine) : text), font),
      m_dLineHeight(lineHeight(font))
{
    m_layout.setCacheEnabled(true); // else the letters are shaped again for painting
    QTextOption option;
    option.setWrapMode(wrapFor(m_layout.text()));
    m_layout.setTextOption(option);
    if (breakLines(width, most) || ending == Cut)
        return;

    const QString whole = m_layout.text();
    const int start = m_layout.lineAt(m_layout.lineCount() - 1).textStart();
    const int end = whole.indexOf(QChar::LineSeparator, start);
    const QString last = end < 0 ? whole.mid(start) : whole.mid(start, end - start) + QChar(0x2026);
    m_layout.setText(whole.left(start) +
                     QFontMetricsF(font).elidedText(last, Qt::ElideRight, width > 0 ? width : kNoWidth));
    breakLines(width, most, true);
}

int TextLines::linesIn(double height, const QFont &font)
{
    return std::max(1, qRound(height / lineHeight(font)));
}

bool TextLines::breakLines(double width, int most, bool isShortened)
{
    int end = 0;
    m_layout.beginLayout();
    for (int row = 0; most <= 0 || row < most; ++row) {
        QTextLine line = m_layout.createLine();
        if (!line.isValid())
            break;
        // A shortened end that is a hair too wide must not lose its last word.
        line.setLineWidth(width > 0 && !(isShortened && row == most - 1) ? width : kNoWidth);
        // The letters stand as in a text document with lines of this height.
        line.setPosition({0, (row + 0.8) * m_dLineHeight - line.ascent()});
        end = line.textStart() + line.textLength();
    }
    m_layout.endLayout();
    return end >= m_layout.text().size();
}

QSizeF TextLines::size() const
{
    double width = 0;
    for (int row = 0; row < count(); ++row)
        width = std::max(width, m_layout.lineAt(row).naturalTextWidth());
    return {std::ceil(width), count() * m_dLineHeight};
}

void TextLines::paint(QPainter &painter, const QRectF &area, Qt::Alignment align) const
{
    double top = area.top();
    const double room = area.height() - count() * m_dLineHeight;
    if (align & Qt::AlignVCenter)
        top += room / 2;
    else if (align & Qt::AlignBottom)
        top += room;
    for (int row = 0; row < count(); ++row) {
        const QTextLine line = m_layout.lineAt(row);
        double left = area.left();
        if (align & Qt::AlignHCenter)
            left += (area.width() - line.naturalTextWidth()) / 2;
        else if (align & Qt::AlignRight)
            left += area.width() - line.naturalTextWidth();
        line.draw(&painter, {left, top});
    }
}

} // namespace plat
