#include "engine/script/builtins/BuiltIns.h"

#include <unordered_map>

namespace {

// Made at first use, since files with built-ins add their rows in any order while the program starts.
std::unordered_map<int, BuiltIn> &allBuiltIns()
{
    static std::unordered_map<int, BuiltIn> all;
    return all;
}

} // namespace

BuiltIns::BuiltIns(std::initializer_list<BuiltIn> rows)
{
    for (const BuiltIn &row : rows) {
        Q_ASSERT_X(row.call, row.name, "a built-in needs a function");
        const bool isNew = allBuiltIns().emplace(row.id, row).second;
        Q_ASSERT_X(isNew, row.name, "another built-in function has this number");
    }
}

const BuiltIn *BuiltIns::find(int id)
{
    const auto found = allBuiltIns().find(id);
    return found == allBuiltIns().end() ? nullptr : &found->second;
}
