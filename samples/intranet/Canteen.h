#pragma once

#include "samples/App.h"

namespace sample {

void offerCanteen(App &app);

} // namespace sample
