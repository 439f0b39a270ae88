#pragma once

#include "samples/App.h"

namespace sample {

// The goods inward of a small warehouse.
App deliveries();

} // namespace sample
