#pragma once

#include "samples/App.h"

namespace sample {

void offerCustomer(App &app); // a grid table, an accordion, an expand container and notes in a scroll view

} // namespace sample
