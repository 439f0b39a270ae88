#pragma once

// What `getDBInfo()` tells of a database field.
namespace DBInfo {

enum Kind {
    Table = 1,
    Field = 22,
    Value = 25, // as an SQL literal
    Prefix = 26,
};

} // namespace DBInfo
