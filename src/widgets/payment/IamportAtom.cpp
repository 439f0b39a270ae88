/*
 * Posts the payment's data to the app's server and opens the address that it answers on a payment
 * screen. The screen is presented before the post, so a refusal can end through its
 * completePayment, which reports back to this widget like any other outcome.
 */
#include "widgets/payment/IamportAtom.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MsgHandler.h"
#include "foundation/io/HttpLib.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/payment/PGWebViewController.h"
#include "widgets/payment/PaymentAttribs.h"

void IamportAtom::paymentSuccessedEvent()
{
    raiseNestedEvent(WidgetEvent::PaymentSucceeded, CVarArrayX::arguments({QString("")}));
}

// The payment comes first, so the click event cannot stop it.
void IamportAtom::lazyOnAction()
{
    pay();
    // The After step runs only if Before did not cancel and the handler answered zero or more.
    if (processEvent(Processing::Before, WidgetEvent::Click) != Processing::Cancelled &&
        MsgHandler::CALL_MSG_HANDLER(this, WidgetEvent::Click) >= 0)
        processEvent(Processing::After, WidgetEvent::Click);
}

void IamportAtom::onPayment()
{
    const auto *attrib = getAttrib<IamportAtomAttrib>();
    const auto app = getDocument() ? getDocument()->sharedAppSetting() : nullptr;
    if (!attrib || !app)
        return;
    const auto screen = std::make_shared<PGWebViewController>(this, true, isHorizontal());
    present(screen);
    const QString address = app->serverUri() + "/ups/MorvathSevice.do?ServiceName=REGISTER";
    const QString page =
        HttpLib()
            .post(address, getValueWithProperty(attrib->body), HttpLib::Text, {.contentType = "application/json"})
            .toString()
            .trimmed();
    // The answer needs a query of its own already, because the platform is added with "&".
    if (page.isEmpty() || page.toUpper() == "FAIL")
        screen->completePayment(false);
    else
        screen->start(page + "&platform=IOS");
}
