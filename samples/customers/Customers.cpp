#include "Customers.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

// A caption with an input that shows a column.
Input &addField(Form &form, const QString &caption, const QString &name, int row, const Column &column)
{
    const int top = 20 + 80 * row;
    auto &label = form.add<Square>(name + "_LABEL", {20, top, 120, 60});
    label.attrib.title = caption;
    auto &input = form.add<Input>(name, {150, top, 310, 60});
    input.attrib.borderStyle = 1;
    input.attrib.borderColor = argb(160, 160, 160);
    form.data.tie(input, column);
    return input;
}

ActionAttrib &addButton(Form &form, const QString &caption, const QString &name, int row, int column, int action)
{
    auto &button = form.add<Action>(name, {20 + 150 * column, 20 + 80 * row, 140, 60});
    button.attrib.title = caption;
    button.attrib.action = action;
    return button.attrib;
}

void addRecordButtons(Form &form, int row)
{
    addButton(form, "Previous", "PREVIOUS", row, 0, ActionAttrib::Previous).message = "This is the first one.";
    addButton(form, "Next", "NEXT", row, 1, ActionAttrib::Next).message = "This is the last one.";
    addButton(form, "New", "NEW", row, 2, ActionAttrib::New);
    addButton(form, "Save", "SAVE", row + 1, 0, ActionAttrib::Save).options = ActionAttrib::AfterSave;
    addButton(form, "Delete", "DELETE", row + 1, 1, ActionAttrib::Delete);
}

} // namespace

Form customerForm()
{
    Form form("Customers");
    form.dataSources = {"SHOP"};
    const unsigned key = Record::LoadField | Record::AutoLoad | Record::Required;
    addField(form, "Code", "CODE", 0, {"CUSTOMER", "CODE", Record::Char, 3, key});
    addField(form, "Name", "NAME", 1, {"CUSTOMER", "NAME", Record::Char, 40, Record::Required});
    addField(form, "City", "CITY", 2, {"CUSTOMER", "CITY", Record::Char, 40});
    form.add<Square>("SUMMARY", {20, 260, 440, 60});
    addRecordButtons(form, 4);

    auto &orders = addButton(form, "Orders", "ORDERS", 5, 2, ActionAttrib::OpenForm);
    orders.formName = "Orders";
    orders.refName = "CODE=CUSTOMER"; // the code goes along into the other form's input
    orders.options = ActionAttrib::FormInput;

    auto &wanted = form.add<Input>("WANTED", {20, 500, 290, 60});
    wanted.attrib.borderStyle = 1;
    addButton(form, "Find", "FIND", 6, 2, ActionAttrib::Plain);

    form.script.text = R"(
        on searched() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT COUNT(*), TOTAL(QTY) FROM ORDERS WHERE CUSTOMER = '"
                         & MakeSQLString(CODE.value) & "'", rows);
            SUMMARY.value = rows.at(0, 0) & " orders, " & rows.at(0, 1) & " pieces";
            return 1; // and the button says when there is no further record
        }
        on FIND.click() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT CODE FROM CUSTOMER WHERE NAME LIKE '%"
                         & MakeSQLString(WANTED.value) & "%' ORDER BY CODE", rows);
            if (rows.count > 0) {
                CODE.value = rows.at(0, 0);
                form.346();
            } else {
                SUMMARY.value = "Nobody has that name";
            }
        }
    )";
    return form;
}

Form orderForm()
{
    Form form("Orders");
    form.dataSources = {"SHOP"};
    const unsigned key = Record::LoadField | Record::AutoLoad | Record::Required;
    addField(form, "Number", "NO", 0, {"ORDERS", "NO", Record::Int, 8, key});
    addField(form, "Customer", "CUSTOMER", 1, {"ORDERS", "CUSTOMER", Record::Char, 3, Record::Required});
    addField(form, "Item", "ITEM", 2, {"ORDERS", "ITEM", Record::Char, 40});
    addField(form, "Pieces", "QTY", 3, {"ORDERS", "QTY", Record::Int, 8});
    addRecordButtons(form, 4);
    addButton(form, "Close", "CLOSE", 5, 2, ActionAttrib::Close);
    return form;
}

Package customers(const QByteArray &database)
{
    Package package;
    package.id = "customers";
    package.name = "Customers";
    package.startForm = "Customers";
    package.common = {"shop.db", "SHOP"};
    package.project["localqorcomm"] = "1";
    package.add("Customers", customerForm());
    package.add("Orders", orderForm());
    package.files["shop.db"] = database;
    return package;
}

} // namespace sample
