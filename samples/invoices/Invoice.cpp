/*
 * Builds the invoice and the quote from one template, which takes the kind of scroll and the two
 * tables as its parameters. The head comes first, since its number input is what the lines are
 * related to. Each line calculates its amount from price and quantity, and the total adds up the
 * amounts. The script refers to widgets by name, so those names must stay the same in the layout,
 * the formulas and the script.
 */
#include "samples/invoices/Invoice.h"

#include "samples/invoices/HeadTable.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

constexpr int LinesTop = 250, LineHeight = 52, VisibleLines = 6;
constexpr int right = 64; // an alignment
// 250 + 52 * 6 = 562. The total and the buttons are placed from here, so they move along when the
// number of visible lines changes.
constexpr int LinesBottom = LinesTop + LineHeight * VisibleLines;

// Returns the number input, because addLines() needs it to relate the lines to their record.
Input &addHead(Form &form, const QString &table)
{
    const QList<Input *> inputs = addHeadTable(form, {{"Number", "NO"}, {"Customer", "CUSTOMER"}});
    Input &number = *inputs[0];
    form.data.tie(number, {table, "NO", Record::Int, 8, Record::LoadField | Record::AutoLoad | Record::AutoIncrease});
    form.data.tie(*inputs[1], {table, "CUSTOMER", Record::Char, 40});
    return number;
}

template <class Kind> Kind &addCell(Form &form, const QString &caption, const QString &name, int left, int width)
{
    // The caption goes above the first line, at 250 - 32 = 218. An empty caption adds no label.
    if (!caption.isEmpty())
        addText(form, name + "_LABEL", caption, {left, LinesTop - 32, width, 30}, 12);
    auto &cell = form.add<Kind>(name, {left, LinesTop + 3, width, LineHeight - 6});
    setBorder(cell.attrib);
    return cell;
}

void setMoney(Input &input)
{
    input.attrib.type = Record::Double;
    input.attrib.period = 2;
    input.attrib.contentAlign = right;
}

template <class Scroll> void addLines(Form &form, const Input &number, const QString &table)
{
    // The rectangle is that of a single row. The six visible rows reach down to LinesBottom.
    auto &lines = form.add<Scroll>("LINES", {12, LinesTop, 456, LineHeight});
    // The script of the quote tests for the same 20, so change both together.
    lines.attrib.allRows = 20;
    lines.attrib.visibleRows = VisibleLines;
    form.data.tieRows(lines, {table, "SERIAL", Record::Int, 4, Record::LoadField});
    form.data.relate(lines, number);

    auto &product = addCell<Input>(form, "Product", "PRODUCT", 14, 130);
    product.attrib.help = "Product";
    form.data.tie(product, {table, "PRODUCT", Record::Char, 40, Record::RequiredInRows});
    auto &find = addCell<BindPopup>(form, "", "PRODUCT_LIST", 146, 36); // has no button of its own in rows
    // Takes the very place of PRODUCT_LIST. Its click reaches the script, which passes the row on
    // to the scroll.
    auto &choose = addButton(form, "…", "CHOOSE", find.rect, ActionAttrib::Plain);
    auto &price = addCell<Input>(form, "Price", "PRICE", 186, 80);
    form.data.tie(price, {table, "PRICE", Record::Double, 10});
    setMoney(price);
    find.attrib.listSqlIndex = form.data.addSelect("PRODUCT", {"NAME", "PRICE"});
    find.attrib.fieldInfo = {{"Product", "PRODUCT", "NAME", "150", "char", "1"},
                             {"Price", "PRODUCT", "PRICE", "70", "char", "1"}};
    // A choice in the list concerns both product and price, so the popup is bound to the two of
    // them.
    find.bind(product);
    find.bind(price);

    auto &quantity = addCell<Input>(form, "Qty", "QTY", 270, 52);
    form.data.tie(quantity, {table, "QTY", Record::Int, 4});
    quantity.attrib.contentAlign = right;
    auto &amount = addCell<Input>(form, "Amount", "AMOUNT", 326, 96);
    setMoney(amount);
    amount.attrib.readOnly = true;
    // The same formula twice, first as it is read and then with the operator last. Both must be
    // changed together. A price of 2.50 and a quantity of 4 give 10.00.
    setFormula(amount.attrib, "PRICE * QTY", "PRICE QTY *");
    auto &sent = addCell<Check>(form, "Sent", "SENT", 424, 44);
    sent.attrib.borderStyle = 0;
    sent.attrib.valuePair = "N$Y";
    form.data.tie(sent, {table, "SENT", Record::Char, 1});
    // PRODUCT and PRICE are not in this list: they are bound to the popup, which is.
    for (const Widget *cell : std::initializer_list<const Widget *>{&find, &choose, &quantity, &amount, &sent})
        lines.bind(*cell);

    auto &total = addField(form, "Total", "TOTAL", {300, LinesBottom + 10, 160, 52});
    setMoney(total);
    // The total is calculated and tied to no column, so it cannot be typed in.
    total.attrib.readOnly = true;
    setFormula(total.attrib, "SUM(AMOUNT)", "AMOUNT SUM");
    // The last token is SUM, as it ends the second text above. This has to come after
    // setFormula(), which fills the tokens.
    total.attrib.tokens.back()->kind = 200; // a function
}

template <class Scroll> Form formWithLines(const QString &title, const QString &table, const QString &lineTable)
{
    Form form = titledForm(title, "INVOICES");
    addLines<Scroll>(form, addHead(form, table), lineTable);
    addRecordButtons(form, LinesBottom + 76, "Delete it with all its lines?");
    addButton(form, "Delete line", "DELETE_LINE", gridCell(2, LinesBottom + 146, 60), ActionAttrib::Plain);
    form.script.text = R"(
        on open() { PREVIOUS.291(); } // the last one
        on searched() {
            LINES.374 = -1; // the line tapped last was one of another record
            return 1;       // the button says when there is no further record
        }
        on LINES.click(row, name) {
            if (name == "CHOOSE") { LINES.347(row, "PRODUCT"); }
        }
        on DELETE_LINE.click() {
            if (LINES.379() != 1) { ShowToastMessage("Tap a line first"); }
        }
    )";
    return form;
}

} // namespace

Form invoiceForm()
{
    return formWithLines<Scrollable>("Invoice", "INVOICE", "LINE");
}

Form quoteForm()
{
    Form form = formWithLines<ExtensionScroll>("Quote", "QUOTE", "QUOTE_LINE");
    addButton(form, "Insert line", "INSERT_LINE", gridCell(2, LinesBottom + 216, 60), ActionAttrib::Plain);
    // Appended, since a plain assignment would drop the handlers that formWithLines() has set. A
    // value of LINES.374 below 0 means that no line is tapped, which is the state searched()
    // restores.
    form.script.text += R"(
        on INSERT_LINE.click() {
            if (LINES.374 < 0) { ShowToastMessage("Tap a line first"); }
            else if (LINES.442 >= 20) { ShowToastMessage("All 20 lines are in use"); } // a quote shows no more
            else { LINES.378(); }
        }
    )";
    return form;
}

} // namespace sample
