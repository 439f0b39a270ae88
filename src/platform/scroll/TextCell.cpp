/*
 * Lays out and paints a row in which picture, text and arrow share the width from left to right.
 * The setters store a value and ask for a new layout, in which layout() places picture and text.
 * The arrow is not a view, so paint() draws it, and layout() just keeps its room free. The touch
 * methods switch the grey and pass the touch on to View.
 */
#include "platform/scroll/TextCell.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"

#include <QPainter>

#include <algorithm>

namespace plat {

namespace {

constexpr double kEdge = 16;   // free at both ends
constexpr double kGap = 12;    // between the picture, the text and the arrow
constexpr double kIndent = 10; // of each level
constexpr QSizeF kArrow(7, 12);

// A new picture may need another place.
class Icon : public ImageView
{
public:
    explicit Icon(TextCell &cell) : m_cell(cell) { setMode(Fit); }
    void refresh(const QRectF &) override { m_cell.relayout(); }

private:
    TextCell &m_cell;
};

} // namespace

TextCell::TextCell(const QString &kind) : Cell(kind), icon(content->add<Icon>(*this)), label(content->add<Label>()) {}

void TextCell::setIndent(int levels)
{
    m_nIndent = std::max(0, levels);
    relayout();
}

void TextCell::setArrow(bool on)
{
    m_bArrow = on;
    relayout();
    // The arrow is painted, so a new layout alone would not show or remove it.
    redraw();
}

void TextCell::layout()
{
    Cell::layout();
    const double height = content->bounds().height();
    double left = kEdge + m_nIndent * kIndent;
    QSizeF size = icon->picture().image.deviceIndependentSize();
    const double highest = std::max(0.0, height - 8);
    // Shrinks a high picture in proportion, with 4 free above and below: in a row of 44, one of 72
    // x 72 becomes 36 x 36. Smaller ones keep their size, and a height of 0 never gets to the
    // division.
    if (size.height() > highest)
        size *= highest / size.height();
    icon->setFrame({{left, (height - size.height()) / 2}, size});
    if (!size.isEmpty())
        left += size.width() + kGap;
    const double right = bounds().width() - kEdge - (m_bArrow ? kArrow.width() + kGap : 0);
    label->setFrame({left, 0, std::max(0.0, right - left), height});
}

void TextCell::paint(QPainter &painter)
{
    if (m_bTouched)
        painter.fillRect(bounds(), QColor(209, 209, 214));
    Cell::paint(painter);
    if (!m_bArrow)
        return;
    const QRectF place({bounds().width() - kEdge - kArrow.width(), (bounds().height() - kArrow.height()) / 2}, kArrow);
    painter.setPen(QPen(QColor(196, 196, 199), 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(QPolygonF({place.topLeft(), {place.right(), place.center().y()}, place.bottomLeft()}));
}

void TextCell::touchBegan(const Fingers &fingers)
{
    // The delayed end of the tap before may still be waiting, and would clear the grey of this
    // touch.
    m_calls.cancelAll();
    setTouched(true);
    View::touchBegan(fingers);
}

void TextCell::touchEnded(const Fingers &fingers)
{
    const double shortest = 0.15; // a quick tap shows, too
    m_calls.after(shortest, [this] { setTouched(false); });
    View::touchEnded(fingers);
}

void TextCell::touchCancelled(const Fingers &fingers)
{
    setTouched(false);
    View::touchCancelled(fingers);
}

void TextCell::setTouched(bool on)
{
    m_bTouched = on;
    redraw();
}

} // namespace plat
