/*
 * Each method passes its qualified name to notBuilt(), and the return in those with a result gives
 * null, zero or an empty list. The layout and touch methods override inherited ones and do not
 * call them.
 */
#include "platform/Table.h"

#include "platform/NotBuilt.h"

namespace plat {

Table::Table(const QRectF &) {}

Table::~Table() {}

void Table::setOwner(TableOwner *)
{
    notBuilt("Table::setOwner");
}

Cell *Table::used(const QString &)
{
    notBuilt("Table::used");
    // Null is also the answer for no cell to use again, so a caller must be ready to make one.
    return {};
}

void Table::reload()
{
    notBuilt("Table::reload");
}

void Table::reloadRow(int)
{
    notBuilt("Table::reloadRow");
}

void Table::rowAdded(int, bool)
{
    notBuilt("Table::rowAdded");
}

void Table::rowRemoved(int, bool)
{
    notBuilt("Table::rowRemoved");
}

int Table::rowCount() const
{
    notBuilt("Table::rowCount");
    return {};
}

Cell *Table::cellAt(int) const
{
    notBuilt("Table::cellAt");
    // Callers must test for null, which also stands for a row off the screen.
    return {};
}

QList<int> Table::visibleRows() const
{
    notBuilt("Table::visibleRows");
    return {};
}

int Table::rowAt(QPointF) const
{
    notBuilt("Table::rowAt");
    return {};
}

void Table::showRow(int, Place, bool)
{
    notBuilt("Table::showRow");
}

void Table::layout()
{
    notBuilt("Table::layout");
}

void Table::touchBegan(const Fingers &)
{
    notBuilt("Table::touchBegan");
}

void Table::touchEnded(const Fingers &)
{
    notBuilt("Table::touchEnded");
}

// Complete only in this file. The destructor has to stay here too, because deleting m_pRows needs
// the full type.
struct Table::Rows
{};

} // namespace plat
