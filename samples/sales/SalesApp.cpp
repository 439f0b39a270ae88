#include "samples/sales/SalesApp.h"

#include "samples/sales/Visits.h"
#include "samples/sales/Revenue.h"

namespace sample {

App sales()
{
    App app("sales", "Sales");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("sales/visits.sql");
    offerVisits(app);
    app.runSql("sales/revenue.sql");
    offerRevenue(app);
    offerRegions(app);
    return app;
}

} // namespace sample
