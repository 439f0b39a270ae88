/*
 * Stores a search widget as a list with one search row for each column added. addRow() grows
 * columns and rows together, and fields() writes the list's part, the captions with their units,
 * then the records in the same row order.
 */
#include "samples/widgets/ListSearch.h"

#include "samples/widgets/Inputs.h"

namespace sample {

SearchAttrib::Row &SearchAttrib::addRow(const std::shared_ptr<BrowseAtom> &column)
{
    // A copy, so that later changes to the caller's column don't reach this one.
    columns.push_back(std::make_shared<BrowseAtom>(*column));
    // The reference handed out lasts only until rows grows again: fill a row before adding the
    // next.
    Row &row = rows.emplaceBack();
    row.record = std::make_shared<InputAttrib>();
    return row;
}

void SearchAttrib::fields(Archive &archive) const
{
    BrowseAttrib::fields(archive);
    // Before version 110 the captions and units are left out, but the records below are still
    // written.
    if (archive.version("__CAttrib") < 110) {
        archive.int32(0); // an array of objects
    } else {
        archive.int32(int(rows.size()));
        for (const Row &row : rows) {
            archive.int32(0).rectangle({}).rectangle({}).text(row.caption).int32(int(row.units.size()));
            for (const Unit &unit : row.units)
                archive.rectangle({}).int32(unit.comparison).int32(unit.connector);
        }
    }
    archive.int32(int(rows.size()));
    for (const Row &row : rows)
        archive.object(row.record);
    archive.boolean(false);
}

} // namespace sample
