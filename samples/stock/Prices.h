#pragma once

#include "samples/App.h"

namespace sample {

void offerPrices(App &app);

} // namespace sample
