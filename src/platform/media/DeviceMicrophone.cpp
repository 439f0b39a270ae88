#include "platform/core/Calls.h"
#include "platform/media/SoundDevices.h"

#include <QAudioDevice>
#include <QAudioSource>
#include <QIODevice>
#include <QMediaDevices>

namespace plat {

namespace {

class DeviceMicrophone : public Microphone
{
public:
    DeviceMicrophone(const QAudioDevice &device, const QAudioFormat &format, Heard heard)
        : m_heard(std::move(heard)), m_source(device, format), m_pStream(m_source.start())
    {
        if (m_pStream)
            QObject::connect(m_pStream, &QIODevice::readyRead, &m_source,
                             [this] { m_calls.after(0, [this] { read(); }); });
    }
    ~DeviceMicrophone() override { m_source.stop(); }
    bool isOpen() const { return m_pStream && m_source.error() == QAudio::NoError; }

private:
    void read()
    {
        m_bytes += m_pStream->readAll();
        const auto *samples = reinterpret_cast<const qint16 *>(m_bytes.constData());
        const qsizetype count = m_bytes.size() / 2;
        QList<float> heard(count);
        for (qsizetype i = 0; i < count; ++i)
            heard[i] = samples[i] / 32768.f;
        m_bytes.remove(0, 2 * count);
        m_heard(heard);
    }

    Heard m_heard;
    QByteArray m_bytes; // may end with half a sample
    QAudioSource m_source;
    QIODevice *m_pStream; // belongs to the source
    Calls m_calls;
};

} // namespace

std::unique_ptr<Microphone> openMicrophone(int rate, const Microphone::Heard &heard)
{
    // Without a microphone the source would crash.
    const QAudioDevice device = QMediaDevices::defaultAudioInput();
    if (device.isNull())
        return nullptr;
    QAudioFormat format;
    format.setSampleFormat(QAudioFormat::Int16);
    format.setSampleRate(rate);
    format.setChannelCount(1);
    if (!device.isFormatSupported(format)) {
        qWarning("The microphone cannot record at %d Hz", rate);
        return nullptr;
    }
    auto microphone = std::make_unique<DeviceMicrophone>(device, format, heard);
    if (!microphone->isOpen())
        return nullptr;
    return microphone;
}

} // namespace plat
