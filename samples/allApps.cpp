/*
 * Gathers the sample apps into one list. Some are bare packages, which get their steps here; the
 * others come as finished apps from their own functions, with forms and steps already added. The
 * server address is handed on to those that take one.
 */
#include "samples/App.h"
#include "samples/bakery/BakeryApp.h"
#include "samples/bees/BeesApp.h"
#include "samples/carhire/CarHireApp.h"
#include "samples/customers/Customers.h"
#include "samples/deliveries/DeliveriesApp.h"
#include "samples/diary/DiaryApp.h"
#include "samples/gallery/Gallery.h"
#include "samples/hello/Hello.h"
#include "samples/inspection/InspectionApp.h"
#include "samples/intranet/IntranetApp.h"
#include "samples/invoices/InvoicesApp.h"
#include "samples/members/Members.h"
#include "samples/moon/Moon.h"
#include "samples/sales/SalesApp.h"
#include "samples/stock/StockApp.h"

namespace sample {

QList<App> allApps(const QString &server)
{
    // The steps of an app run in one go, each from the state that the one before left, so moving
    // or dropping one can break those after it. App::round() adds the opening and the last
    // closing, which are therefore not listed. In "\\n" the step holds a backslash and an n, not a
    // line break.
    QList<App> apps = {
        // clang-format off
        App(hello(), {"type NAME Ann", "tap GREET"}),
        App(customers(), {
            "tap PREVIOUS", "type WANTED Neil", "tap FIND",
            "tap ORDERS", "tap CUSTOMER_LIST", "press O'Neil", "tap ITEM", "press Cups", "tap ORDERED", "press 확인",
            "tap CITY", "keys \\n", "close"}), // while the order is changed
        App(gallery(), {
            "press Shapes", "press Circle", "close", "press Square", "close",
            "press Buttons", "type NO 1", "type TEXT One", "tap SAVE", "tap REPLY", "type ANSWER Two", "tap SEND",
            "tap CLOSE", "answer 0",
            "press Formulas", "type PRICE 12.5", "tap PIECES", "close", // while the keyboard is up
            "press Life of a form", "tap START", "tap OPEN", "tap CLOSE", "close", // while its timer runs
            "press Motion", "close"}),
        App(moon(), {"swipe 330 400 60 400", "press 2쪽", "press 4쪽", "tap MONTH"}),
        App(members(server), {"keys kim\\nsecret\\n"}),
        bakery(server),
        bees(),
        carhire(server),
        deliveries(),
        diary(),
        inspection(server),
        intranet(server),
        invoices(),
        sales(),
        stock(),
        // clang-format on
    };
    // An app counts as empty when its package has neither a form nor a page, whatever else is in
    // it. The rest keep their order.
    apps.removeIf([](const App &app) { return app.isEmpty(); });
    return apps;
}

} // namespace sample
