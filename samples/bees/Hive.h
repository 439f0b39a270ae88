#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

void addHive(BeesBook &book); // figures: balloons that speak, arrows, and a star with a wave

} // namespace sample::beebook
