#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

// The page with two texts that are read along, and one that grows and moves a picture down.
void addStory(BeesBook &book);

} // namespace sample::beebook
