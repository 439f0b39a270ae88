/*
 * Plays a film from the package on its own and sets SEEN from the film's handler 1516. SEEN is
 * tied to no column, so the mark isn't stored.
 */
#include "samples/intranet/Training.h"

#include "samples/widgets/WebMedia.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

Form training()
{
    Form form = titledForm("Training");
    form.versions["__Flash"] = 102;
    auto &film = form.add<WebFlash>("FILM", {20, 100, 440, 330}).attrib;
    film.filePath = "films/safety.mp4";
    film.autoPlay = true;
    form.add<Check>("SEEN", {20, 450, 440, 50}).attrib.title = "Seen to the end";
    form.script.text = R"(on FILM.1516() { SEEN.value = "Y"; })";
    return form;
}

} // namespace

void offerTraining(App &app)
{
    // This path has to be the one in the widget's filePath.
    app.package.files["films/safety.mp4"] = readFile("carhire/round.mp4");
    app.offer("Training", training());
}

} // namespace sample
