/*
 * Reads the record of a row scroll and keeps its counts within limits. setAllRow() limits the
 * lines by the items in each, so setColumns() has to repeat that check when the items change.
 */
#include "widgets/scroll/ScrollAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"

void ScrollAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    // A refused count would otherwise leave the default of 10 rows.
    if (!setAllRow(archive.toInt()))
        m_nAllRow = 0;
    m_nPageRow = archive.toInt();
    m_bUpdateSerialNum = archive.toBoolean();
    if (archive.getVersion("__CAttrib") >= 112)
        setOptions(archive.toInt());
    // Relies on m_bSelectedRowBG, so the options have to be read before.
    if (archive.getVersion("__ScrollAttrib") == -1 && !m_bSelectedRowBG)
        setBackColor(Color(0));
    setVanish(false);
}

bool ScrollAttrib::setAllRow(qint64 count)
{
    // With 3 items in a line up to 333,333 lines pass, which keeps the product of both within
    // MaxRows.
    if (count < 0 || count > MaxRows / qMax(m_nAllColumn, 1)) {
        VxLog::error(QStringLiteral("%1: a scroll cannot have %2 rows").arg(getProperVar()).arg(count));
        return false;
    }
    m_nAllRow = int(count);
    return true;
}

void ScrollAttrib::setColumns(int all, int page)
{
    if (all < 0 || all > MaxColumns) {
        VxLog::error(QStringLiteral("%1: a scroll cannot have %2 items in a line").arg(getProperVar()).arg(all));
        all = 0;
    }
    m_nAllColumn = all;
    m_nPageColumn = qBound(0, page, MaxColumns);
    if (!setAllRow(m_nAllRow))
        m_nAllRow = 0;
}

void ScrollAttrib::setOptions(int word)
{
    // The first two bits forbid and the others allow: 0 lets rows be added and removed, 5 forbids
    // adding and sets m_bSelectedRowBG.
    const auto isSet = [word](int bit) { return (word >> bit & 1) != 0; };
    m_bAddRow = !isSet(0);
    m_bRemoveRow = !isSet(1);
    m_bSelectedRowBG = isSet(2);
    m_bVertScroll = isSet(3);
    m_bHorzScroll = isSet(4);
    m_bExpandScroll = isSet(5);
    m_bVisibelScrollBar = isSet(6);
    m_bWrappanel = isSet(7);
}
