#pragma once

#include "samples/App.h"

namespace sample {

void addInspections(App &app); // a note and a photo for each look into a hive

} // namespace sample
