#pragma once

#include "engine/widget/CAtom.h"

// The base of all widgets but the drawn ones.
class Visual : public CAtom
{
    STORED_CLASS(Visual, CAtom)
};
