#pragma once

#include "platform/core/Service.h"

namespace plat {

// How the device is turned.
struct Gyroscope : Service
{
    virtual bool start(double interval) = 0; // seconds; false: there is none
    virtual void stop() = 0;
    virtual const double *angles() = 0; // roll, pitch, yaw in radians; nullptr before the first sample
    static std::unique_ptr<Gyroscope> make();
};

} // namespace plat
