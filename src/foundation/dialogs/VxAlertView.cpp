#include "foundation/dialogs/VxAlertView.h"

#include "platform/screen/Alert.h"

void VxAlertView::showSimpleAlertViewWithTitle(const QString &title, const QString &message,
                                               const QString &cancelButtonTitle, plat::Controller *)
{
    plat::show({.title = title, .text = message, .buttons = {cancelButtonTitle}});
}
