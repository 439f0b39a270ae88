#pragma once

#include "widgets/list/base/BrowseAttrib.h"

// The cells of a grid's header, one for each header row and column: their captions, and how they merge side by side.
class GridHeader
{
public:
    struct Cell
    {
        QString caption;
        bool isMerged = false;
        bool startsMerge = false;
        int mergeColumn = 0; // in the first cell of an area its last column, in the others its first
        // From a script
        bool hasNewCaption = false;
        std::optional<Qt::Alignment> alignment;
    };
    struct Title // a cell that is drawn
    {
        int column;
        int lastColumn;
        QString text;
        Qt::Alignment alignment;
        bool isMerged;
    };

    GridHeader() = default;
    GridHeader(const BrowseColumns &columns, int rowCount);

    int rowCount() const { return int(m_rows.size()); }
    QList<Title> titles(int row, const BrowseColumns &columns) const; // the last row has the columns' labels

    void setHeaderValue(const QString &text, int row, int column); // in a merged area the first cell counts
    void setHeaderHorizontalAlign(int row, int column, Qt::Alignment alignment); // row or column may be -1: all
    void showLabel(int column); // in the last row, in place of a caption from a script
    void resetLabels();         // the alignments and the last row are those of the columns again

private:
    void setInfoOfMergedCells(const QString &userType, int column);
    Cell *getHeaderCellData(int row, int column); // nullptr: none

    std::vector<std::vector<Cell>> m_rows;
};
