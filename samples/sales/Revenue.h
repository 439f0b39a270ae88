#pragma once

#include "samples/App.h"

namespace sample {

void offerRevenue(App &app); // charts with queries of their own
void offerRegions(App &app); // charts of a list

} // namespace sample
