/*
 * Every function here passes its own qualified name to notBuilt() and touches neither its
 * arguments nor any member. Those with a result then return a value-initialized one: false, a null
 * text, no row or a null table.
 */
#include "foundation/SqliteLib.h"

#include "platform/NotBuilt.h"

bool SqliteLib::open(const QString &)
{
    notBuilt("SqliteLib::open");
    return {};
}

void SqliteLib::close()
{
    notBuilt("SqliteLib::close");
}

bool SqliteLib::execute(const QString &, const QVariantList &)
{
    notBuilt("SqliteLib::execute");
    return {};
}

QString SqliteLib::openScalar(const QString &, const QVariantList &)
{
    notBuilt("SqliteLib::openScalar");
    return {};
}

// The braces give an optional without a value, which is not the same as a row with no columns.
std::optional<QStringList> SqliteLib::openRow(const QString &, const QVariantList &)
{
    notBuilt("SqliteLib::openRow");
    return {};
}

std::shared_ptr<VxDataTable> SqliteLib::openDataTable(const QString &, const QVariantList &)
{
    notBuilt("SqliteLib::openDataTable");
    return {};
}

bool SqliteLib::run(const QString &, const QVariantList &, const std::function<bool(sqlite3_stmt *)> &)
{
    notBuilt("SqliteLib::run");
    return {};
}
