#pragma once

#include <QString>

// The orders in which a list can stand. An index outside the table gives "".
class StoreSortOption
{
public:
    enum Index { Popular, Name, Newest, Score, Count };

    static QString getSortOptionString(int index); // in the device's language
    static QString getSortOptionField(int index);
    static QString getSortOptionOrder(int index);
};
