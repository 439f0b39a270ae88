#include "samples/intranet/IntranetApp.h"

#include "samples/intranet/Handbook.h"
#include "samples/intranet/Post.h"

namespace sample {

App intranet([[maybe_unused]] const QString &server)
{
    App app("intranet", "Intranet");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("intranet/posts.sql");
    offerHandbook(app);
    offerPost(app);
    return app;
}

} // namespace sample
