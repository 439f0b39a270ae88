#pragma once

#include <QString>

// The categories of the first generation of screens. An index outside the table gives "".
class StoreCategory
{
public:
    static int count();
    static QString getCategoryField() { return QStringLiteral("ITEM_GROUP"); }
    static QString getCategoryString(int index);
    static QString getCategoryValue(int index);
};
