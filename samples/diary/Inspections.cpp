/*
 * Builds the form for the table INSPECTIONS and offers it to the app. Number, hive, note and photo
 * are each tied to a column of that table. The form is offered last, when its widgets and script
 * are complete.
 */
#include "samples/diary/Inspections.h"

#include "samples/widgets/EBookMedia.h"
#include "samples/writer/Layout.h"

namespace sample {

void offerInspections(App &app)
{
    using Record = InputScndAttrib;
    Form form = titledForm("Inspections");
    form.versions["__EbookMultiMediaAttrib"] = 100;
    // Only the number carries the flags for loading and counting up; the other columns are tied
    // without them.
    form.data.tie(addField(form, "Number", "NO", {130, 90, 80, 50}),
                  {"INSPECTIONS", "NO", Record::Int, 4, Record::LoadField | Record::AutoLoad | Record::AutoIncrease});
    form.data.tie(addField(form, "Hive", "HIVE", {130, 150, 330, 50}), {"INSPECTIONS", "HIVE", Record::Char, 40});
    auto &note = form.add<EBookMultiMedia>("NOTE", {20, 210, 440, 240});
    form.data.tie(note, {"INSPECTIONS", "NOTE", Record::Char, 4000});

    auto &photo = form.add<EBookMultiMedia>("PHOTO", {20, 460, 440, 240});
    photo.attrib.isSubText = true;
    photo.attrib.subTextPos = 1;
    photo.attrib.createThumbnail = true;
    // THUMB is named only here and is tied to no widget of its own.
    photo.attrib.thumbnailField = "THUMB";
    photo.attrib.thumbnailSize = {200, 200};
    photo.attrib.trimmingType = 1;
    // Both widgets hold the same text attributes, so a change made through one also reaches the
    // other.
    note.attrib.text = photo.attrib.text = std::make_shared<EBookTextAttrib>();
    form.data.tie(photo, {"INSPECTIONS", "PHOTO", Record::Char, 4000});
    addRecordButtons(form, 795, "Delete this inspection?");
    form.script.text = "on open() { PREVIOUS.291(); }"; // the last one
    app.offer("Inspections", form);
}

} // namespace sample
