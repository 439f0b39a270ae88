#pragma once

#include "platform/Service.h"

#include <QByteArray>
#include <QDateTime>
#include <QStringList>

#include <functional>

namespace plat {

struct Gyroscope : Service
{
    virtual bool start(double interval) = 0;
    virtual void stop() = 0;
    virtual const double *angles() = 0; // roll, pitch, yaw; nullptr before the first sample
};

} // namespace plat
