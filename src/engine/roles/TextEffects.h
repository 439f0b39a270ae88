#pragma once

#include <functional>

// A widget that can type its text or send a wave through it, letter by letter. A figure hands the calls on to its model.
class TextEffects
{
public:
    struct Run
    {
        double speed = 0;     // seconds from one typed letter to the next, or for one letter to rise
        double delayTime = 0; // seconds before each run
        int runCount = 1;     // 0: without end
        // The two calls below may be kept and called at any time, also after the animation has gone.
        std::function<void()> animationWillStart;
        std::function<void()> animationWillStop; // after the last run
    };

    virtual ~TextEffects() = default;

    virtual void playTypingAnimation(const Run &run) = 0;
    virtual void stopTypingAnimation() = 0;
    virtual void playWaveAnimation(const Run &run, int waveHeight, bool reverse) = 0;
    virtual void stopWaveAnimation() = 0;
};
