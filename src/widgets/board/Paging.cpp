/*
 * Does the arithmetic of pages and their groups; each move passes through goToPage(), which keeps
 * a counted page within range.
 */
#include "widgets/board/Paging.h"

#include <algorithm>

int Paging::startPage() const
{
    return groupStart(m_nCurrentPage);
}

int Paging::getVisiblePageCount() const
{
    // With groups of 10 and 23 pages, page 21 shows 3 numbers; uncounted, it is 0.
    return std::max(0, std::min(m_nPageUnit, m_nTotalPage - startPage() + 1));
}

void Paging::setRowCount(int rows, int rowsOnPage)
{
    // 21 rows at 10 a page give 3 pages; no rows still give one.
    m_nTotalPage = rows > 0 && rowsOnPage > 0 ? (rows - 1) / rowsOnPage + 1 : 1;
    m_nCurrentPage = 1;
}

void Paging::goToPage(int page)
{
    if (isCounted())
        m_nCurrentPage = std::clamp(page, 1, m_nTotalPage);
}

void Paging::goPrevGroup()
{
    goToPage(m_nPageUnit > 0 ? m_nCurrentPage - m_nPageUnit : 1);
}

bool Paging::goNextGroup()
{
    if (isCounted() && startPage() == groupStart(m_nTotalPage))
        return false;
    // From page 18 of 23 in tens this goes to 23, not 28.
    goToPage(m_nCurrentPage + std::min(m_nPageUnit, m_nTotalPage - m_nCurrentPage));
    return true;
}

void Paging::goLastGroup()
{
    goToPage(groupStart(m_nTotalPage));
}

int Paging::groupStart(int page) const
{
    // Page 14 in tens: 13 / 10 * 10 + 1 = 11.
    return m_nPageUnit > 0 && page > 0 ? (page - 1) / m_nPageUnit * m_nPageUnit + 1 : 1;
}
