#pragma once

#include "platform/Service.h"

#include <QString>

#include <functional>

namespace plat {

struct Speech : Service
{
    struct Words
    {
        QString text, language = "ko";
        double rate = 0.5, pitch = 1, volume = 1;
        std::function<void()> onStart;
        std::function<void(bool finished)> onEnd;
    };
    virtual void speak(const Words &words) = 0; // waits for those before it
    virtual void pause() = 0;
    virtual void resume() = 0;
    virtual void stop() = 0;             // and forgets those that wait
    virtual bool isSpeaking() const = 0; // true while paused
    virtual bool hear(const QString &language, const QString &file,
                      std::function<void(const QString &text, bool last)> heard) = 0; // no file: the microphone
    virtual void stopHearing() = 0;
    static std::unique_ptr<Speech> make();
};

} // namespace plat
