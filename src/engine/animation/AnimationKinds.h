#pragma once

#include <memory>

class AnimationBase;

// The kinds of animation by the number that files use for them.
enum class AnimationKind {
    Diamond = 0,
    Flicker = 1,
    Fly = 2,
    Rectangle = 3,
    Size = 4,
    Rotate = 5,
    TextWave = 6,
    TextRotate = 7,
    TextTyping = 8,
    Spread = 9,
    Flip = 10,
    Appear = 11,
    Disappear = 12,
    Shake = 13, // Shake and Uprise: only as a widget's own effect
    Uprise = 14,
    Metronome = 15,
    AtomExecute = 16,
    StraightPath = 101,
    CustomPath = 102,
    Sound = 1000,
    SoundTTS = 1001
};

// nullptr: no such kind
std::shared_ptr<AnimationBase> makeAnimation(int subType);
std::shared_ptr<AnimationBase> makeEmphasisAnimation(int emphasisType);
