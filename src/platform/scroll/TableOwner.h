#pragma once

#include "platform/scroll/ScrollOwner.h"

namespace plat {

class Cell;
class Table;

class TableOwner : public ScrollOwner
{
public:
    virtual int rowCount(Table &) = 0; // below 0 counts as 0
    virtual double rowHeight(Table &, int row) = 0;
    virtual Cell *cell(Table &, int row) = 0;       // from Table::used(), or a new one, which the table then owns
    virtual void rowTapped(Table &, int /*row*/) {} // only when no view in the cell took the touch
};

} // namespace plat
