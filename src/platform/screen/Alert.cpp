#include "platform/screen/Alert.h"

#include "platform/controls/TextBox.h"
#include "platform/screen/AlertView.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"

namespace plat {

void show(const Alert &alert)
{
    const Controller *front = Controller::top();
    if (alert.asksText && front && front->isPrivate())
        return; // the app below would get what the user types there
    Screen::cancel();
    TextBox::leaveAll(nullptr);
    Screen::root().add<AlertView>(alert)->appear();
}

const Alert *shownAlert()
{
    const AlertView *view = AlertView::top();
    return view ? &view->alert() : nullptr;
}

void answer(int button, const QString &text)
{
    if (AlertView *view = AlertView::top())
        view->answer(button, text);
}

} // namespace plat
