#include "samples/intranet/IntranetApp.h"

#include "samples/intranet/Canteen.h"
#include "samples/intranet/Handbook.h"
#include "samples/intranet/Home.h"
#include "samples/intranet/News.h"
#include "samples/intranet/Post.h"
#include "samples/intranet/Training.h"

namespace sample {

App intranet(const QString &server)
{
    App app("intranet", "Intranet");
    // One line for each file of SQL, then one for each form in the order of the menu.
    app.runSql("intranet/posts.sql");
    offerHome(app);
    offerCanteen(app);
    offerTraining(app);
    offerHandbook(app);
    offerPost(app);
    offerNews(app);
    if (!server.isEmpty() && server != LocalServer)
        offerPhotos(app, server); // a gallery shows pictures of web servers only
    return app;
}

} // namespace sample
