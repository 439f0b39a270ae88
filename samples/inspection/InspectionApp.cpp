#include "samples/inspection/InspectionApp.h"

namespace sample {

App inspection([[maybe_unused]] const QString &server)
{
    App app("inspection", "Inspection");
    // One line for each file of SQL, then one for each form in the order of the menu.
    return app;
}

} // namespace sample
