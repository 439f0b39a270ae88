#pragma once

#include <QString>

// The words by which the builder, and so the scripts, know the kinds of animation.
class AnimationHelper
{
public:
    static QString subTypeString(int majorType, int subType); // the same in every language; "": the pair has no name
};
