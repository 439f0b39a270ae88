#pragma once

#include "engine/widget/bases/See.h"

// The base of the action button and of the service widgets.
class Label : public See
{
    STORED_CLASS(Label, See)
};
