/*
 * Builds a form that pays the open order with the lowest number, and a form of thanks. The payment
 * widgets get the names of fields, and so work with what the script has written there. When CARD
 * or IAMPORT reports a success, the script marks the order as paid and shows the next one. The
 * monthly box of bread takes a path of its own: it first gets a billing key and then charges it.
 */
#include "samples/bakery/Checkout.h"

#include "samples/widgets/Inputs.h"
#include "samples/widgets/Payments.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

// Returns the attributes by reference, so that the caller can go on to fill in what only this kind
// of payment has.
template <class Kind> auto &addPayButton(Form &form, const QString &name, const QString &title, const QRect &rect)
{
    auto &attrib = form.add<Kind>(name, rect).attrib;
    attrib.title = title;
    return attrib;
}

void addWaysToPay(Form &form)
{
    PGAttrib &card = addPayButton<PGAtom>(form, "CARD", "Card", gridCell(0, 370, 60));
    // A bare word such as TOTAL names a field on the form, while a value with quotes of its own,
    // such as the merchant below, is a constant text.
    card.price = "TOTAL";
    card.productName = "GOODS";
    card.consumerName = "BUYER";
    card.merchant = R"("bakery")";
    card.payMethod = R"("Card")";

    KakaoPayAttrib &kakao = addPayButton<KakaoPayAtom>(form, "KAKAO", "KakaoPay", gridCell(1, 370, 60));
    kakao.merchant = R"("bakery")";
    kakao.adminKey = R"("sample key")";
    kakao.productName = "GOODS";
    kakao.amount = "TOTAL";
    kakao.buyer = "BUYER";

    addPayButton<IamportAtom>(form, "IAMPORT", "Iamport", gridCell(2, 370, 60)).body = "REQUEST";
    // Holds the request for IAMPORT, which the script writes anew for each order it shows: order 7
    // gives {"order": 7}.
    form.add<Input>("REQUEST", {20, 440, 100, 20}).attrib.flags = Attrib::Hidden;
}

// The user taps SUBSCRIBE, and the script drives the hidden BOX. The answer with the billing key
// is stored in KEY before the charge, because BOX takes the key from that field. A failed charge
// empties KEY, so that the next tap can ask for a new one; after a success KEY stays filled and
// further taps do nothing.
void addBreadBox(Form &form)
{
    addText(form, "OFFER", "A box of bread each month: 30,000 won", {20, 480, 440, 40});
    addField(form, "Card no.", "NUMBER", {130, 530, 330, 50});
    addField(form, "Valid to", "EXPIRY", {130, 595, 330, 50});
    addButton(form, "Subscribe", "SUBSCRIBE", {20, 665, 440, 60}, ActionAttrib::Plain);
    form.add<Input>("KEY", {20, 735, 100, 20}).attrib.flags = Attrib::Hidden;

    PGAttrib &box = addPayButton<PGAtom>(form, "BOX", "", {130, 735, 100, 20});
    box.flags = Attrib::Hidden;
    // The same amount as in the text of OFFER above; change both together.
    box.price = R"("30000")";
    box.productName = R"("Bread box")";
    box.consumerName = "BUYER";
    box.billingMerchant = R"("bakery")";
    box.cardNumber = "NUMBER";
    box.cardExpiry = "EXPIRY";
    box.billingKey = "KEY";
}

Form checkout()
{
    Form form = titledForm("Checkout");
    form.versions["__PGAtom"] = PGAttrib::NewestVersion;
    // Order, total and state are for the script to fill; the user can only read them.
    addField(form, "Order", "GOODS", {130, 100, 330, 50}).attrib.readOnly = true;
    addField(form, "Total", "TOTAL", {130, 165, 330, 50}).attrib.readOnly = true;
    addField(form, "Name", "BUYER", {130, 230, 330, 50});
    addField(form, "State", "STATE", {130, 295, 330, 50}).attrib.readOnly = true;
    addWaysToPay(form);
    addBreadBox(form);
    // The variable order keeps the number of the order on show, and paid() relies on it. paid()
    // must update the table before it calls showOpenOrder(), since that looks for open rows only:
    // with 3 and 5 open, paying 3 brings up 5, and paying 5 empties the fields and disables the
    // three buttons. STATE is also written before that call, so that the note that all orders are
    // paid can replace it.
    form.script.text = R"script(
        var order = 0;
        function showOpenOrder() {
            var rows;
            var bakery = GetDatabase(0);
            bakery.execute("SELECT NO, GOODS, TOTAL FROM ORDERS WHERE STATE = 'open' ORDER BY NO", rows);
            if (rows.count == 0) {
                GOODS.value = "";
                TOTAL.value = "";
                STATE.value = "All orders are paid";
                CARD.253 = 1; // disabled
                KAKAO.253 = 1;
                IAMPORT.253 = 1;
                return;
            }
            order = rows.at(0, 0);
            GOODS.value = rows.at(0, 1);
            TOTAL.value = rows.at(0, 2);
            REQUEST.value = "{\"order\": " & order & "}";
        }
        function paid() {
            var rows;
            var bakery = GetDatabase(0);
            bakery.execute("UPDATE ORDERS SET STATE = 'paid' WHERE NO = " & order, rows);
            STATE.value = "Order " & order & " is paid";
            showOpenOrder();
        }
        on open() { BUYER.value = "Ann"; showOpenOrder(); }
        on CARD.1517(goods, price, merchant, buyer, phone) { paid(); }
        on CARD.1518() { STATE.value = "The payment has failed"; }
        on IAMPORT.1517(nothing) { paid(); }
        on IAMPORT.1518() { STATE.value = "The payment has failed"; }

        on SUBSCRIBE.click() {
            if (NUMBER.value == "") { STATE.value = "Enter the number of your card"; }
            // asks for a billing key; a double tap pays once
            else { if (KEY.value == "") { STATE.value = "No answer yet"; BOX.576(); } }
        }
        on BOX.1523(key, goods, price, id, buyer, phone, time) { KEY.value = key; BOX.577(); } // charges the key
        on BOX.1525(key, price, time) { STATE.value = "The first box is paid: " & price; }
        on BOX.1524(why) { STATE.value = why; }
        on BOX.1526(why) { STATE.value = why; KEY.value = ""; }
    )script";
    return form;
}

Form thanks()
{
    Form form = titledForm("Thanks");
    addText(form, "NOTE", "Your order is on its way.", {20, 100, 440, 50});
    addField(form, "Order", "GOODS", {130, 165, 330, 50}).attrib.refName = "GOODS";
    return form;
}

} // namespace

void offerCheckout(App &app)
{
    // Goes into the package without being offered, unlike the form below, which is a choice of its
    // own.
    app.package.add("Thanks", thanks());
    app.offer("Checkout", checkout());
}

} // namespace sample
