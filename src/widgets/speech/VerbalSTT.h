#pragma once

#include "widgets/speech/SpeechRecognize.h"
#include "widgets/speech/VerbalAtom.h"

class LevelRing;
class VerbalSTTAttrib;
class VerbalTranslate;

// Listens to the microphone or to a sound file. What it hears goes into an input and on to a translating widget, or
// starts an animation as a voice command.
class VerbalSTT : public VerbalAtom, private SpeechRecognizeDelegate
{
    STORED_CLASS(VerbalSTT, VerbalAtom)
public:
    ~VerbalSTT() override;
    bool startSpeechRecognize(); // false: nothing here can listen

    void endOfCycle() override; // the translation has been spoken
    void closeAtom() override;
    void stopSpeechRecognize() override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    QString iconName() const override { return "verbal_stt_icon"; }
    const char *execute() override { return startSpeechRecognize() ? nullptr : "No speech recognition"; }

private:
    void sendDecibel(double level) override;
    void responseToRecognizingData(const QString &text) override;
    void responseToFinalData(const QString &text) override;

    SpeechRecognize &initSpeechRecognize();
    void endDecibel();
    VerbalTranslate *linkTranslateAtom();
    void receiveTextBox(const QString &text);
    [[nodiscard]] bool handOn(const VerbalSTTAttrib &attrib, const QString &text); // true: a translation follows
    void translate(const QString &text);
    void endOfRecognize();
    void sttCommand(const QString &command);
    ScriptResult raw_Stop(const CVarArrayX &args, VariantX &value);
    ScriptResult rawConfigSpeechRecognize(const CVarArrayX &args, VariantX &value);

    static const ScriptAction<VerbalSTT> s_actions[];
    std::shared_ptr<SpeechRecognize> m_pSpeechRecognize; // the form keeps it too
    QPointer<LevelRing> m_pRing;                         // belongs to the icon
};
