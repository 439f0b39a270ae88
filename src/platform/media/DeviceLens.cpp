#include "platform/PictureDevices.h"
#include "platform/media/FrameReader.h"

#include <QCamera>
#include <QCameraDevice>
#include <QMediaCaptureSession>
#include <QMediaDevices>

namespace plat {

namespace {

class DeviceLens : public Lens
{
public:
    DeviceLens(const QCameraDevice &device, const Seen &seen) : m_reader(seen), m_camera(device)
    {
        m_camera.setCameraFormat(bestFormat(device));
        m_session.setCamera(&m_camera);
        m_session.setVideoSink(&m_reader.sink());
        m_camera.start();
    }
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

    FrameReader m_reader;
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
