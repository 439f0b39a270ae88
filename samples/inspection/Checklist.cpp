/*
 * Shows four steps, reads them aloud from a text file in the package and turns a bar on a spoken
 * word. One list feeds both the file and the texts on screen, so what is read matches what is
 * shown. Widgets, animation and script refer to each other by name, and the script reports in
 * STATE what was heard and when the bar has turned.
 */
#include "samples/inspection/Checklist.h"

#include "samples/widgets/Speeches.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Layout.h"

namespace sample {

void offerChecklist(App &app)
{
    const QStringList steps{"Switch the machine off.", "Check the oil level.", "Tighten the belt.", "Test the fan."};
    // The reader's input names this same path, so both have to change together.
    app.package.files["checklist.txt"] = steps.join('\n').toUtf8() + '\n';

    Form form = titledForm("Checklist");
    // The fourth step ends at 100 + 56 * 3 + 50 = 318, above the widgets at 350; a fifth would end
    // at 374 and overlap them.
    for (int i = 0; i < steps.size(); ++i) {
        const QString number = QString::number(i + 1);
        addText(form, "STEP" + number, number + ".  " + steps[i], {40, 100 + 56 * i, 400, 50}, 18).attrib.alignment = 0;
    }

    VerbalTTSAttrib &reader = form.add<VerbalTTS>("READ", {85, 350, 90, 90}).attrib;
    reader.language = "en-US";
    reader.inputMethod = VerbalTTSAttrib::TextFile;
    reader.input = "checklist.txt";
    addText(form, "READ_LABEL", "Read aloud", {30, 444, 200, 40});

    VerbalSTTAttrib &listener = form.add<VerbalSTT>("COMMAND", {305, 350, 90, 90}).attrib;
    listener.language = "en-US";
    listener.outputMethod = VerbalSTTAttrib::Command;
    listener.commands = {{"fan", "", "", "Rotate1"}};
    addText(form, "COMMAND_LABEL", "Say \"test the fan\"", {250, 444, 200, 40});

    SquareAttrib &fan = addText(form, "FAN", "", {160, 610, 160, 20}).attrib;
    fan.brushKey = form.gdi.add(Brush{AccentColor});
    fan.brushFill = true;
    addText(form, "STATE", "The fan stands still", {20, 720, 440, 50});
    Animation turn = rotate(360);
    turn.target = "FAN";
    form.animations = {turn};
    form.versions["_Animation"] = 113;
    form.script.text = R"(
        on COMMAND.1501(text) { STATE.value = "Heard: " & text; }
        on 36() { STATE.value = "The fan has turned"; }
    )";
    app.offer("Checklist", form, {"tap READ", "tap COMMAND", "close"});
}

} // namespace sample
