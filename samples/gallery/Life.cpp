/*
 * Builds a form that counts seconds, saves a guest from two tab pages and reports when its child
 * form closes, together with that child. Saving is guarded by an entry in the button's own
 * processing, while timer, table and messages are handled in the script. Both pages are tied to
 * the table GUEST.
 */
#include "samples/gallery/Life.h"

#include "samples/widgets/Containers.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

// Places are measured from the corner of the page, not of the form. The field ends at 130 + 294 =
// 424, within the 440 of the tabs. The four numbers in braces can't be an int, so the call goes to
// the addField() that takes a rectangle.
Input &addField(Form &form, const QString &caption, const QString &name, int top, int page)
{
    Input &input = addField(form, caption, name, {130, top, 294, 50}, page);
    input.attrib.help = caption;
    return input;
}

} // namespace

Form lifeForm()
{
    Form form("Life of a form");
    form.dataSources = {"NOTES"};
    form.fillScreen();

    addText(form, "SECONDS", "0 s", {20, 20, 440, 80}, 36);
    addButton(form, "Start", "START", {20, 110, 215, 56}, ActionAttrib::Plain);
    addButton(form, "Stop", "STOP", {245, 110, 215, 56}, ActionAttrib::Plain);

    auto &tabs = form.add<TabView>("TABS", {20, 206, 440, 210});
    tabs.attrib.alignment = TabViewAttrib::Top;
    tabs.attrib.tabWidth = 150;
    tabs.attrib.tabHeight = 54;
    tabs.attrib.tabStart = 0;
    tabs.attrib.slidingStyle = TabViewAttrib::Slide;
    tabs.attrib.borderStyle = 1;
    tabs.attrib.borderColor = argb(160, 160, 160);
    // The page must exist before its fields, since they are added with the number that addPage()
    // returns.
    const int guest = form.addPage(tabs, {.name = "Guest"});
    form.data.tie(addField(form, "Name", "NAME", 20, guest),
                  {"GUEST", "NAME", Record::Char, 40, Record::LoadField | Record::Required});
    form.data.tie(addField(form, "Phone", "PHONE", 84, guest), {"GUEST", "PHONE", Record::Char, 20});
    const int address = form.addPage(tabs, {.name = "Address"});
    form.data.tie(addField(form, "Street", "STREET", 20, address), {"GUEST", "STREET", Record::Char, 40});
    // This field is required although it lies on the second page, so it can be the missing one
    // while the first page is in view.
    form.data.tie(addField(form, "City", "CITY", 84, address), {"GUEST", "CITY", Record::Char, 40, Record::Required});

    auto &agreed = form.add<Check>("AGREED", {20, 430, 440, 50});
    agreed.attrib.title = "I have read the house rules";
    agreed.attrib.contentAlign = 16; // left

    // Without a script: the button does nothing but say why, until the box is checked.
    auto &save = addButton(form, "Save", "SAVE", {20, 490, 440, 56}, ActionAttrib::Save);
    // The entry runs before the click does its work. If AGREED is not "Y", the step writes the
    // request into RESULT, and goesOn = false keeps the save from happening. Once the box is
    // checked, the condition no longer holds and the save goes ahead.
    Entry &guard = save.processing.before(53); // 53: click
    guard.conditions = {{"AGREED", Condition::NotEqual, "\"Y\""}};
    guard.step<WidgetStep>("RESULT", 203).input = "\"Please check the box first\""; // 203: value
    guard.goesOn = false;
    addText(form, "RESULT", "Not saved yet", {20, 550, 440, 50});

    auto &open = addButton(form, "Open a child", "OPEN", {20, 640, 440, 56}, ActionAttrib::OpenForm);
    // This is the name from package.add() in gallery(), not the form's title, "The child".
    open.attrib.formName = "Child";
    open.attrib.options = ActionAttrib::FormInput;
    addText(form, "NEWS", "No child has closed yet", {20, 700, 440, 50});
    addCloseButton(form);
    colourMargins(form);

    // Start and Stop must name the same timer, here 1. Start doesn't set seconds back to 0, so
    // after a stop at "5 s" the next tick shows "6 s". The table is created only if it is missing,
    // so guests already saved remain.
    form.script.text = R"(
        var seconds = 0;
        on 68() { // before the form loads a guest
            var guests = GetDatabase(0);
            guests.execute("CREATE TABLE IF NOT EXISTS GUEST (NAME TEXT PRIMARY KEY, PHONE TEXT, STREET TEXT, CITY TEXT) ");
        }
        on START.click() { form.267(1101, 1, 1000); } // timer 1, each 1000 ms
        on STOP.click() { form.267(0, 1); }
        on 39(timer) { seconds = seconds + 1; SECONDS.value = seconds & " s"; }
        on saved(isDone) { if (isDone == 1) { RESULT.value = "Saved"; } }
        on 86(title) { NEWS.value = title & " has closed"; } // a child form has closed
    )";
    return form;
}

// Has no script and ties no data. The news about its closing is written by the parent's script.
Form childForm()
{
    Form form("The child");
    form.fillScreen();
    addText(form, "HINT", "My parent hears when I close", {20, 40, 440, 60});
    addButton(form, "Close", "CLOSE", {20, 120, 440, 56}, ActionAttrib::Close);
    colourMargins(form);
    return form;
}

} // namespace sample
