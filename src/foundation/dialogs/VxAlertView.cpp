#include "foundation/dialogs/VxAlertView.h"

#include "platform/screen/Alert.h"

void VxAlertView::showSimpleAlertViewWithTitle(const QString &title, const QString &message,
                                               const QString &cancelButtonTitle)
{
    // A loop or a timer may show the same message again before anybody has answered.
    const plat::Alert *shown = plat::shownAlert();
    if (shown && !shown->answered && shown->title == title && shown->text == message)
        return;
    plat::show({.title = title, .text = message, .buttons = {cancelButtonTitle}});
}
