/*
 * Runs a program under ptrace and halts it at the entry and exit of its system calls. start()
 * forks the child, which redirects its streams, asks to be traced and becomes the program. run()
 * then drives it from stop to stop: at an entry, changedPath() names the file at stake and the
 * caller decides, while the call has not yet taken effect.
 */
#include "Tracer.h"

#include <QFile>

#include <climits>
#include <csignal>

#include <fcntl.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

QString openFile(pid_t process, quint64 descriptor)
{
    char path[PATH_MAX];
    const QString link = QString("/proc/%1/fd/%2").arg(process).arg(int(descriptor));
    // readlink() adds no zero byte, so its result is the length; a failure, -1, becomes an empty
    // path.
    return QString::fromUtf8(path, qMax<ssize_t>(0, readlink(qPrintable(link), path, sizeof path)));
}

QString textAt(pid_t process, quint64 address)
{
    QByteArray text;
    // Memory comes in whole words: with 8 bytes each, a path of 10 characters takes two. The limit
    // ends the loop if no zero byte turns up.
    while (!text.contains('\0') && text.size() < PATH_MAX) {
        const long word = ptrace(PTRACE_PEEKDATA, process, address + quint64(text.size()), nullptr);
        text.append(reinterpret_cast<const char *>(&word), sizeof word);
    }
    return QString::fromUtf8(text.constData());
}

// The file or folder that a call changes, for a move the new place; "": the call changes nothing.
QString changedPath(pid_t process, const __ptrace_syscall_info &call)
{
    const auto &args = call.entry.args;
    switch (call.entry.nr) {
    case SYS_write:
    case SYS_pwrite64:
    case SYS_sendfile:
    case SYS_ftruncate:
    case SYS_fsync:
    case SYS_fdatasync:
        return openFile(process, args[0]);
    case SYS_openat:
        // Opening without these flags changes nothing yet; a later write is reported by its
        // descriptor.
        return args[2] & (O_CREAT | O_TRUNC) ? textAt(process, args[1]) : QString();
#ifdef SYS_rename // newer processors have only the calls that end in "at"
    case SYS_mkdir:
    case SYS_rmdir:
    case SYS_unlink:
        return textAt(process, args[0]);
    case SYS_rename:
#endif
    case SYS_mkdirat:
    case SYS_unlinkat:
        return textAt(process, args[1]);
    case SYS_linkat:
    case SYS_renameat:
    case SYS_renameat2:
        return textAt(process, args[3]);
    default:
        return {};
    }
}

} // namespace

Tracer::Tracer(const QStringList &command, const QString &input, const QString &output, const QString &log)
    : m_command(command), m_streams{input, output, log}
{}

int Tracer::start() const
{
    QByteArrayList texts;
    std::vector<char *> words;
    // `texts` owns the bytes. Growing it moves the QByteArray objects but not their data, so the
    // pointers stay valid.
    for (const QString &text : m_streams + m_command)
        words.push_back(texts.emplace_back(QFile::encodeName(text)).data());
    words.push_back(nullptr);
    const pid_t process = fork();
    if (process != 0)
        return process;
    for (int stream = 0; stream < 3; ++stream)
        dup2(open(words[size_t(stream)], stream == 0 ? O_RDONLY : O_WRONLY | O_CREAT | O_TRUNC, 0600), stream);
    if (ptrace(PTRACE_TRACEME, 0, nullptr, nullptr) == 0)
        execv(words[3], &words[3]);
    // Reached when tracing or execv() fails. run() then sees an exit in place of the first stop
    // and returns Failed.
    _exit(1);
}

Tracer::End Tracer::run(const std::function<bool(const QString &path)> &mayChange) const
{
    const pid_t process = start();
    int status = 0;
    const auto stops = [&] { return waitpid(process, &status, 0) == process && WIFSTOPPED(status); };
    const auto end = [&](End reason) {
        kill(process, SIGKILL);
        waitpid(process, &status, 0);
        return reason;
    };
    if (process < 0 || !stops())
        return Failed;
    // The first option adds 0x80 to the signal of a system call stop, which tells it from a real
    // SIGTRAP. The second kills the program if the tracer ends.
    ptrace(PTRACE_SETOPTIONS, process, nullptr, PTRACE_O_TRACESYSGOOD | PTRACE_O_EXITKILL);
    bool readsInput = false;
    for (long signal = 0; ptrace(PTRACE_SYSCALL, process, nullptr, signal) == 0 && stops();) {
        signal = WSTOPSIG(status) == (SIGTRAP | 0x80) ? 0 : WSTOPSIG(status); // one of its own is handed on
        if (signal != 0)
            continue;
        __ptrace_syscall_info call{};
        ptrace(PTRACE_GET_SYSCALL_INFO, process, sizeof call, &call);
        if (call.op == PTRACE_SYSCALL_INFO_ENTRY) {
            // Kept for the exit stop, which does not tell the call's number. A result of 0 there
            // means the end of the input.
            readsInput = call.entry.nr == SYS_read && call.entry.args[0] == 0;
            if (const QString path = changedPath(process, call); !path.isEmpty() && !mayChange(path))
                return end(Killed);
        } else if (readsInput && call.exit.rval == 0) {
            return end(InputRead);
        }
    }
    return Failed;
}
