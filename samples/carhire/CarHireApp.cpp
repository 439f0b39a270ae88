#include "samples/carhire/CarHireApp.h"

#include "samples/carhire/Fleet.h"

namespace sample {

App carhire([[maybe_unused]] const QString &server)
{
    App app("carhire", "Car hire");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("carhire/fleet.sql");
    addFleet(app);
    return app;
}

} // namespace sample
