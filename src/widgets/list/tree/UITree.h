#pragma once

#include "widgets/list/base/ListFrame.h"
#include "widgets/list/report/ColumnLayout.h"

#include <QFont>

class BrowseAttrib;
class Tree;

// The view of a tree: the captions, and a row for each node that shows, indented by its level.
class UITree : public ListFrame
{
public:
    explicit UITree(Tree &tree); // the tree has its record

    void draw(const QRectF &frame, const QFont &font); // follows the record
    void rebuild();                                    // the columns have changed
    void showFolding(int row, int addedRows);          // below that row; less than 0: the rows have gone

    int rowCount(plat::Table &) override;
    plat::Cell *cell(plat::Table &rows, int row) override;

private:
    const BrowseAttrib &attrib() const;
    QRectF placeOf(const ColumnLayout::Place &column, double indent) const;
    void makeHeaderColumn();

    Tree &m_tree;
    ColumnLayout m_columns;
    int m_nPixelSize = 0; // of the rows' font; 0 before the first drawing
};
