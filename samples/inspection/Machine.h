#pragma once

#include "samples/App.h"

namespace sample {

// Finds a machine by the code on it, shows and saves its label, and reads its type plate.
void offerMachine(App &app);

} // namespace sample
