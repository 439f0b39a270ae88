#pragma once

#include "engine/widget/bases/LandAttrib.h"

// The base of the records of web widgets. It stores nothing of its own.
class WebAttrib : public LandAttrib
{
    STORED_CLASS(WebAttrib, LandAttrib)
};
