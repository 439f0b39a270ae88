/*
 * Shows visits in a calendar and lets the user add, change and delete them. The calendar reads and
 * writes the table Schedule through the SQL set in addCalendar(), while the script handles the
 * taps and buttons. The script keeps the first day in "day" and the title of the tapped visit in
 * "chosen"; a tap on a day clears "chosen", and a tap on a bar sets both. Titles serve as keys:
 * Add turns down a title already in use unless it is the chosen one.
 */
#include "samples/sales/Visits.h"

#include "samples/widgets/Calendars.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

// A day of two digits is one of the present month. 839 adds a visit, 840 deletes it, 1530 is a tap on its bar.
constexpr char VisitsScript[] = R"(
var day = "";
var chosen = ""; // the title of the visit that Add may change
function plan(title, first, last, colour) { CAL.839(title, first, last, title, colour, -1); }
function shown(date) { return DateTypeReplace(date, "yyyy-MM-dd"); }
function tell(title, first, last) { TAPPED.value = title & ": " & shown(first) & " - " & shown(last); }
function isPlanned(title) {
    var known;
    var sales = GetDatabase(0);
    sales.execute("SELECT 1 FROM Schedule WHERE Title = '" & MakeSQLString(title) & "'", known);
    return known.count > 0;
}
on open() {
    var last;
    var sales = GetDatabase(0);
    sales.execute("SELECT seq FROM sqlite_sequence", last); // has a row once there has been a visit
    if (last.count == 0) {
        plan("Trade fair", "08", "14", -14916924);
        plan("Miller", "22", "22", -13726889);
        plan("Novak", "22", "22", -2987746);
        plan("Park", "22", "22", -7453523);
        plan("Rossi", "22", "22", -13726889);
        plan("Silva", "22", "22", -2987746);
        plan("Audit", "26", "27", -7453523);
    }
}
on CAL.click(date) {
    day = date;
    if (TITLE.value == chosen) { TITLE.value = ""; } // the title of another visit
    chosen = "";
    LAST.value = date;
    TAPPED.value = "First day: " & shown(date);
}
on CAL.1530(title, first, last, content, date) {
    day = date;
    if (title.count > 0) { // a list, from a "+n" mark
        var names = title.at(0);
        var i = 1;
        while (i < title.count) { names = names & ", " & title.at(i); i = i + 1; }
        TAPPED.value = names;
    } else {
        var whole; // first and last lie in the month that shows
        var sales = GetDatabase(0);
        sales.execute("SELECT Startdate, Enddate FROM Schedule WHERE Title = '" & MakeSQLString(title)
                      & "' AND '" & date & "' BETWEEN Startdate AND Enddate", whole);
        if (whole.count > 0) { first = whole.at(0, 0); last = whole.at(0, 1); }
        day = first;
        chosen = title;
        TITLE.value = title;
        LAST.value = last;
        tell(title, first, last);
    }
}
on ADD.click() {
    if (day == "" || TITLE.value == "") { ShowMessage("Tap a day and enter a title.", 0); }
    else if (TITLE.value != chosen && isPlanned(TITLE.value)) {
        ShowMessage("There is a visit with this title. Tap it to change it, or enter another title.", 0);
    } else {
        if (LAST.value < day) { LAST.value = day; }
        chosen = TITLE.value;
        plan(chosen, day, LAST.value, -14916924);
        tell(chosen, day, LAST.value);
    }
}
on DELETE.click() {
    if (isPlanned(TITLE.value)) {
        CAL.840(TITLE.value);
        TITLE.value = "";
        chosen = "";
        day = "";
        TAPPED.value = "Tap a day or a visit";
    } else { ShowMessage("Tap a visit first, or enter its title.", 0); }
}
)";

// Sets up the calendar with one statement each for reading, adding, changing and deleting. Their
// results are indices into form.data, which the calendar keeps.
void addCalendar(Form &form, const QRect &rect)
{
    form.versions["__CalendarAttrib"] = 101;
    CalendarAttrib &calendar = form.add<Calendar>("CAL", rect).attrib;
    calendar.brushFill = true;
    calendar.titleFontKey = form.gdi.add(TextFont{{.size = 22, .style = 1}});
    // Weekdays and days share one font, so a change of size affects both.
    calendar.weekdayFontKey = calendar.dayFontKey = form.gdi.add(TextFont{{.size = 16}});
    calendar.selectSqlIndex = form.data.add(
        "VISITS", "SELECT Serialnum, Startdate, Enddate, Title, Content, BackColor, FontColor FROM Schedule");
    // The placeholders begin with the name of the calendar, so renaming CAL means changing these
    // texts and the script. Serialnum is not among the columns, which leaves it to the database.
    calendar.insertSqlIndex = form.data.add(
        "ADD_VISIT",
        "INSERT INTO Schedule (Startdate, Enddate, Title, Content, BackColor, FontColor) VALUES "
        "('#CAL.Startdate', '#CAL.Enddate', '#CAL.Title', '#CAL.Content', '#CAL.BackColor', '#CAL.FontColor')");
    calendar.updateSqlIndex = form.data.add(
        "CHANGE_VISIT", "UPDATE Schedule SET Startdate = '#CAL.Startdate', Enddate = '#CAL.Enddate', "
                        "Content = '#CAL.Content', BackColor = '#CAL.BackColor', FontColor = '#CAL.FontColor'");
    calendar.deleteSqlIndex = form.data.add("DELETE_VISIT", "DELETE FROM Schedule");
}

Form visitsForm()
{
    Form form = titledForm("Visits", "SALES");
    // The lower 290 belong to the text, the fields and the buttons, and the calendar gets what
    // remains below the title. With a height of 900, top is 610 and the buttons begin at 776.
    const int top = form.frame.size.height() - 290;
    addCalendar(form, {0, TitleHeight, 480, top - TitleHeight});
    // The script puts this same text back after a visit is deleted.
    addText(form, "TAPPED", "Tap a day or a visit", {20, top + 4, 440, 40});
    addField(form, "Title", "TITLE", {170, top + 48, 290, 50});
    const QRect last(170, top + 106, 290, 50);
    addCaption(form, "LAST", "Last day", last);
    // The script raises this date to the first day if it is earlier, so a visit never ends before
    // it begins.
    setBorder(form.add<Date>("LAST", last).attrib);
    // This button and the next only raise a click, and the handlers in the script do the work.
    addButton(form, "Add", "ADD", gridCell(1, top + 166, 56), 0);
    addButton(form, "Delete", "DELETE", gridCell(2, top + 166, 56), 0);
    // With Miller tapped, Add under the same title plans that visit again with the new last day.
    // Changing the title to Park brings up the message, as Park is already planned. The seven
    // sample visits are added only while sqlite_sequence has no row. SQLite keeps that row when
    // visits are deleted, so an emptied calendar stays empty at the next start.
    form.script.text = VisitsScript;
    return form;
}

} // namespace

void offerVisits(App &app)
{
    app.offer("Visits", visitsForm(), {"press 20", "close"});
}

} // namespace sample
