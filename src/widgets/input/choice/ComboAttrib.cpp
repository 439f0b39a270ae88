#include "widgets/input/choice/ComboAttrib.h"

#include "foundation/archive/CArchiveX.h"

namespace {

constexpr int MostItems = 100000; // the most that a service may ask for

} // namespace

void ComboAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nKind = archive.toInt();
    m_nListSqlIndex = archive.toInt();
    m_bSort = archive.toBoolean();
    m_saDesignedList.serialize(archive);
    m_saMemoryList = m_saDesignedList;
    m_rows.clear();
}

void ComboAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const ComboAttrib *>(source);
    if (!other)
        return;
    m_nKind = other->m_nKind;
    m_nListSqlIndex = other->m_nListSqlIndex;
    m_bSort = other->m_bSort;
    m_saDesignedList = other->m_saDesignedList;
    m_saMemoryList = other->m_saMemoryList;
    m_rows.clear();
}

void ComboAttrib::insertMemory(const QString &item, int row)
{
    if (row < -1 || row >= MostItems)
        return;
    const int size = m_saMemoryList.getSize();
    if (row >= 0 && row < size)
        m_saMemoryList.insertAt(row, item);
    else
        m_saMemoryList.setAtGrow(row < 0 ? size : row, item);
    m_rows.clear();
}

void ComboAttrib::dropInserted()
{
    m_saMemoryList = m_saDesignedList;
    m_rows.clear();
}

ComboAttrib::Rows ComboAttrib::memoryRows() const
{
    Rows rows;
    for (const QString &item : m_saMemoryList.toStringList()) {
        const qsizetype end = item.indexOf(u'$');
        rows << (end < 0 ? QStringList{item, item} : QStringList{item.first(end), item.sliced(end + 1)});
    }
    return rows;
}

const ComboAttrib::Rows *ComboAttrib::rows(const QString &statement) const
{
    const auto found = m_rows.constFind(statement);
    return found == m_rows.cend() ? nullptr : &*found;
}

void ComboAttrib::setRows(Rows rows, const QString &statement)
{
    if (m_bSort) {
        std::stable_sort(rows.begin(), rows.end(), [](const QStringList &first, const QStringList &second) {
            return CStringArray::sortByCaseInsensitiveForcedOrderingForArray(first, second) < 0;
        });
    }
    m_rows[statement] = std::move(rows);
    m_old.remove(statement);
}
