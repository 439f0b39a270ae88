#include "widgets/scroll/extension/ExtensionScroll.h"

#include "engine/document/page/OrderAtom.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"

ExtensionScrollAttrib *ExtensionScroll::record() const
{
    return getAttrib<ExtensionScrollAttrib>();
}

ExtensionScroll::Arrangement ExtensionScroll::arrangement() const
{
    const ExtensionScrollAttrib *attrib = record();
    if (!attrib)
        return Table;
    return attrib->Wrappanel()      ? WrapPanel
           : attrib->HorzScroll()   ? Strip
           : attrib->ExpandScroll() ? GrowingTable
                                    : Table;
}

// The template

// Unlike other lists, this one keeps the order in which the file names the widgets.
void ExtensionScroll::entWineBindatom(bool force)
{
    if ((!force && !getBindedAtom().isEmpty()) || !getOrderAtom())
        return;
    Scrollable::entWineBindatom(true);
    QList<CAtom *> bound = getBindedAtom().atoms();
    std::ranges::stable_sort(bound, {},
                             [this](const CAtom *atom) { return std::ranges::find(m_aOrder, atom->getOrder()); });
    dropBindAtom();
    for (CAtom *atom : bound)
        addBindAtom(atom);
}

int ExtensionScroll::findColumn(const QString &properVar) const
{
    return properVar == getProperVar() ? -1 : m_columns.columnOf(properVar) - 1;
}

CAtom *ExtensionScroll::getAtomAtRowIndex(int row, int slot, int column)
{
    const int slotCount = getCurrentColumn();
    if (!isTable())
        return widgetOfCell(row, column + 1);
    return row >= 0 && slot >= 0 && slot < slotCount ? widgetOfCell(row - row % slotCount + slot, column + 1) : nullptr;
}

int ExtensionScroll::getCurrentColumn() const
{
    return record() ? record()->CurrentColumn() : 0;
}

bool ExtensionScroll::isReadOnly() const
{
    return record() && record()->readOnly();
}

// How many items show

int ExtensionScroll::lineCount() const
{
    if (!isTable())
        return tileCount();
    return getCurrentColumn() == 0 ? 0 : qMax(getLastRowIndex(), 0);
}

// A read-only table leaves the rest of the line free in which its built rows end.
bool ExtensionScroll::isBlank(int row) const
{
    return isTable() && isReadOnly() && row >= m_nBuiltContent &&
           row < getCellRowCount(m_nBuiltContent) * getCurrentColumn();
}

void ExtensionScroll::reloadAfter(Cause cause)
{
    m_cause = cause;
    Scrollable::reloadData();
}

int ExtensionScroll::getCellRowCount(int items) const
{
    const int slotCount = getCurrentColumn();
    return slotCount == 0 ? 0 : (items + slotCount - 1) / slotCount;
}

// Despite its name: the number of lines of a table.
int ExtensionScroll::getLastRowIndex() const
{
    if (arrangement() == GrowingTable)
        return (m_rows.size() - 1) / qMax(getCurrentColumn(), 1) + 1;
    const bool isDeleteRow = m_cause == Cause::DeletedRow;
    const int builtLines = getCellRowCount(m_nBuiltContent);
    const int allLines = getCellRowCount(m_rows.size() - (isDeleteRow && m_rows.size() > m_nBuiltContent ? 1 : 0));
    if (m_sources & Record)
        return isReadOnly() ? builtLines : allLines;
    if (m_nBuiltContent < 1 && !m_bIsCellProperty)
        return isReadOnly() ? m_nEffectiveRow : allLines;
    if (m_cause == Cause::TotalRowCount)
        return allLines;
    return isReadOnly() || (!isDeleteRow && builtLines >= record()->orgAllRow()) ? builtLines : allLines;
}

int ExtensionScroll::tileCount() const
{
    const bool isStrip = arrangement() == Strip;
    int count = m_rows.size();
    if (isStrip && !isReadOnly())
        return count;
    for (; count > 0; --count) {
        const ScrollRow &last = *m_rows.at(count - 1);
        const bool hasMark = last.shown.letter == RowFlag::Deleted; // as the first new row after a deletion
        const bool isUnused = last.values.isEmpty() && (hasMark || last.shown.letter == RowFlag::New);
        if (!isUnused && !(isStrip && hasMark))
            break;
    }
    return count;
}

void ExtensionScroll::removeEmptyRowFromLastIndex()
{
    const int kept = m_cause == Cause::AddedRow ? m_nBuiltContent : 0; // the added row is still empty
    if (m_rows.size() <= kept || (m_sources & Service) || !m_rows.at(m_rows.size() - 1)->isUnused())
        return;
    endEdit();
    m_rows.dropUnusedRows(kept);
    m_nBuiltContent = qMin(m_nBuiltContent, m_rows.size());
}
