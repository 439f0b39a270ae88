#pragma once

#include "samples/App.h"

namespace sample {

void offerInspections(App &app); // a note and a photo for each look into a hive

} // namespace sample
