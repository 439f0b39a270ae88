#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

void addHarvest(BeesBook &book); // a chart, and a sound in the player

} // namespace sample::beebook
