#pragma once

#include "foundation/values/VariantX.h"

// The leading whole number of a text, as scripts get it from a field: an integer, or a double where that has no room.
VariantX wholeNumber(const QString &text);
