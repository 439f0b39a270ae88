/*
 * Chains three speech widgets by name, which leaves only the stop button to the script. LISTEN
 * writes the English text to SAID and hands over to TRANSLATE, which writes the Korean to MEANT
 * and hands over to SPEAK. The links are plain strings, so a renamed field or widget must be
 * renamed in each attribute that refers to it.
 */
#include "samples/inspection/Interpreter.h"

#include "samples/widgets/Decorations.h"
#include "samples/widgets/Speeches.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

template <class Kind> auto &addIcon(Form &form, const QString &name, const QString &caption, int column)
{
    // The label fills the cell and the icon is centred above it: QRect puts the centre of a
    // rectangle 90 wide at 44 from its left edge. The icon ends at 566, just above the label at
    // 570.
    const QRect cell = gridCell(column, 570, 40);
    addText(form, name + "_LABEL", caption, cell);
    return form.add<Kind>(name, {cell.center().x() - 44, 476, 90, 90}).attrib;
}

} // namespace

void offerInterpreter(App &app)
{
    Form form = titledForm("Interpreter");
    addField(form, "English", "SAID", {150, 100, 310, 160}).attrib.multiline = true;
    addField(form, "Korean", "MEANT", {150, 276, 310, 160}).attrib.multiline = true;

    VerbalSTTAttrib &listener = addIcon<VerbalSTT>(form, "LISTEN", "Listen", 0);
    listener.language = "en-US";
    listener.outputMethod = VerbalSTTAttrib::TextAndTranslation;
    listener.output = "SAID";
    listener.translator = "TRANSLATE";

    VerbalTranslateAttrib &translator = addIcon<VerbalTranslate>(form, "TRANSLATE", "Translate", 1);
    translator.sourceLanguage = "en";
    translator.targetLanguage = "ko";
    translator.outputMethod = VerbalTranslateAttrib::TextAndSpeech;
    translator.input = "SAID";
    translator.output = "MEANT";
    translator.speaker = "SPEAK";

    VerbalTTSAttrib &speaker = addIcon<VerbalTTS>(form, "SPEAK", "Speak", 2);
    speaker.language = "ko-KR";
    speaker.input = "MEANT";

    addButton(form, "Stop listening", "STOP", {20, 640, 440, 60}, ActionAttrib::Plain);
    form.add<DecorImage>("인디케이터", {216, 730, 48, 48}).attrib.imageKey = -1; // the widgets show their state on it
    form.script.text = "on STOP.click() { LISTEN.2004(); }";
    app.offer("Interpreter", form, {"tap LISTEN", "tap STOP", "close"});
}

} // namespace sample
