#include "engine/data/database/LocalDbService.h"

#include "engine/data/DataNotice.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/LocalTransaction.h"
#include "engine/data/sql/SqlPieces.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"

#include <sqlite3.h>

#include <algorithm>

namespace {

constexpr int kLongestWait = 600000; // milliseconds for a file that another program writes

using Connection = LocalTransaction::File;
enum class For { Reading, Writing };

// An app's SQL reaches no other file. VACUUM attaches a nameless one; a name that is worked out arrives as null.
// Nor does it change what holds for all databases of the program.
int keepInside(void *, int action, const char *name, const char *, const char *, const char *)
{
    static const QByteArrayList common{"hard_heap_limit", "soft_heap_limit", "temp_store_directory"};
    const bool isOutside = action == SQLITE_ATTACH && (!name || (*name && qstrcmp(name, ":memory:") != 0));
    const bool isCommon = action == SQLITE_PRAGMA && common.contains(QByteArray(name).toLower());
    return isOutside || isCommon ? SQLITE_DENY : SQLITE_OK;
}

// The usual files, but no journal that names others: such a journal may have come with the database, and SQLite deletes
// whatever it names. No transaction of ours writes one.
const char *ownFiles()
{
    static sqlite3_vfs files = [] {
        sqlite3_vfs usual = *sqlite3_vfs_find(nullptr);
        usual.zName = "own files";
        usual.xOpen = [](sqlite3_vfs *, const char *name, sqlite3_file *file, int flags, int *given) {
            file->pMethods = nullptr; // there is nothing to close
            sqlite3_vfs *all = sqlite3_vfs_find(nullptr);
            return flags & SQLITE_OPEN_SUPER_JOURNAL ? SQLITE_CANTOPEN : all->xOpen(all, name, file, flags, given);
        };
        return usual;
    }();
    static const int isKnown = sqlite3_vfs_register(&files, 0);
    Q_UNUSED(isKnown);
    return files.zName;
}

Connection openFile(const DataSourceInfo &source, For use)
{
    const QString path = source.getDbFullPath();
    LocalTransaction *transaction = LocalTransaction::current();
    if (path.isEmpty())
        return nullptr;
    if (transaction && transaction->holds(path))
        return transaction->file(path);
    sqlite3 *db = nullptr;
    const int answer = sqlite3_open_v2(path.toUtf8().constData(), &db, SQLITE_OPEN_READWRITE, ownFiles());
    Connection file(db, sqlite3_close_v2);
    if (answer != SQLITE_OK) {
        VxLog::error("Could not open database");
        return nullptr;
    }
    sqlite3_busy_timeout(db, kLongestWait);
    // Else a power cut can bring back the journal of a save that was done, and the save is undone.
    sqlite3_exec(db, "PRAGMA synchronous = EXTRA", nullptr, nullptr, nullptr);
    sqlite3_set_authorizer(db, keepInside, nullptr);
    for (const int arguments : {1, 2}) // removes the function by which SQL names addresses of code to call
        sqlite3_create_function(db, "fts3_tokenizer", arguments, SQLITE_UTF8, nullptr, nullptr, nullptr, nullptr);
    return use == For::Reading || !transaction || transaction->add(path, file) ? file : nullptr;
}

// Whether the file itself is at fault, and not the statement.
bool isDamaged(sqlite3 *db)
{
    const int answer = db ? sqlite3_errcode(db) : SQLITE_OK;
    return answer == SQLITE_CORRUPT || answer == SQLITE_NOTADB || answer == SQLITE_IOERR;
}

// One statement on the file of a data source.
class Statement
{
public:
    Statement(const QString &sql, const DataSourceInfo &source, For use = For::Reading)
        : Statement(sql, openFile(source, use))
    {}
    Statement(const QString &sql, Connection file) : m_db(std::move(file))
    {
        if (!m_db)
            return;
        m_nChangesBefore = sqlite3_total_changes(m_db.get());
        if (sql.contains(QChar())) { // SQLite would run what stands in front of it, perhaps without its condition
            VxLog::error("A statement holds a null character");
            return;
        }
        const QByteArray text = sql.toUtf8();
        const char *rest = nullptr;
        if (sqlite3_prepare_v2(m_db.get(), text.constData(), int(text.size()), &m_statement, &rest) != SQLITE_OK)
            fail();
        else
            m_bAlone = isEmpty(rest);
    }
    ~Statement() { sqlite3_finalize(m_statement); }
    Q_DISABLE_COPY(Statement)

    sqlite3_stmt *handle() const { return m_statement; }
    int width() const { return sqlite3_column_count(m_statement); }

    bool next() // the first row, then the one after it
    {
        const bool hasRow = step();
        if (!hasRow && !m_bDone && isDamaged(m_db.get()))
            tellNotRead("Data not read"); // the file is damaged
        return hasRow;
    }
    bool isDone() const { return m_bDone; } // no row is left, and nothing went wrong

    // Also through the triggers of a view.
    bool hasChangedRows() const { return sqlite3_total_changes(m_db.get()) != m_nChangesBefore; }

    bool run()
    {
        if (!m_bAlone) { // what follows would never run, and yet count as saved
            VxLog::error("One statement at a time");
            return false;
        }
        while (step()) {}
        return m_bDone;
    }

private:
    bool step()
    {
        const int answer = m_statement ? sqlite3_step(m_statement) : SQLITE_ERROR;
        m_bDone = answer == SQLITE_DONE;
        if (answer != SQLITE_ROW && !m_bDone)
            fail();
        return answer == SQLITE_ROW;
    }

    // Whether only blanks, semicolons and remarks are left.
    bool isEmpty(const char *rest) const
    {
        while (*rest) {
            sqlite3_stmt *second = nullptr;
            const char *begin = rest;
            const int answer = sqlite3_prepare_v2(m_db.get(), begin, -1, &second, &rest);
            sqlite3_finalize(second);
            if (answer != SQLITE_OK || second)
                return false;
            if (rest == begin)
                break;
        }
        return true;
    }

    void fail()
    {
        if (m_db)
            VxLog::error(QStringLiteral("SQLite: error %1").arg(sqlite3_extended_errcode(m_db.get())));
    }

    Connection m_db;
    int m_nChangesBefore = 0;
    sqlite3_stmt *m_statement = nullptr;
    bool m_bAlone = true;
    bool m_bDone = false;
};

// The row as texts; a missing value is "" here.
VxDataTable::Row readRow(const Statement &statement, bool isExact = false)
{
    VxDataTable::Row row = SqliteLib::readRow(statement.handle());
    for (int i = 0; i < row->getCount(); ++i) {
        if (row->isNull(i))
            row->setAt(i, "");
        else if (isExact && sqlite3_column_type(statement.handle(), i) == SQLITE_FLOAT)
            row->setAt(i, Kiss::allDigits(sqlite3_column_double(statement.handle(), i)));
    }
    return row;
}

// The type of a column is that of its first value. Null: the statement failed.
std::shared_ptr<VxDataTable> readTable(const QString &sql, const DataSourceInfo &source, bool hasTypes, bool isExact)
{
    auto table = std::make_shared<VxDataTable>();
    Statement statement(sql, source);
    std::vector<VxDataTable::Row> rows;
    QStringList types;
    QList<int> untyped; // columns without a value so far
    while (statement.next()) {
        if (rows.empty()) {
            QStringList names;
            for (int i = 0; i < statement.width(); ++i) {
                names.append(QString::fromUtf8(sqlite3_column_name(statement.handle(), i)).toLower());
                types.append("char");
                untyped.append(i);
            }
            table->setColumnCount(statement.width());
            table->setColumnNameList(names);
        }
        untyped.removeIf([&](int column) {
            const int type = sqlite3_column_type(statement.handle(), column);
            if (type == SQLITE_INTEGER || type == SQLITE_FLOAT)
                types[column] = "double";
            return type != SQLITE_NULL;
        });
        rows.push_back(readRow(statement, isExact));
    }
    if (!statement.isDone())
        return nullptr; // half a result is none
    if (hasTypes)
        table->setColumnTypeList(types);
    table->setRowList(std::move(rows));
    return table;
}

QString write(const QString &sql, const Connection &file, const DataSourceInfo &source, const RequestInfo &info)
{
    QString statement = sql;
    if (info.dupulicateField)
        statement = MarkedKey(*info.dupulicateField, source).unmarked(sql);
    else if (sql.trimmed().startsWith(QLatin1String("INSERT"), Qt::CaseInsensitive)) // no other statement has markers
        statement.remove(QLatin1String("[<")).remove(QLatin1String(">]"));
    Statement change(statement, file);
    if (!change.run())
        return DbService::Failed;
    return info.needsRow && !change.hasChangedRows() ? DbService::NoRow : QLatin1StringView("1");
}

} // namespace

QStringList LocalDbService::executeAll(const QStringList &statements, const DataSourceInfo &source)
{
    QStringList answers;
    const Connection file = openFile(source, For::Writing);
    const auto isOpen = [&file] { return file && !sqlite3_get_autocommit(file.get()); };
    const bool isJoined = isOpen(); // a transaction that others end
    while (answers.size() < statements.size() && (isJoined ? isOpen() : Statement("BEGIN IMMEDIATE", file).run())) {
        // Some failures, such as a full disk, end the transaction and undo all that ran in it.
        const qsizetype first = answers.size();
        while (answers.size() < statements.size() && isOpen())
            answers.append(write(statements.at(answers.size()), file, source, m_requestInfo));
        if (!isOpen() || (!isJoined && !Statement("COMMIT", file).run()))
            std::fill(answers.begin() + first, answers.end(), QString(Failed));
    }
    answers.resize(statements.size(), Failed);
    return answers;
}

// The last row that has a value counts.
QString LocalDbService::openScalar(const QString &sql, DataSourceInfo &source)
{
    QString value = "";
    Statement statement(sql, source);
    while (statement.next())
        if (sqlite3_column_type(statement.handle(), 0) != SQLITE_NULL)
            value = readRow(statement)->getAt(0);
    return value;
}

std::optional<QStringList> LocalDbService::openRow(const QString &sql, DataSourceInfo &source)
{
    Statement statement(sql, source);
    if (statement.next())
        return readRow(statement)->toStringList();
    return statement.isDone() ? std::optional(QStringList()) : std::nullopt;
}

std::shared_ptr<VxDataTable> LocalDbService::openDataTable(const QString &sql, DataSourceInfo &source)
{
    return readTable(sql, source, true, m_requestInfo.isExact);
}

std::shared_ptr<VxDataTable> LocalDbService::openCursor(const QString &sql, DataSourceInfo &source)
{
    return readTable(sql, source, false, m_requestInfo.isExact);
}

QByteArray LocalDbService::openBlob(const QString &sql, DataSourceInfo &source)
{
    Statement statement(sql, source);
    if (!statement.next() || sqlite3_column_type(statement.handle(), 0) == SQLITE_NULL)
        return {};
    const auto *bytes = static_cast<const char *>(sqlite3_column_blob(statement.handle(), 0));
    return QByteArray(bytes ? bytes : "", sqlite3_column_bytes(statement.handle(), 0));
}

bool LocalDbService::execute(const QString &sql, DataSourceInfo &source)
{
    return Statement(sql, source, For::Writing).run();
}

QString LocalDbService::executeKey(const QString &sql, DataSourceInfo &source)
{
    return write(sql, openFile(source, For::Writing), source, m_requestInfo);
}

bool LocalDbService::executeBlob(const QByteArray &bytes, const QString &, const QString &, int,
                                 const QString &tableName, const QString &fieldName, const QString &whereClause,
                                 DataSourceInfo &source)
{
    Statement statement(QStringLiteral("UPDATE %1 SET %2=? WHERE %3").arg(tableName, fieldName, whereClause), source,
                        For::Writing);
    sqlite3_bind_blob64(statement.handle(), 1, bytes.constData(), sqlite3_uint64(bytes.size()), SQLITE_STATIC);
    return statement.run() && (!m_requestInfo.needsRow || statement.hasChangedRows());
}

std::shared_ptr<VxDataTable> LocalDbService::dbBlockSearch(const QString &sql, DataSourceInfo &source,
                                                           const QString &eventName, int)
{
    return eventName == QLatin1String("NextCursor") ? nullptr : openCursor(sql, source);
}
