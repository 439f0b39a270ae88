#pragma once

#include "samples/App.h"

namespace sample {

// A wholesaler's items and their moves.
App stock();

} // namespace sample
