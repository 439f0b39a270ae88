/*
 * Holds what the book widgets share and writes the records of voices, pages and animation groups.
 * Texts, figures and pictures build on EBookAtomExAttrib, which adds emphasis and a condition to
 * the common look. Widgets made from EBookWidget append the values of writeBookWidgetFields after
 * their own. Most version checks go through bookVersion, so one number changes the layout of many
 * records together.
 */
#include "samples/widgets/EBooks.h"

#include "samples/widgets/EBookFigures.h"
#include "samples/widgets/EBookMedia.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/widgets/EBookTexts.h"

namespace sample {

int bookVersion(const Archive &archive)
{
    return archive.version("__CEBookAttrib");
}

VoiceInfo VoiceInfo::recording(const QByteArray &sound, const QString &name)
{
    // The media type keeps its default of 0, which marks a recording; the name is only written
    // along, and the sound itself travels in wave.
    VoiceInfo voice;
    voice.mediaFile = name;
    voice.wave = sound;
    return voice;
}

VoiceInfo VoiceInfo::speech(const QString &words, int speaker)
{
    VoiceInfo voice;
    // The type 1 sets speech apart from a recording; mediaFile and wave stay empty.
    voice.mediaType = 1;
    voice.voiceType = speaker;
    voice.text = words;
    return voice;
}

void VoiceInfo::write(Archive &archive) const
{
    archive.int32(mediaType).int32(voiceType).text(mediaFile).text(text).float64(delay);
    archive.int32(0).int32(0).int32(volume).boolean(false).data(wave); // rate, pitch; the icon
}

void EBookAtomExAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    // Below version 104 the record adds nothing to the look, so an emphasis or condition that was
    // set is silently left out.
    if (bookVersion(archive) < 104)
        return;
    archive.int32(0).int32(0);                        // the explanation
    archive.int32(0).text("").boolean(true).data(""); // the link
    archive.int32(emphasis.trigger).int32(emphasis.type).int32(emphasis.subType).float64(emphasis.delay);
    archive.int32(emphasis.speed).int32(emphasis.repeat);
    // The condition came later than the emphasis: versions 104 to 106 have the emphasis alone.
    if (bookVersion(archive) >= 107)
        archive.text(condition).objects(conditionTokens);
}

void writeBookWidgetFields(Archive &archive)
{
    archive.text("");
    // The check is for above 104, not from 104 on as in other places: version 105 is the first
    // with this nested record, which holds default values.
    if (bookVersion(archive) > 104)
        InputScndAttrib().write(archive);
}

void EBookVoiceAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.boolean(false).boolean(false).text("").int32(0).text(selectAtomName);
    // This bound includes 136, a version that the texts and pictures still treat as old.
    if (archive.version("__CAttrib") >= 136)
        archive.boolean(isAudioMemory).text(voiceFilePath).data(wavData);
}

void EBookPageAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(filePath).int32(pageNumber).boolean(scrollBars).boolean(autoSizeable).boolean(showBorders);
    archive.objects(boundsStatus);
}

void EBookAnimationGroupAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    if (bookVersion(archive) >= 114)
        archive.boolean(toggleButton);
}

void EBookAnimationGroup::fields(Archive &archive) const
{
    // Calls the base of drawn widgets, so a group has its list of members where other book widgets
    // have the shared book fields.
    DrawnWidget::fields(archive);
    archive.int32(int(members.size()));
    for (const QString &name : members)
        archive.text(name);
}

// Turns a button into a step of a course. It overwrites the action, the texts and the three
// switches and leaves the rest of the button alone.
void makeStep(Action &button, const CourseStep &step)
{
    button.attrib.action = 39;
    // The place in the list gives a name its role, so the order must stay and an unused role keeps
    // its empty text.
    button.attrib.typeTexts = {step.execute, step.next, step.hide, step.show};
    button.attrib.startCourse = step.starts;
    button.attrib.endCourse = step.ends;
    button.attrib.autoClose = step.autoClose;
}

// Makes new widgets on each call, so a change to one list does not reach another.
WidgetList ebookWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<EBookAnimationGroup>());
    all.push_back(std::make_shared<EBookAvatar>());
    all.push_back(std::make_shared<EBookChart>());
    all.push_back(std::make_shared<EBookFigure>());
    all.push_back(std::make_shared<EBookMedia>());
    all.push_back(std::make_shared<EBookMultiImage>());
    all.push_back(std::make_shared<EBookMultiMedia>());
    all.push_back(std::make_shared<EBookPage>());
    all.push_back(std::make_shared<EBookSingleImage>());
    all.push_back(std::make_shared<EBookSlideImage>());
    all.push_back(std::make_shared<EBookText>());
    all.push_back(std::make_shared<EBookVoice>());
    return all;
}

} // namespace sample
