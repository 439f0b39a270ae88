#include "platform/screen/Keys.h"

#include "platform/controls/TextBox.h"
#include "platform/core/AppEvents.h"
#include "platform/core/Clock.h"
#include "platform/core/Turn.h"
#include "platform/screen/AlertView.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"
#include "platform/view/HostView.h"

#include <QWidget>

namespace plat {

namespace {

// The taker that is painted last, among this view and those in it.
BackKeyTaker *lastTakerIn(View &view)
{
    if (view.isHidden())
        return nullptr;
    const auto &views = view.views();
    for (auto inner = views.rbegin(); inner != views.rend(); ++inner)
        if (BackKeyTaker *taker = lastTakerIn(**inner))
            return taker;
    return dynamic_cast<BackKeyTaker *>(&view);
}

BackKeyTaker *frontTaker()
{
    Controller *screen = Controller::top();
    const auto &views = Screen::root().views();
    for (auto view = views.rbegin(); view != views.rend(); ++view) {
        if (BackKeyTaker *taker = lastTakerIn(**view))
            return taker;
        if (screen && screen->isLoaded() && *view == screen->view())
            break; // the screen's own view covers the others
    }
    return dynamic_cast<BackKeyTaker *>(screen);
}

// The widget of a web page in which the user is typing.
QWidget *pageEditor()
{
    QWidget *page = HostView::keyReceiver();
    return page && page->inputMethodQuery(Qt::ImEnabled).toBool() ? page : nullptr;
}

void focusNextBeside(const TextBox &box)
{
    QList<TextBox *> boxes;
    for (View *view : box.parentView()->views()) {
        auto *other = dynamic_cast<TextBox *>(view);
        if (other && other->isEditable() && !other->isHidden())
            boxes << other;
    }
    if (boxes.size() > 1)
        boxes[(boxes.indexOf(&box) + 1) % boxes.size()]->focus();
}

} // namespace

void pressBackKey()
{
    const Turn turn;
    if (AlertView *alert = AlertView::top())
        alert->answerByKey(false);
    else if (TextBox::focused())
        TextBox::leaveAll(nullptr);
    else if (QWidget *page = pageEditor())
        page->clearFocus();
    else if (BackKeyTaker *taker = frontTaker())
        taker->backKeyPressed();
}

void pressReturnKey()
{
    const Turn turn;
    if (AlertView *alert = AlertView::top())
        alert->answerByKey(true);
    else if (BackKeyTaker *taker = frontTaker())
        taker->returnKeyPressed();
}

void pressNextKey()
{
    const Turn turn;
    const QPointer<TextBox> box = TextBox::focused();
    if (!box)
        return;
    const BackKeyTaker *front = frontTaker();
    AppEvents::send("nextKey"); // a form ends the edit, and knows which of its widgets comes next
    if (box && TextBox::focused() == box)
        focusNextBeside(*box);
    TextBox *next = TextBox::focused();
    if (next && next != box)
        next->selectLine();
    BackKeyTaker *taker = frontTaker();
    if (auto *dialog = box && taker != front ? dynamic_cast<View *>(taker) : nullptr)
        QObject::connect(dialog, &QObject::destroyed, box, [box, front] { // after it the user goes on where he was
            Clock::post([box, front] {
                if (box && !TextBox::focused() && !AlertView::top() && frontTaker() == front)
                    box->focus();
            });
        });
}

} // namespace plat
