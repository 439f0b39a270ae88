#include "platform/services/Gyroscope.h"

#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/io/Bundle.h"
#include "platform/services/MotionTrack.h"

#include <QRotationSensor>
#include <QtMath>

namespace plat {

namespace {

class DeviceGyroscope : public Gyroscope
{
public:
    // Where no sensor is, Qt makes up an accelerometer. Only the setting can tell that there is a real one.
    bool start(double interval) override
    {
        if (!Bundle::property("platform.sensors").toBool())
            return false;
        m_sensor.setDataRate(qMax(1, qRound(1 / qMax(interval, 0.01))));
        return m_sensor.start();
    }
    void stop() override { m_sensor.stop(); }
    const double *angles() override
    {
        const QRotationReading *reading = m_sensor.isActive() ? m_sensor.reading() : nullptr;
        if (!reading || reading->timestamp() == 0)
            return nullptr;
        m_angles[0] = qDegreesToRadians(reading->y());
        m_angles[1] = qDegreesToRadians(reading->x());
        m_angles[2] = qDegreesToRadians(reading->z());
        return m_angles;
    }

private:
    QRotationSensor m_sensor;
    double m_angles[3] = {};
};

// Turned as the track of the device folder says.
class RecordedGyroscope : public Gyroscope
{
public:
    bool start(double interval) override
    {
        m_first = Clock::now() + interval;
        return !m_track.rows().empty();
    }
    void stop() override { m_first.reset(); }
    const double *angles() override
    {
        if (m_track.rows().empty() || !m_first || Clock::now() < *m_first)
            return nullptr;
        m_now = m_track.at(Clock::now());
        return m_now.angles;
    }

private:
    MotionTrack m_track;
    MotionTrack::Row m_now;
    std::optional<double> m_first; // when the first sample comes
};

} // namespace

extern "C" Gyroscope *makeGyroscope()
{
    if (!DeviceFolder::feeds("motion.csv"))
        return new DeviceGyroscope;
    return new RecordedGyroscope;
}

} // namespace plat
