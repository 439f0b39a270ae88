/*
 * Declares a call that changes the given app in place, as it returns nothing.
 */
#pragma once

#include "samples/App.h"

namespace sample {

void offerAskTheBaker(App &app);

} // namespace sample
