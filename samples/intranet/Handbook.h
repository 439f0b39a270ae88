#pragma once

#include "samples/App.h"

namespace sample {

void offerHandbook(App &app);

} // namespace sample
