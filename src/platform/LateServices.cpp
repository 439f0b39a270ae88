/*
 * Makes services by calling functions of the library "devices", which are looked up by name when a
 * make() is called.
 */
#include "platform/Bluetooth.h"
#include "platform/Gyroscope.h"
#include "platform/LateLibrary.h"
#include "platform/Location.h"
#include "platform/Sounds.h"
#include "platform/Speech.h"

namespace plat {

namespace {

// What the library "devices" makes: its modules would slow down the start of every app.
template <class S> std::unique_ptr<S> late(const char *name)
{
    // The cast is unchecked: the name must belong to a function without parameters that returns an
    // S *.
    const auto make = reinterpret_cast<S *(*)()>(lateFunction("devices", name));
    // qFatal() ends the program, so a null function is not called below.
    if (!make)
        qFatal("The program is not complete");
    // The caller owns the new object.
    return std::unique_ptr<S>(make());
}

} // namespace

std::unique_ptr<Bluetooth> Bluetooth::make()
{
    return late<Bluetooth>("makeBluetooth");
}

std::unique_ptr<Gyroscope> Gyroscope::make()
{
    return late<Gyroscope>("makeGyroscope");
}

std::unique_ptr<Location> Location::make()
{
    return late<Location>("makeLocation");
}

std::unique_ptr<Sounds> Sounds::make()
{
    return late<Sounds>("makeSounds");
}

std::unique_ptr<Speech> Speech::make()
{
    return late<Speech>("makeSpeech");
}

} // namespace plat
