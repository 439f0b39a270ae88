#include "Row.h"

#include "widgets/board/BoardForm.h"

#include <sqlite3.h>

namespace {

// The posts are sorted by a column without index.
double pageTurnRatio()
{
    constexpr int nextPage = 238;
    BoardForm::registerClasses();
    sample::Form form;
    addBoard(form);
    BoardForm test(std::move(form), {postsSql(100000)});
    sqlite3 *db = nullptr;
    sqlite3_open(test.path().toUtf8(), &db);
    const auto readPlainly = [&] {
        const int start = (test.board->paging().currentPage() - 1) * 10;
        const QString sql = QString("SELECT NO, TITLE, VIEWS FROM T ORDER BY T.NO DESC LIMIT %1, 10").arg(start);
        sqlite3_exec(db, sql.toUtf8(), nullptr, nullptr, nullptr);
    };
    const double ratio = compare([&] { test.call(nextPage); }, readPlainly);
    sqlite3_close(db);
    return ratio;
}

const Row s_rows[] = {
    {"A page turn on a board of 100,000 rows, against plain SQLite", 2, pageTurnRatio, "x"},
};

} // namespace
