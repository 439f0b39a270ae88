#pragma once

#include "platform/Service.h"

#include <QByteArray>
#include <QList>

#include <functional>

namespace plat {

// One recording that plays.
struct Sound
{
    virtual ~Sound() = default;
    std::function<void()> onEnd; // at its natural end only
    int runs = 1;                // 0: endless
    virtual void play(double delay = 0) = 0;
    virtual void seek(double seconds) = 0;
    virtual double position() const = 0;
    virtual double length() const = 0;
    virtual void setVolume(double volume) = 0; // 0 to 1
    virtual void pause() = 0;
    virtual void stop() = 0;
    virtual bool isPlaying() const = 0;
};

struct Sounds : Service
{
    virtual std::unique_ptr<Sound> open(const QByteArray &bytes) = 0; // nullptr: no sound in it
    virtual bool record(const QString &wavFile, int rate) = 0;
    virtual void stopRecording() = 0;
    virtual bool listen(std::function<void(const QList<float> &)> samples) = 0; // 1,024 at a time, on the main thread
    virtual void stopListening() = 0;
    virtual void signal(int number) = 0; // system sounds, vibration
    static std::unique_ptr<Sounds> make();
};

} // namespace plat
