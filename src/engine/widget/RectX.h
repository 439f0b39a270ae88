#pragma once

#include "engine/widget/Visual.h"

// The base of labelled widgets and of those that other widgets are bound to.
class RectX : public Visual
{
    STORED_CLASS(RectX, Visual)
};
