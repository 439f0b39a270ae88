#pragma once

#include <QImage>
#include <QVideoFrame>
#include <QVideoSink>

#include <functional>

namespace plat {

// Hands on what arrives at a video sink, on the main thread. Frames that come faster than they are taken are left out.
class FrameReader
{
public:
    explicit FrameReader(std::function<void(const QImage &)> seen);
    QVideoSink &sink() { return m_sink; }

private:
    void read();

    std::function<void(const QImage &)> m_seen;
    QVideoFrame m_last;
    QVideoSink m_sink; // last: it goes first
};

} // namespace plat
