/*
 * Holds the settings of the three speech widgets, with defaults that make a record complete before
 * a caller changes it. Each record is paired with a widget class whose number is one below the
 * record's id, such as 630 and 631. A caller sets the members, and the overridden fields() then
 * puts them into the archive.
 */
#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/speech/.
namespace sample {

struct VerbalSTTAttrib : LookAttrib
{
    // The numbers go into the record as they are, so the gap at 1 has to stay.
    enum InputMethod { Microphone = 0, SoundFile = 2 };
    // These count from 0: Command is written as 1 and TextAndTranslation as 2.
    enum OutputMethod { Text, Command, TextAndTranslation };
    struct VoiceCommand
    {
        QString subject, verb, target, animation;
    };

    VerbalSTTAttrib() { id = 631; }

    QString language = "ko";
    int fromDecibel = 20;
    int toDecibel = 75;
    int delayTime = 1000;
    bool repeats = false;
    bool screenTouch = false;
    bool shakeDevice = false;
    int outputMethod = Text;
    int inputMethod = Microphone;
    QString input, output, translator;
    // Reaches the archive only when "__CEBookAttrib" is 104 or more.
    QList<VoiceCommand> commands;

protected:
    void fields(Archive &archive) const override;
};

class VerbalSTT : public DrawnWidget<VerbalSTTAttrib>
{
public:
    VerbalSTT() : DrawnWidget(630) {}
};

struct VerbalTranslateAttrib : LookAttrib
{
    enum InputMethod { WidgetOrText, TextFile };
    // Speech is 2 here, with no name for 1; renumbering would change what is written.
    enum OutputMethod { Text = 0, TextAndSpeech = 2 };

    VerbalTranslateAttrib() { id = 633; }

    QString sourceLanguage = "ko";
    QString targetLanguage = "en";
    bool enableTag = false;
    bool enableSentence = false;
    bool enableParagraph = false;
    int inputMethod = WidgetOrText;
    int outputMethod = Text;
    QString input, output, speaker;

protected:
    void fields(Archive &archive) const override;
};

class VerbalTranslate : public DrawnWidget<VerbalTranslateAttrib>
{
public:
    VerbalTranslate() : DrawnWidget(632) {}
};

struct VerbalTTSAttrib : LookAttrib
{
    enum InputMethod { WidgetOrText, TextFile };

    VerbalTTSAttrib() { id = 635; }

    // Starts as a null text, unlike the "ko" of the other two records.
    QString language;
    int voiceType = 0;
    int pitch = 0;
    int rate = 0;
    int volume = 100;
    bool enableTag = false;
    int inputMethod = WidgetOrText;
    int outputMethod = 0;
    QString input, output;

protected:
    void fields(Archive &archive) const override;
};

class VerbalTTS : public DrawnWidget<VerbalTTSAttrib>
{
public:
    VerbalTTS() : DrawnWidget(634) {}
};

WidgetList speechWidgets(); // one of each kind

} // namespace sample
