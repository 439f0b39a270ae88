#include "samples/sales/SalesApp.h"

namespace sample {

App sales()
{
    App app("sales", "Sales");
    // One line for each file of SQL, then one for each form in the order of the menu.
    return app;
}

} // namespace sample
