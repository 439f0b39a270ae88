#pragma once

#include "engine/widget/bases/Land.h"

// The base of labelled widgets that show something: buttons, lists, charts.
class See : public Land
{
    STORED_CLASS(See, Land)
};
