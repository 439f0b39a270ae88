#pragma once

#include "samples/App.h"

namespace sample {

// Shows the values of a Bluetooth thermometer.
void offerSensor(App &app);

} // namespace sample
