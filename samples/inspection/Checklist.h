#pragma once

#include "samples/App.h"

namespace sample {

// Reads the package's "checklist.txt" aloud, and turns a fan when the user says "fan".
void offerChecklist(App &app);

} // namespace sample
