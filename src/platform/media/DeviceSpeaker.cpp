#include "platform/media/SoundDevices.h"
#include "platform/media/SoundFile.h"

#include <QAudioDevice>
#include <QAudioSink>
#include <QIODevice>
#include <QMediaDevices>

#include <algorithm>

namespace plat {

namespace {

// The decoded samples, as the sink fetches them, and then silence: a sound server begins only when it has got a quarter
// of a second, and drops what is left when a stream ends.
class SampleStream : public QIODevice
{
public:
    explicit SampleStream(SoundFile &file) : m_file(file) { open(ReadOnly); }
    bool isSequential() const override { return true; }
    qint64 bytesAvailable() const override { return 1 << 16; }

protected:
    qint64 readData(char *data, qint64 size) override
    {
        const qint64 frame = qint64(sizeof(float)) * m_file.channels();
        const qint64 count = m_file.read(reinterpret_cast<float *>(data), size / frame);
        std::fill(data + count * frame, data + size, 0);
        return size - size % frame;
    }
    qint64 writeData(const char *, qint64) override { return -1; }

private:
    SoundFile &m_file;
};

class DeviceSpeaker : public Speaker
{
public:
    DeviceSpeaker(std::unique_ptr<SoundFile> file, const QAudioFormat &format)
        : m_pFile(std::move(file)), m_format(format)
    {}
    void play(double from) override
    {
        stop();
        const QAudioDevice device = QMediaDevices::defaultAudioOutput(); // for one that has gone Qt waits for ever
        if (!device.isFormatSupported(m_format))
            return;
        m_pFile->seek(from);
        m_pStream = std::make_unique<SampleStream>(*m_pFile);
        m_pSink = std::make_unique<QAudioSink>(device, m_format);
        m_pSink->setVolume(m_dVolume);
        m_pSink->start(m_pStream.get());
    }
    void stop() override { m_pSink.reset(); } // what was already handed over falls silent too
    void setVolume(double volume) override
    {
        m_dVolume = volume;
        if (m_pSink)
            m_pSink->setVolume(volume);
    }

private:
    std::unique_ptr<SoundFile> m_pFile;
    QAudioFormat m_format;
    double m_dVolume = 1;
    std::unique_ptr<SampleStream> m_pStream;
    std::unique_ptr<QAudioSink> m_pSink;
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
    return std::make_unique<DeviceSpeaker>(std::move(file), format);
}

} // namespace plat
