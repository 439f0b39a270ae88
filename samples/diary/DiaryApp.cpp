#include "samples/diary/DiaryApp.h"

#include "samples/diary/Inspections.h"

namespace sample {

App diary()
{
    App app("diary", "Diary");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("diary/inspections.sql");
    offerInspections(app);
    return app;
}

} // namespace sample
