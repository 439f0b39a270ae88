/*
 * Provides a concrete Browse for the list tests: a search opens the list's query and keeps the
 * result as the data table, while fill and rows turn text into rows and back. registerClasses has
 * to run before a form with such a list is read, since its ids are the ones the Description
 * writes.
 */
#pragma once

#include "engine/data/query/ListQuery.h"
#include "foundation/archive/RuntimeClasses.h"
#include "samples/widgets/Lists.h"
#include "widgets/input/InputClasses.h"
#include "widgets/list/ListClasses.h"
#include "widgets/list/base/Browse.h"

// The least that makes a list: it runs its query, and has no view.
class PlainList : public Browse
{
    STORED_CLASS(PlainList, Browse)
public:
    struct Description : sample::ListWidget<sample::BrowseAttrib>
    {
        Description() : ListWidget(2000) { attrib.id = 2001; }
    };

    static void registerClasses()
    {
        registerInputClasses();
        registerListClasses();
        RuntimeClasses::add<PlainList>(2000);
        RuntimeClasses::add<BrowseAttrib>(2001);
    }

    void setRunmode() override { prepareSerialSearch(); }
    bool browseStart(int) override { return browseStartWithWhere("", false); }
    bool browseStartWithWhere(const QString &where, bool) override
    {
        // A query that finds nothing still gives a table, just without rows, so the result is
        // false only when there is no table.
        setDataTable(ListQuery(*this, listSqlIndex()).open(where));
        return dataTable();
    }
    int getTotalCount() const override { return dataRowCount(); }
    void didSelectedRowByScript(int row) override
    {
        // Clearing first keeps a single row selected. The marks are set before reDBIO, so whatever
        // it triggers already finds the new current row.
        marks().clear(RowMarks::Selected);
        marks().set(RowMarks::Selected, row, true);
        marks().setCurrent(row);
        reDBIO(getRowData(row));
    }

    // Rows as one text: "a,1;b,2".
    void fill(const QString &rows)
    {
        // Row -1 with true appends. Empty rows are skipped, so "" adds nothing, but empty cells
        // such as those in "M,,1400" are kept.
        for (const QString &row : rows.split(u';', Qt::SkipEmptyParts))
            setRowData(-1, row.split(u','), true);
    }
    QString rows() const
    {
        QStringList texts;
        for (int row = 0; row < dataRowCount(); ++row)
            texts.append(getRowData(row).join(u','));
        return texts.join(u';');
    }
};
