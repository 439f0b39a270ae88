#pragma once

#include <QString>

namespace plat {

// What the app asked of the world outside: a line "kind text" for each call in calls.txt of the device folder.
class CallLog
{
public:
    static void add(const QString &kind, const QString &text = {}); // without a device folder nothing is written
};

} // namespace plat
