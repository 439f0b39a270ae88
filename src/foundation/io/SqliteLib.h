#pragma once

#include "foundation/values/VxDataTable.h"

#include <functional>
#include <optional>

struct sqlite3;
struct sqlite3_stmt;

// One SQLite file of the runtime's own, such as the list of installed apps.
class SqliteLib
{
public:
    SqliteLib() = default;
    ~SqliteLib() { close(); }
    SqliteLib(const SqliteLib &) = delete;
    SqliteLib &operator=(const SqliteLib &) = delete;

    [[nodiscard]] bool open(const QString &path); // makes a missing file
    void close();

    // Each ? of the statement takes the next value: values never stand in the text itself.
    bool execute(const QString &sql, const QVariantList &values = {});
    QString openScalar(const QString &sql, const QVariantList &values = {});                 // "" without a value
    std::optional<QStringList> openRow(const QString &sql, const QVariantList &values = {}); // nothing without a row
    std::shared_ptr<VxDataTable> openDataTable(const QString &sql, const QVariantList &values = {});

    // The row at which a statement stands: numbers as decimal text, "" for bytes, the null text for NULL.
    static VxDataTable::Row readRow(sqlite3_stmt *statement);

private:
    // Runs a statement and hands over each row until `onRow` answers false. False when it failed.
    bool run(const QString &sql, const QVariantList &values, const std::function<bool(sqlite3_stmt *)> &onRow);

    sqlite3 *m_db = nullptr;
};
