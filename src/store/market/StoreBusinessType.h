#pragma once

#include <QStringList>

// The trades that a new member can name, by their codes.
class StoreBusinessType
{
public:
    static constexpr int getBusinessTypeDefault() { return 2; } // the first code
    static QStringList labels();                                // from the first code on
};
