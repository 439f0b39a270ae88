#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

// The first page: a picture that flies in, a bee that beats its wings, and a typed title.
void addCover(BeesBook &book);

} // namespace sample::beebook
