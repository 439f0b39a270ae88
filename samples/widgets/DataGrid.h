#pragma once

#include "samples/widgets/Lists.h"

// Describes the editable grid.
namespace sample {

struct DBGridExAttrib : BrowseAttrib
{
    enum GridFlag : unsigned { SearchesAtStart = 1u << 0, ReadOnly = 1u << 1, Saves = 1u << 9, SortArrows = 1u << 14 };
    enum Selects { Cell, Row, Column };
    enum Lines { Horizontal, Vertical, Both, None };

    DBGridExAttrib() { id = 180; }
    // One title over these columns, in the top row of the header.
    void merge(const QString &caption, int first, int last);

    int selects = Cell;
    int lines = Both;
    int fixedColumns = 0;
    int headerRows = 1;
    int rowHeight = 0; // percent more than the text needs
    int lineColor = argb(210, 210, 215);
    int cellColor = argb(255, 255, 255);
    unsigned gridFlags = Saves;

protected:
    void fields(Archive &archive) const override;
};

struct DBGridEx : ListWidget<DBGridExAttrib>
{
    DBGridEx() : ListWidget(179) {}

    // Numbers of statements, as DataBinding::add() answers them
    int searchSql = -1;
    int beforeSaveSql = -1;
    int insertSql = -1;
    int updateSql = -1;
    int deleteSql = -1;

protected:
    void fields(Archive &archive) const override;
};

} // namespace sample
