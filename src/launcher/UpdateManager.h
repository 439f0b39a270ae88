#pragma once

#include <QString>

// Remembers when an app was last checked for an update: once a day is enough.
class UpdateManager
{
public:
    [[nodiscard]] static bool updateAppUpdateCheckDate(const QString &appId); // today
};
