#pragma once

#include "platform/core/Service.h"

#include <QString>

#include <functional>

namespace plat {

// Speaks texts one after the other, and turns what it hears into text.
struct Speech : Service
{
    struct Words
    {
        QString text, language = "ko";            // "en" or "en-US"; an unknown one speaks Korean
        double rate = 0.5, pitch = 1, volume = 1; // rate 0 to 1, pitch 0.5 to 2
        std::function<void()> onStart;
        std::function<void(bool finished)> onEnd; // false: stop() ended it, and tells so before it returns
    };
    virtual void speak(const Words &words) = 0; // waits for the texts before it
    virtual void pause() = 0;
    virtual void resume() = 0;
    virtual void stop() = 0;             // also forgets the texts that wait, without a word to them
    virtual bool isSpeaking() const = 0; // true while paused
    // The text so far, as often as it grows; at the end all of it once more, as the last. No file: the microphone.
    // The microphone may go on with further sentences. False where nothing can listen.
    virtual bool hear(const QString &language, const QString &file,
                      std::function<void(const QString &text, bool last)> heard) = 0;
    virtual void finishHearing() = 0; // the microphone closes; a last text always follows, "" if nothing more was said
    virtual void stopHearing() = 0;   // nothing more is told
    static std::unique_ptr<Speech> make();
};

} // namespace plat
