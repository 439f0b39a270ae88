#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

// The page with three slide shows: one with thumbnails, a cube and a carousel.
void addSeasons(BeesBook &book);

} // namespace sample::beebook
