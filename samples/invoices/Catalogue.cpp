/*
 * Builds a catalogue from scrolls that repeat the labels bound to them, and a drawer for orders. A
 * tap on a group sets the filter of CARDS and loads them again; a tap on a card puts its product
 * into a script variable, which the order then uses. Only the cards come from the database, while
 * the open handler fills the groups, tags and sizes row by row.
 */
#include "samples/invoices/Catalogue.h"

#include "samples/widgets/PageContainers.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

// The rectangle is the label's place in the first item and has to lie inside it: on a card, a
// label 212 wide at 24 in an item 220 wide at 20 leaves 4 on either side.
template <class Scroll> Input &addLabel(Form &form, Scroll &scroll, const QString &name, const QRect &rect)
{
    auto &label = form.add<Input>(name, rect);
    setBorder(label.attrib);
    label.attrib.readOnly = true;
    label.attrib.contentAlign = 32;
    scroll.bind(label);
    return label;
}

// The rectangle is one item, not the whole scroll: cards of 220 by 110 in 2 columns and 4 lines
// reach from 156 to 596, just above the tags at 610.
ExtensionScroll &addScroll(Form &form, const QString &name, const QRect &item, int itemsInLine, int lines,
                           unsigned options)
{
    auto &scroll = form.add<ExtensionScroll>(name, item);
    scroll.attrib.readOnly = true;
    scroll.attrib.itemsInLine = scroll.attrib.visibleItems = itemsInLine;
    scroll.attrib.visibleRows = lines;
    scroll.attrib.options = options | ScrollAttrib::MarksSelectedRow;
    scroll.attrib.contentAlign = 16;
    return scroll;
}

QString fillScript(const QString &name, const QStringList &texts)
{
    QString script;
    // The first group gives "GROUP"[0].value = "All"; and the next one has index 1. The text is
    // filled in last, so a percent sign with a digit in it stays as it is, but a double quote
    // would end the script's string.
    for (int row = 0; row < texts.size(); ++row)
        script += QStringLiteral(R"( "%1"[%2].value = "%3"; )").arg(name).arg(row).arg(texts[row]);
    return script;
}

// A drawer at the lower edge, and a floating button that opens it. What is ordered there becomes an invoice.
void addBasket(Form &form)
{
    const QRect place(346, 18, 118, 50); // beside the title: in sight on every screen
    addButton(form, "To basket", "TO_BASKET", place, 0);
    form.add<WebQuickLink>("LINKS", place).members = {"TO_BASKET"};

    auto &basket = form.add<SlidingView>("BASKET", {0, 580, 480, 400});
    // Widgets added with this page are placed within the drawer: the label at 0, 0 is its upper
    // edge, not the form's.
    const int page = form.addPage(basket, {});
    auto &handle = form.add<Square>("BASKET_LABEL", {0, 0, 480, 50}, page).attrib;
    handle.title = "Basket";
    handle.alignment = 1; // centre
    addField(form, "Amount", "AMOUNT", {130, 70, 330, 50}, page).attrib.type = InputScndAttrib::Int;
    addField(form, "Customer", "CUSTOMER", {130, 135, 330, 50}, page);
    form.add<Action>("ORDER", {130, 205, 330, 60}, page).attrib.title = "Order";
    // An order needs a tapped card, an amount and a customer. The invoice is inserted first, so
    // that MAX(NO) in the second statement finds it: after invoice 7 the new one is 8, and its
    // line belongs to 8. The line copies name and price, so a later change of the product leaves
    // it alone. Only the amount is cleared; product and customer stay for another order.
    form.script.text += R"(
        var product = "";
        on CARDS.click(row) {
            product = "PRODUCT"[row].value;
            BASKET_LABEL.value = "Basket: " & product;
        }
        on TO_BASKET.click() { "BASKET".863 = 1198; }
        on ORDER.click() {
            if (product == "" || AMOUNT.value == "" || CUSTOMER.value == "") {
                ShowToastMessage("Tap a product, and enter amount and customer");
                return;
            }
            var rows;
            var invoices = GetDatabase(0);
            invoices.execute("INSERT INTO INVOICE SELECT MAX(NO) + 1, '" & MakeSQLString(CUSTOMER.value) &
                             "' FROM INVOICE", rows);
            invoices.execute("INSERT INTO LINE SELECT (SELECT MAX(NO) FROM INVOICE), 1, NAME, PRICE, " & AMOUNT.value &
                             ", 'N' FROM PRODUCT WHERE NAME = '" & product & "'", rows);
            AMOUNT.value = "";
            ShowToastMessage("Ordered: see the last invoice");
        }
    )";
}

Form catalogue()
{
    Form form = titledForm("Catalogue", "INVOICES");

    auto &groups = addScroll(form, "GROUPS", {20, 90, 110, 56}, 4, 1, ScrollAttrib::Horizontal);
    Input &group = addLabel(form, groups, "GROUP", {24, 94, 104, 48});
    group.attrib.autoSize = true;
    group.attrib.backColor = argb(226, 236, 250);

    auto &cards = addScroll(form, "CARDS", {20, 156, 220, 110}, 2, 4, ScrollAttrib::Vertical);
    cards.attrib.allRows = 5;
    cards.attrib.effectStyle = 1;
    cards.attrib.backColor = argb(226, 236, 250);
    form.data.tieRows(cards, {"PRODUCT", "CODE", InputScndAttrib::Int, 4});
    form.data.tie(addLabel(form, cards, "PRODUCT", {24, 160, 212, 60}),
                  {"PRODUCT", "NAME", InputScndAttrib::Char, 40, InputScndAttrib::LoadField});
    // The price starts at 219, while the name ends at 160 + 60 = 220, so their borders overlap.
    Input &price = addLabel(form, cards, "PRICE", {24, 219, 212, 43});
    price.attrib.foreColor = AccentColor;
    price.attrib.period = 2;
    form.data.tie(price, {"PRODUCT", "PRICE", InputScndAttrib::Double, 10});

    auto &tags = addScroll(form, "TAGS", {20, 610, 110, 50}, 4, 1, ScrollAttrib::Wraps);
    addLabel(form, tags, "TAG", {24, 614, 102, 42}).attrib.autoSize = true;
    tags.attrib.boundsStatus = {std::make_shared<BoundsStatus>("SIZES", BoundsStatus::MoveDown)};

    auto &sizes = form.add<MatrixScroll>("SIZES", {20, 670, 110, 50});
    sizes.attrib.allRows = sizes.attrib.visibleRows = 2;
    // Two lines of four hold the eight sizes filled in below.
    sizes.attrib.itemsInLine = sizes.attrib.visibleItems = 4;
    addLabel(form, sizes, "SIZE", {24, 674, 102, 42});

    // This assignment replaces the script's text, so it has to come before the parts that are
    // appended, addBasket() included.
    form.script.text =
        "on open() {" + fillScript("GROUP", {"All", "Screw", "Nail", "Bolt", "30 mm", "40 mm", "50 mm"}) +
        fillScript("TAG", {"new", "stainless steel", "on offer", "for outdoor use", "bulk", "made nearby"}) +
        fillScript("SIZE", {"M3", "M4", "M5", "M6", "M8", "M10", "M12", "M16"}) + "CARDS.345(); }"; // loads them
    // Row 0 is "All" and leaves the filter empty; row 4 sets PRODUCT.NAME LIKE '%30 mm%'. The load
    // comes last so that it uses the new filter.
    form.script.text += R"(
        on GROUPS.click(row) {
            CARDS.355 = "";
            if (row > 0) { CARDS.355 = "PRODUCT.NAME LIKE '%" & "GROUP"[row].value & "%'"; }
            CARDS.345();
        }
    )";
    addBasket(form);
    return form;
}

} // namespace

void offerCatalogue(App &app)
{
    app.offer("Catalogue", catalogue());
}

} // namespace sample
