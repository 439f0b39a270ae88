#pragma once

#include "widgets/speech/TTSManager.h"
#include "widgets/speech/VerbalAtom.h"

// Speaks the text of another widget, of its record or of a file, or what a translating widget hands to it.
//
// Without record and form it is the voice of a book, which highlights the words meanwhile ("masked" speech):
//
//     m_pVoice = std::make_shared<VerbalTTS>();
//     m_pVoice->configTextToSpeechWithMasking("en");
//     m_pVoice->startVoiceWithMasking(text, [this] { voicePlayerDidFinishPlaying(); });
class VerbalTTS : public VerbalAtom, private TTSManagerDelegate
{
    STORED_CLASS(VerbalTTS, VerbalAtom)
public:
    ~VerbalTTS() override; // ends the speech

    void configTextToSpeechWithMasking(const QString &language);
    // Configure first. `onEnd` may destroy this widget; it is not called for an empty text or after stopVoice().
    void startVoiceWithMasking(const QString &text, std::function<void()> onEnd);
    void stopVoice();
    void pauseVoice();
    void resumeVoice();

    void speakFor(VerbalAtom *translator, const QString &sourceText); // from now on the widget speaks what it is given
    void setVoiceLanguage(const QString &language); // a voice of that language stays: "en-GB" for "en"
    void startVoice(QString text);                  // without a translator: only if the widget has no text of its own

    void closeAtom() override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    QString iconName() const override { return "verbal_tts_icon"; }
    bool hasOutline() const override { return true; }
    const char *execute() override;

private:
    void startOfTTS() override;
    void endOfTTS() override;

    TTSManager &initTTS();
    std::optional<QString> takeOwnText(); // nothing: the file is missing
    QString getSourceText(const QString &inputValue) const;
    ScriptResult raw_StopVoice(const CVarArrayX &args, VariantX &value);
    ScriptResult rawConfigTextToSpeech(const CVarArrayX &args, VariantX &value);

    static const ScriptAction<VerbalTTS> s_actions[];
    std::shared_ptr<TTSManager> m_pTTSManager; // the form keeps it too
    std::function<void()> m_onMaskedEnd;
    QString m_strSourceText;
    bool m_bSpeaksTranslation = false;
};
