#include "platform/media/SoundDevices.h"
#include "platform/media/SoundFile.h"

#include <QAudioDevice>
#include <QAudioSink>
#include <QIODevice>
#include <QMediaDevices>

namespace plat {

namespace {

// The decoded samples, as the sink fetches them.
class SampleStream : public QIODevice
{
public:
    explicit SampleStream(SoundFile &file) : m_file(file) { open(ReadOnly); }
    bool isSequential() const override { return true; }
    qint64 bytesAvailable() const override { return m_bEnded ? 0 : 1 << 16; }

protected:
    qint64 readData(char *data, qint64 size) override
    {
        const qint64 frame = qint64(sizeof(float)) * m_file.channels();
        const qint64 count = m_file.read(reinterpret_cast<float *>(data), size / frame);
        m_bEnded = count == 0;
        return count * frame;
    }
    qint64 writeData(const char *, qint64) override { return -1; }

private:
    SoundFile &m_file;
    bool m_bEnded = false;
};

class DeviceSpeaker : public Speaker
{
public:
    DeviceSpeaker(std::unique_ptr<SoundFile> file, const QAudioDevice &device, const QAudioFormat &format)
        : m_pFile(std::move(file)), m_sink(device, format)
    {}
    ~DeviceSpeaker() override { m_sink.reset(); }
    void play(double from) override
    {
        m_sink.reset();
        m_pFile->seek(from);
        m_pStream = std::make_unique<SampleStream>(*m_pFile);
        m_sink.start(m_pStream.get());
    }
    void stop() override { m_sink.reset(); } // what was already handed over falls silent too
    void setVolume(double volume) override { m_sink.setVolume(volume); }

private:
    std::unique_ptr<SoundFile> m_pFile;
    std::unique_ptr<SampleStream> m_pStream;
    QAudioSink m_sink;
};

} // namespace

bool hasSpeaker()
{
    return !QMediaDevices::defaultAudioOutput().isNull();
}

std::unique_ptr<Speaker> openSpeaker(const QByteArray &bytes)
{
    std::unique_ptr<SoundFile> file = SoundFile::open(bytes);
    const QAudioDevice device = QMediaDevices::defaultAudioOutput();
    if (!file || device.isNull())
        return nullptr;
    QAudioFormat format;
    format.setSampleFormat(QAudioFormat::Float);
    format.setSampleRate(file->rate());
    format.setChannelCount(file->channels());
    if (!device.isFormatSupported(format)) {
        qWarning("The sound device takes no sounds of %d channels at %d Hz", file->channels(), file->rate());
        return nullptr;
    }
    return std::make_unique<DeviceSpeaker>(std::move(file), device, format);
}

} // namespace plat
