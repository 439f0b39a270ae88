#include "platform/media/FrameReader.h"

#include "platform/Turn.h"

namespace plat {

FrameReader::FrameReader(std::function<void(const QImage &)> seen) : m_seen(std::move(seen))
{
    // Frames come from a thread of the device; those that wait here meanwhile all find the newest one.
    QObject::connect(
        &m_sink, &QVideoSink::videoFrameChanged, &m_sink, [this] { read(); }, Qt::QueuedConnection);
}

void FrameReader::read()
{
    const QVideoFrame frame = m_sink.videoFrame();
    if (!frame.isValid() || frame == m_last)
        return;
    m_last = frame;
    const Turn turn;
    const QImage image = frame.toImage();
    if (!image.isNull())
        m_seen(image);
}

} // namespace plat
