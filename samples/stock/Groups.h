#pragma once

#include "samples/App.h"

namespace sample {

void offerGroups(App &app);

} // namespace sample
