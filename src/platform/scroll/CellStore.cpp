#include "platform/scroll/CellStore.h"

#include <algorithm>

namespace plat {

CellStore::~CellStore()
{
    takeBackLent();
}

Cell *CellStore::shown(int row) const
{
    const auto found = m_shown.find(row);
    return found != m_shown.end() && isHere(found->second) ? found->second.data() : nullptr;
}

QList<int> CellStore::rows() const
{
    QList<int> rows;
    for (const auto &[row, cell] : m_shown)
        if (isHere(cell))
            rows << row;
    return rows;
}

void CellStore::free(int row)
{
    if (Cell *cell = shown(row))
        m_free.emplace_back(cell);
    m_shown.erase(row);
}

void CellStore::freeOutside(int first, int last)
{
    for (const int row : rows())
        if (row < first || row > last)
            free(row);
}

Cell *CellStore::fetch(int row, const std::function<Cell *()> &ask)
{
    m_nAsked = row;
    Cell *cell = ask();
    m_nAsked = -1;
    if (cell) {
        forget(cell); // an owner may also keep its cells by itself
        cell->row = row;
        if (!isHere(cell))
            m_place.insert(cell, 0); // below all that the owner has added
        m_shown[row] = cell;
    }
    takeBackLent();
    return cell;
}

void CellStore::tidy()
{
    for (const QPointer<Cell> &cell : std::exchange(m_free, {})) {
        if (!isHere(cell))
            continue; // somebody else has removed it
        if (cell->kind.isEmpty()) {
            cell->remove();
        } else {
            cell->detach();
            m_stored.emplace_back(cell);
        }
    }
}

Cell *CellStore::used(const QString &kind)
{
    if (kind.isEmpty())
        return nullptr;
    // Best is the cell that showed this row before.
    const auto fits = [&](const Cell *cell) { return cell->kind == kind; };
    const auto fitsBest = [&](const Cell *cell) { return fits(cell) && cell->row == m_nAsked; };
    const auto find = [&](auto &cells, const auto &isMeant) {
        return std::find_if(cells.begin(), cells.end(), [&](const auto &cell) { return cell && isMeant(&*cell); });
    };
    std::erase_if(m_free, [&](const QPointer<Cell> &cell) { return !isHere(cell); });
    auto stored = find(m_stored, fitsBest);
    auto free = find(m_free, fitsBest);
    if (stored == m_stored.end() && free == m_free.end()) {
        stored = find(m_stored, fits);
        free = find(m_free, fits);
    }
    Cell *cell = nullptr;
    if (free != m_free.end()) {
        cell = *free;
        m_free.erase(free);
    } else if (stored != m_stored.end()) {
        cell = stored->release();
        m_stored.erase(stored);
    }
    if (cell)
        m_lent.emplace_back(cell);
    return cell;
}

void CellStore::rowAdded(int row)
{
    shift(row, 1);
}

Cell *CellStore::rowRemoved(int row)
{
    Cell *removed = shown(row);
    m_shown.erase(row);
    shift(row, -1);
    return removed;
}

// The rows from `first` on get new numbers.
void CellStore::shift(int first, int by)
{
    std::map<int, QPointer<Cell>> moved;
    for (const auto &[before, cell] : m_shown) {
        const int now = before < first ? before : before + by;
        moved[now] = cell;
        if (cell)
            cell->row = now;
    }
    m_shown.swap(moved);
}

// Takes back the cells that used() has given out and the owner has not returned.
void CellStore::takeBackLent()
{
    for (const QPointer<Cell> &cell : std::exchange(m_lent, {})) {
        if (isHere(cell))
            m_free.push_back(cell);
        else if (cell && !cell->parentView())
            m_stored.emplace_back(cell);
    }
}

void CellStore::forget(const Cell *cell)
{
    const auto isMeant = [&](const QPointer<Cell> &other) { return other == cell; };
    std::erase_if(m_free, isMeant);
    std::erase_if(m_lent, isMeant);
    std::erase_if(m_shown, [&](const auto &entry) { return isMeant(entry.second); });
    for (auto &stored : m_stored)
        if (stored.get() == cell)
            stored.release();
    std::erase(m_stored, nullptr);
}

} // namespace plat
