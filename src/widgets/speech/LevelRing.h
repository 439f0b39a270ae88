#pragma once

#include "platform/view/View.h"

// A grey disc over the middle of its parent, which grows with the loudness of speech.
class LevelRing : public plat::View
{
public:
    LevelRing();
    void setLevel(double decibels);
};
