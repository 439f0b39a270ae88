#pragma once

#include "samples/App.h"

namespace sample {

// The visits and the revenue of a salesperson.
App sales();

} // namespace sample
