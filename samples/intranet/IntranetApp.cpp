#include "samples/intranet/IntranetApp.h"

namespace sample {

App intranet([[maybe_unused]] const QString &server)
{
    App app("intranet", "Intranet");
    // One line for each file of SQL, then one for each form in the order of the menu.
    return app;
}

} // namespace sample
