/*
 * Writes script files as seeds and runs all the functions it finds early in a damaged one. seeds()
 * joins each source text with a table of the names EDIT and LIST; take() passes the bytes to
 * runAll, which opens a ScriptForm on them, calls its functions and then answers the boxes left
 * open. The replaced operator new turns a shortage of memory into std::bad_alloc, which ends an
 * input without a report. Inputs share one AppSetting and one clock, so emptyApp clears the files
 * before a run and take() moves the clock on after it.
 */
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/script/PhoneScripts.h"
#include "engine/script/ScriptForm.h"
#include "engine/script/machine/FormExe.h"
#include "foundation/io/FileLib.h"
#include "platform/core/Clock.h"
#include "support/Fuzzer.h"

#include <QDir>

#include <sanitizer/allocator_interface.h>

#include <cstdlib>
#include <new>

// Reads damaged scripts and runs all that is left of them. A memory that is full fails like on a small device.
void *operator new(std::size_t size)
{
    constexpr std::size_t Memory = std::size_t(1) << 30;
    // The test looks at what is held before the request, so 900 MB on top of 900 MB still passes,
    // while 1 GiB at once does not.
    void *memory = size < Memory && __sanitizer_get_current_allocated_bytes() < Memory ? std::malloc(size) : nullptr;
    if (!memory)
        throw std::bad_alloc();
    return memory;
}

void operator delete(void *memory) noexcept
{
    std::free(memory);
}

// The compiler may choose this form where it knows the size, so it has to end in the same free.
void operator delete(void *memory, std::size_t) noexcept
{
    std::free(memory);
}

// Takes the place of the weak definition in Fuzzer.cpp, so the quarantine settings given there do
// not hold for this fuzzer.
extern "C" const char *__asan_default_options()
{
    return "alloc_dealloc_mismatch=0"; // the other kinds of new are not ours
}

namespace {

// Neighbouring literals join into one text and only the commas part them: three scripts here.
const char *const scripts[] = {
    "var a = 2; var s = \"x\"; while (a < 9) { a = a * 2; }"
    "function fib(n) { if (n < 2) { return n; } return fib(n - 1) + fib(n - 2); }"
    "on open() { var i = 0; while (i < 5) { i = i + 1; if (i == 2) { continue; } if (i > 3) { break; }"
    "s = s + i + \",\" & fib(i); } }",
    "var list; on EDIT.click() { var i = 0; while (i < 4) { list.2(i * 1.5); i = i + 1; } list.at(1) = \"one\";"
    "list.at(list.count) = list; EDIT.value = list.at(2) / (list.count - 5) % 3; }"
    "function copy(x, y) { x.at(0) = y; y = x; return y; } function run() { list = copy(list, list.at(0)); }",
    "field NAME; var name; on 42() { if (form.9001() == 7 && name != \"\") { \"LIST\"[name].title = NAME.value; }"
    "else if (-name >= 2 ^ 3) { form.9003(name, 1 / 0); } else { name = format(\"{0} of {1}\", name, NAME); } }"
    "var calls = 0; function again(n) { calls = calls + 1; if (calls > 9) { return 0; }"
    "again = n; name = again & form.9002(\"@again\"); return again(n) + again(again); }",
};

// Scripts that call a member of variables or a built-in function with a text, with a number and with an array.
QStringList callingScripts()
{
    QStringList calls;
    // arg() fills in all three places, so member 5 gives "a.5(b, c) & a.5(c) & a.5": two
    // arguments, one and none.
    for (int member = 0; member < 38; ++member)
        calls << QStringLiteral("a.%1(b, c) & a.%1(c) & a.%1").arg(member);
    for (const char *name : {"CalcDate", "CalcTime", "CheckVaildDate", "CheckValidTime", "CreateHashTable",
                             "CreateJsonObject", "CurrentDate", "DateTypeReplace", "Decoding", "Encoding", "Encrypt",
                             "FormatString", "GetASCII", "GetChar", "MakeSQLString", "TimeConvert"})
        calls << QStringLiteral("%1(a, b, c) & %1(c, a, b)").arg(QLatin1String(name));
    QStringList texts;
    for (const QString &call : calls) {
        // runAll passes only numbers, so it is through all() that use() gets an array and a text
        // as its first argument.
        texts << "function use(a, b, c) { return " + call +
                     "; }"
                     "function all(n) { var list; list.2(n); list.2(\"b\"); use(list, 0, 1);"
                     "use(\"20240515\", \"#,##0.0\", 1); use(-1234.5, 2, \"[1,{}]\"); }";
    }
    return texts;
}

// An app without the files of the last script.
std::shared_ptr<AppSetting> emptyApp()
{
    static const auto app = std::make_shared<AppSetting>();
    app->setAppId("Shop");
    FileLib::remove(FileLib::getDocumentsDirectory());
    // mkpath also makes the missing parents, so it works after the removal above.
    QDir().mkpath(AppManager::getAppsPath() + "/Shop/assets/model_archive");
    return app;
}

void runAll(const QByteArray &file)
{
    ScriptForm form(file);
    form.setAppSetting(emptyApp());
    FormExe *script = form.getScriptServer()->getFormExe();
    // Without a script no function is called, but the boxes below are still answered. Symbols from
    // 40 on are left out, which limits the calls for one input.
    for (int i = 4; script && i < 40; ++i) {
        const Symbol *symbol = script->getSymbol(i);
        if (symbol && symbol->getSymbolKind() == SymbolKind::Function)
            form.call(symbol->name(), {3, 2.5});
    }
    // The size is read anew in each round, so a box that a resumed script adds is answered too, up
    // to ten in all.
    for (std::size_t i = 0; i < form.boxes.size() && i < 10; ++i)
        form.boxes[i]->resume(7);
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    QByteArrayList all;
    const auto add = [&all](const sample::Script &script) {
        sample::Archive bytes(QMap<QString, int>{});
        script.write(bytes, script.tables({{"EDIT", 3}, {"LIST", 4}}));
        all << bytes.file();
    };
    for (const char *text : scripts) {
        add({text});
        // Three texts written in two ways give 6 seeds; with 4 phone scripts and 54 calling
        // scripts that makes 64.
        add({text, 4, true});
    }
    for (const char *text : phoneScripts)
        add({text});
    for (const QString &text : callingScripts())
        add({text});
    return all;
}

void Fuzzer::take(const QByteArray &input)
{
    // Other exceptions pass through and stop the fuzzer as a finding.
    try {
        runAll(input);
    } catch (const std::bad_alloc &) { // outside the script
    }
    plat::Clock::step(5); // longer than its messages stay
}
