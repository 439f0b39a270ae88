#include "samples/stock/StockApp.h"

#include "samples/stock/Groups.h"
#include "samples/stock/Items.h"
#include "samples/stock/Prices.h"
#include "samples/stock/Sales.h"

namespace sample {

App stock()
{
    App app("stock", "Stock");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("stock/stock.sql");
    offerItems(app);
    offerSales(app);
    offerPrices(app);
    offerGroups(app);
    return app;
}

} // namespace sample
