#include "samples/invoices/InvoicesApp.h"

#include "samples/invoices/Catalogue.h"
#include "samples/invoices/Customer.h"
#include "samples/invoices/Invoice.h"

namespace sample {

App invoices()
{
    App app("invoices", "Invoices");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("invoices/invoices.sql");
    app.offer("Invoice", invoiceForm(), {"tap PREVIOUS", "close"});
    app.offer("Quote", quoteForm(), {"tap INSERT_LINE", "close"});
    offerCatalogue(app);
    offerCustomer(app);
    return app;
}

} // namespace sample
