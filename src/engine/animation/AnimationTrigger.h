#pragma once

// What starts an animation: the "trigger detail" of its record.
namespace AnimationTrigger {

enum Detail {
    AfterAnother = 0,
    WithAnother = 1,
    FormOpens = 10,
    PageTouch = 11,
    Tap = 100,
    LongPress = 102,
    Rating = 2000,
    RightAnswer = 2600,
    WrongAnswer = 2601,
    MovieEnded = 2700,
};

} // namespace AnimationTrigger
