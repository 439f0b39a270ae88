#pragma once

#include "platform/core/Service.h"

#include <QByteArray>
#include <QList>

#include <functional>

namespace plat {

// One recording that plays. Its time is the clock's, also where nothing can be heard.
struct Sound
{
    virtual ~Sound() = default;
    std::function<void()> onEnd;             // at its natural end only
    int runs = 1;                            // 0: endless
    virtual void play(double delay = 0) = 0; // goes on where it stands
    virtual void seek(double seconds) = 0;
    virtual double position() const = 0;
    virtual double length() const = 0;
    virtual void setVolume(double volume) = 0; // 0 to 1
    virtual void pause() = 0;                  // stays where it is
    virtual void stop() = 0;                   // goes back to the start
    virtual bool isPlaying() const = 0;        // true also during the delay
};

struct Sounds : Service
{
    virtual std::unique_ptr<Sound> open(const QByteArray &bytes) = 0; // WAV or MP3; nullptr: no sound in it
    virtual bool record(const QString &wavFile, int rate) = 0;        // false: no microphone, or no such folder
    virtual void stopRecording() = 0;
    virtual bool listen(std::function<void(const QList<float> &)> samples) = 0; // 1,024 at a time, 16,000 a second
    virtual void stopListening() = 0;
    static constexpr int vibration = 4095;
    virtual void signal(int number) = 0; // a system sound, or the vibration
    static std::unique_ptr<Sounds> make();
};

} // namespace plat
