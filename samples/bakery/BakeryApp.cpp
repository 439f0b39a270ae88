#include "samples/bakery/BakeryApp.h"

#include "samples/bakery/AskTheBaker.h"
#include "samples/bakery/Branches.h"
#include "samples/bakery/Checkout.h"
#include "samples/bakery/Delivery.h"
#include "samples/bakery/Guests.h"

namespace sample {

App bakery(const QString &server)
{
    App app("bakery", "Bakery");
    app.package.project["serveruri"] = QString::fromLatin1(server.toUtf8().toHex());
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("bakery/orders.sql");
    app.runSql("bakery/shops.sql");
    offerBranches(app);
    offerDelivery(app);
    offerCheckout(app);
    offerAskTheBaker(app);
    offerSignIn(app);
    offerContact(app);
    return app;
}

} // namespace sample
