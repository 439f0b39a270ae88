#pragma once

#include "samples/App.h"

namespace sample {

void offerChecks(App &app); // a car comes back: its photos, its damage with the signatures, and its earlier photos

} // namespace sample
