#pragma once

#include "samples/App.h"

namespace sample {

// "Checkout" pays an order in four ways; "Thanks" is where a card app may send the user back to.
void offerCheckout(App &app);

} // namespace sample
