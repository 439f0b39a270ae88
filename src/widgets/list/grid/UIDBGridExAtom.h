#pragma once

#include "widgets/list/base/ListFrame.h"
#include "widgets/list/report/ColumnLayout.h"

class DBGridEx;
class DBGridExAttrib;
class GridTableViewCell;

namespace plat {
class TextBox;
} // namespace plat

// The view of a grid. Its cells only show; one text box lies over the cell that is being edited.
class UIDBGridExAtom : public ListFrame
{
public:
    explicit UIDBGridExAtom(DBGridEx &grid); // the grid must have its record

    void draw();
    void restart(); // for other rows, or another order: from the top, with no cell or column selected
    void refreshHeaderColumn();
    void repaintRows();
    void endEdit(); // keeps what was typed

    void layout() override;
    int rowCount(plat::Table &) override;
    plat::Cell *cell(plat::Table &rows, int row) override;
    void scrolled(plat::ScrollView &view) override;

private:
    struct Spot // a cell, with its view row
    {
        bool operator==(const Spot &) const = default;

        int row = -1;
        int column = -1;
    };

    void makeHeader();
    void makeHeaderRow(int row);
    QRectF spanFrame(int column, int lastColumn, int headerRow) const;
    void fillCell(GridTableViewCell &cell, int row, bool isFixed);
    QColor backColour(Spot spot, bool isFixed) const;
    void onHeaderTap(QPointF point);
    void onRowTap(plat::Table &rows, QPointF point);
    void onTextTap(Spot spot);
    void beginEdit(Spot spot);
    void editNext(); // the next text, in this row or below
    void onEditingDidEnd();

    DBGridEx &m_grid;
    const DBGridExAttrib &m_attrib;
    ColumnLayout m_columns;
    QFont m_font;
    QFont m_headerFont;
    double m_nHeaderRowHeight = 0;
    std::optional<double> m_headerWidth; // for which the header was made; none: the header is to be made
    Spot m_selectedCell;
    int m_nSelectedColumn = -1;
    Spot m_edited;
    unsigned m_nRestarts = 0; // tells when an event has brought other rows in the middle of a tap
    plat::TextBox *m_pEditor; // belongs to the table
    plat::Calls m_calls;
};
