/*
 * Places the shown columns from left to right in one pass. A place keeps the column's index in the
 * list, so hidden columns leave gaps in the numbers but not in the layout.
 */
#include "widgets/list/report/ColumnLayout.h"

ColumnLayout::ColumnLayout(const BrowseColumns &columns, const Rules &rules)
{
    double left = rules.indent;
    int line = 0;
    for (int column = 0; column < int(columns.size()); ++column) {
        if (!columns[column]->isShown())
            continue;
        const double width = (*columns[column].*rules.widthOf)();
        // With a width of 300 and an indent of 20, two columns of 150 need 320, so the second
        // starts a new line. The first column never wraps, however wide.
        if (rules.wraps && !m_places.empty() && left + width > rules.width) {
            left = rules.indentsAllLines ? rules.indent : 0;
            ++line;
        }
        const bool isFixed = !rules.wraps && int(m_places.size()) < rules.fixedColumns;
        m_places.push_back({column, line, left, width, isFixed});
        left += width;
        if (isFixed)
            m_nFixedWidth = left;
    }
    m_nContentWidth = rules.wraps ? 0 : left;
}

int ColumnLayout::columnAt(QPointF point, double lineHeight) const
{
    // On a shared edge the left column wins.
    for (const Place &place : m_places) {
        if (place.frame(lineHeight).contains(point))
            return place.column;
    }
    return -1;
}
