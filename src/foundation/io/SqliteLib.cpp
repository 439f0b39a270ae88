#include "foundation/io/SqliteLib.h"

#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"

#include <sqlite3.h>

namespace {

void bind(sqlite3_stmt *statement, int place, const QVariant &value)
{
    const QByteArray text = value.toString().toUtf8();
    switch (value.typeId()) {
    case QMetaType::UnknownType:
        sqlite3_bind_null(statement, place);
        break;
    case QMetaType::Bool:
    case QMetaType::Int:
    case QMetaType::LongLong:
        sqlite3_bind_int64(statement, place, value.toLongLong());
        break;
    case QMetaType::Double:
        sqlite3_bind_double(statement, place, value.toDouble());
        break;
    default:
        sqlite3_bind_text(statement, place, text.constData(), int(text.size()), SQLITE_TRANSIENT);
        break;
    }
}

} // namespace

bool SqliteLib::open(const QString &path)
{
    close();
    if (sqlite3_open(path.toUtf8().constData(), &m_db) == SQLITE_OK)
        return true;
    close();
    VxLog::error("db open failed");
    return false;
}

void SqliteLib::close()
{
    sqlite3_close_v2(std::exchange(m_db, nullptr));
}

bool SqliteLib::execute(const QString &sql, const QVariantList &values)
{
    return run(sql, values, [](sqlite3_stmt *) { return true; });
}

QString SqliteLib::openScalar(const QString &sql, const QVariantList &values)
{
    const QStringList row = openRow(sql, values).value_or(QStringList());
    return row.isEmpty() || row[0].isNull() ? QStringLiteral("") : row[0];
}

std::optional<QStringList> SqliteLib::openRow(const QString &sql, const QVariantList &values)
{
    if (!m_db)
        return QStringList();
    std::optional<QStringList> row;
    run(sql, values, [&row](sqlite3_stmt *statement) {
        row = readRow(statement)->toStringList();
        return false;
    });
    return row;
}

std::shared_ptr<VxDataTable> SqliteLib::openDataTable(const QString &sql, const QVariantList &values)
{
    const auto table = std::make_shared<VxDataTable>();
    run(sql, values, [&table](sqlite3_stmt *statement) {
        table->setColumnCount(sqlite3_column_count(statement));
        table->addRow(readRow(statement));
        return true;
    });
    return table;
}

VxDataTable::Row SqliteLib::readRow(sqlite3_stmt *statement)
{
    const auto row = std::make_shared<VxDataRow>();
    const int count = sqlite3_column_count(statement);
    row->reserve(count, 0);
    for (int i = 0; i < count; ++i) {
        switch (sqlite3_column_type(statement, i)) {
        case SQLITE_NULL:
            row->add(nullptr, 0);
            break;
        case SQLITE_FLOAT:
            row->add(Kiss::doubleToString(sqlite3_column_double(statement, i)));
            break;
        case SQLITE_BLOB:
            VxLog::debug("unknown field type - blob");
            row->add("", 0);
            break;
        default: {
            const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(statement, i));
            row->add(text ? text : "", sqlite3_column_bytes(statement, i));
            break;
        }
        }
    }
    return row;
}

bool SqliteLib::run(const QString &sql, const QVariantList &values, const std::function<bool(sqlite3_stmt *)> &onRow)
{
    const QByteArray text = sql.toUtf8();
    sqlite3_stmt *statement = nullptr;
    if (!m_db || sqlite3_prepare_v2(m_db, text.constData(), int(text.size()), &statement, nullptr) != SQLITE_OK)
        return false;
    for (int i = 0; i < values.size(); ++i)
        bind(statement, i + 1, values[i]);
    int answer = sqlite3_step(statement);
    while (answer == SQLITE_ROW && onRow(statement))
        answer = sqlite3_step(statement);
    sqlite3_finalize(statement);
    return answer == SQLITE_ROW || answer == SQLITE_DONE;
}
