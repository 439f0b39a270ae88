#pragma once

#include <QList>

class RowItem;

namespace plat {
class View;
} // namespace plat

// How a scroll arranges its rows on the screen. Each row is an item; a line holds one or several of them.
// The class that fills this is a view too: the scroll's control.
class RowLayout
{
public:
    virtual ~RowLayout() = default;

    virtual void reload() = 0;                       // counts, measures and binds anew, at the next layout
    virtual RowItem *shownItem(int row) const = 0;   // nullptr: the row is not on the screen
    virtual QList<RowItem *> shownItems() const = 0; // in the order of their rows
    virtual QList<int> visibleLines() const = 0;
    virtual void showRow(int row) = 0; // at the start, without animation

protected:
    static void endEditOutOfSight(const plat::View &cells); // in cells that have been scrolled out of sight
};
