#include "platform/services/Sounds.h"

#include "platform/core/CallLog.h"
#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/core/Turn.h"
#include "platform/media/SoundDevices.h"
#include "platform/media/SoundFile.h"
#include "platform/services/Permission.h"

#include <QApplication>
#include <QFile>

#include <algorithm>

namespace plat {

namespace {

constexpr int kBlock = 1024; // samples that a listener gets at once
constexpr int kListenRate = 16000;
constexpr double kEcho = 0.5;      // seconds that the end of a sound may take to the ear
constexpr double kFileStep = 0.01; // seconds between two looks at what the recorded microphone has heard

class TimedSound : public Sound
{
public:
    TimedSound(double length, std::unique_ptr<Speaker> speaker) : m_dLength(length), m_pSpeaker(std::move(speaker)) {}
    void play(double delay) override;
    void seek(double seconds) override;
    double position() const override { return m_since ? std::min(m_dLength, m_dAt + Clock::now() - *m_since) : m_dAt; }
    double length() const override { return m_dLength; }
    void setVolume(double volume) override
    {
        if (m_pSpeaker)
            m_pSpeaker->setVolume(std::clamp(volume, 0.0, 1.0));
    }
    void pause() override;
    void stop() override;
    bool isPlaying() const override { return m_bPlaying; }

private:
    void begin();
    void runEnded();

    double m_dLength;
    double m_dAt = 0;              // where the present stretch began, or where the sound stands
    std::optional<double> m_since; // Clock::now() when that stretch began, while it sounds
    bool m_bPlaying = false;
    int m_nDone = 0; // runs
    std::unique_ptr<Speaker> m_pSpeaker;
    Calls m_calls;
};

void TimedSound::play(double delay)
{
    if (m_bPlaying)
        return;
    m_bPlaying = true;
    m_calls.cancelAll();
    if (delay > 0)
        m_calls.after(delay, [this] { begin(); });
    else
        begin();
}

void TimedSound::seek(double seconds)
{
    m_dAt = std::clamp(seconds, 0.0, m_dLength);
    if (m_since)
        begin();
}

void TimedSound::pause()
{
    m_dAt = position();
    m_since.reset();
    m_bPlaying = false;
    m_calls.cancelAll();
    if (m_pSpeaker)
        m_pSpeaker->stop();
}

void TimedSound::stop()
{
    pause();
    m_dAt = 0;
    m_nDone = 0;
}

void TimedSound::begin()
{
    m_since = Clock::now();
    m_calls.cancelAll();
    m_calls.after(m_dLength - m_dAt, [this] { runEnded(); });
    if (m_pSpeaker)
        m_pSpeaker->play(m_dAt);
}

void TimedSound::runEnded()
{
    m_dAt = 0;
    if (++m_nDone < runs || runs <= 0)
        return begin();
    m_since.reset();
    m_bPlaying = false;
    m_nDone = 0;
    m_calls.after(kEcho, [this] { pause(); });
    if (const auto end = onEnd) // a copy, since the handler may remove this sound
        end();
}

// What microphone.wav of the device folder holds, then silence.
class RecordedMicrophone : public Microphone
{
public:
    RecordedMicrophone(SoundFile &file, int rate, Heard heard);

private:
    void hear();

    int m_nRate, m_nFileRate;
    Heard m_heard;
    QList<float> m_samples; // of the first channel
    double m_dBegin = Clock::now();
    qint64 m_nTold = 0;
    Calls m_calls;
};

RecordedMicrophone::RecordedMicrophone(SoundFile &file, int rate, Heard heard)
    : m_nRate(rate), m_nFileRate(file.rate()), m_heard(std::move(heard))
{
    QList<float> frames(qsizetype(kBlock) * file.channels());
    while (const qint64 count = file.read(frames.data(), kBlock))
        for (qint64 i = 0; i < count; ++i)
            m_samples << frames[i * file.channels()];
    m_calls.every(kFileStep, [this] { hear(); });
}

void RecordedMicrophone::hear()
{
    const auto due = qint64((Clock::now() - m_dBegin) * m_nRate + 1e-3);
    QList<float> heard;
    for (; m_nTold < due; ++m_nTold)
        heard << m_samples.value(m_nTold * m_nFileRate / m_nRate);
    m_heard(heard);
}

// Who hears the microphone in blocks. He may stop it from inside his call-back.
struct Listener
{
    std::function<void(const QList<float> &)> samples;
    QList<float> waiting{};
    bool isOver = false;
    std::unique_ptr<Microphone> microphone{};

    void hear(const QList<float> &heard)
    {
        waiting << heard;
        while (!isOver && waiting.size() >= kBlock) {
            const QList<float> block = waiting.first(kBlock);
            waiting.remove(0, kBlock);
            samples(block);
        }
    }
};

// Sounds of the device. With a clock that moves by hand they are silent; microphone.wav stands in for the microphone.
class PhoneSounds : public Sounds
{
public:
    std::unique_ptr<Sound> open(const QByteArray &bytes) override;
    bool record(const QString &wavFile, int rate) override;
    void stopRecording() override;
    bool listen(std::function<void(const QList<float> &)> samples) override;
    void stopListening() override;
    void signal(int number) override;

private:
    static std::unique_ptr<Microphone> microphone(int rate, const Microphone::Heard &wanted);

    std::unique_ptr<SoundWriter> m_pWriter;
    std::unique_ptr<Microphone> m_pRecorder;
    std::shared_ptr<Listener> m_pListener;
};

std::unique_ptr<Sound> PhoneSounds::open(const QByteArray &bytes)
{
    const std::unique_ptr<SoundFile> file = SoundFile::open(bytes);
    if (!file)
        return nullptr;
    const bool isSilent = DeviceFolder::feedsAll();
    return std::make_unique<TimedSound>(file->length(), isSilent ? nullptr : openSpeaker(bytes));
}

std::unique_ptr<Microphone> PhoneSounds::microphone(int rate, const Microphone::Heard &wanted)
{
    const Permission permission("Microphone");
    if (permission.access() == Access::Refused)
        return nullptr;
    const auto isAllowed = std::make_shared<bool>(permission.access() >= Access::WhileUsed);
    const auto heard = [isAllowed, wanted](const QList<float> &samples) {
        if (*isAllowed)
            wanted(samples);
    };
    std::unique_ptr<Microphone> opened;
    if (!DeviceFolder::feeds("microphone.wav")) {
        opened = openMicrophone(rate, heard);
    } else if (QFile file(Device::folder() + "/microphone.wav"); file.open(QFile::ReadOnly)) {
        if (const auto sound = SoundFile::open(file.readAll()))
            opened = std::make_unique<RecordedMicrophone>(*sound, rate, heard);
    }
    if (opened && permission.access() == Access::NotAsked)
        permission.ask(Access::WhileUsed, [isAllowed](bool yes) { *isAllowed = yes; });
    return opened;
}

bool PhoneSounds::record(const QString &wavFile, int rate)
{
    stopRecording();
    if (rate <= 0)
        return false;
    // Opens the microphone first: without one an older recording stays.
    m_pRecorder = microphone(rate, [this](const QList<float> &samples) { m_pWriter->write(samples); });
    if (m_pRecorder)
        m_pWriter = SoundWriter::open(wavFile, rate);
    if (!m_pWriter)
        m_pRecorder.reset();
    return bool(m_pWriter);
}

void PhoneSounds::stopRecording()
{
    m_pRecorder.reset();
    m_pWriter.reset();
}

bool PhoneSounds::listen(std::function<void(const QList<float> &)> samples)
{
    stopListening();
    const auto listener = std::make_shared<Listener>(Listener{.samples = std::move(samples)});
    listener->microphone =
        microphone(kListenRate, [self = listener.get()](const QList<float> &heard) { self->hear(heard); });
    if (listener->microphone)
        m_pListener = listener;
    return bool(m_pListener);
}

void PhoneSounds::stopListening()
{
    if (!m_pListener)
        return;
    m_pListener->isOver = true;
    Turn::discard(std::exchange(m_pListener, {}));
}

void PhoneSounds::signal(int number)
{
    CallLog::add("signal", QString::number(number));
    if (!DeviceFolder::feedsAll() && number != vibration) // a computer does not vibrate
        QApplication::beep();
}

} // namespace

extern "C" Sounds *makeSounds()
{
    return new PhoneSounds;
}

} // namespace plat
