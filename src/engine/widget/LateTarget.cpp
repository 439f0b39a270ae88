/*
 * Notes the asking widget's list, variable name and row id while the question is put, and finds
 * the matching widget when the answer arrives.
 */
#include "engine/widget/LateTarget.h"

#include "engine/roles/RowScroll.h"

LateTarget::LateTarget(CAtom &asking)
    : m_asking(&asking),
      m_owner(asking.isScrollBinded() ? asking.getScrollAtom() : &asking),
      m_strName(asking.getProperVar()),
      m_nRowId(asking.isScrollBinded() ? asking.getRowScroll()->idOfRow(asking.rowIndex()) : 0)
{}

CAtom *LateTarget::find() const
{
    if (!m_owner || !m_owner->getDocument() || m_owner->hasClosed())
        return nullptr;
    if (m_asking.get() == m_owner.get())
        return m_owner;
    // The owner differs from the asking widget only if that was bound to a list, so asRowScroll()
    // is expected to succeed here.
    RowScroll &rows = *m_owner->asRowScroll();
    const int row = rows.rowOfId(m_nRowId);
    if (row < 0)
        return nullptr;
    // If row id 7 has moved from row 2 to row 5, the asking widget counts only if it now shows row
    // 5; otherwise the list looks up the name there.
    return m_asking && m_asking->rowIndex() == row ? m_asking.get() : rows.findAtom(m_strName, row);
}
