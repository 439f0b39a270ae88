#pragma once

#include "foundation/graphics/Color.h"

#include <QList>

#include <functional>
#include <map>
#include <optional>
#include <set>

// What the user or a script has marked in a list: selected and checked rows, coloured cells. All rows are data rows.
class RowMarks
{
public:
    enum Kind { Selected, Checked };
    enum Part { Back, Text };

    bool has(Kind kind, int row) const { return m_rows[kind].contains(row); }
    const std::set<int> &rows(Kind kind) const { return m_rows[kind]; }
    void set(Kind kind, int row, bool on);
    void clear(Kind kind);

    int current() const { return m_nCurrent; } // the row that was chosen last, selected or not; -1: none
    void setCurrent(int row) { m_nCurrent = row; }
    // The row that was last checked by itself, if it is still checked; -1: none.
    int lastChecked() const { return m_nLastChecked; }
    bool isHeaderChecked() const { return m_bHeaderChecked; }
    void setAllChecked(int rowCount, bool on); // marks the header, too

    std::optional<Color> colour(int row, int column, Part part) const;
    void setColour(int row, int column, Part part, Color colour) { m_colours[{row, column, part}] = colour; }

    // Marks stay with their rows when the rows change places.
    void moveRows(const std::function<int(int row)> &newPlace); // -1: the row is gone
    void rowInserted(int row);
    void rowsRemoved(const QList<int> &rows); // ascending

private:
    std::set<int> m_rows[2]; // by Kind
    int m_nCurrent = -1;
    int m_nLastChecked = -1;
    bool m_bHeaderChecked = false;
    std::map<std::tuple<int, int, Part>, Color> m_colours; // by row and column
};
