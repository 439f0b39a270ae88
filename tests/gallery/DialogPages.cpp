/*
 * Opens alerts, a sheet and toasts, and shows what was answered. Each page passes present() a
 * function that opens its dialog; present() adds a button and a label, then calls that function at
 * once and again at each tap. The answer comes back later through a callback that writes into the
 * label, if the label still exists.
 */
#include "gallery/Page.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Toast.h"

namespace {

// Shows the dialog at once, and again with a button.
void present(plat::View &room, const std::function<void(plat::Label *said)> &show)
{
    Column column(room);
    auto *again = room.add<plat::Button>(column.next("", 44), "Show again");
    auto *said = room.add<plat::Label>(column.next("The answer", 24), "none yet");
    // The handler needs its own copy of show, because the reference leads to a temporary made from
    // the caller's lambda, which is gone after the call.
    again->onTap = [show, said](plat::Button &) { show(said); };
    show(said);
}

std::function<void(int, const QString &)> telling(plat::Label *said)
{
    return [said = QPointer(said)](int button, const QString &text) {
        // The text goes in last, so a "%1" that the user typed stays as it is. Button 1 with the
        // text "copy" gives "button 1 copy".
        if (said)
            said->setText(QString("button %1 %2").arg(button).arg(text));
    };
}

void alert(plat::View &room)
{
    present(room, [](plat::Label *said) {
        plat::show({.title = "저장할까요?",
                    .text = "The record has changed since it was opened.",
                    .buttons = {plat::Bundle::text("Cancel"), plat::Bundle::text("OK")},
                    .answered = telling(said)});
    });
}

void question(plat::View &room)
{
    present(room, [](plat::Label *said) {
        plat::show({.title = "Name of the copy",
                    .buttons = {"Save", "Save as a template", "Don't save"},
                    .asksText = true,
                    .hint = "name",
                    .answered = telling(said)});
    });
}

void sheet(plat::View &room)
{
    present(room, [](plat::Label *said) {
        plat::show({.title = "Photo",
                    .buttons = {"Take a picture", "Choose from the library", plat::Bundle::text("Cancel")},
                    .sheet = true,
                    .answered = telling(said)});
    });
}

void toast(plat::View &room)
{
    // This toast has no callback, so the label goes on saying "none yet".
    present(room, [](plat::Label *) { plat::toast("저장되었습니다", 3, plat::Spot::Middle); });
}

void toastWithButton(plat::View &room)
{
    present(room, [](plat::Label *said) {
        plat::toast("The record was deleted", 3, plat::Spot::Bottom, "Undo", [said = QPointer(said)] {
            if (said)
                said->setText("undone");
        });
    });
}

} // namespace

Group dialogPages()
{
    return {"Dialogs",
            {{"Alert", alert},
             {"Alert with text", question},
             {"Sheet", sheet},
             {"Toast", toast},
             {"Toast with a button", toastWithButton}}};
}
