#include "samples/invoices/InvoicesApp.h"

#include "samples/invoices/Catalogue.h"

namespace sample {

App invoices()
{
    App app("invoices", "Invoices");
    // One line for each file of SQL, then one for each form in the order of the menu.
    offerCatalogue(app);
    return app;
}

} // namespace sample
