#include "Row.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/VxDataTable.h"

#include <QTemporaryDir>

#include <malloc.h>
#include <sqlite3.h>

// Query results of the device's own database beside the same rows from plain SQLite calls.
namespace {

const char *const g_sql = "SELECT * FROM T";

// 100,000 rows of ten columns: numbers, short texts and longer ones.
class Shop
{
public:
    Shop()
    {
        m_source.setDbFullPath(m_folder.filePath("shop.db"));
        SqliteLib file;
        const bool isDone =
            file.open(m_source.getDbFullPath()) &&
            file.execute(
                "CREATE TABLE T AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < 100000) "
                "SELECT I AS A, I * 7 AS B, 'K' || I AS C, '2024-05-15' AS D, '서울특별시 종로구' AS E, "
                "'a longer text of row ' || I AS F, I % 2 AS G, 'Y' AS H, I * 1000 AS J, '김철수' AS K FROM N");
        if (!isDone)
            qFatal("The database for the measurement cannot be made");
    }
    std::shared_ptr<VxDataTable> table() { return DbHandler(nullptr).openDataTable(g_sql, m_source, RequestInfo()); }
    std::vector<std::string> plain() const
    {
        std::vector<std::string> cells;
        sqlite3 *db = nullptr;
        sqlite3_stmt *statement = nullptr;
        sqlite3_open(m_source.getDbFullPath().toUtf8(), &db);
        sqlite3_prepare_v2(db, g_sql, -1, &statement, nullptr);
        while (sqlite3_step(statement) == SQLITE_ROW)
            for (int i = 0; i < sqlite3_column_count(statement); ++i)
                cells.emplace_back(reinterpret_cast<const char *>(sqlite3_column_text(statement, i)),
                                   size_t(sqlite3_column_bytes(statement, i)));
        sqlite3_finalize(statement);
        sqlite3_close(db);
        return cells;
    }

private:
    QTemporaryDir m_folder;
    DataSourceInfo m_source{"", "", "shop.db", "K", "", DataSourceInfo::Sqlite, 0};
};

double timeRatio()
{
    Shop shop;
    return compare([&] { shop.table(); }, [&] { shop.plain(); });
}

double memoryRatio()
{
    Shop shop;
    const auto used = [] {
        const struct mallinfo2 info = mallinfo2();
        return double(info.uordblks + info.hblkhd);
    };
    const double before = used();
    auto cells = shop.plain();
    cells.shrink_to_fit();
    const double plain = used() - before;
    const auto table = shop.table();
    return (used() - before - plain) / plain;
}

const Row s_rows[] = {
    {"100,000 local rows into a table, against plain SQLite", 1.5, timeRatio, "x"},
    {"The memory that they take, against a vector of texts", 2, memoryRatio, "x"},
};

} // namespace
