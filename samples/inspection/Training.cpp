/*
 * Puts a video, three buttons that drive it and a banner on a form. The script reads and sets the
 * video's position in seconds, and copies it to POSITION only on a pause.
 */
#include "samples/inspection/Training.h"

#include "samples/widgets/Devices.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"

namespace sample {

void offerTrainingVideo(App &app)
{
    Form form = titledForm("Training");
    // The buttons start at 370, so TitleHeight can be 100 at most before the video, 270 high,
    // reaches them.
    YouTubeAttrib &video = form.add<YouTube>("VIDEO", {0, TitleHeight, 480, 270}).attrib;
    video.videos = QStringList{"pump-care_1", "fan-care_02"};
    video.options = YouTubeAttrib::ControlBar;
    addButton(form, "Play", "PLAY", gridCell(0, 370, 60), ActionAttrib::Plain);
    addButton(form, "Skip 30 s", "SKIP", gridCell(1, 370, 60), ActionAttrib::Plain);
    addButton(form, "Pause", "PAUSE", gridCell(2, 370, 60), ActionAttrib::Plain);
    addField(form, "Paused at", "POSITION", {150, 455, 310, 50});
    addText(form, "NO_AD", "", {40, 560, 400, 62});
    form.add<Advertise>("BANNER", {40, 560, 400, 62}).attrib.unit = "tools";
    // A skip at 12 s goes to 42 s. The banner's message appears in NO_AD, which has the banner's
    // own rectangle.
    form.script.text = R"(
        on PLAY.click() { VIDEO.231(); }
        on SKIP.click() { VIDEO.485 = VIDEO.485 + 30; }
        on PAUSE.click() { VIDEO.195(); POSITION.value = VIDEO.485 & " of " & VIDEO.722 & " s"; }
        on BANNER.1529(message) { NO_AD.value = message; })";
    app.offer("Training", form, {"tap PLAY", "close"});
}

} // namespace sample
