#include "widgets/speech/TTSManager.h"

#include "foundation/io/VxLog.h"
#include "platform/services/Speech.h"

#include <QHash>

TTSManager::TTSManager() = default;

TTSManager::~TTSManager() = default;

void TTSManager::playTTS(const QString &text)
{
    VxLog::debug("[TTSManager] text = " + text);
    if (text.isEmpty())
        return;
    if (targetLanguage.isEmpty())
        targetLanguage = "en";
    if (!m_pSynthesizer)
        m_pSynthesizer = plat::Speech::make();
    plat::Speech::Words words;
    words.text = text;
    words.language = targetLanguage;
    words.rate = getVoiceRate();
    words.onStart = [this] {
        if (delegate)
            delegate->startOfTTS();
    };
    words.onEnd = [this](bool finished) {
        if (delegate && finished)
            delegate->endOfTTS();
    };
    m_pSynthesizer->speak(words);
}

double TTSManager::getVoiceRate() const
{
    static const QHash<int, double> steps{{-10, 0.25}, {-5, 0.3}, {0, 0.4}, {5, 0.55}, {10, 0.65}};
    return steps.value(voiceRate, voiceRate / 100.0 * 0.4);
}

void TTSManager::stopTTS()
{
    if (!m_pSynthesizer || !m_pSynthesizer->isSpeaking())
        return;
    bStopTTS = true;
    m_pSynthesizer->stop();
}

void TTSManager::pauseTTS()
{
    if (m_pSynthesizer)
        m_pSynthesizer->pause();
}

void TTSManager::resumeTTS()
{
    if (m_pSynthesizer)
        m_pSynthesizer->resume();
}
