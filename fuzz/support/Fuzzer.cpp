#include "support/Fuzzer.h"

#include "RuntimeStart.h"
#include "platform/core/Program.h"
#include "platform/screen/Alert.h"
#include "support/Bench.h"
#include "support/Loopback.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QNetworkProxy>
#include <QtEndian>

#include <sanitizer/allocator_interface.h>

#include <cstdio>
#include <random>
#include <vector>

extern int scriptStepsLeft;
extern "C" std::size_t LLVMFuzzerMutate(char *data, std::size_t size, std::size_t room);

namespace {

bool g_isRepeatable = false;
thread_local bool g_isMainThread = false;

// Leaves out the few largest seeds, each of which takes as long as a hundred others. The fixed rounds have them.
void writeSeeds(const QDir &folder)
{
    constexpr int mostBytes = 30000;
    int number = 0;
    for (const QByteArray &seed : Fuzzer::seeds()) {
        if (seed.size() > mostBytes)
            continue;
        QFile file(folder.filePath(QString::number(number++)));
        if (!file.open(QIODevice::WriteOnly) || file.write(seed) != seed.size())
            qFatal("%s cannot be written", qPrintable(file.fileName()));
    }
}

// A damaged form may ask for any address and any program.
void shutOutTheWorld()
{
    keepToLoopback();
    QNetworkProxy::setApplicationProxy({QNetworkProxy::Socks5Proxy, "127.0.0.1", 1}); // where nobody listens
    qputenv("PATH", "/no-programs");
}

// On a disk nearly each input would wait, since files are saved so that they outlast a power cut.
void keepFilesInMemory()
{
    const QString memory = "/dev/shm";
    if (!qEnvironmentVariableIsSet("TMPDIR") && QFileInfo(memory).isWritable())
        qputenv("TMPDIR", memory.toLatin1());
}

// Memory costs a script some of its steps. Else one that doubles a text again and again would take minutes for them.
void chargeForMemory(const volatile void *, std::size_t size)
{
    if (size >= 1 << 16 && g_isMainThread)
        scriptStepsLeft -= int(qMin<std::size_t>(size >> 12, scriptStepsLeft));
}

// Makes one fault. Most kinds leave the length alone, so that a reader of stored objects finds what follows.
void damage(QByteArray &bytes, std::mt19937 &random)
{
    static const qint32 numbers[] = {0, 1, 2, 7, 100, 32767, 65536, INT_MAX, INT_MIN, -1, -2, -3};
    if (bytes.isEmpty())
        return;
    const qsizetype at = random() % bytes.size();
    const qsizetype length = 1 + random() % 16;
    const qint32 number = qToLittleEndian(numbers[random() % std::size(numbers)]);
    switch (random() % 8) {
    case 0:
        bytes.remove(at, length);
        break;
    case 1:
        bytes.insert(at, bytes.mid(random() % bytes.size(), length));
        break;
    case 2:
    case 3:
    case 4:
        bytes[at] = char(random());
        break;
    default:
        std::memcpy(bytes.data() + at, &number, qMin(length % 2 ? 2 : 4, bytes.size() - at));
    }
}

// The seeds as they are, then round after round with a few faults. Unlike libFuzzer's own inputs these do not depend on
// the way that the program took with those before, which changes with threads, times and addresses.
QByteArray nextRepeatableInput()
{
    static const QByteArrayList seeds = Fuzzer::seeds();
    static unsigned count = 0;
    QByteArray bytes = seeds[count % seeds.size()];
    std::mt19937 random(count);
    for (int faults = count < seeds.size() ? 0 : 1 + random() % 4; faults > 0; --faults)
        damage(bytes, random);
    ++count;
    return bytes;
}

} // namespace

plat::Bench &Fuzzer::bench()
{
    thread_local plat::Bench bench({.scale = 0.25}); // small pictures, which take a tenth of the time
    return bench;
}

void Fuzzer::closeAlerts()
{
    while (plat::shownAlert())
        plat::answer(0);
}

// libFuzzer compares each input with all before it to tell rare paths, which takes longer than to open a form. What the
// caller says comes later, and counts.
static void chooseFasterSchedule(int *argc, char ***argv)
{
    static char option[] = "-entropic=0";
    static std::vector<char *> words(*argv, *argv + *argc);
    words.insert(words.begin() + 1, option);
    words.push_back(nullptr);
    *argc = int(words.size()) - 1;
    *argv = words.data();
}

// Freed memory is kept for a while, to find who still uses it. No input frees as much as usual.
// A fuzzer may have options of its own.
extern "C" [[gnu::weak]] const char *__asan_default_options()
{
    return "quarantine_size_mb=16:thread_local_quarantine_size_kb=64:malloc_context_size=10:max_malloc_fill_size=0";
}

extern "C" const char *__lsan_default_suppressions()
{
    return "leak:libfontconfig\nleak:libQt6WebEngineCore\n";
}

extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    static int count = 1; // the other words are libFuzzer's
    thread_local const plat::Program program(count, *argv, false);
    g_isMainThread = true;
    __sanitizer_install_malloc_and_free_hooks(chargeForMemory, [](const volatile void *) {});
    shutOutTheWorld();
    keepFilesInMemory();
    Fuzzer::bench();
    startRuntime();
    for (int i = 1; i < *argc; ++i) {
        const QString word = QFile::decodeName((*argv)[i]);
        if (word == "--repeatable")
            g_isRepeatable = true;
        else if (const QDir folder(word); folder.exists() && folder.isEmpty())
            writeSeeds(folder);
    }
    chooseFasterSchedule(argc, argv);
    stderr = std::fopen("/dev/null", "w"); // hides the log; reports go another way
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(char *data, std::size_t size, std::size_t room, unsigned seed)
{
    if (!g_isRepeatable && seed % 2)
        return LLVMFuzzerMutate(data, size, room);
    QByteArray bytes(data, qsizetype(size));
    if (g_isRepeatable) {
        bytes = nextRepeatableInput();
    } else {
        std::mt19937 random(seed);
        damage(bytes, random);
    }
    bytes.truncate(qsizetype(room));
    std::copy(bytes.cbegin(), bytes.cend(), data);
    return bytes.size();
}

extern "C" int LLVMFuzzerTestOneInput(const char *data, std::size_t size)
{
    if (size > 0) {
        scriptStepsLeft = 20000;
        Fuzzer::take(QByteArray(data, qsizetype(size)));
        Fuzzer::closeAlerts();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); // else sockets stay open
    }
    return 0;
}
