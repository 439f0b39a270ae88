/*
 * Builds a form with the sales by month and group and offers it. The query sums the moves and
 * sorts them by month, which the subtotals and the hiding of repeated months rely on. Below the
 * list stand two texts for the selected row and a button that refers to the list by name.
 */
#include "samples/stock/Sales.h"

#include "samples/stock/StockLists.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

Form salesForm()
{
    Form form = stockForm("Sales");
    // The row below the list starts 12 under it and is 60 high, which leaves 12 of these 84 at the
    // end.
    const int bottom = visibleHeight(form) - 84;
    ReportBrowse &sales = addReport(form, "SALES", {0, TitleHeight, 480, bottom - TitleHeight});
    // An item counts towards the group named by the first character of its GRP: one in "A01" adds
    // to "A". Moves without a matching item or group drop out of the joins. Grouping by G.CODE
    // keeps groups of the same name apart.
    sales.listSqlIndex = form.data.add(
        "BY_MONTH", "SELECT MONTH, G.NAME AS NAME, SUM(QTY) AS QTY, ROUND(SUM(AMOUNT), 2) AS AMOUNT FROM MOVES M "
                    "JOIN ITEM I ON I.CODE = M.ITEM JOIN GROUPS G ON G.CODE = SUBSTR(I.GRP, 1, 1) "
                    "GROUP BY MONTH, G.CODE ORDER BY MONTH, G.CODE");
    ReportBrowseAttrib &list = sales.attrib;
    list.listFlags = BrowseAttrib::StartsWithForm | BrowseAttrib::LockedHeader; // another order would tear the months
    list.sums = {"Subtotal@MOVES.MONTH", "Total@TOTAL"};
    // The load fields Month and Group feed the texts MONTH and NAME below.
    addColumn(list, "Month", "MOVES.MONTH", 110).flags = BrowseAtom::LoadField | BrowseAtom::HidesRepeated;
    addColumn(list, "Group", "GROUPS.NAME", 130).flags = BrowseAtom::LoadField;
    addColumn(list, "Pieces", "MOVES.QTY", 90, "int").flags = BrowseAtom::Summed;
    BrowseAtom &amount = addColumn(list, "Amount", "MOVES.AMOUNT", 150, "float");
    amount.flags = BrowseAtom::Summed;
    amount.display = "$PERIOD:2"; // for the sums too

    // The texts take the load fields of the selected row.
    addText(form, "MONTH", "", gridCell(0, bottom + 12, 60));
    addText(form, "NAME", "", gridCell(1, bottom + 12, 60));
    constexpr int exportCsv = 9;
    ActionAttrib &button = addButton(form, "Export", "EXPORT", gridCell(2, bottom + 12, 60), exportCsv).attrib;
    button.options = ActionAttrib::Print;
    button.refName = "SALES";
    return form;
}

} // namespace

void offerSales(App &app)
{
    app.offer("Sales", salesForm(), {"press Food", "close"});
}

} // namespace sample
