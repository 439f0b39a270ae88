/*
 * Answers a tap with an alert that no payment was requested; it starts nothing else.
 */
#include "widgets/payment/InAppBillingAtom.h"

#include "foundation/dialogs/VxAlertView.h"
#include "platform/io/Bundle.h"

void InAppBillingAtom::onAction()
{
    VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Payment not requested"),
                                              plat::Bundle::text("OK"));
}
