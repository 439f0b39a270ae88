#include "widgets/speech/SpeechRecognize.h"

#include "engine/script/builtins/ScriptSpeech.h"
#include "foundation/io/VxLog.h"
#include "platform/core/Device.h"
#include "platform/services/Sounds.h"
#include "platform/services/Speech.h"

#include <QRegularExpression>

namespace {

QString withoutBlanks(QString text)
{
    static const QRegularExpression ends(R"(\A[ \t]+|[ \t]+\z)");
    return text.remove(ends);
}

} // namespace

SpeechRecognize::SpeechRecognize() : m_pRecognizer(plat::Speech::make()), m_pMicrophone(plat::Sounds::make()) {}

SpeechRecognize::~SpeechRecognize() = default;

bool SpeechRecognize::startRecognize()
{
    m_bListening = hear({}, [this](const QString &text, bool last) { takeLiveText(withoutBlanks(text), last); });
    const auto measure = [this](const QList<float> &samples) {
        if (delegate)
            delegate->sendDecibel(ScriptSpeech::levelOf(samples));
    };
    if (!m_pMicrophone->listen(measure))
        VxLog::error("There is no microphone");
    if (!m_bListening)
        m_pMicrophone->stopListening();
    return m_bListening;
}

bool SpeechRecognize::audioRecongize(const QString &file)
{
    const auto heard = [this](const QString &text, bool last) {
        if (delegate && last)
            delegate->responseToFinalData(withoutBlanks(text));
    };
    return hear(file, heard);
}

void SpeechRecognize::stopRecognize()
{
    if (!std::exchange(m_bListening, false))
        return;
    m_pMicrophone->stopListening();
    m_pRecognizer->finishHearing();
}

void SpeechRecognize::cancel()
{
    m_bListening = false;
    m_pMicrophone->stopListening();
    m_pRecognizer->stopHearing();
}

bool SpeechRecognize::hear(const QString &file, const std::function<void(const QString &, bool)> &heard)
{
    cancel();
    if (languageCode.isEmpty())
        languageCode = plat::Device::current().language;
    const bool isHeard = m_pRecognizer->hear(languageCode, file, heard);
    if (!isHeard)
        VxLog::error("Nothing here can recognise speech");
    return isHeard;
}

void SpeechRecognize::takeLiveText(const QString &text, bool last)
{
    if (!delegate)
        return;
    if (!text.isEmpty() && text != m_strPartialText) {
        m_strPartialText = text;
        delegate->responseToRecognizingData(text);
    } else if (!text.isEmpty() && text != m_strFinalText) {
        m_strFinalText = text;
        delegate->responseToFinalData(text);
    } else if (last && !m_bListening) {
        delegate->responseToFinalData("");
    }
}
