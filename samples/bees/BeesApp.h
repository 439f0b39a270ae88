#pragma once

#include "samples/App.h"

namespace sample {

// A book with the widgets of books.
App bees();

} // namespace sample
