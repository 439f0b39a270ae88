#pragma once

#include "platform/scroll/Cell.h"

#include <map>

namespace plat {

// The cells of a table or a grid: those that show, and those that wait to serve again.
class CellStore
{
public:
    explicit CellStore(View &place) : m_place(place) {}
    ~CellStore();
    Cell *shown(int row) const; // nullptr: none
    QList<int> rows() const;    // of the cells that show

    // For one layout: cells that are not wanted any more, then new ones for the rows that lack one, then the end.
    void free(int row);
    void freeOutside(int first, int last);
    Cell *fetch(int row, const std::function<Cell *()> &ask);
    void tidy();

    Cell *used(const QString &kind); // for the owner, while it is asked for a cell

    void rowAdded(int row);    // the rows behind it have moved on
    Cell *rowRemoved(int row); // the row's cell, which the caller now looks after

private:
    bool isHere(const Cell *cell) const { return cell && cell->parentView() == &m_place; }
    void shift(int first, int by);
    void takeBackLent();
    void forget(const Cell *cell);

    View &m_place; // holds the cells
    std::map<int, QPointer<Cell>> m_shown;
    std::vector<QPointer<Cell>> m_free; // still in their place
    std::vector<QPointer<Cell>> m_lent; // by used()
    std::vector<std::unique_ptr<Cell>> m_stored;
    int m_nAsked = -1;
};

} // namespace plat
