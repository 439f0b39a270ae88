#include "widgets/payment/InAppBillingAtom.h"

#include "foundation/dialogs/VxAlertView.h"
#include "platform/io/Bundle.h"

void InAppBillingAtom::onAction()
{
    VxAlertView::showSimpleAlertViewWithTitle("", "결제 요청에 실패 하였습니다.", plat::Bundle::text("OK"));
}
