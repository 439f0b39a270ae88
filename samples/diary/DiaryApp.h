#pragma once

#include "samples/App.h"

namespace sample {

// A beekeeper's notes and photos of the hives.
App diary();

} // namespace sample
