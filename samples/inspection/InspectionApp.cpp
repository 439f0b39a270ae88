#include "samples/inspection/InspectionApp.h"

#include "samples/inspection/Checklist.h"
#include "samples/inspection/Interpreter.h"

namespace sample {

App inspection([[maybe_unused]] const QString &server)
{
    App app("inspection", "Inspection");
    // One line for each file of SQL, then one for each form in the order of the menu.
    offerChecklist(app);
    offerInterpreter(app);
    return app;
}

} // namespace sample
