/*
 * Arranges entries in a grid of equal cells and reports when the last row comes in sight, so that
 * the owner can supply more. setEntries() keeps the present views if the new list merely continues
 * the old one, and otherwise starts again from the top. layout() then places the views in the
 * order of the entries. Both layout and scrolling end in tellEnd(), which reports once for each
 * length of the list while the last row stays in sight.
 */
#include "widgets/board/GalleryControl.h"

#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "widgets/board/BoardPicture.h"

namespace {

constexpr double CaptionSize = 20;

} // namespace

GalleryControl::GalleryControl(QSize pictureSize) : m_pictureSize(pictureSize), m_pItems(add())
{
    setBackground(Qt::white);
    owner = this;
}

void GalleryControl::setEntries(const QList<Entry> &entries)
{
    if (entries == m_entries)
        return;
    // From [A, B] to [A, B, C] only C is added. For [A] the compared part is shorter than the old
    // list, hence unequal, and everything is rebuilt.
    if (m_entries.isEmpty() || entries.first(qMin(entries.size(), m_entries.size())) != m_entries) {
        for (plat::View *item : std::vector(m_pItems->views()))
            item->remove();
        m_entries.clear();
        m_nTold = 0;
        setOffset({0, 0});
    }
    for (const Entry &entry : entries.sliced(m_entries.size())) // all of them, or the next block
        addItem(entry);
    m_entries = entries;
    relayout();
}

double GalleryControl::contentHeight() const
{
    // Rounds up to full rows: 7 entries in 3 columns give 6 / 3 + 1 = 3 rows.
    return double(qMax<qsizetype>(0, m_entries.size() - 1) / columnCount() + 1) * cellSize().height();
}

void GalleryControl::layout()
{
    const QSizeF content(bounds().width(), contentHeight());
    m_pItems->setFrame({{0, 0}, content});
    setContent(content);
    const int columns = columnCount();
    int index = 0;
    for (plat::View *item : m_pItems->views()) {
        const int row = index / columns;
        const int column = index++ % columns;
        // The 5 is half of what cellSize() adds to the picture, so neighbouring pictures stand 10
        // apart.
        item->setFrame({QPointF(column * cellSize().width() + 5, row * cellSize().height() + 5), m_pictureSize});
    }
    tellEnd();
}

void GalleryControl::tellEnd()
{
    const bool showsEnd = bounds().bottom() > contentHeight() - cellSize().height();
    // The new count is stored before the call, because onLastRow may set more entries and so lead
    // back here. Out of sight it becomes 0, and the row is reported again when it returns.
    const qsizetype told = std::exchange(m_nTold, showsEnd ? m_entries.size() : 0);
    if (showsEnd && told != m_entries.size() && onLastRow)
        onLastRow();
}

int GalleryControl::columnCount() const
{
    // At least one column, even in a view narrower than a cell, as others divide by this number.
    return qMax(1, int(bounds().width() / cellSize().width()));
}

void GalleryControl::addItem(const Entry &entry)
{
    const double width = m_pictureSize.width();
    const double height = m_pictureSize.height();
    const QString text = QString(entry.caption).replace("\r\n", "\n");
    const double textHeight = plat::textSize(text, plat::systemFont(CaptionSize, plat::Bold), {width, 0}).height();
    // A caption taller than the cell starts at its top and leaves the picture no height.
    const double top = qMax(0.0, height - textHeight - 4);

    plat::View *item = m_pItems->add(QRectF(QPointF(), m_pictureSize));
    item->setBorder(1, Qt::gray);
    item->add<BoardPicture>(QRectF(5, 5, qMax(0.0, width - 10), qMax(0.0, top - 10)))->showAddress(entry.address);
    auto *caption = item->add<plat::Label>(QRectF(0, top, width, height - top), text);
    caption->setFont(plat::systemFont(CaptionSize));
    caption->setAlign(Qt::AlignCenter);
    caption->setLines(0);
}
