/*
 * Builds a form with an editable grid of items and offers it. One statement reads the rows and
 * another stores a changed one. The parameters of the second are made from field names, with _New
 * for changed values and without it for the key, and the columns are named after their fields too.
 */
#include "samples/stock/Prices.h"

#include "samples/stock/StockLists.h"
#include "samples/widgets/DataGrid.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

Form pricesForm()
{
    Form form = stockForm("Prices");
    // Above the grid, where the keyboard leaves it free.
    addText(form, "HINT", "Tap a cell to change it.\nUnits: 1 box, 2 pack, 3 crate", {16, TitleHeight + 10, 290, 56},
            14);
    addSaveButton(form, gridCell(2, TitleHeight + 10, 56));

    const int top = TitleHeight + 76;
    auto &prices = form.add<DBGridEx>("PRICES", {0, top, 480, visibleHeight(form) - top});
    // The list and the search share the number of one statement.
    prices.listSqlIndex = prices.searchSql =
        form.data.add("PRICE_LIST", "SELECT CODE, NAME, UNIT, PRICE, STOCK FROM ITEM ORDER BY CODE");
    // CODE stands only in the condition, so saving does not change the key of an item.
    prices.updateSql = form.data.add("SET_PRICE", "UPDATE ITEM SET NAME = @NAME_New, UNIT = @UNIT_New, "
                                                  "PRICE = @PRICE_New, STOCK = @STOCK_New WHERE CODE = @CODE");
    DBGridExAttrib &grid = prices.attrib;
    // Adds to the default flags: a plain assignment would drop Saves.
    grid.gridFlags |= DBGridExAttrib::SearchesAtStart;
    grid.headerRows = 2;
    grid.fixedColumns = 1;
    grid.rowHeight = 70;
    grid.headerFont.style = 1; // bold
    addColumn(grid, "Code", "ITEM.CODE", 64);
    addColumn(grid, "Name", "ITEM.NAME", 226);
    addColumn(grid, "Unit", "ITEM.UNIT", 80).display = "$USER:1=box,2=pack,3=crate";
    addColumn(grid, "Price", "ITEM.PRICE", 110, "float");
    addColumn(grid, "Stock", "ITEM.STOCK", 100, "int");
    for (const auto &column : grid.columns)
        column->columnName = column->field;
    // Columns count from 0, so this title spans Unit and Price. They must exist by now, as merge()
    // reaches them by index, and the title takes the upper of the two header rows.
    grid.merge("Sold as", 2, 3);
    return form;
}

} // namespace

void offerPrices(App &app)
{
    app.offer("Prices", pricesForm(), {"press 5.21", "keys 5", "close"});
}

} // namespace sample
