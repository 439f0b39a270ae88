#pragma once

#include "samples/App.h"

namespace sample {

void offerHome(App &app);

} // namespace sample
