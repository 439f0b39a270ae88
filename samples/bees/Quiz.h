#pragma once

#include "samples/bees/BeesBook.h"

namespace sample::beebook {

// The page with a picture quiz, and a bee to drag onto a flower.
void addQuiz(BeesBook &book);

} // namespace sample::beebook
