/*
 * Builds the three forms for a car that comes back and offers them to the app: Return with photos
 * and paint, Damage with marks and signatures, and History with the earlier photos in rows. Small
 * helpers add the fields that the forms share, and each form ties its widgets to columns of its
 * own table. Widgets, scripts and buttons find one another by name, so a name has to be changed in
 * all these places together.
 */
#include "samples/carhire/Checks.h"

#include "samples/carhire/CarPhoto.h"
#include "samples/widgets/PictureFields.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

Form recordForm(const QString &title)
{
    return titledForm(title, "CARHIRE");
}

// The number by which a record is loaded, in the table that the caller names. It is returned so
// that historyForm can relate its rows to it.
Input &addNumber(Form &form, const QString &table)
{
    Input &number = addField(form, "Number", "NO", {130, 90, 80, 50});
    form.data.tie(number, {table, "NO", Record::Int, 4, Record::LoadField | Record::AutoLoad | Record::Required});
    return number;
}

void addPlate(Form &form, const QString &table)
{
    addText(form, "PLATE_LABEL", "Plate", {230, 90, 75, 50});
    auto &plate = form.add<Input>("PLATE", {315, 90, 145, 50});
    setBorder(plate.attrib);
    form.data.tie(plate, {table, "PLATE", Record::Char, 10});
}

// Leaves the widget without a column. The caller ties it, except for SPOT, whose result goes to
// the script instead.
Scan &addScan(Form &form, const QString &name, const QRect &rect, int inputType)
{
    auto &scan = form.add<Scan>(name, rect);
    setBorder(scan.attrib);
    scan.attrib.inputType = inputType;
    return scan;
}

Form returnForm()
{
    constexpr int cameraAction = 34;
    Form form = recordForm("Return");
    addNumber(form, "CHECKS");
    addPlate(form, "CHECKS");
    // A message names a picture that is missing by its variable.
    form.data.tie(addScan(form, "Photo", {20, 155, 280, 210}, ScanAttrib::Menu),
                  {"CHECKS", "PHOTO", Record::Image, 0, Record::Required});
    // The button works on the widget named in refName, so this has to be the name of the scan
    // above, in the same letters.
    addButton(form, "Photo", "TAKE", {315, 155, 145, 55}, cameraAction).attrib.refName = "Photo";
    // Not stored itself: the script writes the picked colour into PAINT as three numbers, such as
    // "200, 50, 45". With three digits each that makes 13 characters, within the 20 of the column.
    addScan(form, "SPOT", {315, 220, 145, 145}, ScanAttrib::PixelColour);
    form.data.tie(addField(form, "Paint", "PAINT", {130, 380, 330, 50}), {"CHECKS", "PAINT", Record::Char, 20});

    auto &side = addScan(form, "SIDE", {130, 445, 220, 130}, ScanAttrib::Gallery);
    side.attrib.displayType = FitWidth;
    // A picture of another height moves the note and its caption. The buttons at 750 are not in
    // the list and stay; the note ends at 640, which leaves 110 to move in.
    for (const char *name : {"NOTE", "NOTE_LABEL"})
        side.attrib.boundsStatus.push_back(std::make_shared<BoundsStatus>(name, BoundsStatus::MoveDown));
    form.data.tie(side, {"CHECKS", "SIDE", Record::Image});
    form.data.tie(addField(form, "Note", "NOTE", {130, 590, 330, 50}), {"CHECKS", "NOTE", Record::Char, 80});
    addRecordButtons(form, 750);
    // Appended, so that script already in the form is kept.
    form.script.text +=
        R"( on 96(source, colour) { PAINT.value = colour.0(0) & ", " & colour.0(1) & ", " & colour.0(2); } )";
    return form;
}

Form damageForm()
{
    Form form = recordForm("Damage");
    addNumber(form, "DAMAGE");
    addText(form, "HINT", "Hold the car to mark it", {220, 90, 240, 50}, 14);
    form.data.tie(addScan(form, "MARKS", {20, 150, 440, 330}, ScanAttrib::Layer), {"DAMAGE", "MARKS", Record::Image});
    form.data.tie(addScan(form, "CUSTOMER", {20, 495, 300, 235}, ScanAttrib::SignaturePad),
                  {"DAMAGE", "CUSTOMER", Record::Image});
    form.data.tie(addScan(form, "CLERK", {330, 495, 130, 235}, ScanAttrib::SignatureScreen),
                  {"DAMAGE", "CLERK", Record::Image});
    addRecordButtons(form, 750);
    // The drawing to mark is the file that offerChecks puts into the package under this name.
    form.script.text += R"( on open() { MARKS.value = "outline.jpg"; } )";
    return form;
}

Form historyForm()
{
    Form form = recordForm("History");
    const Input &number = addNumber(form, "CAR");
    addPlate(form, "CAR");
    // The rectangle takes in one photo and one remark. Four such rows reach from 155 to 715, clear
    // of the buttons at 750.
    auto &rows = form.add<ExtensionScroll>("ROWS", {12, 155, 456, 140});
    rows.attrib.visibleRows = 4;
    form.data.tieRows(rows, {"HISTORY", "SERIAL", Record::Int, 4, Record::LoadField});
    // Ties the rows to the car whose number is in the field above.
    form.data.relate(rows, number);
    auto &photo = addScan(form, "PHOTO", {20, 160, 170, 130}, ScanAttrib::Camera);
    form.data.tie(photo, {"HISTORY", "PHOTO", Record::Image});
    auto &remark = form.add<Input>("REMARK", {200, 200, 260, 50});
    setBorder(remark.attrib);
    form.data.tie(remark, {"HISTORY", "REMARK", Record::Char, 40});
    // Photo and remark have to be bound to the scroll to be repeated in its rows; their places lie
    // inside its rectangle.
    rows.bind(photo);
    rows.bind(remark);
    addRecordButtons(form, 750);
    return form;
}

} // namespace

void offerChecks(App &app)
{
    // A white car serves as the outline on which damage is marked.
    app.package.files["outline.jpg"] = carPhoto(Qt::white);
    app.offer("Return", returnForm());
    app.offer("Damage", damageForm());
    app.offer("History", historyForm());
}

} // namespace sample
