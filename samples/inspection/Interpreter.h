#pragma once

#include "samples/App.h"

namespace sample {

// Listens to English, translates it into Korean, speaks that and listens again.
void offerInterpreter(App &app);

} // namespace sample
