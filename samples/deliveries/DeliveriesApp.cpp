#include "samples/deliveries/DeliveriesApp.h"

#include "samples/deliveries/Delivery.h"
#include "samples/deliveries/Limits.h"
#include "samples/deliveries/Papers.h"
#include "samples/deliveries/Shelves.h"

namespace sample {

App deliveries()
{
    App app("deliveries", "Deliveries");
    app.package.project["folbry"] = "0"; // no book, but from a builder whose widgets start animations
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("deliveries/deliveries.sql");
    app.offer("Delivery", deliveryForm(), {"tap PREVIOUS", "close"});
    app.offer("Limits", limitsForm(), {"tap NEXT", "close"});
    app.offer("Papers", papersForm(), {"tap DOCS", "answer 0", "close"});
    app.offer("Shelves", shelvesForm(), {"tap QUESTION", "tap PHOTO", "close"});
    return app;
}

} // namespace sample
