#pragma once

#include "samples/App.h"

namespace sample {

// A calendar of the visits to customers, with fields to add and delete them.
void offerVisits(App &app);

} // namespace sample
