#pragma once

#include "engine/widget/bases/LandAttrib.h"

// The base of the clocks' records. It adds nothing to the file.
class LumoClockAttrib : public LandAttrib
{
    STORED_CLASS(LumoClockAttrib, LandAttrib)
};
