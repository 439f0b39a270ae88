#include "engine/data/database/LocalTransaction.h"

#include "foundation/io/VxLog.h"

#include <sqlite3.h>

#include <tuple>
#include <utility>

namespace {

LocalTransaction *g_current = nullptr;

bool run(const LocalTransaction::File &file, const char *sql)
{
    return sqlite3_exec(file.get(), sql, nullptr, nullptr, nullptr) == SQLITE_OK;
}

// Some failures, such as a full disk, end the transaction and undo all that ran in it.
bool isOpen(const LocalTransaction::File &file)
{
    return !sqlite3_get_autocommit(file.get());
}

} // namespace

LocalTransaction::LocalTransaction()
{
    if (!g_current)
        g_current = this;
}

LocalTransaction::~LocalTransaction()
{
    std::ignore = commit();
}

bool LocalTransaction::commit()
{
    if (g_current == this)
        g_current = nullptr;
    bool isDone = true;
    for (const auto &[path, file] : std::exchange(m_files, {})) {
        if (isOpen(file) && run(file, "COMMIT"))
            continue;
        VxLog::error(QStringLiteral("A save is lost: SQLite error %1").arg(sqlite3_extended_errcode(file.get())));
        run(file, "ROLLBACK");
        isDone = false;
    }
    return isDone;
}

void LocalTransaction::rollBack()
{
    if (g_current == this)
        g_current = nullptr;
    for (const auto &[path, file] : std::exchange(m_files, {}))
        run(file, "ROLLBACK");
}

LocalTransaction *LocalTransaction::current()
{
    return g_current;
}

LocalTransaction::File LocalTransaction::file(const QString &path) const
{
    const auto found = m_files.find(path);
    return found != m_files.end() && isOpen(found->second) ? found->second : nullptr;
}

bool LocalTransaction::add(const QString &path, const File &file)
{
    return run(file, "BEGIN IMMEDIATE") && m_files.emplace(path, file).second;
}
