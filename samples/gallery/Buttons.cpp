/*
 * Builds two forms that work together: one for notes, with a grid of buttons for the built-in
 * actions, and a small one for a reply. Most buttons need only an action and perhaps a message,
 * while the script handles the rest. Text travels between the forms through pairs of field names
 * in refName.
 */
#include "samples/gallery/Buttons.h"

#include "samples/widgets/Shapes.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

// A button in the grid of buttons.
ActionAttrib &addButton(Form &form, const QString &caption, const QString &name, int column, int top, int action)
{
    // This passes a rectangle and five arguments, so it reaches the addButton() of the layout and
    // does not call itself. That one is found through the namespace of Form, since the local name
    // hides it here.
    return addButton(form, caption, name, gridCell(column, top, 56), action).attrib;
}

} // namespace

Form buttonForm()
{
    Form form("Buttons");
    form.dataSources = {"NOTES"};
    // The two closing buttons have their top at 732, which lies within this bar. Moving the bar
    // means moving them too.
    form.frame.bottomBarStart = 720;
    form.frame.bottomBarEnd = 800;

    auto &result = form.add<Square>("RESULT", {20, 16, 440, 50});
    result.attrib.title = "Tap a button";
    const unsigned key = Record::LoadField | Record::AutoLoad | Record::Required;
    form.data.tie(addField(form, "Number", "NO", {150, 80, 310, 50}), {"NOTE", "NO", Record::Int, 8, key});
    form.data.tie(addField(form, "Text", "TEXT", {150, 140, 310, 50}),
                  {"NOTE", "TEXT", Record::Char, 100, Record::Required});

    addButton(form, "Previous", "PREVIOUS", 0, 210, ActionAttrib::Previous).message = "This is the first note.";
    addButton(form, "Next", "NEXT", 1, 210, ActionAttrib::Next).message = "This is the last note.";
    addButton(form, "New", "NEW", 2, 210, ActionAttrib::New);
    addButton(form, "Save", "SAVE", 0, 280, ActionAttrib::Save).options = ActionAttrib::AfterSave;
    addButton(form, "Delete", "DELETE", 1, 280, ActionAttrib::Delete).message = "Delete this note?";
    addButton(form, "Save and close", "SAVE_CLOSE", 2, 280, ActionAttrib::SaveAndClose);

    auto &reply = addButton(form, "Reply", "REPLY", 0, 350, ActionAttrib::OpenForm);
    reply.formName = "Reply";
    // The field of this form comes first and the field of the opened form second: TEXT fills
    // QUESTION in replyForm().
    reply.refName = "TEXT=QUESTION";
    reply.options = ActionAttrib::FormInput;
    addButton(form, "Refuse", "REFUSE", 1, 350, ActionAttrib::New); // its handler keeps the form as it is
    addButton(form, "Count", "COUNT", 2, 350, ActionAttrib::Plain).effectStyle = 1;

    // What scripts do with buttons.
    addButton(form, "Hide or show", "HIDE", 0, 420, ActionAttrib::Plain);
    addButton(form, "Wander", "WANDER", 1, 420, ActionAttrib::Plain);
    addButton(form, "Tap Count", "TAP", 0, 490, ActionAttrib::Plain);
    addButton(form, "Locked", "LOCKED", 1, 490, ActionAttrib::Plain).flags = Attrib::Disabled;

    // In the bar at the bottom.
    addButton(form, "Close", "CLOSE", 0, 732, ActionAttrib::Close).message = "Close the notes?";
    addButton(form, "Close now", "CLOSE_NOW", 1, 732, ActionAttrib::CloseUnasked);
    colourMargins(form);

    // The table is created only if it is missing, so opening the form again keeps the notes.
    // REFUSE returns -1, written as 0 - 1, to hold back the button's own action. WANDER flips the
    // sign of way after each move, so the clicks pass 150, -150, 150 and so on, and the button
    // goes back and forth.
    form.script.text = R"(
        var count = 0;
        var way = 150;
        on 68() { // before the form loads a note
            var notes = GetDatabase(0);
            notes.execute("CREATE TABLE IF NOT EXISTS NOTE (NO INTEGER PRIMARY KEY, TEXT TEXT) ");
        }
        on saved(isDone) { if (isDone == 1) { RESULT.value = "Deleted"; } } // the next line says when a note was saved
        on 40(result) { if (result >= 0) { RESULT.value = "Saved"; } }
        on searched() { return 1; }
        on REFUSE.click() { RESULT.value = "Refused"; return 0 - 1; }
        on COUNT.click() { count = count + 1; RESULT.value = "Counted to " & count; }
        on HIDE.click() { WANDER.hidden = 0 - 1; }
        on WANDER.click() { WANDER.306(way, 0); way = 0 - way; }
        on TAP.click() { COUNT.584(); }
    )";
    return form;
}

// The question is read-only because it comes from the parent. Send and Cancel both close the form,
// but only Send has a refName and options, so Cancel hands nothing back.
Form replyForm()
{
    Form form("Reply");
    addField(form, "Question", "QUESTION", {150, 40, 310, 50}).attrib.readOnly = true;
    addField(form, "Answer", "ANSWER", {150, 110, 310, 50});
    auto &send = addButton(form, "Send", "SEND", 0, 190, ActionAttrib::Close);
    // Again the sender's field comes first: ANSWER here goes into TEXT of the parent.
    send.refName = "ANSWER=TEXT";
    send.options = ActionAttrib::FormInput | ActionAttrib::SendToParent;
    addButton(form, "Cancel", "CANCEL", 1, 190, ActionAttrib::Close);
    colourMargins(form);
    return form;
}

} // namespace sample
