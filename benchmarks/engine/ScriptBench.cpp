#include "Row.h"

#include "engine/document/CScriptDoc.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/writer/Script.h"

#include <QJSEngine>

#include <lua.hpp>

// The script machine beside other interpreters, which do the same work in turn with it: both meet the same load.
namespace {

using Work = std::function<QString()>; // answers the result of the script's function "run"

Work ours(const QString &text)
{
    const sample::Script script{text};
    sample::Archive bytes(QMap<QString, int>{});
    script.write(bytes, script.tables());
    CArchiveX archive(bytes.file());
    archive.serializeVersionMap();
    const auto document = std::make_shared<CScriptDoc>();
    document->serializeScript(archive);
    document->initScript();
    return [document] {
        VariantX value;
        document->callFunction("run", {}, value);
        return value.toStringX();
    };
}

Work javaScript(const QString &text)
{
    qputenv("QV4_FORCE_INTERPRETER", "1"); // without its just-in-time compiler
    const auto engine = std::make_shared<QJSEngine>();
    engine->evaluate(text);
    return [engine] { return engine->globalObject().property("run").call().toString(); };
}

Work lua(const QString &text)
{
    const std::shared_ptr<lua_State> state(luaL_newstate(), lua_close);
    luaL_openlibs(state.get());
    if (luaL_dostring(state.get(), text.toUtf8().constData()))
        qFatal("%s", lua_tostring(state.get(), -1));
    return [state] {
        lua_getglobal(state.get(), "run");
        lua_call(state.get(), 0, 1);
        const QString result = lua_tostring(state.get(), -1);
        lua_pop(state.get(), 1);
        return result;
    };
}

double compareResults(const Work &own, const Work &other)
{
    if (own() != other())
        qFatal("The results differ: %s and %s", qPrintable(own()), qPrintable(other()));
    return compare(own, other);
}

// Both languages read `loops`, `calls` and `texts`.
const char *const loops = "function run() { var sum = 0; var i = 0; while (i < 2000000) {"
                          "if (i % 3 == 0) { sum = sum + i % 7; } else { sum = sum - 1; } i = i + 1; } return sum; }";
const char *const calls = "function fib(n) { if (n < 2) { return n; } return fib(n - 1) + fib(n - 2); }"
                          "function run() { return fib(26); }";
const char *const texts = "function run() { var s = \"\"; var n = 0; var i = 0; while (i < 100000) {"
                          "s = s + i + \",\"; var row = \"row \" + i % 100 + \":\";"
                          "if (row == \"row 7:\") { n = n + row.length; } i = i + 1; } return s.length + n; }";

double loopsAndJavaScript()
{
    return compareResults(ours(loops), javaScript(loops));
}

double loopsAndLua()
{
    return compareResults(ours(loops), lua("function run() local sum = 0; local i = 0; while i < 2000000 do "
                                           "if i % 3 == 0 then sum = sum + i % 7 else sum = sum - 1 end i = i + 1 end "
                                           "return sum end"));
}

double callsAndJavaScript()
{
    return compareResults(ours(calls), javaScript(calls));
}

double callsAndLua()
{
    return compareResults(ours(calls),
                          lua("function fib(n) if n < 2 then return n end return fib(n - 1) + fib(n - 2) end "
                              "function run() return fib(26) end"));
}

double textsAndJavaScript()
{
    return compareResults(ours(texts), javaScript(texts));
}

double textsAndLua()
{
    // Lua joins long texts like this: appending to one would take it ever longer.
    return compareResults(ours(texts), lua("function run() local t = {}; local n = 0; local i = 0; while i < 100000 do "
                                           "t[#t + 1] = i .. ','; local row = 'row ' .. i % 100 .. ':' "
                                           "if row == 'row 7:' then n = n + #row end i = i + 1 end "
                                           "return #table.concat(t) + n end"));
}

// Which numbers are prime
const char *const arrays = "function run() { var a; var i = 0; while (i < 200000) { a.2(1); i = i + 1; }"
                           "var n = 0; i = 2; while (i < 200000) { if (a.at(i) == 1) { n = n + 1; var j = i + i;"
                           "while (j < 200000) { a.at(j) = 0; j = j + i; } } i = i + 1; } return n; }";

double arraysAndJavaScript()
{
    return compareResults(
        ours(arrays), javaScript("function run() { var a = []; var i = 0; while (i < 200000) { a.push(1); i = i + 1; }"
                                 "var n = 0; i = 2; while (i < 200000) { if (a[i] == 1) { n = n + 1; var j = i + i;"
                                 "while (j < 200000) { a[j] = 0; j = j + i; } } i = i + 1; } return n; }"));
}

double arraysAndLua()
{
    return compareResults(ours(arrays),
                          lua("function run() local a = {}; local i = 0; while i < 200000 do a[i] = 1; i = i + 1 end "
                              "local n = 0; i = 2; while i < 200000 do if a[i] == 1 then n = n + 1; local j = i + i;"
                              "while j < 200000 do a[j] = 0; j = j + i end end i = i + 1 end return n end"));
}

double arrayArguments()
{
    return compareResults(
        ours("function get(a, i) { return a.at(i); }"
             "function run() { var a; var i = 0; while (i < 500) { a.2(i); i = i + 1; }"
             "var n = 0; i = 0; while (i < 20000) { n = n + get(a, i % 500); i = i + 1; } return n; }"),
        javaScript("function get(a, i) { return a[i]; }"
                   "function run() { var a = []; var i = 0; while (i < 500) { a.push(i); i = i + 1; }"
                   "var n = 0; i = 0; while (i < 20000) { n = n + get(a, i % 500); i = i + 1; }"
                   "return n; }"));
}

const Row s_rows[] = {
    {"Script: integer loops, against QJSEngine", 1, loopsAndJavaScript, "x"},
    {"Script: integer loops, against Lua", 2, loopsAndLua, "x"},
    {"Script: calls of functions, against QJSEngine", 1, callsAndJavaScript, "x"},
    {"Script: calls of functions, against Lua", 2, callsAndLua, "x"},
    {"Script: building texts, against QJSEngine", 1, textsAndJavaScript, "x"},
    {"Script: building texts, against Lua", 2, textsAndLua, "x"},
    {"Script: arrays, against QJSEngine", 1, arraysAndJavaScript, "x"},
    {"Script: arrays, against Lua", 2, arraysAndLua, "x"},
    {"Script: arrays as arguments, against QJSEngine", 1, arrayArguments, "x"},
};

} // namespace
