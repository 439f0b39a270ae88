/*
 * Makes each of these services through a function in a library that is loaded at that moment. The
 * library is found by its short name, the function by its exported one.
 */
#include "platform/core/LateLibrary.h"
#include "platform/services/Bluetooth.h"
#include "platform/services/Gyroscope.h"
#include "platform/services/Location.h"
#include "platform/services/Sounds.h"
#include "platform/services/Speech.h"

namespace plat {

namespace {

template <class S> std::unique_ptr<S> late(const char *library, const char *name)
{
    // The cast is unchecked: the named function must take nothing and return a new S, which the
    // caller then owns. A missing one ends the program.
    const auto make = reinterpret_cast<S *(*)()>(lateFunction(library, name));
    if (!make)
        qFatal("The program is not complete");
    return std::unique_ptr<S>(make());
}

} // namespace

std::unique_ptr<Bluetooth> Bluetooth::make()
{
    return late<Bluetooth>("devices", "makeBluetooth");
}

std::unique_ptr<Gyroscope> Gyroscope::make()
{
    return late<Gyroscope>("devices", "makeGyroscope");
}

std::unique_ptr<Location> Location::make()
{
    return late<Location>("devices", "makeLocation");
}

std::unique_ptr<Sounds> Sounds::make()
{
    return late<Sounds>("media", "makeSounds");
}

std::unique_ptr<Speech> Speech::make()
{
    return late<Speech>("devices", "makeSpeech");
}

} // namespace plat
