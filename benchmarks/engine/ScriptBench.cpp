#include "engine/document/CScriptDoc.h"
#include "engine/script/ScriptServer.h"
#include "foundation/CArchiveX.h"
#include "foundation/CVarArrayX.h"
#include "samples/Script.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QJSEngine>

#include <lua.hpp>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <limits>

// Compares the script machine with other interpreters: each row does the same work in all of them.
namespace {

constexpr int Rounds = 7; // the fastest one counts

double fastest(const std::function<QString()> &run, QString &result)
{
    double best = std::numeric_limits<double>::max();
    for (int i = 0; i < Rounds; ++i) {
        QElapsedTimer timer;
        timer.start();
        result = run();
        best = std::min(best, timer.nsecsElapsed() / 1e6);
    }
    return best;
}

double ours(const QString &text, QString &result)
{
    const sample::Script script{text};
    sample::Archive bytes(QMap<QString, int>{});
    script.write(bytes, script.tables());
    CArchiveX archive(bytes.file());
    archive.serializeVersionMap();
    CScriptDoc document;
    document.serializeScript(archive);
    document.initScript();
    return fastest(
        [&] {
            VariantX value;
            document.callFunction("run", {}, value);
            return value.toStringX();
        },
        result);
}

double qjs(const QString &text, QString &result)
{
    QJSEngine engine;
    engine.evaluate(text);
    QJSValue run = engine.globalObject().property("run");
    return fastest([&] { return run.call().toString(); }, result);
}

double lua(const QString &text, QString &result)
{
    lua_State *state = luaL_newstate();
    luaL_openlibs(state);
    if (luaL_dostring(state, text.toUtf8().constData()))
        qFatal("%s", lua_tostring(state, -1));
    const double time = fastest(
        [&] {
            lua_getglobal(state, "run");
            lua_call(state, 0, 1);
            const QString text = QString::fromUtf8(lua_tostring(state, -1));
            lua_pop(state, 1);
            return text;
        },
        result);
    lua_close(state);
    return time;
}

void compare(const char *row, const char *own, const char *javaScript, const char *luaText)
{
    QString results[3];
    const double times[] = {ours(own, results[0]), qjs(javaScript, results[1]), lua(luaText, results[2])};
    std::printf("%-24s %9.1f ms  QJSEngine %9.1f ms (%.2f)  Lua %9.1f ms (%.2f)%s\n", row, times[0], times[1],
                times[1] / times[0], times[2], times[2] / times[0],
                results[0] == results[1] && results[0] == results[2] ? "" : "  RESULTS DIFFER");
    if (results[0] != results[1] || results[0] != results[2])
        std::printf("    %s | %s | %s\n", qPrintable(results[0].left(60)), qPrintable(results[1].left(60)),
                    qPrintable(results[2].left(60)));
    std::fflush(stdout);
}

void integerLoops()
{
    compare("integer loops",
            "function run() { var sum = 0; var i = 0; while (i < 3000000) {"
            "if (i % 3 == 0) { sum = sum + i % 7; } else { sum = sum - 1; } i = i + 1; } return sum; }",
            "function run() { let sum = 0; let i = 0; while (i < 3000000) {"
            "if (i % 3 == 0) { sum = sum + i % 7; } else { sum = sum - 1; } i = i + 1; } return sum; }",
            "function run() local sum = 0; local i = 0; while i < 3000000 do "
            "if i % 3 == 0 then sum = sum + i % 7 else sum = sum - 1 end i = i + 1 end return sum end");
}

void doubles()
{
    compare("double arithmetic",
            "function run() { var n = 0; var y = 0; while (y < 100) { var x = 0; while (x < 100) {"
            "var a = 0.0; var b = 0.0; var k = 0; while (k < 50) {"
            "var t = a * a - b * b + x / 40 - 2; b = 2.0 * a * b + y / 40 - 1.25; a = t;"
            "if (a * a + b * b > 4) { break; } k = k + 1; } n = n + k; x = x + 1; } y = y + 1; } return n; }",
            "function run() { let n = 0; let y = 0; while (y < 100) { let x = 0; while (x < 100) {"
            "let a = 0.0; let b = 0.0; let k = 0; while (k < 50) {"
            "let t = a * a - b * b + x / 40 - 2; b = 2.0 * a * b + y / 40 - 1.25; a = t;"
            "if (a * a + b * b > 4) { break; } k = k + 1; } n = n + k; x = x + 1; } y = y + 1; } return n; }",
            "function run() local n = 0; local y = 0; while y < 100 do local x = 0; while x < 100 do "
            "local a = 0.0; local b = 0.0; local k = 0; while k < 50 do "
            "local t = a * a - b * b + x / 40 - 2; b = 2.0 * a * b + y / 40 - 1.25; a = t;"
            "if a * a + b * b > 4 then break end k = k + 1 end n = n + k; x = x + 1 end y = y + 1 end return n end");
}

void functionCalls()
{
    compare("calls of functions",
            "function fib(n) { if (n < 2) { return n; } return fib(n - 1) + fib(n - 2); }"
            "function run() { return fib(27); }",
            "function fib(n) { if (n < 2) { return n; } return fib(n - 1) + fib(n - 2); }"
            "function run() { return fib(27); }",
            "function fib(n) if n < 2 then return n end return fib(n - 1) + fib(n - 2) end "
            "function run() return fib(27) end");
}

void stringBuilding()
{
    compare("string building",
            "function run() { var s = \"\"; var i = 0; while (i < 300000) { s = s + i + \",\"; i = i + 1; }"
            "return s.length; }",
            "function run() { let s = \"\"; let i = 0; while (i < 300000) { s = s + i + \",\"; i = i + 1; }"
            "return s.length; }",
            // Appending in a loop takes Lua quadratic time; its manual builds texts like this.
            "function run() local t = {}; local i = 0; while i < 300000 do t[#t + 1] = i .. ','; i = i + 1 end "
            "return #table.concat(t) end");
}

void shortStrings()
{
    compare("short strings",
            "function run() { var n = 0; var i = 0; while (i < 300000) { var s = \"row \" + i % 100 + \":\";"
            "if (s == \"row 7:\") { n = n + s.length; } i = i + 1; } return n; }",
            "function run() { let n = 0; let i = 0; while (i < 300000) { let s = \"row \" + i % 100 + \":\";"
            "if (s == \"row 7:\") { n = n + s.length; } i = i + 1; } return n; }",
            "function run() local n = 0; local i = 0; while i < 300000 do local s = 'row ' .. i % 100 .. ':'"
            "if s == 'row 7:' then n = n + #s end i = i + 1 end return n end");
}

void arrays()
{
    compare("arrays",
            "function run() { var a; var i = 0; while (i < 300000) { a.2(1); i = i + 1; }"
            "var n = 0; i = 2; while (i < 300000) { if (a.at(i) == 1) { n = n + 1; var j = i + i;"
            "while (j < 300000) { a.at(j) = 0; j = j + i; } } i = i + 1; } return n; }",
            "function run() { let a = []; let i = 0; while (i < 300000) { a.push(1); i = i + 1; }"
            "let n = 0; i = 2; while (i < 300000) { if (a[i] == 1) { n = n + 1; let j = i + i;"
            "while (j < 300000) { a[j] = 0; j = j + i; } } i = i + 1; } return n; }",
            "function run() local a = {}; local i = 0; while i < 300000 do a[i] = 1; i = i + 1 end "
            "local n = 0; i = 2; while i < 300000 do if a[i] == 1 then n = n + 1; local j = i + i;"
            "while j < 300000 do a[j] = 0; j = j + i end end i = i + 1 end return n end");
}

void sorting()
{
    compare("sorting an array",
            "function fill(n) { var a; var x = 1; while (n > 0) { x = x * 16807 % 65537; a.2(x); n = n - 1; } return a; }"
            "function run() { var a = fill(700); var i = 1; while (i < a.count) { var x = a.at(i); var j = i - 1;"
            "while (j >= 0) { if (a.at(j) <= x) { break; } a.at(j + 1) = a.at(j); j = j - 1; }"
            "a.at(j + 1) = x; i = i + 1; } return a.at(350); }",
            "function fill(n) { let a = []; let x = 1; while (n > 0) { x = x * 16807 % 65537; a.push(x); n = n - 1; }"
            "return a; }"
            "function run() { let a = fill(700); let i = 1; while (i < a.length) { let x = a[i]; let j = i - 1;"
            "while (j >= 0) { if (a[j] <= x) { break; } a[j + 1] = a[j]; j = j - 1; }"
            "a[j + 1] = x; i = i + 1; } return a[350]; }",
            "function fill(n) local a = {}; local x = 1; local i = 0; while i < n do x = x * 16807 % 65537;"
            "a[i] = x; i = i + 1 end return a end "
            "function run() local a = fill(700); local i = 1; while i < 700 do local x = a[i]; local j = i - 1;"
            "while j >= 0 do if a[j] <= x then break end a[j + 1] = a[j]; j = j - 1 end "
            "a[j + 1] = x; i = i + 1 end return a[350] end");
}

void arraysAsArguments()
{
    compare("arrays as arguments",
            "function get(a, i) { return a.at(i); }"
            "function run() { var a; var i = 0; while (i < 500) { a.2(i); i = i + 1; }"
            "var n = 0; i = 0; while (i < 20000) { n = n + get(a, i % 500); i = i + 1; } return n; }",
            "function get(a, i) { return a[i]; }"
            "function run() { let a = []; let i = 0; while (i < 500) { a.push(i); i = i + 1; }"
            "let n = 0; i = 0; while (i < 20000) { n = n + get(a, i % 500); i = i + 1; } return n; }",
            "function get(a, i) return a[i] end "
            "function run() local a = {}; local i = 0; while i < 500 do a[i] = i; i = i + 1 end "
            "local n = 0; i = 0; while i < 20000 do n = n + get(a, i % 500); i = i + 1 end return n end");
}

} // namespace

int main(int argc, char **argv)
{
    qputenv("QV4_FORCE_INTERPRETER", "1"); // without its just-in-time compiler
    QCoreApplication application(argc, argv);
    integerLoops();
    doubles();
    functionCalls();
    stringBuilding();
    shortStrings();
    arrays();
    sorting();
    arraysAsArguments();
}
