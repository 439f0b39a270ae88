#include "platform/Alert.h"

#include "platform/AlertView.h"
#include "platform/Screen.h"
#include "platform/TextBox.h"

namespace plat {

void show(const Alert &alert)
{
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
