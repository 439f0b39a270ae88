#pragma once

#include "platform/services/Sounds.h"

#include <QUrl>

#include <functional>
#include <memory>

namespace plat {

// Has a server turn speech into text: a sound file as a whole, the microphone sentence by sentence. Each text is told
// twice, the second time as the last, and is empty after a failure. Nothing is told once the object has gone.
class SpeechService : public std::enable_shared_from_this<SpeechService>
{
public:
    using Heard = std::function<void(const QString &text, bool last)>;

    // No file: the microphone. nullptr: there is no server in the settings, no microphone, or no sound in the file.
    static std::shared_ptr<SpeechService> start(const QString &language, const QString &file, Heard heard);
    ~SpeechService();
    bool finish(); // the microphone closes; a sentence that has begun is still sent. False: nothing more will be told

private:
    [[nodiscard]] bool readFile(const QString &path);
    void gather(const QList<float> &samples);
    void sendIfDue();
    void tell(const QByteArray &reply);

    QUrl m_address;
    QString m_strLanguage;
    Heard m_heard;
    std::unique_ptr<Sounds> m_pMicrophone;
    QList<float> m_samples; // not sent yet
    bool m_bHasSpeech = false;
    qsizetype m_nSilence = 0;        // samples since the last loud ones
    std::shared_ptr<void> m_request; // one at a time, so that the sentences keep their order
};

} // namespace plat
