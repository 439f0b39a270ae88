/*
 * Builds two forms: the list of items with its search, total and moves, and the form of one item.
 * The widgets find each other by name: the group choice refers to ITEMS.GRP, the item list to
 * MOVES.CODE, and the script to ITEMS and MOVES_LABEL. Renaming a widget or column therefore means
 * changing each text that refers to it.
 */
#include "samples/stock/Items.h"

#include "samples/stock/StockLists.h"
#include "samples/widgets/ListSearch.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

// Stands behind a reference of the form list.column, as in ITEMS.GRP and MOVES.CODE below.
const QString linkedSearch = QStringLiteral("@연결검색");

void addGroupChoice(Form &form)
{
    const QRect rect(110, 92, 350, 48);
    addCaption(form, "GROUP", "Group", rect);
    ComboAttrib &group = form.add<Combo>("GROUP", rect).attrib;
    setBorder(group);
    group.title = "Group";
    group.fromMemory = false;
    // UNION needs the same number of columns on both sides. ORDER BY sorts the joined result, so
    // "All groups" takes its place by name among the others. Groups whose code is not three
    // characters long are left out.
    group.listSqlIndex = form.data.add("LEAVES", "SELECT '' AS CODE, 'All groups' AS NAME UNION "
                                                 "SELECT CODE, NAME FROM GROUPS WHERE LENGTH(CODE) = 3 ORDER BY NAME");
    group.refName = "ITEMS.GRP" + linkedSearch;
}

void addSearchButtons(Form &form, const BrowseAttrib &list)
{
    SearchAttrib &search = form.add<Search>("SEARCH", {110, 154, 170, 44}).attrib;
    search.refName = "ITEMS";
    // Unit, which has a display rule, and Group, which is hidden, get no row in the search.
    for (const auto &column : list.columns) {
        if (!column->hidden && column->display.isEmpty())
            search.addRow(column);
    }
    constexpr int filter = 14;
    addButton(form, "Filter", "FILTER", {320, 154, 140, 44}, filter);
}

void addItemList(Form &form)
{
    ReportBrowse &items = addReport(form, "ITEMS", {0, 212, 480, 364});
    items.listSqlIndex = form.data.addSelect("ITEM", {"CODE", "NAME", "STOCK", "PRICE", "UNIT", "STATE", "GRP"});
    ReportBrowseAttrib &list = items.attrib;
    list.listFlags = BrowseAttrib::StartsWithForm;
    list.fixedColumns = 1;
    list.refName = "MOVES.CODE" + linkedSearch;
    list.formName = "Item";
    list.conditions = {{.condition = "State = 'sold out'", .color = argb(200, 30, 30), .cellColor = 0, .font = {}}};
    addColumn(list, "Code", "ITEM.CODE", 64).flags = BrowseAtom::LoadField;
    addColumn(list, "Name", "ITEM.NAME", 256);
    addColumn(list, "Stock", "ITEM.STOCK", 80, "int");
    addColumn(list, "Price", "ITEM.PRICE", 80, "float");
    addColumn(list, "Unit", "ITEM.UNIT", 80).display = "$USER:1=box,2=pack,3=crate";
    addColumn(list, "State", "ITEM.STATE", 90);
    // Hidden but needed, as the group choice refers to it as ITEMS.GRP.
    addColumn(list, "Group", "ITEM.GRP", 70).hidden = true;
    // Has to follow the columns: the search is filled from those that the list holds at this
    // moment.
    addSearchButtons(form, list);

    // The list ends at 212 + 364 = 576, so this row starts 10 below it. It ends at 630, which
    // leaves 10 above the label of the moves at 640.
    addText(form, "COUNT", "", {10, 586, 170, 44}).attrib.refName = "ITEMS";
    form.add<Square>("TOTAL_LABEL", {230, 586, 90, 44}).attrib.title = "In stock";
    auto &total = form.add<Input>("TOTAL", {320, 586, 140, 44}).attrib;
    total.refName = "STOCK";
    total.type = InputScndAttrib::Int;
    total.comma = total.readOnly = true;
    total.contentAlign = 64; // right
}

void addMoveList(Form &form)
{
    constexpr int top = 680;
    form.add<Square>("MOVES_LABEL", {4, top - 40, 456, 36}).attrib.title = "Tap an item to see its moves";
    ReportBrowse &moves = addReport(form, "MOVES", {0, top, 480, visibleHeight(form) - top});
    moves.listSqlIndex = form.data.addSelect("MOVES", {"DAY", "QTY", "AMOUNT", "ITEM"});
    addColumn(moves.attrib, "Day", "MOVES.DAY", 240);
    addColumn(moves.attrib, "Pieces", "MOVES.QTY", 110, "int");
    addColumn(moves.attrib, "Amount", "MOVES.AMOUNT", 130, "float");
    // The field is called ITEM, but the item list refers to this column as MOVES.CODE, hence the
    // other name below.
    BrowseAtom &item = addColumn(moves.attrib, "Item", "MOVES.ITEM", 64);
    item.name = "CODE"; // as in the list that it follows
    item.hidden = true;
}

Form itemsForm()
{
    Form form = stockForm("Items");
    addGroupChoice(form);
    addItemList(form);
    addMoveList(form);
    // The second handler keeps the code before ITEMS.345() and compares it afterwards, because a
    // row number alone does not identify an item. If the item of row 4 moves to row 9, row 4 holds
    // another code and the last assignment is skipped.
    form.script.text = R"(
        on ITEMS.select() { MOVES_LABEL.value = "Moves of " & ITEMS.203(ITEMS.374(), "NAME"); }
        on 86() { // the form of an item has closed: the row shows what it has saved
            var row = ITEMS.374();
            var code = ITEMS.203(row, "CODE");
            ITEMS.345();
            if (ITEMS.203(row, "CODE") == code) { ITEMS.370(row) = 1; } // a new name can have moved it
        }
    )";
    return form;
}

// The form of one item, which a long press on its row opens.
Form itemForm()
{
    using Record = InputScndAttrib;
    Form form = stockForm("Item");
    form.data.tie(addField(form, "Code", "CODE", {150, 100, 310, 60}),
                  {"ITEM", "CODE", Record::Char, 4, Record::LoadField | Record::AutoLoad | Record::Required});
    form.data.tie(addField(form, "Name", "NAME", {150, 176, 310, 60}), {"ITEM", "NAME", Record::Char, 40});
    Input &price = addField(form, "Price", "PRICE", {150, 252, 310, 60});
    price.attrib.period = 2;
    form.data.tie(price, {"ITEM", "PRICE", Record::Double, 12});
    addSaveButton(form, gridCell(2, 340, 60));
    return form;
}

} // namespace

void offerItems(App &app)
{
    // The name has to equal the formName of the item list. This form only joins the package, while
    // the list is also offered with its steps.
    app.package.add("Item", itemForm());
    app.offer("Items", itemsForm(), {"press Name", "hold Name", "answer 0", "close"});
}

} // namespace sample
