#pragma once

#include <QtGlobal>

#include <optional>

class Browse;
class DataSourceInfo;

// Counts in the database how often the posts of a board were opened.
namespace ViewCounter {

// Counts a view of the current row and answers the new count. Nothing: the board counts none, or it failed.
std::optional<qint64> updateReferenceCount(const Browse &board, DataSourceInfo &source);

} // namespace ViewCounter
