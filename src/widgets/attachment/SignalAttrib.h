#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of the widget for attached documents. Its field says whether there are any.
class SignalAttrib : public InputScndAttrib
{
    STORED_CLASS(SignalAttrib, InputScndAttrib)
};
