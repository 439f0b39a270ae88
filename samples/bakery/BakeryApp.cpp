#include "samples/bakery/BakeryApp.h"

#include "samples/bakery/AskTheBaker.h"
#include "samples/bakery/Branches.h"
#include "samples/bakery/Delivery.h"
#include "samples/bakery/Guests.h"

namespace sample {

App bakery([[maybe_unused]] const QString &server)
{
    App app("bakery", "Bakery");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("bakery/shops.sql");
    offerBranches(app);
    offerDelivery(app);
    offerAskTheBaker(app);
    offerSignIn(app);
    offerContact(app);
    return app;
}

} // namespace sample
