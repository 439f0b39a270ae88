#pragma once

#include "samples/App.h"

namespace sample {

void offerDelivery(App &app);

} // namespace sample
