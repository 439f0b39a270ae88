#pragma once

#include <QList>

class DBMaster;

// Whether the next save of each table of a form adds a record or changes it, as it was when this was made.
class InsertModes
{
public:
    explicit InsertModes(DBMaster &master);
    void restore() const;
    void restore(int table) const;

private:
    DBMaster &m_master;
    QList<int> m_modes; // by table
};
