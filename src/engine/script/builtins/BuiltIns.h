#pragma once

#include "engine/script/ScriptResult.h"

#include <initializer_list>

class CVarArrayX;
class FuncServer;
class VariantX;

// One built-in function of the script language.
struct BuiltIn
{
    using Call = ScriptResult (*)(FuncServer &server, int code, const CVarArrayX &args, VariantX &value);
    using Set = ScriptResult (*)(FuncServer &server, int code, const CVarArrayX &args, const VariantX &value);

    int id;           // the number that compiled scripts use
    const char *name; // for the log
    int code;         // tells apart the numbers that share a function
    int needed;       // arguments, without which the function is not called
    Call call;
    Set set = nullptr; // serves an assignment to the call
};

// The library of built-in functions, by number. A file with built-ins adds its own rows:
//
//     static ScriptResult raw_Abs(FuncServer &server, int code, const CVarArrayX &args, VariantX &value);
//     static const BuiltIns s_builtIns{
//         {26, "Abs", 131, 1, raw_Abs},
//     };
//
// `args` is empty for a call without arguments; otherwise element 0 holds their number.
class BuiltIns
{
public:
    BuiltIns(std::initializer_list<BuiltIn> rows);

    static const BuiltIn *find(int id); // null when no function has the number
    static ScriptResult nothing(FuncServer &, int, const CVarArrayX &, VariantX &) { return ScriptResult::Done; }
};
