/*
 * Builds the form that turns through the cars of the firm, and packs the files that go with it.
 * The form ties its widgets to the table FLEET, with the portrait, the photos and the clip kept in
 * text columns. offerFleet paints one picture for each colour, adds the clip from the samples and
 * then offers the form.
 */
#include "samples/carhire/Fleet.h"

#include "samples/carhire/CarPhoto.h"
#include "samples/widgets/MultiMedia.h"
#include "samples/widgets/PictureFields.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

// The name does double duty as widget and as column of FLEET, so the two cannot differ.
void addMedia(Form &form, const QString &name, const QRect &rect)
{
    auto &media = form.add<CMultiMedia>(name, rect);
    media.attrib.autoSubFolder = true;
    form.data.tie(media, {"FLEET", name, Record::Char, 500});
}

Form fleet()
{
    Form form = titledForm("Fleet");
    form.data.tie(addField(form, "Number", "NO", {130, 90, 80, 50}),
                  {"FLEET", "NO", Record::Int, 4, Record::LoadField | Record::AutoLoad});
    form.data.tie(addField(form, "Model", "MODEL", {130, 150, 180, 50}), {"FLEET", "MODEL", Record::Char, 40});
    auto &portrait = form.add<ServerPicture>("PORTRAIT", {320, 85, 140, 122});
    setBorder(portrait.attrib);
    // Tied as text of up to 100 characters, not as an image like the photos of the checks.
    form.data.tie(portrait, {"FLEET", "PORTRAIT", Record::Char, 100});
    addMedia(form, "PHOTOS", {20, 215, 440, 330});
    addMedia(form, "CLIP", {20, 560, 440, 250});
    addTurnButtons(form, 825, "car");
    // Stands in the row of the turn buttons, at the same height of 825.
    addSaveButton(form, gridCell(2, 825, 60));
    return form;
}

} // namespace

void offerFleet(App &app)
{
    const std::pair<const char *, QColor> paints[] = {{"red", {200, 50, 45}},
                                                      {"green", {60, 140, 80}},
                                                      {"yellow", {235, 190, 50}},
                                                      {"white", {245, 245, 245}},
                                                      {"blue", {40, 80, 170}}};
    // Makes paths such as image/red.jpg. Whatever refers to a picture has to use the same path.
    for (const auto &[name, paint] : paints)
        app.package.files[QStringLiteral("image/%1.jpg").arg(name)] = carPhoto(paint);
    // The path in the package differs from the one the clip is read from.
    app.package.files["video/round.mp4"] = readFile("carhire/round.mp4");
    app.offer("Fleet", fleet(), {"press Previous", "close"});
}

} // namespace sample
