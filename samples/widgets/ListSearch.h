#pragma once

#include "samples/widgets/Lists.h"

// Describes the search widget.
namespace sample {

struct SearchAttrib : BrowseAttrib
{
    struct Unit
    {
        int comparison = 0; // 1 to 7: = > >= < <= <> LIKE
        int connector = 0;  // 1 from, 2 and, 3 or
    };
    struct Row
    {
        QString caption;
        QList<Unit> units = {Unit()};
        ObjectPtr record; // a date's, a popup's or any other
    };

    SearchAttrib() { id = 82; }
    Row &addRow(const std::shared_ptr<BrowseAtom> &column); // with a copy of that column

    QList<Row> rows;

protected:
    void fields(Archive &archive) const override;
};

using Search = PlainWidget<SearchAttrib, 49>;

} // namespace sample
