/*
 * Builds a small shop of two forms, customers and their orders, together with its database. The
 * Orders button opens the second form for the code in the first, and closing that form brings the
 * counts up to date. OrderPage sets out the order form row by row, while the scripts do what the
 * widgets cannot: they look up names and prices, count, search, and keep orders in step when a
 * customer is deleted. Field names link forms, formulas and scripts, and the name SHOP links both
 * forms to the database.
 */
#include "samples/customers/Customers.h"

#include "samples/App.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

// A button in the grid of buttons.
ActionAttrib &addButton(Form &form, const QString &caption, const QString &name, int top, int column, int action)
{
    // Five arguments, with a rectangle among them, pick the general addButton, so this one does
    // not call itself.
    return addButton(form, caption, name, gridCell(column, top, 60), action).attrib;
}

// The order form, from top to bottom. It has each kind of input.
class OrderPage
{
public:
    explicit OrderPage(Form &form) : m_form(form) {}

    // The customer whose button has opened the form. Each one has orders and numbers of his own.
    void addOwner()
    {
        // Added without a place, as it is hidden and takes up no row. It is called CODE like the
        // field of the customer form that the Orders button refers to.
        auto &owner = m_form.add<Input>("CODE");
        owner.attrib.help = "Customer";
        owner.attrib.flags = Attrib::Hidden;
        m_form.data.tie(owner, {"ORDERS", "CUSTOMER", Record::Char, 3, Record::LoadField | Record::Required});
    }
    void addKey()
    {
        // Customer and number are both load fields, so number 1 of one customer is another order
        // than number 1 of the next.
        constexpr unsigned key = Record::LoadField | Record::AutoLoad | Record::AutoIncrease;
        auto &number = add<Input>("Number", "NO");
        number.attrib.help = "Number";
        place(number, {"ORDERS", "NO", Record::Int, 8, key});
    }
    void addReceiver()
    {
        // Three widgets share this row: 80 wide at 0, 168 at 86 and 50 at 260, which ends at the
        // usual 310. They are tied without place, which would begin a new row, so nextRow follows
        // at the end.
        auto &code = add<Input>("Receiver", "RECEIVER", 0, 80);
        code.attrib.help = "Receiver";
        code.attrib.readOnly = true; // chosen in a list, which brings the name too
        m_form.data.tie(code, {"ORDERS", "RECEIVER", Record::Char, 3, Record::Required});
        // Has no column in ORDERS. The list fills it, or showReceiver in the script does when an
        // order is loaded.
        auto &name = add<Input>("", "NAME", 86, 168);
        name.attrib.readOnly = true;
        auto &find = add<BindPopup>("", "CUSTOMER_LIST", 260, 50);
        find.attrib.listSqlIndex = m_form.data.addSelect("CUSTOMER", {"CODE", "NAME", "CITY"});
        // Describes the columns of the select above, in the same order. Code and name have fields
        // bound to them below; the city is there to tell customers apart in the list.
        find.attrib.fieldInfo = {{"Code", "CUSTOMER", "CODE", "50", "char", "1"},
                                 {"Name", "CUSTOMER", "NAME", "90", "char", "1"},
                                 {"City", "CUSTOMER", "CITY", "80", "char", "1"}};
        find.bind(code);
        find.bind(name);
        nextRow();
    }
    void addItem()
    {
        auto &item = add<Combo>("Item", "ITEM");
        item.attrib.title = "Item";
        item.attrib.fromMemory = false;
        item.attrib.listSqlIndex = m_form.data.addSelect("ITEM", {"CODE", "NAME"});
        item.attrib.sorted = true;
        place(item, {"ORDERS", "ITEM", Record::Char, 3});
        auto &pieces = add<InputSpinner>("Pieces", "QTY");
        pieces.attrib.smallest = 1;
        // The greatest number with the three digits given for the column.
        pieces.attrib.largest = 999;
        place(pieces, {"ORDERS", "QTY", Record::Int, 3});
        auto &price = add<Input>("Price", "PRICE");
        price.attrib.comma = true;
        price.attrib.period = 2;
        place(price, {"ORDERS", "PRICE", Record::Double, 12});
        // Worked out and not stored, so it has no column to give it a type and gets one here. A
        // price of 2.50 and 4 pieces show 10.00.
        auto &total = add<Input>("Total", "TOTAL");
        total.attrib.type = Record::Double;
        total.attrib.period = 2;
        total.attrib.comma = total.attrib.readOnly = true;
        // The same formula twice, in the usual notation and with the sign after its operands. Both
        // have to change together.
        setFormula(total.attrib, "PRICE * QTY", "PRICE QTY *");
        nextRow();
    }
    void addDelivery()
    {
        place(add<Date>("Ordered", "ORDERED"), {"ORDERS", "ORDERED", Record::Char, 8});
        // The two radios stand side by side, at 0 and 160, each 150 wide. The first one opens the
        // group and is tied to the column for both, which takes M or P.
        auto &mail = addRadio("By mail", "M", 0);
        mail.attrib.startsGroup = true;
        m_form.data.tie(mail, {"ORDERS", "DELIVERY", Record::Char, 1});
        addRadio("Fetched", "P", 160);
        nextRow();
        auto &city = add<AutoComplete>("City", "CITY");
        // Offers the cities that customers already have, each one once.
        city.attrib.listSqlIndex = m_form.data.add("CITIES", "SELECT DISTINCT CITY FROM CUSTOMER ORDER BY CITY");
        place(city, {"ORDERS", "CITY", Record::Char, 40});
        auto &gift = add<Check>("", "GIFT");
        gift.attrib.title = "Wrapped as a gift";
        // Has to follow add, which gives every widget a border.
        gift.attrib.borderStyle = 0;
        place(gift, {"ORDERS", "GIFT", Record::Char, 1});
    }
    void addNote()
    {
        auto &note = add<Input>("Note", "NOTE");
        note.attrib.multiline = true;
        // Done after add, which makes each widget 48 high and has already placed the caption by
        // that height.
        note.rect.setHeight(90);
        place(note, {"ORDERS", "NOTE", Record::Char, 200});
        // place has moved on by 58, the step of a common row. These 42 make it 100, the height of
        // the note and the gap.
        m_nTop += 90 - Height;
    }
    void addButtons()
    {
        addRecordButtons(m_form, m_nTop, "Delete this order?");
        addButton(m_form, "Close", "CLOSE", m_nTop + 70, 2, ActionAttrib::Close);
    }

private:
    static constexpr int Height = 48, Gap = 10;

    // A widget in the present row, with a caption at the row's beginning.
    template <class Kind> Kind &add(const QString &caption, const QString &name, int left = 0, int width = 310)
    {
        // Each row is 310 wide from 150 on, and left counts from there. An empty caption adds no
        // label, which lets several widgets share a row under one caption.
        const QRect rect(150 + left, m_nTop, width, Height);
        if (!caption.isEmpty())
            addCaption(m_form, name, caption, rect);
        auto &widget = m_form.add<Kind>(name, rect);
        setBorder(widget.attrib);
        return widget;
    }
    Radio &addRadio(const QString &title, const QString &value, int left)
    {
        // Just the first radio gets the caption, as both stand in the same row.
        auto &radio = add<Radio>(value == "M" ? "Delivery" : "", "DELIVERY_" + value, left, 150);
        radio.attrib.title = title;
        radio.attrib.value = value;
        radio.attrib.borderStyle = 0;
        return radio;
    }
    // For a widget that ends its row: ties it and moves on to the next.
    template <class Kind> void place(Kind &widget, const Column &column)
    {
        m_form.data.tie(widget, column);
        nextRow();
    }
    void nextRow() { m_nTop += Height + Gap; }

    // Refers to the caller's form, which has to outlive the page.
    Form &m_form;
    // The top of the present row, shared by all the methods, so the order of their calls is the
    // order on the screen. Eleven rows of 58 and the 42 extra for the note put the buttons 680
    // below this start.
    int m_nTop = TitleHeight + 16;
};

} // namespace

Form customerForm()
{
    Form form = titledForm("Customers", "SHOP");
    const unsigned key = Record::LoadField | Record::AutoLoad | Record::AutoIncrease;
    form.data.tie(addField(form, "Code", "CODE", {150, 100, 310, 60}), {"CUSTOMER", "CODE", Record::Char, 3, key});
    form.data.tie(addField(form, "Name", "NAME", {150, 176, 310, 60}),
                  {"CUSTOMER", "NAME", Record::Char, 40, Record::Required});
    form.data.tie(addField(form, "City", "CITY", {150, 252, 310, 60}), {"CUSTOMER", "CITY", Record::Char, 40});
    // Not tied to a column: countOrders writes the totals into it, and a search without result its
    // message.
    InputAttrib &summary = form.add<Input>("SUMMARY", {20, 326, 440, 60}).attrib; // emptied with the record
    summary.readOnly = true;
    summary.contentAlign = 32; // centre
    addRecordButtons(form, 400, "Delete this customer with all orders?");

    auto &orders = addButton(form, "Orders", "ORDERS", 470, 2, ActionAttrib::OpenForm);
    // Has to be the name under which customers() adds the order form. The script's click handler
    // returns -1 to keep it shut while the customer is not yet saved.
    orders.formName = "Orders";
    orders.options = ActionAttrib::FormInput;
    orders.refName = "CODE";

    form.add<Square>("WANTED_LABEL", {20, 570, 440, 40}).attrib.title = "Look for a name";
    setBorder(form.add<Input>("WANTED", {20, 614, 290, 60}).attrib);
    addButton(form, "Find", "FIND", 614, 2, ActionAttrib::Plain);

    // Opening the form drops the trigger and creates it anew, so a database from before gets the
    // present rule. When customer B is deleted, B's orders go, and an order of A that was meant
    // for B goes to A himself. TOTAL gives zero for a customer without orders, where SUM would
    // give null. Find takes the lowest code among the matches, so pressing it again finds the same
    // customer, and an empty name matches every name that is not null.
    form.script.text = R"(
        function countOrders() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT COUNT(*), TOTAL(QTY) FROM ORDERS WHERE CUSTOMER = '"
                         & MakeSQLString(CODE.value) & "'", rows);
            SUMMARY.value = "Orders: " & rows.at(0, 0) & ", pieces: " & rows.at(0, 1);
        }
        on open() {
            var shop = GetDatabase(0); // maybe kept from an older version of the app, without this rule
            shop.execute("DROP TRIGGER IF EXISTS NO_CUSTOMER");
            shop.execute("CREATE TRIGGER NO_CUSTOMER AFTER DELETE ON CUSTOMER BEGIN "
                         & "DELETE FROM ORDERS WHERE CUSTOMER = OLD.CODE; "
                         & "UPDATE ORDERS SET RECEIVER = CUSTOMER WHERE RECEIVER = OLD.CODE; END");
            PREVIOUS.291(); // the last customer
        }
        on searched() {
            countOrders();
            return 1; // the button says when there is no further record
        }
        on ORDERS.click() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT 1 FROM CUSTOMER WHERE CODE = '" & MakeSQLString(CODE.value) & "'", rows);
            if (rows.count == 0) {
                ShowToastMessage("Save the customer first");
                return -1; // no order without a customer
            }
        }
        on 86() { countOrders(); } // the order form has closed
        on FIND.click() {
            var rows;
            var name = WANTED.value;
            var shop = GetDatabase(0);
            shop.execute("SELECT CODE FROM CUSTOMER WHERE NAME LIKE '%"
                         & MakeSQLString(name) & "%' ORDER BY CODE", rows);
            if (rows.count > 0) {
                CODE.value = rows.at(0, 0);
                form.346();
                WANTED.value = name; // loading a record has emptied the field
            } else {
                SUMMARY.value = "Nobody has that name";
            }
        }
    )";
    return form;
}

// The calls on the page run from top to bottom of the screen. In the script, showReceiver fills an
// empty receiver with the customer's own code, which also satisfies the required column, and looks
// up the name, as that is not stored. Choosing an item copies its price into the order, so a later
// change in ITEM leaves earlier orders as they were; the total is then worked out by a call, after
// the price is set.
Form orderForm()
{
    Form form("Orders");
    form.fillScreen();
    form.dataSources = {"SHOP"};
    addTitle(form, "Order");
    OrderPage page{form};
    page.addOwner();
    page.addKey();
    page.addReceiver();
    page.addItem();
    page.addDelivery();
    page.addNote();
    page.addButtons();
    // A new order goes to the customer himself, at the price that the item has at present.
    form.script.text = R"(
        function showReceiver() {
            var rows;
            if (RECEIVER.value == "") { RECEIVER.value = CODE.value; }
            var shop = GetDatabase(0);
            shop.execute("SELECT NAME FROM CUSTOMER WHERE CODE = '" & MakeSQLString(RECEIVER.value) & "'", rows);
            if (rows.count > 0) { NAME.value = rows.at(0, 0); }
        }
        on open() { PREVIOUS.291(); } // his last order
        on NO.change() { showReceiver(); }
        on searched() {
            showReceiver();
            return 1; // the button says when there is no further record
        }
        on ITEM.52() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT PRICE FROM ITEM WHERE CODE = '" & MakeSQLString(ITEM.value) & "'", rows);
            if (rows.count > 0) {
                PRICE.value = rows.at(0, 0);
                PRICE.343(); // works out the total
            }
        }
    )";
    return form;
}

Package customers()
{
    Package package;
    package.id = "customers";
    package.name = "Customers";
    package.startForm = "Customers";
    package.common = {"shop.db", "SHOP"};
    package.project["localqorcomm"] = "1";
    package.project["vcolor"] = "1";
    package.add("Customers", customerForm());
    package.add("Orders", orderForm());
    package.files["shop.db"] = makeDatabase(readFile("customers/shop.sql"));
    return package;
}

} // namespace sample
