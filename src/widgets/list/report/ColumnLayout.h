#pragma once

#include "widgets/list/base/BrowseAttrib.h"

#include <QRectF>

// Where the shown columns of a list stand, in its header and in each row: side by side, or wrapped onto several lines.
class ColumnLayout
{
public:
    struct Rules
    {
        double width = 0;  // of the list
        double indent = 0; // the room for check boxes
        bool indentsAllLines = true;
        int fixedColumns = 0;
        bool wraps = false; // while columns wrap, none is fixed
        int (BrowseAtom::*widthOf)() const = &BrowseAtom::width;
    };
    struct Place
    {
        QRectF frame(double lineHeight) const { return {left, line * lineHeight, width, lineHeight}; }

        int column;
        int line;
        double left;
        double width;
        bool isFixed;
    };

    ColumnLayout() = default;
    ColumnLayout(const BrowseColumns &columns, const Rules &rules);

    const std::vector<Place> &places() const { return m_places; }
    int lineCount() const { return m_places.empty() ? 1 : m_places.back().line + 1; }
    double contentWidth() const { return m_nContentWidth; } // 0 when wrapped: nothing scrolls sideways
    double fixedWidth() const { return m_nFixedWidth; }
    int columnAt(QPointF point, double lineHeight) const; // -1: none

private:
    std::vector<Place> m_places;
    double m_nContentWidth = 0;
    double m_nFixedWidth = 0;
};
