#pragma once

#include <QList>
#include <QString>

#include <algorithm>
#include <memory>

class Attrib;
class BrowseAtom;

// One comparison of a search row, and what ties it to the next one.
struct SearchUnit
{
    enum Operator { NoOperator, Equal, Greater, NotSmaller, Smaller, NotGreater, Exclusion, Inclusion };
    enum Connector { NoConnector, From, And, Or };

    int nFlagValue = NoOperator;
    int nExpandValue = NoConnector;
    QString strValue = "";
};

// What a user asks of one column.
struct SearchRow
{
    bool isValidSearchRow() const
    {
        return std::ranges::any_of(aryUnit, [](const SearchUnit &unit) { return !unit.strValue.isEmpty(); });
    }

    QString strLabel;
    QList<SearchUnit> aryUnit;          // at least one
    std::shared_ptr<BrowseAtom> column; // null: the row takes no part in the search
    std::shared_ptr<Attrib> pAttrib;    // tells how the values are picked; may be null
};
