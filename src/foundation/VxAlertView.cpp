#include "foundation/VxAlertView.h"

#include "platform/NotBuilt.h"

void VxAlertView::showSimpleAlertViewWithTitle(const QString &, const QString &, const QString &, plat::Controller *)
{
    notBuilt("VxAlertView::showSimpleAlertViewWithTitle");
}
