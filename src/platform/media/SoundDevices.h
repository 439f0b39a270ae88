#pragma once

#include <QByteArray>
#include <QList>

#include <functional>
#include <memory>

namespace plat {

// Brings one sound out of the device. It knows no end: `Sounds` keeps the time.
struct Speaker
{
    virtual ~Speaker() = default;
    virtual void play(double from) = 0; // seconds
    virtual void stop() = 0;
    virtual void setVolume(double volume) = 0; // 0 to 1
};

// Hears as long as it exists, on the main thread, one channel from -1 to 1.
struct Microphone
{
    using Heard = std::function<void(const QList<float> &samples)>;
    virtual ~Microphone() = default;
};

// nullptr where the machine has no such device.
std::unique_ptr<Speaker> openSpeaker(const QByteArray &bytes);
std::unique_ptr<Microphone> openMicrophone(int rate, const Microphone::Heard &heard);
bool hasSpeaker();

} // namespace plat
