#include "widgets/list/grid/GridEdits.h"

#include <algorithm>
#include <utility>

QStringList GridEdits::Row::withTyped(QStringList cells) const
{
    for (const auto [column, text] : typed.asKeyValueRange()) {
        if (column >= cells.size())
            cells.resize(column + 1);
        cells[column] = text;
    }
    return cells;
}

const GridEdits::Row *GridEdits::find(int row) const
{
    const auto found = m_rows.find(row);
    return found == m_rows.end() ? nullptr : &found->second;
}

bool GridEdits::hasChanges() const
{
    return std::ranges::any_of(m_rows, [](const auto &row) { return row.second.mark != Unchanged; });
}

GridEdits::Row &GridEdits::open(int row, const std::optional<QStringList> &cells)
{
    const auto [place, isNew] = m_rows.try_emplace(row);
    if (isNew)
        place->second.loaded = cells;
    return place->second;
}

void GridEdits::moveRows(const QList<int> &newPlaces)
{
    for (auto &[row, edit] : std::exchange(m_rows, {})) {
        if (row < newPlaces.size())
            m_rows.emplace(newPlaces[row], std::move(edit));
    }
}
