#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

// The page with the three steps of a course, a toggle group and a voice.
void addLesson(BeesBook &book);

} // namespace sample::beebook
