#pragma once

#include "store/market/StoreSortOption.h"

// The categories and orders of the launcher's store. An index or code outside the table gives "".
class DOZStoreHelper : public StoreSortOption
{
public:
    static QString getCategoryName(int index); // in the device's language
    static QString getCategoryCode(int index);
    static QString getCategoryNameWithGroupCode(const QString &code);
};
