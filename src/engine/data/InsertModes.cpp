/*
 * Copies the insert mode of every table when it is made, and writes the copies back on request,
 * for one table or all.
 */
#include "engine/data/InsertModes.h"

#include "engine/data/DBMaster.h"

InsertModes::InsertModes(DBMaster &master) : m_master(master)
{
    for (int table = 0; table < master.getSize(); ++table)
        m_modes.append(master.getInsertMode(table));
}

void InsertModes::restore() const
{
    for (int table = 0; table < m_modes.size(); ++table)
        restore(table);
}

void InsertModes::restore(int table) const
{
    m_master.setInsertMode(m_modes[table], table);
}
