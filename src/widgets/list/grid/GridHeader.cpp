#include "widgets/list/grid/GridHeader.h"

#include "foundation/values/Kiss.h"

namespace {

// "MergedCell@T:Price_SM_:T_SP_:3,0$?F:_SM_:F_SP_:-1,-1$?" holds an entry for each of two header rows.
constexpr QLatin1StringView Entries("MergedCell@");
constexpr QLatin1StringView EntryEnd("$?");
constexpr QLatin1StringView Merged("T:");
constexpr QLatin1StringView StartFlag("_SM_:");
constexpr QLatin1StringView Position("_SP_:");

} // namespace

GridHeader::GridHeader(const BrowseColumns &columns, int rowCount) : m_rows(rowCount, std::vector<Cell>(columns.size()))
{
    for (int column = 0; column < int(columns.size()); ++column)
        setInfoOfMergedCells(columns[column]->strUserType(), column);
}

QList<GridHeader::Title> GridHeader::titles(int row, const BrowseColumns &columns) const
{
    QList<Title> titles;
    const std::vector<Cell> &cells = m_rows[row];
    qsizetype area = -1; // the title of the area that has begun
    for (int i = 0; i < int(std::min(cells.size(), columns.size())); ++i) {
        const Cell &cell = cells[i];
        if (cell.isMerged && !cell.startsMerge) {
            if (area >= 0 && cells[titles[area].column].mergeColumn == i)
                titles[area].lastColumn = i;
            continue;
        }
        if (cell.isMerged)
            area = titles.size();
        const bool showsLabel = row == rowCount() - 1 && !cell.hasNewCaption;
        titles.append({i, i, showsLabel ? columns[i]->label() : cell.caption,
                       cell.alignment.value_or(columns[i]->alignment()), cell.isMerged});
    }
    return titles;
}

void GridHeader::setHeaderValue(const QString &text, int row, int column)
{
    if (Cell *cell = text.isNull() ? nullptr : getHeaderCellData(row, column)) {
        cell->caption = text;
        cell->hasNewCaption = true;
    }
}

void GridHeader::setHeaderHorizontalAlign(int row, int column, Qt::Alignment alignment)
{
    if (row == -1 && column == -1)
        return;
    for (int r = 0; r < rowCount(); ++r) {
        for (int c = 0; c < int(m_rows[r].size()); ++c) {
            if ((row == -1 || row == r) && (column == -1 || column == c))
                m_rows[r][c].alignment = alignment;
        }
    }
}

void GridHeader::showLabel(int column)
{
    if (Cell *cell = getHeaderCellData(rowCount() - 1, column))
        cell->hasNewCaption = false;
}

void GridHeader::resetLabels()
{
    for (std::vector<Cell> &cells : m_rows) {
        for (Cell &cell : cells) {
            cell.hasNewCaption = false;
            cell.alignment.reset();
        }
    }
}

void GridHeader::setInfoOfMergedCells(const QString &userType, int column)
{
    const QStringList entries = userType.section(Entries, 1).split(EntryEnd);
    for (int row = 0; row < rowCount() && row < entries.size(); ++row) {
        const QString &entry = entries[row];
        Cell &cell = m_rows[row][column];
        cell.isMerged = entry.startsWith(Merged);
        cell.mergeColumn = -1;
        if (!entry.contains(StartFlag))
            continue;
        const QString tail = entry.section(StartFlag, 1);
        cell.caption = entry.section(StartFlag, 0, 0).mid(Merged.size());
        cell.startsMerge = tail.startsWith(u'T');
        cell.mergeColumn = Kiss::toInt32(tail.section(Position, 1).section(u',', 0, 0));
    }
}

GridHeader::Cell *GridHeader::getHeaderCellData(int row, int column)
{
    if (row < 0 || row >= rowCount())
        return nullptr;
    std::vector<Cell> &cells = m_rows[row];
    const auto at = [&cells](int index) { return index >= 0 && index < int(cells.size()) ? &cells[index] : nullptr; };
    int end = 0;
    for (int i = 0; i <= column && at(i); ++i) {
        if (cells[i].isMerged && cells[i].startsMerge)
            end = cells[i].mergeColumn;
        else if (cells[i].isMerged && end >= column)
            return at(cells[i].mergeColumn);
    }
    return at(column);
}
