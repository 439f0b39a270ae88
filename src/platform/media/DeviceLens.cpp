#include "platform/media/PicturePost.h"
#include "platform/services/PictureDevices.h"

#include <QCamera>
#include <QCameraDevice>
#include <QMediaCaptureSession>
#include <QMediaDevices>
#include <QVideoFrame>
#include <QVideoSink>

namespace plat {

namespace {

class DeviceLens : public Lens
{
public:
    DeviceLens(const QCameraDevice &device, const Seen &seen)
        : m_post([seen](const QImage &frame, double) { seen(frame); }), m_camera(device)
    {
        const auto take = [post = m_post](const QVideoFrame &frame) {
            if (frame.isValid())
                post.put(frame.toImage());
        };
        QObject::connect(&m_sink, &QVideoSink::videoFrameChanged, &m_sink, take, Qt::DirectConnection);
        m_camera.setCameraFormat(bestFormat(device));
        m_session.setCamera(&m_camera);
        m_session.setVideoSink(&m_sink);
        m_camera.start();
    }
    ~DeviceLens() override { m_post.close(); }
    void setTorch(bool on) override
    {
        const auto mode = on ? QCamera::TorchOn : QCamera::TorchOff;
        if (m_camera.isTorchModeSupported(mode))
            m_camera.setTorchMode(mode);
    }

private:
    // Enough for codes and photos of papers, and still quick to look through. A default one: the device's own choice.
    static QCameraFormat bestFormat(const QCameraDevice &device)
    {
        constexpr int wanted = 1280 * 720;
        QCameraFormat best;
        const auto distance = [](const QCameraFormat &format) {
            return qAbs(format.resolution().width() * format.resolution().height() - wanted);
        };
        for (const QCameraFormat &format : device.videoFormats())
            if (format.maxFrameRate() >= 15 && (best.isNull() || distance(format) < distance(best)))
                best = format;
        return best;
    }

    PicturePost m_post;
    QVideoSink m_sink;
    QCamera m_camera;
    QMediaCaptureSession m_session;
};

// Cameras of computers mostly don't tell where they look: then any will do.
QCameraDevice deviceFor(bool front)
{
    const auto wanted = front ? QCameraDevice::FrontFace : QCameraDevice::BackFace;
    for (const QCameraDevice &device : QMediaDevices::videoInputs())
        if (device.position() == wanted)
            return device;
    return QMediaDevices::defaultVideoInput();
}

} // namespace

extern "C" bool hasLens()
{
    return !QMediaDevices::defaultVideoInput().isNull();
}

extern "C" Lens *makeLens(bool front, const Lens::Seen &seen)
{
    const QCameraDevice device = deviceFor(front);
    return device.isNull() ? nullptr : new DeviceLens(device, seen);
}

} // namespace plat
