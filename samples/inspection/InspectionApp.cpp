#include "samples/inspection/InspectionApp.h"

#include "samples/inspection/Checklist.h"
#include "samples/inspection/Interpreter.h"
#include "samples/inspection/Report.h"

namespace sample {

App inspection(const QString &server)
{
    App app("inspection", "Inspection");
    app.runSql("inspection/reports.sql");
    // One line for each file of SQL, then one for each form in the order of the menu.
    offerChecklist(app);
    offerReport(app, server);
    offerInterpreter(app);
    return app;
}

} // namespace sample
