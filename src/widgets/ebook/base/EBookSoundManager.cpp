/*
 * Plays the voices of a book, either as a stored recording or as synthetic speech, and reports
 * their end. playStopSelectedSound picks a voice by number, setData opens its recording if it has
 * one, and then speak or playRecording starts it. Both ways end in voiceEnded, which tells the
 * course manager first and the executing widget after it. m_avPlayer is null while a speech voice
 * is loaded, and stop, pause and resume rely on that to choose their target.
 */
#include "widgets/ebook/base/EBookSoundManager.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/action/Action.h"
#include "foundation/io/VxLog.h"
#include "platform/services/Sounds.h"
#include "widgets/ebook/base/EBookTouch.h"
#include "widgets/ebook/page/EBookCourseStudyManager.h"
#include "widgets/speech/VerbalTTS.h"

EBookSoundManager::EBookSoundManager() = default;

EBookSoundManager::~EBookSoundManager() = default;

void EBookSoundManager::setDictionarySound(const QMap<int, EBookVoiceInfo> &voices)
{
    for (int number = 1; number <= voices.size(); ++number) {
        if (voices.contains(number))
            m_soundDic.insert(number, voices.value(number));
    }
}

// Works as a switch for recordings: a call during playback stops it and starts nothing. Speech
// does not count as playing, so a further call begins it afresh. The text passed in is spoken when
// the voice has none of its own.
void EBookSoundManager::playStopSelectedSound(int number, CAtom *course, const QString &text)
{
    m_courseAtom = course;
    if (isPlaying()) {
        m_avPlayer->stop();
        return;
    }
    setData(number);
    if (m_voice.isSpeech())
        speak(m_voice.m_strVoiceText.isEmpty() ? text : m_voice.m_strVoiceText);
    else if (m_avPlayer)
        playRecording();
}

// An open recording comes first. m_bTTS is set together with m_tts in speak, so the last branch
// needs no null test.
void EBookSoundManager::stop()
{
    m_bSpeaking = false;
    if (m_avPlayer)
        m_avPlayer->stop();
    else if (m_bTTS)
        m_tts->stopVoice();
}

void EBookSoundManager::pause()
{
    if (m_avPlayer)
        m_avPlayer->pause();
    else if (m_bTTS)
        m_tts->pauseVoice();
}

void EBookSoundManager::resume()
{
    if (m_avPlayer)
        m_avPlayer->play();
    else if (m_bTTS)
        m_tts->resumeVoice();
}

// Ends speech but leaves a recording alone, unlike stop().
void EBookSoundManager::stopTTSMasking()
{
    m_bSpeaking = false;
    if (m_tts)
        m_tts->stopVoice();
}

bool EBookSoundManager::isPlaying() const
{
    return m_avPlayer && m_avPlayer->isPlaying();
}

void EBookSoundManager::setData(int number)
{
    VxLog::debug(QStringLiteral("setData : %1").arg(number));
    const EBookVoiceInfo voice = m_soundDic.value(number);
    // The same voice keeps its open player, so a repeated call does not open the recording again.
    if (m_nLoaded == number && voice.m_strVoiceMediaFile == m_voice.m_strVoiceMediaFile &&
        voice.isSpeech() == m_voice.isSpeech())
        return;
    m_nLoaded = number;
    m_voice = voice;
    m_avPlayer = voice.isSpeech() ? nullptr : plat::service<plat::Sounds>().open(voice.m_WaveMemoryStream);
    if (!m_avPlayer)
        return;
    // The volume is a percentage: 50 gives 0.5, and 150 is held at 1.0.
    m_avPlayer->setVolume(std::clamp(voice.m_nVoiceVolume / 100.0, 0.0, 1.0));
    m_avPlayer->onEnd = [this] { voiceEnded(true); };
}

void EBookSoundManager::speak(const QString &text)
{
    VxLog::info(QStringLiteral("EBookVoiceInfo : 음성헙성(TTS) 실행 중")); // "speech is running"
    stopTTSMasking();
    m_bTTS = true;
    m_tts = std::make_shared<VerbalTTS>();
    const int type = m_voice.m_nVoiceType;
    VxLog::debug(QString::number(type));
    // Types 0 and 1 are spoken with "kr", 2 and 3 with "en". For other types or an empty text
    // nothing is spoken.
    if (type < 0 || type > 3 || text.isEmpty())
        return;
    m_tts->configTextToSpeechWithMasking(type < 2 ? "kr" : "en");
    m_bSpeaking = true;
    m_tts->startVoiceWithMasking(text, [this] { voiceEnded(false); });
}

void EBookSoundManager::playRecording()
{
    VxLog::info(QStringLiteral("EBookVoiceInfo : 음원재생(MP3) 실행 중")); // "a recording is running"
    stopTTSMasking(); // from now on stop() reaches only the recording
    m_bTTS = false;
    m_avPlayer->stop();
    VxLog::debug(m_voice.m_strVoiceMediaFile);
    // A negative delay counts as none.
    m_avPlayer->play(m_voice.m_dVoiceDelay > 0 ? m_voice.m_dVoiceDelay : 0);
}

void EBookSoundManager::voiceEnded(bool isRecording)
{
    // "the recording (the speech) has ended, the course goes on"
    VxLog::info(isRecording ? QStringLiteral("EBookVoiceInfo : 음원재생(MP3) 종료 후 이수기능 실행")
                            : QStringLiteral("EBookVoiceInfo : 음성헙성(TTS) 종료 후 이수기능 실행"));
    m_bSpeaking = false;
    // Copied before the course is told, so that the rest does not depend on members which that
    // call might change.
    EBookTouch *executeAtom = m_executeAtom;

    // Casts of a null pointer give null, so without a course button this part is skipped.
    auto *button = dynamic_cast<Action *>(m_courseAtom.get());
    const VudirERer *document = button ? button->getDocument() : nullptr;
    if (auto *course = document ? dynamic_cast<EBookCourseStudyManager *>(document->courseManager()) : nullptr)
        course->voiceEnded(button);

    if (!executeAtom)
        return;
    // Both kinds of voice complete the widget's action, but audioPlayerDidFinish is for recordings
    // alone.
    executeAtom->atomExecuteComplte();
    if (isRecording)
        executeAtom->audioPlayerDidFinish();
}
