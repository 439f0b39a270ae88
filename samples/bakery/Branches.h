#pragma once

#include "samples/App.h"

namespace sample {

void offerBranches(App &app);

} // namespace sample
