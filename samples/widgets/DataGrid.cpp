#include "samples/widgets/DataGrid.h"

namespace sample {

void DBGridExAttrib::merge(const QString &caption, int first, int last)
{
    columns[first]->userType = "MergedCell@T:" + caption + QString("_SM_:T_SP_:%1,0$?").arg(last);
    for (int column = first + 1; column <= last; ++column)
        columns[column]->userType = QString("MergedCell@T:_SM_:F_SP_:%1,0$?").arg(first);
}

void DBGridExAttrib::fields(Archive &archive) const
{
    BrowseAttrib::fields(archive);
    const int version = archive.version("__CAttrib");
    const int unused = argb(255, 0, 255);
    archive.int32(0).int32(0); // lists of records and of dates
    if (version <= 102)
        archive.int32(0);      // of items
    archive.int32(0).int32(0); // two for popups
    if (archive.version("__LJDoc") <= 100) {
        archive.text("").text("").text("").int32(0).int32(0).int32(rowHeight).text(""); // condition and sort first
        archive.int32(rowForeColor).int32(rowBackColor).int32(unused).int32(0).int32(0).int32(0);
        archive.int32(lineColor).int32(0).int32(0).int32(0).int32(0);
        return;
    }
    if (version >= 104 && version <= 121)
        archive.text(""); // group by
    if (version <= 121)
        archive.text("").text(""); // condition, sort
    archive.int32(selects).int32(lines).int32(fixedColumns).int32(headerRows).int32(rowHeight);
    archive.int32(unused).int32(rowForeColor).int32(lineColor).int32(cellColor).int32(unused).int32(unused);
    archive.int32(100).font({}).font({}).int32(int(gridFlags)); // the opacity stands first
    if (version >= 113)
        archive.int32(unused).int32(unused).font({}); // of sums
    if (version >= 123)
        archive.int32(0).int32(0).int32(0); // no pictures for rows and header, no items of combos
}

void DBGridEx::fields(Archive &archive) const
{
    ListWidget::fields(archive);
    if (archive.version("__CAtom") >= 102)
        archive.int32(searchSql).int32(beforeSaveSql).int32(insertSql).int32(updateSql).int32(deleteSql);
}

} // namespace sample
