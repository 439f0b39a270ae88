/*
 * Keeps the cells of a row end to end in one UTF-8 string and finds them by their end positions. A
 * cell begins where the one before it ends, so appending is cheap, while a change in the middle
 * must move all later ends.
 */
#include "foundation/values/VxDataRow.h"

VxDataRow::VxDataRow(const QStringList &cells)
{
    m_ends.reserve(size_t(cells.size()));
    for (const QString &cell : cells)
        add(cell);
}

QString VxDataRow::getAt(int column) const
{
    if (isNull(column))
        return {};
    const size_t from = begin(column);
    return QString::fromUtf8(m_strCells.data() + from, qsizetype(end(column) - from));
}

bool VxDataRow::isNull(int column) const
{
    return column < 0 || column >= getCount() || m_ends[column] & 1;
}

QStringList VxDataRow::toStringList() const
{
    QStringList cells;
    cells.reserve(getCount());
    for (int i = 0; i < getCount(); ++i)
        cells.append(getAt(i));
    return cells;
}

void VxDataRow::reserve(int cells, int bytes)
{
    m_ends.reserve(size_t(cells));
    m_strCells.reserve(size_t(bytes));
}

void VxDataRow::add(const QString &text)
{
    const QByteArray utf8 = text.toUtf8();
    // An empty QByteArray still has an address, so a null text must be passed on as nullptr to
    // stay distinct from "".
    add(text.isNull() ? nullptr : utf8.constData(), utf8.size());
}

void VxDataRow::add(const char *utf8, qsizetype size)
{
    if (utf8)
        m_strCells.append(utf8, size_t(size));
    // Adding "ab" and then a missing value gives 4 and 5: both end at byte 2, and the low bit
    // marks the second.
    m_ends.push_back(m_strCells.size() << 1 | size_t(!utf8));
}

void VxDataRow::setAt(int column, const QString &text)
{
    if (column < 0 || column >= getCount())
        return;
    const QByteArray utf8 = text.toUtf8();
    const size_t from = begin(column);
    const size_t oldSize = end(column) - from;
    m_strCells.replace(from, oldSize, utf8.constData(), size_t(utf8.size()));
    m_ends[column] = (from + size_t(utf8.size())) << 1 | size_t(text.isNull());
    // The difference is doubled, so the low bits survive. For a shorter text it wraps around, and
    // the unsigned addition wraps back to the right end.
    for (size_t i = size_t(column) + 1; i < m_ends.size(); ++i)
        m_ends[i] += (size_t(utf8.size()) - oldSize) << 1;
}

void VxDataRow::insertAt(int column, const QString &text)
{
    if (column < 0 || column > getCount())
        return;
    // The new cell starts with no length, at the end of its predecessor; setAt() then fills it and
    // moves the later ends.
    m_ends.insert(m_ends.begin() + column, begin(column) << 1);
    setAt(column, text);
}
