#include "samples/diary/DiaryApp.h"

namespace sample {

App diary()
{
    App app("diary", "Diary");
    // One line for each file of SQL, then one for each form in the order of the menu.
    return app;
}

} // namespace sample
