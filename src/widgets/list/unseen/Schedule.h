#pragma once

#include "engine/widget/bases/RectX.h"

// Carries an entry of a schedule in its record. It shows nothing and does nothing.
class Schedule : public RectX
{
    STORED_CLASS(Schedule, RectX)
};
