#include "samples/stock/StockApp.h"

namespace sample {

App stock()
{
    App app("stock", "Stock");
    // One line for each file of SQL, then one for each form in the order of the menu.
    return app;
}

} // namespace sample
