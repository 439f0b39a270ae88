#include "engine/script/BuiltIns.h"

namespace {

// Objects, data sources and the reading history.
const BuiltIns s_builtIns{
    {0, "CreateObject", 101},
    {13, "GetDatabase", 114},
    {20, "LoginInfo", 121},
    {60, "CreateHashTable", 161},
    {89, "CreateJsonObject", 801},
    {118, "ModifyServer", 0},
    {220, "CreateVariableServer", 0},
    {223, "BookmartTimeSpan", 574},
    {224, "BookmarkRecentPage", 575},
    {225, "DatabaseChangeModuleKey", 0},
    {307, "ExecuteVariableServer", 0},
};

} // namespace
