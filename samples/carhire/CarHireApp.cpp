#include "samples/carhire/CarHireApp.h"

#include "samples/carhire/Checks.h"
#include "samples/carhire/Fleet.h"

namespace sample {

App carhire(const QString &server)
{
    App app("carhire", "Car hire");
    app.package.project["serveruri"] = QString::fromLatin1(server.toUtf8().toHex());
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("carhire/checks.sql");
    app.runSql("carhire/fleet.sql");
    offerChecks(app);
    offerFleet(app);
    return app;
}

} // namespace sample
