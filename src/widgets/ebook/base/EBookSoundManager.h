#pragma once

#include "engine/widget/CAtom.h"
#include "widgets/ebook/base/EBookVoiceInfo.h"

#include <QMap>

#include <optional>

class EBookTouch;
class VerbalTTS;

namespace plat {
struct Sound;
} // namespace plat

// Plays the voices of one widget on a book page, and tells the course and the widget when one has ended.
class EBookSoundManager
{
public:
    EBookSoundManager();
    ~EBookSoundManager();
    Q_DISABLE_COPY(EBookSoundManager)

    void setDictionarySound(const QMap<int, EBookVoiceInfo> &voices); // takes the numbers from 1 to their count
    void setExecuteAtom(EBookTouch *atom) { m_executeAtom = atom; }   // the widget that owns this player

    // Stops a recording that sounds, else starts the voice. `course`: the button of the step that ends with the voice.
    // `text` is spoken when a synthetic voice has none of its own.
    void playStopSelectedSound(int number, CAtom *course = nullptr, const QString &text = {});
    void stop(); // nobody hears of an end
    void pause();
    void resume();
    void stopTTSMasking();

    bool isPlaying() const; // a recording, also during its delay
    bool isSpeaking() const { return m_bSpeaking; }
    bool isTTS() const { return m_bTTS; }
    const EBookVoiceInfo &loadedVoice() const { return m_voice; }

private:
    void setData(int number);
    void speak(const QString &text);
    void playRecording();
    void voiceEnded(bool isRecording);

    QMap<int, EBookVoiceInfo> m_soundDic;
    std::optional<int> m_nLoaded; // the number of m_voice
    EBookVoiceInfo m_voice;
    std::unique_ptr<plat::Sound> m_avPlayer; // none for speech, and for bytes that are no sound
    std::shared_ptr<VerbalTTS> m_tts;
    bool m_bTTS = false;
    bool m_bSpeaking = false;
    WeakPointer<CAtom> m_courseAtom;
    EBookTouch *m_executeAtom = nullptr;
};
