/*
 * Sends recorded sound to a speech server and tells the text that comes back. Samples from a file
 * or the microphone gather in m_samples as mono at kRate, and sendIfDue() decides when they go
 * out. It is called after new samples, on finish() and after each reply, so that sound held back
 * by a running request gets its turn. tell() comes last, because its handler may destroy the
 * service.
 */
#include "platform/devices/SpeechService.h"

#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/media/SoundFile.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

constexpr int kRate = 16000;
constexpr int kPause = kRate / 2;    // samples of silence that end a sentence
constexpr int kLongest = 55 * kRate; // the server takes a minute at most
constexpr float kSpeech = 0.01f;     // the mean height of samples from which on somebody speaks

QByteArray linear16(const QList<float> &samples)
{
    QByteArray bytes;
    for (const float sample : samples) {
        // Two bytes a sample, the low one first: 0.5 becomes 16384, which is 0x4000, and goes out
        // as 00 40. Clamping keeps loud samples from wrapping round.
        const int value = std::isnan(sample) ? 0 : qRound(std::clamp(sample, -1.0f, 1.0f) * 32767);
        bytes.append(char(value)).append(char(value >> 8));
    }
    return bytes;
}

} // namespace

std::shared_ptr<SpeechService> SpeechService::start(const QString &language, const QString &file, Heard heard)
{
    const auto service = std::make_shared<SpeechService>();
    service->m_address = QUrl(Bundle::property("platform.speechService").toString());
    service->m_strLanguage = language;
    service->m_heard = std::move(heard);
    if (service->m_address.isEmpty())
        return nullptr;
    if (!file.isEmpty())
        return service->readFile(file) ? service : nullptr;
    service->m_pMicrophone = Sounds::make();
    // A plain pointer, since the service owns the microphone: a shared one would keep the service
    // alive for good. The destructor stops the listening before the members go.
    const auto gather = [self = service.get()](const QList<float> &samples) { self->gather(samples); };
    return service->m_pMicrophone->listen(gather) ? service : nullptr;
}

SpeechService::~SpeechService()
{
    if (m_pMicrophone)
        m_pMicrophone->stopListening();
}

bool SpeechService::finish()
{
    // Emptying m_pMicrophone also tells sendIfDue() that no more sound will come, so an unfinished
    // sentence counts as complete.
    if (const auto microphone = std::exchange(m_pMicrophone, {}))
        microphone->stopListening();
    sendIfDue();
    return bool(m_request);
}

bool SpeechService::readFile(const QString &path)
{
    QFile file(path);
    const auto sound = file.open(QFile::ReadOnly) ? SoundFile::open(file.readAll()) : nullptr;
    if (!sound)
        return false;
    constexpr int block = 1024;
    QList<float> frames(qsizetype(block) * sound->channels());
    qint64 first = 0; // the number of the block's first frame
    while (const qint64 count = m_samples.size() < kLongest ? sound->read(frames.data(), block) : 0) {
        while (m_samples.size() < kLongest) {
            // Picks the source frame for the next sample, counted from the start of the block. At
            // 48000 Hz it takes each third frame, at 8000 Hz each frame twice. Sample 342 at 48000
            // Hz is frame 1026, hence number 2 of the second block of 1024.
            const qint64 frame = m_samples.size() * sound->rate() / kRate - first;
            if (frame >= count)
                break;
            m_samples << frames[frame * sound->channels()];
        }
        first += count;
    }
    // A file is sent whatever its loudness; without this sendIfDue() would hold it back.
    m_bHasSpeech = true;
    sendIfDue();
    return true;
}

void SpeechService::gather(const QList<float> &samples)
{
    float sum = 0;
    for (const float sample : samples)
        sum += std::abs(sample);
    const bool isSpeech = sum >= kSpeech * float(samples.size());
    // Until somebody speaks, just the last half second is kept, 8000 samples, plus the new block.
    if (!m_bHasSpeech && m_samples.size() > kPause) // the soft beginning of a word stays
        m_samples.remove(0, m_samples.size() - kPause);
    if (m_samples.size() < kLongest)
        m_samples << samples;
    m_bHasSpeech = m_bHasSpeech || isSpeech;
    m_nSilence = isSpeech ? 0 : m_nSilence + samples.size();
    sendIfDue();
}

void SpeechService::sendIfDue()
{
    // With the microphone open a sentence is complete after half a second of silence or at 55
    // seconds of sound.
    const bool isComplete = !m_pMicrophone || m_nSilence >= kPause || m_samples.size() >= kLongest;
    if (m_request || !m_bHasSpeech || !isComplete)
        return;
    m_bHasSpeech = false;
    const QJsonObject config{{"encoding", "LINEAR16"}, {"sampleRateHertz", kRate}, {"languageCode", m_strLanguage}};
    const QJsonObject audio{{"content", QString::fromLatin1(linear16(std::exchange(m_samples, {})).toBase64())}};
    Request request;
    request.url = m_address;
    request.method = "POST";
    request.headers = {{"Content-Type", "application/json"}};
    request.body = QJsonDocument({{"config", config}, {"audio", audio}}).toJson(QJsonDocument::Compact);
    Net::Hear hear;
    hear.ends = [this](const Reply &reply) {
        // m_request must be empty before sendIfDue(), or the next sentence would not start. The
        // local keeps the finished request until this handler is through.
        const auto ended = std::exchange(m_request, {});
        sendIfDue();
        if (reply.status != 200)
            qWarning("Speech was not recognised: status %d", reply.status);
        tell(reply.status == 200 ? reply.body : QByteArray());
    };
    m_request = Net::start(request, hear);
}

void SpeechService::tell(const QByteArray &reply)
{
    QString text;
    // Joins the first alternative of each result. An empty or unreadable reply has no results and
    // gives an empty text.
    for (const QJsonValue result : QJsonDocument::fromJson(reply).object().value("results").toArray())
        text += result["alternatives"][0]["transcript"].toString();
    const std::weak_ptr<SpeechService> alive = weak_from_this(); // who hears may stop the hearing
    // A copy, because m_heard goes with the service if the handler drops it during the call.
    const Heard heard = m_heard;
    heard(text, false);
    if (!alive.expired())
        heard(text, true);
}

} // namespace plat
