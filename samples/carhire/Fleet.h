#pragma once

#include "samples/App.h"

namespace sample {

void addFleet(App &app); // the cars of the firm, each with photos and a clip

} // namespace sample
