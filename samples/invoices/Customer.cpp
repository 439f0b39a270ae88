/*
 * Builds the form for a customer's record and offers it to the app. The widgets stand in one
 * column at fixed heights: head table, accordion, expand container, date and notes, with the
 * buttons at the foot. Inputs that belong to the record are tied through form.data to columns of
 * CUSTOMER, while the notes are filled by the form's own script. The two containers that open and
 * close refer to the widgets beneath them by name, so a renamed or added widget has to be entered
 * in their lists as well.
 */
#include "samples/invoices/Customer.h"

#include "samples/invoices/HeadTable.h"
#include "samples/widgets/PageContainers.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

constexpr int pale = argb(226, 236, 250);
// Both lists of followers end with these names, so a further button at the foot belongs here too.
const QStringList buttons{"PREVIOUS", "NEXT", "SAVE"};

// Gives one entry for each name, in the same order, all with MoveDown. An empty list gives no
// followers.
Followers movingDown(const QStringList &names)
{
    Followers followers;
    for (const QString &name : names)
        followers.push_back(std::make_shared<BoundsStatus>(name, BoundsStatus::MoveDown));
    return followers;
}

// A field of the customer's record.
void tie(Form &form, Input &input)
{
    // The column takes the name of the input, so PHONE goes to CUSTOMER.PHONE. Renaming the input
    // therefore changes the column too.
    form.data.tie(input, {"CUSTOMER", input.attrib.name, InputScndAttrib::Char, 40});
}

void addDetails(Form &form)
{
    // Each block starts 14 below the end of the one before: 200 + 232 + 14 = 446 for TERMS, and
    // 574 + 150 + 14 = 738 for the buttons.
    auto &details = form.add<AccordionView>("DETAILS", {20, 200, 440, 232});
    details.attrib.tabHeight = 50;
    details.attrib.boundsStatus = movingDown(QStringList{"TERMS", "SINCE", "SINCE_LABEL", "NOTES_PANE"} + buttons);
    const int contact = form.addPage(details, {.name = "Contact", .backColor = pale});
    // Fields on a page are placed from the corner of that page, hence a top of 10 inside a
    // container that begins at 200.
    tie(form, addField(form, "Phone", "PHONE", {130, 10, 290, 48}, contact));
    tie(form, addField(form, "Mail", "MAIL", {130, 68, 290, 48}, contact));
    const int delivery = form.addPage(details, {.name = "Delivery", .backColor = pale});
    tie(form, addField(form, "Street", "STREET", {130, 10, 290, 48}, delivery));
}

void addTerms(Form &form)
{
    auto &terms = form.add<ExpandView>("TERMS", {20, 446, 440, 52});
    terms.attrib.borderStyle = 1;
    terms.attrib.boundsStatus = movingDown(QStringList{"SINCE", "SINCE_LABEL", "NOTES_PANE"} + buttons);
    // The first page holds only the caption, and the second, added further down, holds the input.
    const int head = form.addPage(terms, {});
    form.page(head).look.color = pale;
    form.add<Square>("TERMS_LABEL", {20, 0, 400, 50}, head).attrib.title = "Terms of payment";
    Input &days = addField(form, "Days", "DAYS", {130, 10, 290, 48}, form.addPage(terms, {}));
    // Tied directly because tie() above makes every column a Char, and this one is an Int.
    form.data.tie(days, {"CUSTOMER", "DAYS", InputScndAttrib::Int, 3});

    const QRect place(140, 512, 320, 48);
    addCaption(form, "SINCE", "Since", place);
    auto &since = form.add<Date>("SINCE", place);
    setBorder(since.attrib);
    form.data.tie(since, {"CUSTOMER", "SINCE", InputScndAttrib::Char, 8});
}

void addNotes(Form &form)
{
    auto &pane = form.add<ScrollViewAtom>("NOTES_PANE", {20, 574, 440, 150});
    pane.attrib.borderStyle = 1;
    const int page = form.addPage(pane, {});
    auto &notes = form.add<ExtensionScroll>("NOTES", {0, 0, 440, 50}, page);
    // Only one row is laid out here, although the script fills rows 0 to 4.
    notes.attrib.allRows = notes.attrib.visibleRows = 1;
    notes.attrib.readOnly = true;
    notes.attrib.options = ScrollAttrib::Vertical | ScrollAttrib::Grows;
    auto &note = form.add<Input>("NOTE", {6, 4, 428, 42}, page);
    setBorder(note.attrib);
    note.attrib.readOnly = note.attrib.autoSize = note.attrib.multiline = true;
    // Makes NOTE a part of the row, which is why the script addresses it with an index.
    notes.bind(note);
}

Form customer()
{
    Form form = titledForm("Customer", "INVOICES");
    const QList<Input *> head = addHeadTable(form, {{"Name", "NAME"}, {"Town", "TOWN"}});
    constexpr unsigned key = InputScndAttrib::LoadField | InputScndAttrib::AutoLoad | InputScndAttrib::Required;
    // NAME needs the key flags, which tie() does not pass on. TOWN does without them.
    form.data.tie(*head[0], {"CUSTOMER", "NAME", InputScndAttrib::Char, 40, key});
    tie(form, *head[1]);
    addDetails(form);
    addTerms(form);
    addNotes(form);
    addTurnButtons(form, 738);
    addSaveButton(form, gridCell(2, 738, 60));
    form.script.text = R"(on open() {
        "NOTE"[0].value = "Pays on time.";
        "NOTE"[1].value = "Deliver to the yard behind the workshop, and ring twice: the saws are loud and nobody hears.";
        "NOTE"[2].value = "Closed on Mondays.";
        "NOTE"[3].value = "Asked for a quote on stainless screws for the new pier, in boxes of a thousand, before spring.";
        "NOTE"[4].value = "Met at the trade fair.";
    })";
    return form;
}

} // namespace

void offerCustomer(App &app)
{
    app.offer("Customer", customer());
}

} // namespace sample
