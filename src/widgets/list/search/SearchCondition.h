#pragma once

#include "widgets/list/search/SearchRow.h"

#include <vector>

class DataSourceInfo;

// The SQL for what a user has entered into a search or a filter. The values stand in it sealed.
namespace SearchCondition {

enum Match { Equal, Contains, EndsWith }; // of a filter

QString getCondition(const std::vector<SearchRow> &rows, const DataSourceInfo *source); // "": nothing is asked
// The clause of a row for the user to read: with the row's caption for the field, and not sealed. "": nothing is asked.
QString shownClause(const SearchRow &row);
QString filter(const BrowseAtom &column, Match match, const QString &value, const DataSourceInfo *source);

} // namespace SearchCondition
