#include "samples/inspection/InspectionApp.h"

#include "samples/inspection/Checklist.h"
#include "samples/inspection/Interpreter.h"
#include "samples/inspection/Report.h"
#include "samples/inspection/Machine.h"
#include "samples/inspection/Sensor.h"
#include "samples/inspection/Training.h"

namespace sample {

App inspection(const QString &server)
{
    App app("inspection", "Inspection");
    app.runSql("inspection/reports.sql");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("inspection/machines.sql");
    offerMachine(app);
    offerSensor(app);
    offerChecklist(app);
    offerReport(app, server);
    offerInterpreter(app);
    offerTrainingVideo(app);
    return app;
}

} // namespace sample
