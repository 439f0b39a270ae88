/*
 * Writes the records of speech recognition, translation and speech output, each after the fields
 * of its base. The values carry no names, so a moved call shifts all that follow it. The
 * recognition record alone depends on a version here.
 */
#include "samples/widgets/Speeches.h"

namespace sample {

void VerbalSTTAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(language).int32(fromDecibel).int32(toDecibel).int32(delayTime);
    archive.boolean(repeats).boolean(screenTouch).boolean(shakeDevice).int32(outputMethod).int32(inputMethod);
    archive.text(input).text(output).text(translator);
    // Below 104 the record stops after the translator: not even a count is written, and any
    // commands are left out.
    if (archive.version("__CEBookAttrib") < 104)
        return;
    // The count comes first; an empty list is a single 0.
    archive.int32(int(commands.size()));
    for (const VoiceCommand &command : commands)
        archive.text(command.subject).text(command.verb).text(command.target).text(command.animation);
}

void VerbalTranslateAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(sourceLanguage).text(targetLanguage);
    archive.boolean(enableTag).boolean(enableSentence).boolean(enableParagraph);
    archive.int32(inputMethod).int32(outputMethod).text(input).text(output).text(speaker);
}

void VerbalTTSAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(language).int32(voiceType).int32(pitch).int32(rate).int32(volume).boolean(enableTag);
    archive.int32(inputMethod).int32(outputMethod).text(input).text(output);
}

WidgetList speechWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<VerbalSTT>());
    all.push_back(std::make_shared<VerbalTranslate>());
    all.push_back(std::make_shared<VerbalTTS>());
    return all;
}

} // namespace sample
