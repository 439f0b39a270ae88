#pragma once

#include <QString>

class Browse;
class BrowseAtom;
class DataSourceInfo;

// The statements that a board makes from the finished statement of its rows.
namespace BoardQuery {

// The qualified fields by which pages are ordered; "": none.
struct Order
{
    QString primary{};
    QString thread{};
    QString depth{};
};

Order orderOf(const Browse &board);
QString getRecordCountSQL(const QString &sql, const DataSourceInfo &source);
// Pages count from 1. An order or a limit of the statement's own stays. "": this database can't be read in pages.
QString getRecordPageSQL(const QString &sql, const Order &order, int visibleRow, int page,
                         const DataSourceInfo &source);
// The condition for rows whose column holds the text, in which % and _ are wildcards; made for the board's query.
QString searchCondition(const BrowseAtom &column, const QString &text, const DataSourceInfo *source);

// The first value that a statement reads; "-1": it failed.
QString executeQuery(const Browse &board, const QString &sql, DataSourceInfo &source);
[[nodiscard]] bool executeUpdate(const Browse &board, const QString &sql, DataSourceInfo &source);

} // namespace BoardQuery
