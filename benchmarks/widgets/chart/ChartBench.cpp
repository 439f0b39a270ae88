#include "Row.h"

#include "foundation/values/VxDataTable.h"
#include "widgets/chart/scene/CategoryDataSet.h"

#include <sqlite3.h>

// The sums of a chart beside the same sums from SQLite, both over rows that are in memory.
namespace {

void run(sqlite3 *db, const char *sql, sqlite3_callback forRow = nullptr, void *context = nullptr)
{
    if (sqlite3_exec(db, sql, forRow, context, nullptr) != SQLITE_OK)
        qFatal("The database for the measurement fails: %s", sqlite3_errmsg(db));
}

int addRow(void *table, int, char **cells, char **)
{
    static_cast<VxDataTable *>(table)->addRow(QStringList{cells[0], cells[1]});
    return 0;
}

double timeRatio()
{
    sqlite3 *db = nullptr;
    sqlite3_open(":memory:", &db);
    run(db, "CREATE TABLE T AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < 100000) "
            "SELECT 'Region ' || (I * 7 % 1000) AS REGION, I * 13 % 9973 AS AMOUNT FROM N");
    VxDataTable table;
    run(db, "SELECT * FROM T", addRow, &table);
    const ChartItems items{std::make_shared<ChartItemAttrib>(), std::make_shared<ChartItemAttrib>()};
    items[1]->chartCategory = "1";
    items[1]->chartFunction = ChartFunction::Sum;

    const double ratio = compare(
        [&] {
            const CategoryDataSet sums(table, items, {0, 1});
        },
        [&] { run(db, "SELECT REGION, SUM(AMOUNT) FROM T GROUP BY REGION"); });
    sqlite3_close(db);
    return ratio;
}

const Row s_row("A chart sums 100,000 rows in 1,000 categories, against SQLite", 2, timeRatio, "x");

} // namespace
