/*
 * Writes what all lists have in common: the columns, the sums, the conditions and the colours. A
 * list is filled through addColumn(), and its fields() then hands the columns to the archive, with
 * BrowseAtom::write() giving the layout of each. The order of the calls is the stored layout, and
 * the version of "__CAttrib" decides which parts are present.
 */
#include "samples/widgets/Lists.h"

#include "samples/widgets/DataGrid.h"
#include "samples/widgets/ListSearch.h"
#include "samples/widgets/ReportList.h"
#include "samples/widgets/TreeList.h"
#include "samples/widgets/UnseenLists.h"

namespace sample {

void BrowseAtom::write(Archive &archive) const
{
    const int version = archive.version("__CAttrib");
    archive.text(label).int32(order).text(userType).text(name).text(display).int32(dbIndex);
    archive.text("").text(table).text(field).text(type); // the owner stands first
    archive.int32(length).int32(decimals).int32(alignment).int32(width).int32(gridWidth).int32(hidden);
    // Up to version 112 the kind is a flag bit: kind 2 sets bit 18. It has to stay below 4, as bit
    // 20 belongs to the column name. From 113 on it is a number of its own.
    const unsigned kindBit = version <= 112 ? 1u << (16 + kind) : 0;
    // Set exactly when the name follows the flags, so a text that is empty but not null is still
    // written.
    const unsigned nameBit = columnName.isNull() ? 0 : 1u << 20;
    archive.int32(int(flags | kindBit | nameBit));
    if (nameBit)
        archive.text(columnName);
    if (version >= 113)
        archive.boolean(true).boolean(false).int32(0).int32(kind).text(""); // visible, fixed sum, type, kind, sum
    if (version >= 125)
        archive.text("").text(""); // number and path of a document
}

BrowseAtom &BrowseAttrib::addColumn(const QString &table, const QString &field, const QString &type)
{
    // The vector holds pointers, so this reference stays good when more columns are added.
    BrowseAtom &column = *columns.emplace_back(std::make_shared<BrowseAtom>());
    // Counted from 0: the third column gets 2.
    column.order = int(columns.size()) - 1;
    column.label = column.name = column.field = field;
    column.table = table;
    column.type = type;
    // Taken over now: set the list's dbIndex before adding columns, since a later change doesn't
    // reach them.
    column.dbIndex = dbIndex;
    return column;
}

void BrowseAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    const int version = archive.version("__CAttrib");
    QVariantList formats;
    for (const BrowseCondition &condition : conditions)
        formats.append(QVariant::fromValue(condition));
    archive.objects(columns).int32(0).int32(0).texts(sums).values(formats); // two lists that nobody uses
    archive.int32(dbIndex).int32(headerBackColor).int32(headerForeColor).int32(0).int32(0); // line gap, header margin
    if (version <= 121)
        archive.text("comment");
    archive.int32(rowForeColor).int32(rowBackColor);
    // Version 121 gets both these texts and the header font at the end.
    if (version <= 121)
        archive.text("").text("").text(""); // sort, group by, condition
    archive.int32(int(listFlags));
    if (version >= 117)
        archive.int32(itemHeight);
    if (version >= 121)
        archive.font(headerFont);
}

WidgetList listWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<DBGridEx>());
    all.push_back(std::make_shared<ReportBrowse>());
    all.push_back(std::make_shared<Schedule>());
    all.push_back(std::make_shared<Search>());
    all.push_back(std::make_shared<StructureGrid>());
    all.push_back(std::make_shared<Tree>());
    return all;
}

} // namespace sample
