#include "engine/data/structured/YoutubeService.h"

#include "engine/data/structured/AuthorizationDialog.h"
#include "engine/document/CScriptDoc.h"
#include "engine/roles/FormController.h"
#include "engine/roles/ScriptParts.h"
#include "engine/script/DocumentLink.h"
#include "engine/widget/Events.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"

namespace {

// The client's secret is for the request of a token, which is the script's: nobody keeps it here.
[[maybe_unused]] const bool s_isOffered = [] {
    ScriptParts::instance().authorizeVideoService = [](CScriptDoc &form, const QString &clientId, const QString &) {
        YoutubeService::authorizeYoutube(form, clientId);
    };
    return true;
}();

} // namespace

void YoutubeService::authorizeYoutube(CScriptDoc &form, const QString &clientId)
{
    FormController *controller = form.getUIViewController();
    if (!controller || !controller->screen())
        return;
    const auto dialog = std::make_shared<AuthorizationDialog>(
        getAuthorizationURL(clientId), plat::Bundle::property("data.videoApprovalPage").toString());
    dialog->requestFinished = [document = DocumentLink(&form)](const QString &code) {
        if (document)
            document->callMsgHandlerWithEventId(FormEvent::InputEnded, CVarArrayX::arguments({code}));
    };
    controller->screen()->present(dialog, true);
}

QString YoutubeService::getAuthorizationURL(const QString &clientId)
{
    return plat::Bundle::property("data.videoAuthorization").toString() +
           "?client_id=" + URLEncoding::queryValue(clientId) + "&redirect_uri=urn:ietf:wg:oauth:2.0:oob&scope=" +
           URLEncoding::queryValue(plat::Bundle::property("data.videoScope").toString()) + "&response_type=code";
}
