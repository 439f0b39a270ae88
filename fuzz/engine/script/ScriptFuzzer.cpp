#include "engine/script/FormExe.h"
#include "engine/script/ScriptForm.h"

#include <QDir>
#include <QFile>

#include <sanitizer/allocator_interface.h>

#include <cstdio>
#include <cstdlib>
#include <new>
#include <stdexcept>

#include <sys/resource.h>

extern int scriptStepsLeft; // a damaged script may never end

// Reads damaged scripts and runs all that is left of them. A memory that is full fails like on a small device.
void *operator new(std::size_t size)
{
    constexpr std::size_t Memory = std::size_t(1) << 30;
    void *memory = size < Memory && __sanitizer_get_current_allocated_bytes() < Memory ? std::malloc(size) : nullptr;
    if (!memory)
        throw std::bad_alloc();
    return memory;
}

void operator delete(void *memory) noexcept
{
    std::free(memory);
}

void operator delete(void *memory, std::size_t) noexcept
{
    std::free(memory);
}

extern "C" const char *__asan_default_options()
{
    return "alloc_dealloc_mismatch=0"; // the other kinds of new are not ours
}

namespace {

const char *const seeds[] = {
    "var a = 2; var s = \"x\"; while (a < 9) { a = a * 2; }"
    "function fib(n) { if (n < 2) { return n; } return fib(n - 1) + fib(n - 2); }"
    "on open() { var i = 0; while (i < 5) { i = i + 1; if (i == 2) { continue; } if (i > 3) { break; }"
    "s = s + i + \",\" & fib(i); } }",
    "var list; on EDIT.click() { var i = 0; while (i < 4) { list.2(i * 1.5); i = i + 1; } list.at(1) = \"one\";"
    "list.at(list.count) = list; EDIT.value = list.at(2) / (list.count - 5) % 3; }"
    "function copy(x, y) { x.at(0) = y; y = x; return y; } function run() { list = copy(list, list.at(0)); }",
    "field NAME; var name; on 42() { if (form.9001() == 7 && name != \"\") { \"LIST\"[name].title = NAME.value; }"
    "else if (-name >= 2 ^ 3) { form.9003(name, 1 / 0); } else { name = format(\"{0} of {1}\", name, NAME); } }"
    "function again(n) { again = n; name = again & form.9002(\"@again\"); return again(n) + again(again); }",
};

void writeSeeds(const QDir &folder)
{
    int number = 0;
    for (const char *text : seeds) {
        for (const int version : {4, 10}) {
            const sample::Script script{text, version, version == 4};
            sample::Archive bytes(QMap<QString, int>{});
            script.write(bytes, script.tables({{"EDIT", 3}, {"LIST", 4}}));
            QFile file(folder.filePath(QString::number(number++)));
            if (file.open(QIODevice::WriteOnly))
                file.write(bytes.file());
        }
    }
}

void run(ScriptForm &form, const std::function<void()> &call)
{
    scriptStepsLeft = 20000;
    try {
        call();
    } catch (const std::runtime_error &) { // no steps are left
        ScriptMessageInfo::sharedInstance()->takeAnswer();
    }
    form.members.clear();
}

} // namespace

// An empty folder for inputs gets scripts to begin with.
extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    const rlimit stack{64 << 20, 64 << 20};
    setrlimit(RLIMIT_STACK, &stack);
    for (int i = 1; i < *argc; ++i) {
        const QDir folder((*argv)[i]);
        if ((*argv)[i][0] != '-' && folder.exists() && folder.isEmpty())
            writeSeeds(folder);
    }
    stderr = std::fopen("/dev/null", "w"); // the log; reports go another way
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char *data, std::size_t size)
{
    const QByteArray file(reinterpret_cast<const char *>(data), qsizetype(size));
    scriptStepsLeft = 20000;
    try {
        ScriptForm form(file);
        FormExe *script = form.getScriptServer()->getFormExe();
        for (int i = 4; script && i < 40; ++i) {
            const Symbol *symbol = script->getSymbol(i);
            if (symbol && symbol->getSymbolKind() == SymbolKind::Function)
                run(form, [&] { form.call(symbol->name(), {3, 2.5}); });
        }
        for (std::size_t i = 0; i < form.boxes.size() && i < 10; ++i)
            run(form, [&] { form.boxes[i]->resume(7); });
    } catch (const std::runtime_error &) { // the statements outside functions did not end
    } catch (const std::bad_alloc &) {     // outside the script
    }
    return 0;
}
