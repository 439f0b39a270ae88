#pragma once

#include <QStringList>

// The jobs that a new member can name, by their codes.
class StoreJob
{
public:
    static constexpr int getJobDefault() { return 52; } // the first code
    static QStringList labels();                        // from the first code on
};
