#pragma once

#include "widgets/list/base/ListFrame.h"

#include <QFont>

class BrowseAttrib;
class Tree;

// The view of a tree: the captions, and a row for each node that shows, indented by its level. Captions and values are
// as wide as their texts, and follow each other.
class UITree : public ListFrame
{
public:
    explicit UITree(Tree &tree); // it has a record

    void draw(const QRectF &frame, const QFont &font); // follows the record
    void rebuild();                                    // the columns have changed
    void showFolding(int row, int addedRows);          // below that row; less than 0: they have gone

    int rowCount(plat::Table &) override;
    plat::Cell *cell(plat::Table &rows, int row) override;

private:
    const BrowseAttrib &attrib() const;
    double getWidth() const;
    void makeHeaderColumn();

    Tree &m_tree;
    int m_nPixelSize = 0; // of the rows' font; 0 until it is drawn
};
