/*
 * Gives the sound tests a small widget that can be described in a sample form and read back from
 * it. describe() writes the voices behind the widget's record as a count and then the entries, and
 * serialize() has to read them in that same order before it hands them to the sound manager. From
 * then on toggle() starts or stops a voice, and the callbacks add letters to ends in the order in
 * which they arrive.
 */
#pragma once

#include "foundation/archive/CArchiveX.h"
#include "samples/widgets/EBooks.h"
#include "samples/writer/Wav.h"
#include "support/TestForm.h"
#include "widgets/ebook/EBookClasses.h"
#include "widgets/ebook/base/EBookAtomExAttrib.h"
#include "widgets/ebook/base/EBookTouch.h"

// The least book widget with voices, which follow its other fields in the file.
class Narrator : public EBookTouch
{
    STORED_CLASS(Narrator, EBookTouch)
public:
    static void registerClasses()
    {
        registerEBookClasses();
        // describe() writes the same two numbers, 9001 for the widget and 9002 for its record, so
        // they have to change together.
        RuntimeClasses::add<Narrator>(9001);
        RuntimeClasses::add<EBookAtomExAttrib>(9002);
    }

    static sample::EBookAtomExAttrib &describe(sample::Form &form, const QString &name,
                                               const QList<sample::VoiceInfo> &voices = {oneSecond()})
    {
        auto &widget = form.add<sample::EBookWidget<sample::EBookAtomExAttrib, 9001>>(name, {20, 500, 100, 50});
        widget.attrib.id = 9002;
        // Takes a copy of the voices, because it is called later, when the list passed to
        // describe() may be gone.
        widget.more = [voices](sample::Archive &archive) {
            archive.int32(int(voices.size()));
            for (const sample::VoiceInfo &voice : voices)
                voice.write(archive);
        };
        return widget.attrib;
    }
    static sample::VoiceInfo oneSecond() { return sample::VoiceInfo::recording(sample::wav(1)); }

    void serialize(CArchiveX &archive) override
    {
        EBookTouch::serialize(archive);
        QMap<int, EBookVoiceInfo> voices;
        // Voices are numbered from 1, so toggle(1) plays the first one in the list.
        for (int number = 1, count = archive.toCount(); number <= count; ++number)
            voices[number].serialize(archive);
        soundManager().setDictionarySound(voices);
        soundManager().setExecuteAtom(this);
    }
    bool courseStudyExecute(CAtom *button) override
    {
        playStopSound(1, {}, button);
        return true;
    }
    void audioPlayerDidFinish() override { ends += 'R'; }

    void toggle(int number = 1)
    {
        setAtomExecuteAnimation([this] { ends += 'C'; });
        playStopSound(number, "Its own text");
    }

    QString ends; // C: its job is complete; R: a recording has ended
};
