/*
 * Shows a message with a single button through plat::show(); the controller argument is not used.
 */
#include "foundation/VxAlertView.h"

#include "platform/Alert.h"

void VxAlertView::showSimpleAlertViewWithTitle(const QString &title, const QString &message,
                                               const QString &cancelButtonTitle, plat::Controller *)
{
    plat::show({.title = title, .text = message, .buttons = {cancelButtonTitle}});
}
