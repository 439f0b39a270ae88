#pragma once

#include "samples/App.h"

namespace sample {

void offerSales(App &app);

} // namespace sample
