#include "engine/script/BuiltIns.h"

namespace {

// Files, folders and stored values.
const BuiltIns s_builtIns{
    {1, "Registry", 102},          {11, "Report", 112},           {16, "Global", 117},
    {18, "FileOpen", 119},         {27, "FileIO", 132},           {32, "CreateDirectory", 135},
    {33, "DeleteDirectory", 136},  {34, "MoveToDirectory", 137},  {35, "RenameDirectory", 138},
    {36, "IsExistDirectory", 139}, {37, "IsExistDirectory", 140}, {38, "CopyDirectory", 141},
    {42, "ExcelImport", 548},      {46, "openServerFile", 0},     {47, "UploadFile", 148},
    {49, "CopyDirectory", 150},    {50, "deleteFile", 151},       {51, "MoveToDirectory", 152},
    {52, "RenameDirectory", 153},  {53, "FileImport", 154},       {81, "WebCookieIO", 793},
    {103, "CommonRegistry", 0},    {227, "SharePreferences", 0},
};

} // namespace
