#pragma once

#include "samples/App.h"

namespace sample {

void offerItems(App &app);

} // namespace sample
