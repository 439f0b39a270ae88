#pragma once

#include "samples/App.h"

namespace sample {

void offerFleet(App &app); // the cars of the firm, each with photos and a clip

} // namespace sample
