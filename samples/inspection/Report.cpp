/*
 * Builds the form of one REPORT record together with a clock, a stopwatch and a cooling timer.
 * addClocks() and addFiles() each append their handlers to the form's script, so neither wipes out
 * the other's. The stopwatch's result goes to MINUTES, and the attachment's name to FILENAME. The
 * script finds widgets by name, so addClocks() can mention MINUTES before offerReport() adds it.
 */
#include "samples/inspection/Report.h"

#include "samples/widgets/Clocks.h"
#include "samples/widgets/FileFields.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

DigitalClockAttrib &addDigits(Form &form, const QString &name, int kind, int top)
{
    DigitalClockAttrib &clock = form.add<DigitalClock>(name, {230, top, 230, 50}).attrib;
    clock.functionKind = kind;
    clock.fontKey = form.gdi.add(TextFont{{"굴림체", 36}});
    return clock;
}

void addClocks(Form &form)
{
    form.add<AnalogClock>("NOW", {20, 105, 190, 190}).attrib.autoPlay = true;
    addDigits(form, "WATCH", DigitalClockAttrib::StopWatch, 88);
    addButton(form, "Start", "START", {230, 142, 110, 48}, ActionAttrib::Plain);
    addButton(form, "Pause", "PAUSE", {350, 142, 110, 48}, ActionAttrib::Plain);
    DigitalClockAttrib &timer = addDigits(form, "COOLING", DigitalClockAttrib::Timer, 206);
    timer.timerSeconds = 10;
    timer.foreColor = AccentColor;
    addButton(form, "Let it cool", "COOL", {230, 260, 230, 48}, ActionAttrib::Plain);
    // The variable runs lets PAUSE act once after each START: a second tap, or one before the
    // first start, leaves MINUTES alone, so a value typed by hand is kept.
    form.script.text += R"(
        var runs = 0;
        on START.53() { WATCH.231(); runs = 1; }
        on PAUSE.53() {
            if (runs == 1) { WATCH.195(); MINUTES.value = WATCH.203(1036) * 1; }
            runs = 0;
        }
        on COOL.53() { COOLING.231(); }
        on COOLING.1542() { ShowMessage("The machine has cooled down.", 0); }
    )";
}

void addFiles(Form &form, const QString &server)
{
    const QRect voice(130, 470, 64, 64), file(130, 550, 64, 64);
    addCaption(form, "VOICE", "Voice", voice);
    form.data.tie(form.add<Audio>("VOICE", voice), {"REPORT", "VOICE", Record::Image});
    addCaption(form, "FILE", "File", file);
    form.data.tie(form.add<LumoAttach>("FILE", file), {"REPORT", "FILE", Record::Image});
    addButton(form, "Manual", "MANUAL", {230, 558, 110, 48}, ActionAttrib::Plain);
    addButton(form, "Export", "EXPORT", {350, 558, 110, 48}, ActionAttrib::Plain);

    // The attachment's field keeps the bytes alone, so the name has one of its own.
    form.data.tie(addField(form, "Name", "FILENAME", {130, 630, 330, 50}), {"REPORT", "FILENAME", Record::Char, 80});
    // Handler 98 copies the attachment's name to FILENAME, and handler 53 gives it back from
    // there, since a loaded record has the name only in that field. The manual gets a fixed name
    // instead. The server takes the place of %1, so a server S makes the button ask for
    // "S/manual.txt".
    form.script.text += QString(R"(
        on MANUAL.53() { FILE.value = "%1/manual.txt"; }
        on EXPORT.53() {
            if (FILENAME.value == "") { ShowMessage("Attach a file first.", 0); }
            else { FILE.132(1134, "@DOWNLOAD:/" & FILENAME.value); ShowToastMessage("Exported"); }
        }
        on FILE.98() { FILENAME.value = FILE.549; }
        on FILE.1511() { FILENAME.value = "manual.txt"; }
        on FILE.53() { FILE.549 = FILENAME.value; }
        on 41(isSaved) { if (isSaved) { NO.346(0); } } // loaded again, the voice note can be played
    )")
                            .arg(server);
}

} // namespace

void offerReport(App &app, const QString &server)
{
    Form form = titledForm("Report", "INSPECTION");
    addClocks(form);
    form.data.tie(addField(form, "Number", "NO", {130, 335, 80, 50}),
                  {"REPORT", "NO", Record::Int, 4, Record::LoadField | Record::AutoLoad | Record::Required});
    addText(form, "MINUTES_LABEL", "Minutes", {250, 335, 110, 50});
    // MINUTES shares the row of NO and ends at 370 + 90 = 460, the right edge of the fields below.
    auto &minutes = form.add<Input>("MINUTES", {370, 335, 90, 50});
    setBorder(minutes.attrib);
    form.data.tie(minutes, {"REPORT", "MINUTES", Record::Int, 4});
    form.data.tie(addField(form, "Note", "NOTE", {130, 400, 330, 50}), {"REPORT", "NOTE", Record::Char, 200});
    addFiles(form, server);
    addRecordButtons(form, 750);
    app.offer("Report", form, {"tap START", "tap COOL", "advance 200", "close"});
}

} // namespace sample
