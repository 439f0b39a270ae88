#include "samples/deliveries/DeliveriesApp.h"

namespace sample {

App deliveries()
{
    App app("deliveries", "Deliveries");
    // One line for each file of SQL, then one for each form in the order of the menu.
    return app;
}

} // namespace sample
