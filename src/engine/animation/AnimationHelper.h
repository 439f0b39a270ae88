#pragma once

#include <QString>

// The words by which the builder, and so the scripts, know the kinds of animation.
class AnimationHelper
{
public:
    static QString subTypeString(int majorType, int subType); // in the device's language; "": the pair has no name
};
