#include "samples/bakery/AskTheBaker.h"

#include "samples/widgets/Chats.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

Form askTheBaker()
{
    Form form = titledForm("Ask the baker");
    auto &chat = form.add<LumoMessenger>("CHAT", {10, 90, 460, 680}).attrib;
    chat.projectId = "\"bakery\"";
    chat.productCode = "\"bread\"";
    // 849: the user of this device. 853 asks for a room and 1537 answers; 854 makes one, and 1538 or 1539 follows.
    form.script.text = R"(
        on open() {
            FirebaseAddUser("baker", "Baker");
            FirebaseAddUser("guest", "Guest");
            CHAT.853("guest", "baker");
        }
        on CHAT.1537(exists) {
            if (exists) { CHAT.849 = "guest"; } else { CHAT.854("guest", "baker"); }
        }
        on CHAT.1538() { CHAT.849 = "guest"; }
        on CHAT.1539(reason) { ShowMessage(reason, 0); }
    )";
    return form;
}

} // namespace

void offerAskTheBaker(App &app)
{
    app.offer("AskTheBaker", askTheBaker());
}

} // namespace sample
